import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Sparse } from '../../core/back-office/filled';
import { isSame } from '../../core/back-office/is-same';
import { dayOf } from '../../core/dates/calendar-day';
import { DateFormatter } from '../../core/dates/date-formatter';
import { readMoney } from '../../core/money/money';
import { cents, forgivenessOf, type Figures } from './calculation';
import { costLines, fteLabels, type Line } from './cost-lines';
import {
  emptyLoan,
  formTypeOf,
  typedCells,
  withAmount,
  type Amounts,
  type Answer,
  type Cells,
  type Loan,
  type Loans,
  type LoanType,
  type Mode,
} from './loan';
import type { Companies } from './ppp-loan-estimator-service';

type Fields = Record<string, string | number | null | undefined>;

/** An estimate as the back office keeps it, one for each loan and mode; the latest comes last. */
export interface SavedEstimate {
  s0_loanType: LoanType;
  formMode: Mode;
  [field: string]: Fields[string];
}

const dates = new DateFormatter();
const lines: readonly Line[] = costLines;
/** Those whose costs are stored, not only their adjustments. */
const storedLines = lines.filter(
  ({ name, incurred }) => incurred !== 'back office' && name !== 'cashCompensationOwners',
);

function fieldsOf({ name, record }: Line): Record<keyof Cells, string> {
  const isWage = name === 'wageReductions';
  return {
    incurred: isWage ? `${record}_Amount` : `${record}_Incurred`,
    projected: isWage ? `${record}_ProjectedAmt` : `${record}_Projected`,
    adjustment: `${record}_Adjustments`,
  };
}

/** An amount left to the back office is an empty text, and follows the figures of the next visit. */
function leftAlone({ incurred }: Line): '' | 0 {
  return incurred ? '' : 0;
}

/**
 * The loan in each mode whose record a save replaces; the costs of the last one hold. An estimate goes with
 * its application: what was cleared there would return, and what was corrected would be lost.
 */
export function recordsOf(loan: Loan, stored: Loan): Loan[] {
  const [corrections, known] = [loan, stored].map(({ amounts }) =>
    Object.values(amounts.APPLICATION),
  );
  if (loan.mode === 'APPLICATION' || !(corrections.length + known.length)) return [loan];
  const application: Loan = { ...loan, mode: 'APPLICATION' };
  const hasCosts = corrections.some(({ incurred }) => incurred !== undefined);
  return hasCosts ? [loan, application] : [application, loan];
}

/** Captions of what the user has typed and no record has a field for. */
export function notStored({ amounts, eidlAdvance, fte }: Loan): string[] {
  const isTyped = ({ incurred, projected }: Cells = {}) =>
    [incurred, projected].some((amount) => typeof amount === 'number');
  const names = Object.keys(fteLabels) as (keyof typeof fteLabels)[];
  return [
    ...lines
      .filter((line) => !storedLines.includes(line))
      .filter(({ name }) => isTyped(amounts.ESTIMATOR[name]) || isTyped(amounts.APPLICATION[name]))
      .map(({ label }) => label),
    ...names.filter((name) => typeof fte[name] === 'number').map((name) => fteLabels[name]),
    ...(eidlAdvance ? ['Amount of EIDL Advance'] : []),
  ];
}

/** What is stored of a loan in its mode. `end` is the last day whose costs count. */
export function toFormData(
  type: LoanType,
  loan: Loan,
  figures: Figures | undefined,
  end: NgbDateStruct | undefined,
  { userName, companies }: { userName: string | null; companies: Companies },
): Fields {
  const lastDay = dates.format(end ?? null);
  const formType = formTypeOf(type, loan);
  const forgiveness = forgivenessOf(loan, formType, figures);
  return {
    id: '',
    userName,
    dataSource: 'Solvane',
    dateUpdated: '',
    s0_loanType: type,
    s0_Q1_appSubmittedToLender: loan.submittedToLender || 'YES',
    s0_Q2_is2021application: loan.is2021Application || 'YES',
    s1_LoanStartDate: dates.format(loan.start),
    s1_SBA_Loan_Date: dates.format(loan.sbaDate),
    s1_LoanAmount: loan.amount ?? 0,
    s1_Affiliates_2million: loan.affiliates2million,
    s1_SBA_PPP_LoanNumber: loan.sbaLoanNumber,
    s1_Lender_PPP_LoanNumber: loan.lenderLoanNumber,
    s1_Lender: loan.lender,
    s2_Desired_End_Date: lastDay,
    s2_CoveredPeriod_EndDate: formType === 'NEW' ? lastDay : '',
    ...joined(storedLines, (line) => {
      const { incurred, projected } = typedCells(loan, line.name);
      const fields = fieldsOf(line);
      const usual = leftAlone(line);
      const isLeftAlone = incurred === undefined && projected === undefined;
      const total =
        isLeftAlone && usual === '' ? '' : forgiveness.lines[line.name].total.toFixed(2);
      return {
        [fields.incurred]: incurred ?? usual,
        [fields.projected]: projected ?? usual,
        ...(line.section !== 'wageReduction' && { [`${line.record}_Total`]: total }),
      };
    }),
    s7_EIDL_App_Number: loan.eidlApplicationNumber,
    clientIdOrFein: companies.id,
    clientIds: companies.clientIds.join(', '),
    ...(loan.mode === 'APPLICATION' &&
      joined(lines, (line) => ({
        [fieldsOf(line).adjustment]: typedCells(loan, line.name).adjustment ?? 0,
      }))),
  };
}

function joined(lines: readonly Line[], fields: (line: Line) => Fields): Fields {
  return Object.assign({}, ...lines.map(fields)) as Fields;
}

/** Both loans as they were left; one without a saved estimate is empty. */
export function fromSaved(estimates: readonly Sparse<SavedEstimate>[] = []): Loans {
  const loanOf = (type: LoanType) => {
    const own = estimates.filter(({ s0_loanType }) => s0_loanType === type);
    return own.length ? fromEstimates(type, own) : emptyLoan;
  };
  return { FIRST: loanOf('FIRST'), SECOND: loanOf('SECOND') };
}

function fromEstimates(type: LoanType, estimates: readonly Sparse<SavedEstimate>[]): Loan {
  const latest = estimates.at(-1)!;
  const text = (field: string, estimate = latest) => String(estimate[field] ?? '');
  const day = (field: string) => dayOf(text(field));
  const ofMode = (mode: Mode, ...sameDates: string[]) =>
    estimates.find(
      (estimate) =>
        estimate.formMode === mode &&
        sameDates.every((field) => isSame(dayOf(text(field, estimate)), day(field))),
    );
  const estimated = ofMode('ESTIMATOR', 's1_LoanStartDate') ?? latest;
  // Corrections for another period make no sense any more.
  const corrected = ofMode('APPLICATION', 's1_LoanStartDate', 's2_Desired_End_Date');
  // What wasn't asked is stored as "YES".
  const submittedToLender = type === 'FIRST' ? (text('s0_Q1_appSubmittedToLender') as Answer) : '';
  const is2021Application = text('s0_Q2_is2021application') as Answer;
  const loan: Loan = {
    ...emptyLoan,
    submittedToLender,
    is2021Application: submittedToLender === 'YES' ? is2021Application : '',
    mode: latest.formMode ?? 'ESTIMATOR',
    start: day('s1_LoanStartDate'),
    sbaDate: day('s1_SBA_Loan_Date'),
    amount: amountIn(latest['s1_LoanAmount']) || null,
    affiliates2million: text('s1_Affiliates_2million') as Answer,
    sbaLoanNumber: text('s1_SBA_PPP_LoanNumber'),
    lenderLoanNumber: text('s1_Lender_PPP_LoanNumber'),
    lender: text('s1_Lender'),
    amounts: amountsOf(estimated, corrected, corrected === latest),
    eidlApplicationNumber: text('s7_EIDL_App_Number'),
  };
  const lastDay = day('s2_Desired_End_Date') ?? undefined;
  return { ...loan, [formTypeOf(type, loan) === 'OLD' ? 'savedEnd' : 'end']: lastDay };
}

/** Adjustments are only in the application; costs come from the estimate if that is newer. */
function amountsOf(
  estimated: Sparse<SavedEstimate>,
  corrected: Sparse<SavedEstimate> | undefined,
  isCorrectionNewer: boolean,
): Loan['amounts'] {
  let [ESTIMATOR, APPLICATION]: Amounts[] = [{}, {}];
  for (const line of lines) {
    const { name } = line;
    const fields = fieldsOf(line);
    const read = (estimate: typeof corrected, cell: keyof Cells, usual: unknown) => {
      const amount = amountIn(estimate?.[fields[cell]]);
      return amount === null || amount === usual ? undefined : amount;
    };
    const usual = leftAlone(line);
    const incurred = read(estimated, 'incurred', usual);
    ESTIMATOR = withAmount(ESTIMATOR, name, 'incurred', incurred);
    ESTIMATOR = withAmount(ESTIMATOR, name, 'projected', read(estimated, 'projected', usual));
    if (isCorrectionNewer) {
      const own = read(corrected, 'incurred', incurred ?? usual);
      APPLICATION = withAmount(APPLICATION, name, 'incurred', own);
    }
    APPLICATION = withAmount(APPLICATION, name, 'adjustment', read(corrected, 'adjustment', 0));
  }
  return { ESTIMATOR, APPLICATION };
}

/** Other programs may have stored parts of a cent. */
function amountIn(field: Fields[string]): number | null {
  const amount = readMoney(field);
  return amount === null ? null : cents(amount);
}
