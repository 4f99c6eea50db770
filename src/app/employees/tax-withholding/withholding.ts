import type { RecordField } from '../../core/ui/field/record-fields';

/** What an employee's taxes are withheld by; all values but the flags are texts. */
export interface Withholding {
  federalTax?: FederalTax[];
  stateTax?: StateTax[];
  /** For client users only */
  i9Form?: I9Form[];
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

/** What the record says in the language of the portal; fields without a label aren't shown. */
export interface WithholdingTexts {
  /** Stands above the federal fields. */
  federalTitle?: string;
  federal: Labels<FederalTax>;
  statesTitle?: string;
  /** Its number follows. */
  stateTitle: string;
  state: Labels<StateTax>;
}

const alternateCalculation = ['ARIZONA', 'ARKANSAS', 'NEW JERSEY'];
const fieldsBefore2020 = /^(withholding|eicFileStatus|allowance|secAllowance)$/;
const fieldsSince2020 = /^(federal|state)W4/;

/** The form of 2020 replaced exemptions and allowances by amounts. */
export function isOLDFederalW4Form(w4FiledYear: string | undefined): boolean {
  return !w4FiledYear || Number(w4FiledYear) <= 2019;
}

/** `states2020` names the states that take the form of 2020, in their own spelling. */
export function isOLDStateW4Form(state: string, states2020: readonly string[]): boolean {
  return !states2020.includes(state);
}

export function federalFields(federal: FederalTax | undefined, labels: Labels<FederalTax>) {
  return fieldsOf(labels, isOLDFederalW4Form(federal?.w4FiledYear));
}

export function stateFields(
  { state }: Pick<StateTax, 'state'>,
  states2020: readonly string[],
  labels: Labels<StateTax>,
) {
  return fieldsOf(labels, isOLDStateW4Form(state, states2020)).filter(
    ({ field }) => field !== 'altCalc' || alternateCalculation.includes(state),
  );
}

function fieldsOf<Row>(labels: Labels<Row>, isOldForm: boolean): RecordField<Row>[] {
  const otherForm = isOldForm ? fieldsSince2020 : fieldsBefore2020;
  return (Object.entries(labels) as [keyof Row & string, string][])
    .filter(([field]) => !otherForm.test(field))
    .map(([field, label]) => ({ field, label }));
}
