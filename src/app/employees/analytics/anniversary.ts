/** How long someone will have been with the company this year, and since when: "6 years | 12/25/2020". */
export function anniversaryText(lastHire: string, now = new Date()): string {
  const year = Number(lastHire.split('/')[2]);
  if (!year) return lastHire;
  const years = now.getFullYear() - year;
  const text = years < 1 ? '< than a year' : `${years} ${years === 1 ? 'year' : 'years'}`;
  return `${text} | ${lastHire}`;
}
