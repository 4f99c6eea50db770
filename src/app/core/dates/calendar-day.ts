import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';

/** "MM/DD/YYYY"; no value, or a text that is no date, gives an empty text. */
export function getMMDDYYYY(date: Date | string | null | undefined): string {
  if (!date) return '';
  // A text such as "2024-03-07" names a day; read as a moment it would be the day before, west of Greenwich.
  const [, isoYear, isoMonth, isoDay] = /^(\d{4})-(\d\d)-(\d\d)/.exec(String(date)) ?? [];
  if (isoYear) return `${isoMonth}/${isoDay}/${isoYear}`;
  const read = new Date(date);
  if (Number.isNaN(read.getTime())) return '';
  const [month, day] = [read.getMonth() + 1, read.getDate()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${month}/${day}/${read.getFullYear()}`;
}

/** The day as date pickers hold it; none for a text that is no date. */
export function dayOf(date: Date | string | null | undefined): NgbDateStruct | null {
  const [month, day, year] = getMMDDYYYY(date).split('/').map(Number);
  return year ? { year, month, day } : null;
}

/** Where the day of an "MM/DD/YYYY" text begins; none for another text. */
export function readDay(text: string): Date | null {
  const [, month, day, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text) ?? [];
  return year ? new Date(+year, +month - 1, +day) : null;
}

/** Where a picked day begins. */
export function dateOf({ year, month, day }: NgbDateStruct): Date {
  return new Date(year, month - 1, day);
}

/** Where a later or an earlier day begins: at 1:00, if the clocks change at its midnight. */
export function plusDays(date: Date, days: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

/** Each day from the first to the last. */
export function daysBetween(first: Date, last: Date): Date[] {
  const days: Date[] = [];
  for (let day = first; day <= last; day = plusDays(day, 1)) days.push(day);
  return days;
}

/** "Mar 07, 2025", in the language of the page; a text that is no date shows as it came. */
export function dayInWords(date: string | null | undefined): string {
  const day = dayOf(date);
  if (!day) return date ?? '';
  return dateOf(day).toLocaleDateString(document.documentElement.lang || 'en', {
    year: 'numeric',
    month: 'short',
    day: '2-digit',
  });
}
