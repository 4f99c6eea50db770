import { addDays } from '../dates.ts';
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

/** Weeks end on Sundays; they are paid on the Friday after, every second one for biweekly groups. */
export function payPeriods(payGroup: string, from: Date, to: Date): PayPeriod[] {
  const weeks = weeksPerPay(payGroup);
  const periods: PayPeriod[] = [];
  for (let payDate = nextFriday(from); payDate <= to; payDate = addDays(payDate, 7)) {
    if (weekNumber(payDate) % weeks) continue;
    const end = addDays(payDate, -5);
    periods.push({ payGroup, start: addDays(end, 1 - 7 * weeks), end, payDate });
  }
  return periods;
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
