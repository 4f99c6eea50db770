import { readDay } from '../../core/dates/calendar-day';

/** How long someone will have been with the company this year, and since when: "6 years | 12/25/2020". */
export function anniversaryText(lastHire: string, now = new Date()): string {
  const year = readDay(lastHire)?.getFullYear();
  if (!year) return lastHire;
  const years = now.getFullYear() - year;
  const text = years < 1 ? '< than a year' : `${years} ${years === 1 ? 'year' : 'years'}`;
  return `${text} | ${lastHire}`;
}
