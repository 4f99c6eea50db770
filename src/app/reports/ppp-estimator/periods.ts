import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { dateOf, dayOf } from '../../core/dates/calendar-day';
import { dayFault } from '../../core/ui/date-field/days';
import type { Section } from './cost-lines';
import type { Day, FormType, Loan, Mode } from './loan';

export interface Period {
  start: NgbDateStruct;
  end: NgbDateStruct;
}

/** What follows from the dates and choices of a loan. */
export interface Periods {
  standard: Period;
  /** Begins with a pay period; only for companies that may use it. */
  alternative?: Period;
  weeks: '8 Weeks' | '24 Weeks';
  mayTakeEightWeeks: boolean;
  /** Unknown until the back office has said whether there is an alternative. */
  chosen?: 'Standard' | 'Alternate';
  /** For payroll costs. */
  selected: Period;
  /** Between which days the user may end it. */
  endsWithin: Period;
  /** The last day whose costs count. */
  end: NgbDateStruct;
}

export const firstLoanDay = { year: 2020, month: 4, day: 1 };
const endOf2020 = { year: 2020, month: 12, day: 31 };
/** Loans before it may keep the original eight weeks. */
const flexibilityAct = { year: 2020, month: 6, day: 5 };

/** Both forms count the first day as well. */
const eightWeeks = 55;
const twentyFourWeeks = 167;

export function lastLoanDay(formType: FormType): NgbDateStruct {
  return formType === 'NEW' ? { year: 2021, month: 12, day: 31 } : endOf2020;
}

/**
 * The covered periods of a loan; none without a valid start. `alternativeStart` is what the back office
 * found: null when the company may not use the alternative period.
 */
export function periodsOf(
  loan: Loan,
  formType: FormType,
  alternativeStart?: Day,
): Periods | undefined {
  const { start } = loan;
  if (!start || !formType || dayFault(start, firstLoanDay, lastLoanDay(formType))) return undefined;
  return formType === 'NEW' ? newPeriods(loan, start) : oldPeriods(loan, start, alternativeStart);
}

function newPeriods(loan: Loan, start: NgbDateStruct): Periods {
  const standard = { start, end: plusDays(start, twentyFourWeeks) };
  const endsWithin = { start: plusDays(start, eightWeeks), end: standard.end };
  const end = within(endsWithin, loan.end) ?? standard.end;
  return {
    standard,
    weeks: '24 Weeks',
    mayTakeEightWeeks: false,
    chosen: 'Standard',
    selected: { start, end },
    endsWithin,
    end,
  };
}

function oldPeriods(loan: Loan, start: NgbDateStruct, firstPayPeriod?: Day): Periods {
  // The program's year may end before the next pay period begins.
  const isTooLate = !!firstPayPeriod && isBefore(endOf2020, firstPayPeriod);
  const alternativeStart = isTooLate ? null : firstPayPeriod;
  const numbered = within({ start: firstLoanDay, end: start }, loan.sbaDate);
  const mayTakeEightWeeks = [start, numbered].some((day) => day && isBefore(day, flexibilityAct));
  const weeks = mayTakeEightWeeks ? loan.weeks || '8 Weeks' : '24 Weeks';
  const days = weeks === '8 Weeks' ? eightWeeks : twentyFourWeeks;
  const upTo2020 = (day: NgbDateStruct) => earlier(plusDays(day, days), endOf2020);

  const standard = { start, end: weeks === '8 Weeks' ? plusDays(start, days) : upTo2020(start) };
  const alternative = alternativeStart
    ? { start: alternativeStart, end: upTo2020(alternativeStart) }
    : undefined;
  const chosen = chosenPeriod(loan.period, alternativeStart);
  const selected = chosen === 'Alternate' ? alternative! : standard;
  return {
    standard,
    alternative,
    weeks,
    mayTakeEightWeeks,
    chosen,
    selected,
    endsWithin: selected,
    end: within(selected, loan.end) ?? selected.end,
  };
}

function chosenPeriod(choice: Loan['period'], alternativeStart?: Day): Periods['chosen'] {
  if (alternativeStart) return choice || 'Alternate';
  return alternativeStart === null || choice === 'Standard' ? 'Standard' : undefined;
}

/** A saved estimate keeps its last day, but not the choice of weeks. */
export function isLongerThanEightWeeks({ start, end }: Loan): boolean {
  // An alternative period may begin a few days later.
  return !!start && !!end && isBefore(plusDays(start, eightWeeks + 7), end);
}

export interface Captions {
  incurred: string;
  projected: string;
  total: string;
}

/** The days that the columns of each section cover. */
export function captionsOf(
  { standard, selected, end, chosen }: Periods,
  formType: FormType,
  mode: Mode,
  today: NgbDateStruct,
): Record<Section, Captions> {
  const caption = (start: NgbDateStruct, end: NgbDateStruct): Captions => {
    const [from, to] = [start, end].map(monthAndDay);
    // Today's costs are known.
    const isOver = !isBefore(today, end);
    return {
      incurred: mode === 'APPLICATION' ? 'N/A' : `${from} to ${isOver ? to : 'Today'}`,
      projected: isOver ? 'N/A' : `Today to ${to}`,
      total: `${from} to ${to}`,
    };
  };
  return {
    payroll: caption(selected.start, end),
    nonPayroll: caption(standard.start, chosen === 'Alternate' ? standard.end : end),
    wageReduction: caption(selected.start, formType === 'NEW' ? end : selected.end),
  };
}

function monthAndDay(day: NgbDateStruct): string {
  return dateOf(day).toLocaleDateString('en-US', { month: 'long', day: 'numeric' });
}

function plusDays({ year, month, day }: NgbDateStruct, days: number): NgbDateStruct {
  return dayOf(new Date(year, month - 1, day + days))!;
}

function isBefore(one: NgbDateStruct, other: NgbDateStruct): boolean {
  return !!dayFault(one, other, null);
}

function earlier(one: NgbDateStruct, other: NgbDateStruct): NgbDateStruct {
  return isBefore(one, other) ? one : other;
}

function within({ start, end }: Period, day: Day | undefined): NgbDateStruct | undefined {
  return day && !dayFault(day, start, end) ? day : undefined;
}
