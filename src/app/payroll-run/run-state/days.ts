/** Local midnight of a "MM/DD/YYYY" day */
export function readDay(text: string): Date | null {
  const [, month, day, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text) ?? [];
  return year ? new Date(+year, +month - 1, +day) : null;
}
