import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { isSame } from '../../core/back-office/is-same';
import { dateOf, dayOf } from '../../core/dates/calendar-day';
import { dayFault } from '../../core/ui/date-field/days';
import type { Section } from './cost-lines';
import { type Day, type FormType, type Loan, type Mode, type PeriodName, type Weeks } from './loan';

export interface Period {
  start: NgbDateStruct;
  end: NgbDateStruct;
}

/** What is known of a covered period before the user chooses. */
interface Told {
  weeks?: Weeks;
  period?: PeriodName;
}

type PossiblePeriod = Required<Told> & Period;

/** What follows from the dates and choices of a loan. Without weeks or a chosen period, the user is asked. */
export interface Periods {
  standard: Period;
  /** Begins with a pay period; only for companies that may use it. */
  alternative?: Period;
  mayTakeEightWeeks: boolean;
  told: Told;
  weeks?: Weeks;
  chosen?: PeriodName;
  /** For payroll costs. */
  selected: Period;
  /** Between which days the user may end it. */
  endsWithin: Period;
  /** The last day whose costs count. */
  end?: NgbDateStruct;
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
    mayTakeEightWeeks: false,
    told: { weeks: '24 Weeks', period: 'Standard' },
    weeks: '24 Weeks',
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
  const lengths: Weeks[] = mayTakeEightWeeks ? ['8 Weeks', '24 Weeks'] : ['24 Weeks'];
  const possible = lengths.flatMap((weeks): PossiblePeriod[] => {
    const days = weeks === '8 Weeks' ? eightWeeks : twentyFourWeeks;
    const upTo2020 = (day: NgbDateStruct) => earlier(plusDays(day, days), endOf2020);
    const end = weeks === '8 Weeks' ? plusDays(start, days) : upTo2020(start);
    const standard: PossiblePeriod = { weeks, period: 'Standard', start, end };
    if (!alternativeStart) return [standard];
    const alternativeEnd = upTo2020(alternativeStart);
    return [standard, { weeks, period: 'Alternate', start: alternativeStart, end: alternativeEnd }];
  });

  const told: Told = loan.savedEnd
    ? toldBy(loan.savedEnd, possible)
    : { weeks: lengths[0], period: alternativeStart ? 'Alternate' : 'Standard' };
  // Until the back office has said whether there is an alternative, only the user knows.
  if (alternativeStart === undefined) told.period = undefined;
  const weeks = mayTakeEightWeeks ? loan.weeks || told.weeks : '24 Weeks';
  const mayChoose = !!alternativeStart || loan.period === 'Standard';
  const chosen = (mayChoose && loan.period) || told.period;

  const ofLength = possible.filter((each) => each.weeks === (weeks ?? lengths[0]));
  const [standard, alternative] = ofLength as [PossiblePeriod, PossiblePeriod?];
  const selected = chosen === 'Alternate' ? alternative! : standard;
  const lastDay = loan.end ?? loan.savedEnd;
  const usualEnd = loan.weeks || chosen ? selected.end : undefined;
  return {
    standard,
    alternative,
    mayTakeEightWeeks,
    told,
    weeks,
    chosen,
    selected,
    endsWithin: selected,
    end: (weeks && chosen ? within(selected, lastDay) : lastDay) ?? usualEnd,
  };
}

/** The last day of a saved estimate usually is the end of one of the periods that the loan may have. */
function toldBy(lastDay: NgbDateStruct, periods: PossiblePeriod[]): Told {
  const ending = periods.filter(({ end }) => isSame(end, lastDay));
  const possible = ending.length ? ending : periods;
  return {
    weeks: only(possible.map(({ weeks }) => weeks)),
    period: only(possible.map(({ period }) => period)),
  };
}

function only<T>(values: T[]): T | undefined {
  return new Set(values).size === 1 ? values[0] : undefined;
}

export interface Captions {
  incurred: string;
  projected: string;
  total: string;
}

/** The days that the columns of each section cover. */
export function captionsOf(
  { standard, selected, chosen, end = selected.end }: Periods,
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
