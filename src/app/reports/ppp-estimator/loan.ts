import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { LineName } from './cost-lines';

export type LoanType = 'FIRST' | 'SECOND';
export type FormType = '' | 'OLD' | 'NEW';
export type Mode = 'ESTIMATOR' | 'APPLICATION';
export type Answer = '' | 'YES' | 'NO';

export type Day = NgbDateStruct | null;
/** The dates that the user enters. */
export type DayName = 'start' | 'sbaDate' | 'end';
export type Weeks = '8 Weeks' | '24 Weeks';
export type PeriodName = 'Standard' | 'Alternate';
/** Null while its field is empty; undefined as long as the user leaves it to the back office's figures. */
export type Amount = number | null | undefined;

export interface Cells {
  incurred?: Amount;
  projected?: Amount;
  adjustment?: Amount;
}
export type Amounts = Partial<Record<LineName, Cells>>;

/** All that the user has said about one loan. What the screen shows besides is computed from it. */
export interface Loan {
  submittedToLender: Answer;
  is2021Application: Answer;
  mode: Mode;

  start: Day;
  /** When the SBA gave the loan its number. */
  sbaDate: Day;
  weeks: '' | Weeks;
  period: '' | PeriodName;
  /** The last day whose costs count, where the user ends the covered period early. */
  end?: NgbDateStruct;
  /** The last day of a saved estimate of the older form: all that it keeps of weeks and period. */
  savedEnd?: NgbDateStruct;
  /**
   * Dates that can't be right, or would clear other entries and are still being typed. They stay in their
   * fields, and nothing follows from them.
   */
  wrong: Partial<Record<DayName, NgbDateStruct>>;

  amount: number | null;
  /** "YES" for less than two million dollars, the loans of affiliates included. */
  affiliates2million: Answer;
  sbaLoanNumber: string;
  lenderLoanNumber: string;
  lender: string;

  amounts: Record<Mode, Amounts>;
  fte: { under100K?: Amount; over100K?: Amount; comparison?: Amount };
  eidlAdvance: number | null;
  eidlApplicationNumber: string;
}

export const emptyLoan: Loan = {
  submittedToLender: '',
  is2021Application: '',
  mode: 'ESTIMATOR',
  start: null,
  sbaDate: null,
  weeks: '',
  period: '',
  wrong: {},
  amount: null,
  affiliates2million: '',
  sbaLoanNumber: '',
  lenderLoanNumber: '',
  lender: '',
  amounts: { ESTIMATOR: {}, APPLICATION: {} },
  fte: {},
  eidlAdvance: null,
  eidlApplicationNumber: '',
};

export type Loans = Record<LoanType, Loan>;

/** The application form that a loan follows: the one before 2021 or the one since; "" until it is known. */
export function formTypeOf(
  type: LoanType,
  { submittedToLender, is2021Application }: Loan,
): FormType {
  if (type === 'SECOND' || submittedToLender === 'NO') return 'NEW';
  if (submittedToLender !== 'YES' || !is2021Application) return '';
  return is2021Application === 'YES' ? 'NEW' : 'OLD';
}

/** What other entries depend on. */
export type Basis = Pick<
  Loan,
  | 'submittedToLender'
  | 'is2021Application'
  | 'start'
  | 'sbaDate'
  | 'weeks'
  | 'period'
  | 'end'
  | 'savedEnd'
  | 'wrong'
>;

/**
 * The loan after a change of its basis. Another form goes back to what was saved, another start begins
 * anew, and corrections of the application hold only for the period that they were made for.
 */
export function rebased(type: LoanType, loan: Loan, change: Partial<Basis>, saved: Loan): Loan {
  const { submittedToLender, is2021Application } = { ...loan, ...change };
  const answers = { submittedToLender, is2021Application };
  const formType = formTypeOf(type, loan);
  if (formType && formTypeOf(type, { ...loan, ...change }) !== formType) {
    return { ...saved, ...answers };
  }
  if ('start' in change) return { ...emptyLoan, ...answers, start: change.start! };
  if ('submittedToLender' in change || 'is2021Application' in change) return { ...loan, ...change };
  return {
    ...loan,
    end: undefined,
    ...change,
    amounts: { ...loan.amounts, APPLICATION: {} },
  };
}

/** What the user has typed into the cells of a line; an application begins with the estimate's amounts. */
export function typedCells({ mode, amounts }: Loan, name: LineName): Cells {
  const { incurred, projected } = amounts.ESTIMATOR[name] ?? {};
  const { incurred: corrected, adjustment } = amounts.APPLICATION[name] ?? {};
  const isCorrected = mode === 'APPLICATION' && corrected !== undefined;
  return { incurred: isCorrected ? corrected : incurred, projected, adjustment };
}

/** With one more amount, or without it when it is undefined. */
export function withAmount(
  amounts: Amounts,
  name: LineName,
  cell: keyof Cells,
  amount: Amount,
): Amounts {
  return known({ ...amounts, [name]: known({ ...amounts[name], [cell]: amount }) }) ?? {};
}

function known<T extends object>(record: T): Partial<T> | undefined {
  const entries = Object.entries(record).filter(([, value]) => value !== undefined);
  return entries.length ? (Object.fromEntries(entries) as Partial<T>) : undefined;
}
