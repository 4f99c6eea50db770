/** Dates travel as "MM/DD/YYYY" texts and are calendar days. */
export function dayText(date: Date): string {
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return `${String(month).padStart(2, '0')}/${String(day).padStart(2, '0')}/${year}`;
}

export function addDays(date: Date, days: number): Date {
  // Date rolls over by itself: January 30 and 3 days give February 2. The time of day is dropped.
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

const times = new Map<string, number>();

/** Reads "MM/DD/YYYY". Payrolls compare the same few days very often. */
export function readDay(text: string): Date {
  if (!times.has(text)) {
    const [month, day, year] = text.split('/').map(Number);
    times.set(text, new Date(year, month - 1, day).getTime());
  }
  // A new Date for each caller, since a shared one could be changed by any of them.
  return new Date(times.get(text)!);
}

export function yearsBetween(earlier: Date, later: Date): number {
  // From June 15, 1990 to June 14, 2024 the difference of 34 loses one: 33.
  const birthdayReached =
    later.getMonth() > earlier.getMonth() ||
    (later.getMonth() === earlier.getMonth() && later.getDate() >= earlier.getDate());
  return later.getFullYear() - earlier.getFullYear() - (birthdayReached ? 0 : 1);
}
