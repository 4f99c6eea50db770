// Commas only where they part thousands: "40,5" is not 405, nor "0,125" 125. A dollar sign within the
// digits is a 4 typed with Shift.
const pattern =
  /^(?:\$\s*)?(-)?(\()?(?:\$\s*)?((?:\d+|[1-9]\d{0,2}(?:,\d{3})+)(?:\.\d*)?|\.\d+)\)?$/;

/** Above it, a number no longer holds every cent. */
const tooLarge = 1e13;

/** The amount of a text such as "$1,234.50", "-12" or "(12.00)"; null when the whole text isn't one. */
export function readMoney(text: string | number | null | undefined): number | null {
  if (typeof text === 'number') return Number.isFinite(text) ? text : null;
  const bare = (text ?? '').trim();
  const [, minus, parenthesis, digits] = pattern.exec(bare) ?? [];
  if (!digits || !!parenthesis !== bare.endsWith(')')) return null;
  const amount = Number(digits.replaceAll(',', ''));
  if (amount >= tooLarge) return null;
  return minus || parenthesis ? -amount : amount;
}

const plain = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 10,
  useGrouping: false,
});

/** "1234.50", as amounts are sent: nothing is rounded off. No amount gives an empty text. */
export function plainMoney(amount: number | null): string {
  return amount === null ? '' : plain.format(amount);
}

/** What a form sends of an entry. One that wasn't changed goes back as it came: "25.00", or null. */
export function asStored<Stored extends string | number | null | undefined>(
  value: string | number | null,
  stored: Stored,
): string | Stored {
  const isUnchanged = readMoney(stored) === value || (value === '' && !stored);
  return isUnchanged ? stored : String(value ?? '');
}

const formats = { 2: moneyFormat(2), 4: moneyFormat(4) };

/** "$1,234.50", with four decimals for rates; no value gives an empty text. */
export function formatMoney(
  value: string | number | null | undefined,
  decimals: 2 | 4 = 2,
): string {
  const amount = readMoney(value);
  return amount === null ? '' : formats[decimals].format(amount);
}

function moneyFormat(decimals: number): Intl.NumberFormat {
  return new Intl.NumberFormat('en-US', {
    style: 'currency',
    currency: 'USD',
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    // What rounds to zero has no minus.
    signDisplay: 'negative',
  });
}
