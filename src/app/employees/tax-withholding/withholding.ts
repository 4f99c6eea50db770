import { forkJoin, map, type Observable } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import {
  bodyOf,
  dataOf,
  isRefused,
  linesOf,
  messageOf,
  textsOf,
  type BodyOf,
} from '../../core/back-office/reply';
import type { RecordField } from '../../core/ui/field/record-fields';
import { joined } from '../../core/ui/text/texts';

/** What an employee's taxes are withheld by; all values but the flags are texts. */
export interface Withholding {
  federalTax: FederalTax[];
  stateTax: StateTax[];
  /** For client users only */
  i9Form: I9Form[];
}

interface FederalTax extends Record<
  | 'fedFilingStatusCode'
  | 'fedFilingStatusDescription'
  | 'withholding'
  | 'overrideType'
  | 'overrideAmount'
  | 'eicFileStatus'
  | 'w4FiledYear'
  | 'w5FiledYear'
  | 'federalW4MultiJob'
  | 'federalW4Dependants'
  | 'federalW4OtherIncome'
  | 'federalW4Deductions',
  string
> {
  ficaExempt: boolean;
}

type StateTax = Record<
  | 'state'
  | 'filingStatusDescription'
  | 'altCalc'
  | 'allowance'
  | 'secAllowance'
  | 'exemption'
  | 'suppExempt'
  | 'nonResCert'
  | 'overrideType'
  | 'overrideAmount'
  | 'stateW4MultiJob'
  | 'stateW4Dependants'
  | 'stateW4OtherIncome'
  | 'stateW4Deductions',
  string
>;

interface I9Form extends Record<
  'i9IrcaIdNr' | 'i9EligDoc' | 'i9AlienRegistration' | 'i9RenewDate',
  string
> {
  i9Completed: boolean;
}

type Labels<Row> = Partial<Record<keyof Row & string, string>>;

/** In the order of the screen and the language of the portal; what has no label isn't shown. */
export interface WithholdingLabels {
  federal: Labels<FederalTax>;
  state: Labels<StateTax>;
}

/** `states2020` names the states that take the W-4 of 2020, in their own spelling. */
type WithholdingReply = BodyOf<Envelope<Withholding>> & { states2020: string[] };

/** An employee's withholding, with what it takes to tell which fields its W-4 forms have. */
export function withStates2020(
  withholding: Observable<Envelope<Withholding>>,
  states: Observable<Sparse<{ Table: { stateDesc: string }[] }>>,
): Observable<WithholdingReply> {
  return forkJoin([withholding, states]).pipe(
    map(([withholding, states]) => {
      const body = bodyOf(withholding);
      // They are no data beside an information.
      if (!dataOf(body)) return { ...body, states2020: [] };
      return {
        ...body,
        states2020: (states.Table ?? []).flatMap(({ stateDesc }) => stateDesc ?? []),
        responseInfo: linesOf([
          ...textsOf(body.responseInfo),
          isRefused(states) ? messageOf(states)!.text : '',
        ]),
      };
    }),
  );
}

/** The records of a withholding, each with its labelled fields. */
export function withholdingRecords(
  { federalTax, stateTax = [], states2020 }: WithholdingReply,
  labels: WithholdingLabels,
) {
  const federal = federalTax?.[0];
  return {
    federal: {
      record: federal && {
        ...federal,
        fedFilingStatusDescription: joined(
          ' - ',
          federal.fedFilingStatusCode,
          federal.fedFilingStatusDescription,
        ),
      },
      fields: federalFields(federal, labels.federal),
    },
    states: stateTax.map((record) => ({
      record,
      fields: stateFields(record, states2020, labels.state),
    })),
  };
}

const alternateCalculation = ['ARIZONA', 'ARKANSAS', 'NEW JERSEY'];
const fieldsBefore2020 = /^(withholding|eicFileStatus|allowance|secAllowance)$/;
const fieldsSince2020 = /^(federal|state)W4/;
const amountsSince2020 = /W4(Dependants|OtherIncome|Deductions)$/;

/** The form of 2020 replaced exemptions and allowances by amounts. */
function isOLDFederalW4Form(w4FiledYear: string | null | undefined): boolean {
  return !w4FiledYear || Number(w4FiledYear) <= 2019;
}

export function isOLDStateW4Form(
  state: string | null | undefined,
  states2020: readonly string[],
): boolean {
  return !states2020.includes(state ?? '');
}

export function federalFields(
  federal: Sparse<FederalTax> | undefined,
  labels: Labels<Sparse<FederalTax>>,
) {
  return fieldsOf(labels, isOLDFederalW4Form(federal?.w4FiledYear));
}

export function stateFields(
  { state }: Sparse<StateTax>,
  states2020: readonly string[],
  labels: Labels<Sparse<StateTax>>,
) {
  return fieldsOf(labels, isOLDStateW4Form(state, states2020)).filter(
    ({ field }) => field !== 'altCalc' || alternateCalculation.includes(state ?? ''),
  );
}

function fieldsOf<Row>(labels: Labels<Row>, isOldForm: boolean): RecordField<Row>[] {
  const otherForm = isOldForm ? fieldsSince2020 : fieldsBefore2020;
  return (Object.entries(labels) as [keyof Row & string, string][])
    .filter(([field]) => !otherForm.test(field))
    .map(([field, label]) => ({
      field,
      label,
      ...(amountsSince2020.test(field) && { format: 'currency' }),
    }));
}
