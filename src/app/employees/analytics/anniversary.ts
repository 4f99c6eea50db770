const day = 24 * 60 * 60 * 1000;

/**
 * How long someone has been with the company, and since when: "6 years | 12/25/2020". An anniversary
 * that is still to come this year counts already; else the years are rounded.
 */
export function anniversaryText(lastHire: string, now = new Date()): string {
  const [month, date, year] = lastHire.split('/').map(Number);
  if (!year) return lastHire;
  const leapDays = Math.floor((now.getFullYear() - year) / 4);
  const days = Math.floor((now.getTime() - new Date(year, month - 1, date).getTime()) / day);
  const exact = (days - leapDays) / 365;
  const isToCome = new Date(now.getFullYear(), month - 1, date) > now;
  const years = isToCome ? Math.ceil(exact) : Math.round(exact);
  const text = years < 1 ? '< than a year' : `${years} ${years === 1 ? 'year' : 'years'}`;
  return `${text} | ${lastHire}`;
}
