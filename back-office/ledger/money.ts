/** Dollars, rounded to cents. Half a cent may be stored as slightly less, as in 32.55 * 18.5. */
export function cents(amount: number): number {
  return Math.round(amount * 100 + 1e-6) / 100;
}

export function sum<T>(list: readonly T[], amount: (entry: T) => number): number {
  return cents(list.reduce((total, entry) => total + amount(entry), 0));
}

const withSeparators = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** "1,234.50", as amounts travel in reports. */
export function amountText(amount: number): string {
  return withSeparators.format(amount);
}
