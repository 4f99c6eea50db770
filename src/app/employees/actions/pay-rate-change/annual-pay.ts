/** Pay periods of a year: two weeks ("B"), a week, half a month ("S") and a month. */
const perYear: Record<string, number> = { B: 26, W: 52, S: 24, M: 12 };

/** What a rate comes to in a year; nothing when that can't be told. `hours` are those of a pay period. */
export function annualPay(
  rate: number | null,
  unit: string | null,
  hours: number | null,
  payPeriod: string,
): number | undefined {
  if (rate === null || !unit) return undefined;
  if (unit === 'Y') return rate;
  return rate * (unit === 'H' ? (hours ?? 0) * perYear[payPeriod] : perYear[unit]) || undefined;
}
