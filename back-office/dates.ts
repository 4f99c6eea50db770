/** Dates travel as "MM/DD/YYYY" texts and are calendar days. */
export function dayText(date: Date): string {
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return `${String(month).padStart(2, '0')}/${String(day).padStart(2, '0')}/${year}`;
}

export function addDays(date: Date, days: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

/** Reads "MM/DD/YYYY". */
export function readDay(text: string): Date {
  const [month, day, year] = text.split('/').map(Number);
  return new Date(year, month - 1, day);
}

export function yearsBetween(earlier: Date, later: Date): number {
  const birthdayReached =
    later.getMonth() > earlier.getMonth() ||
    (later.getMonth() === earlier.getMonth() && later.getDate() >= earlier.getDate());
  return later.getFullYear() - earlier.getFullYear() - (birthdayReached ? 0 : 1);
}
