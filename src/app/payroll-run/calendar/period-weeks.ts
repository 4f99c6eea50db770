import { daysBetween, plusDays, readDay } from '../../core/dates/calendar-day';
import type { PayPeriod } from './client-payroll-calendar-service';

export interface CalendarDay {
  date: Date;
  isToday: boolean;
  isDueDate: boolean;
  isCheckDate: boolean;
}

/** The current pay period up to its pay date, in whole weeks from Sunday to Saturday. */
interface PeriodWeeks {
  monthLabel: string;
  weeks: CalendarDay[][];
}

/** None when no period is current. When periods overlap, the first of the schedule is. */
export function currentWeeks(
  schedule: readonly PayPeriod[],
  now = new Date(),
): PeriodWeeks | undefined {
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  for (const period of schedule) {
    const start = readDay(period.payPeriodStart);
    const payDate = readDay(period.payDate);
    if (!start || !payDate || start > today || payDate < today) continue;
    const dueDate = readDay(period.callInDate);
    const days = wholeWeeks(start, payDate).map((date) => ({
      date,
      isToday: +date === +today,
      isDueDate: +date === Number(dueDate),
      isCheckDate: +date === +payDate,
    }));
    return {
      monthLabel: monthLabel(days[0].date, days[days.length - 1].date),
      weeks: Array.from({ length: days.length / 7 }, (_, i) => days.slice(i * 7, i * 7 + 7)),
    };
  }
  return undefined;
}

function wholeWeeks(start: Date, end: Date): Date[] {
  return daysBetween(plusDays(start, -start.getDay()), plusDays(end, 6 - end.getDay()));
}

function monthLabel(first: Date, last: Date): string {
  const month = (date: Date) => date.toLocaleDateString('en-US', { month: 'long' });
  const end = `${month(last)} ${last.getFullYear()}`;
  if (first.getFullYear() !== last.getFullYear()) {
    return `${month(first)} ${first.getFullYear()} - ${end}`;
  }
  return first.getMonth() === last.getMonth() ? end : `${month(first)} - ${end}`;
}
