import { addDays, dayText } from '../dates.ts';
import type { Compensation } from '../model.ts';

export interface PayPeriod {
  payGroup: string;
  start: Date;
  end: Date;
  payDate: Date;
}

export function weeksPerPay(payGroup: string): number {
  return payGroup === 'BW' ? 2 : 1;
}

export function paysPerYear(payGroup: string): number {
  return 52 / weeksPerPay(payGroup);
}

export function annualPay({ payRate, standardHours, payGroup }: Compensation): number {
  return payRate * standardHours * paysPerYear(payGroup);
}

/**
 * Weeks end on Sundays; they are paid on the Friday after, every second one for biweekly groups, or on the
 * day before a bank holiday.
 */
export function payPeriods(payGroup: string, from: Date, to: Date): PayPeriod[] {
  const weeks = weeksPerPay(payGroup);
  const [first, last] = [addDays(from, 0), addDays(to, 1)];
  const periods: PayPeriod[] = [];
  for (let friday = nextFriday(from); friday <= last; friday = addDays(friday, 7)) {
    const payDate = bankingDay(friday);
    if (weekNumber(friday) % weeks || payDate < first || payDate > to) continue;
    const end = addDays(friday, -5);
    periods.push({ payGroup, start: addDays(end, 1 - 7 * weeks), end, payDate });
  }
  return periods;
}

/** The payroll that is handed in already, and the one after it, which is open. */
export function comingPeriods(payGroup: string, today: Date): PayPeriod[] {
  return payPeriods(payGroup, addDays(today, 1), addDays(today, 29)).slice(0, 2);
}

/** Thanksgiving comes to these. All others are Mondays, on which nothing is due. */
const bankHolidays = ['01/01', '06/19', '07/04', '11/11', '12/25'];

/** The day itself, or the one before when banks are closed. */
export function bankingDay(day: Date): Date {
  const isThanksgiving =
    day.getMonth() === 10 && day.getDay() === 4 && Math.ceil(day.getDate() / 7) === 4;
  const isClosed = isThanksgiving || bankHolidays.includes(dayText(day).slice(0, 5));
  return isClosed ? addDays(day, -1) : day;
}

/** Which pay of its month one is: what a holiday moves out of the month still counts there. */
export function payOfMonth(payGroup: string, payDate: Date): number {
  return Math.ceil(nextFriday(payDate).getDate() / (7 * weeksPerPay(payGroup)));
}

/** How many pays of its year come before one. Nobody is paid on New Year's Day. */
export function paysBefore(payGroup: string, payDate: Date): number {
  const first = nextFriday(new Date(payDate.getFullYear(), 0, 2));
  return Math.floor((weekNumber(payDate) - weekNumber(first)) / weeksPerPay(payGroup));
}

/** The one that a day is in. */
export function periodOf(payGroup: string, day: Date): PayPeriod {
  const midnight = addDays(day, 0);
  return payPeriods(payGroup, midnight, addDays(day, 28)).find(({ end }) => end >= midnight)!;
}

function nextFriday(date: Date): Date {
  return addDays(date, (12 - date.getDay()) % 7);
}

/** Counts on without a break, so that every second week stays the same one. */
function weekNumber(date: Date): number {
  return Math.floor(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 604_800_000);
}
