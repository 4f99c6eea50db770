/** Local midnight of a "MM/DD/YYYY" day */
export function readDay(text: string): Date | null {
  const [, month, day, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text) ?? [];
  return year ? new Date(+year, +month - 1, +day) : null;
}

export function dayText(date: Date): string {
  const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${month}/${day}/${date.getFullYear()}`;
}
