export const masks = {
  phone: '(###) ###-####',
  ssn: '###-##-####',
  zip: '#####-####',
  zip5: '#####',
  digits: '',
};

export type Mask = keyof typeof masks;

/** The digits of a text in the pattern of the mask, as far as they go; surplus ones follow it. */
export function masked(text: string, mask: Mask): string {
  const digits = [...digitsOf(text, mask)];
  let shown = '';
  for (const sign of masks[mask]) {
    if (!digits.length) break;
    shown += sign === '#' ? digits.shift() : sign;
  }
  return shown + digits.join('');
}

/** How many digits the pattern has room for, when the text has more. Cut, it would look right. */
export function exceeded(text: string, mask: Mask): number | undefined {
  const room = masks[mask].replace(/[^#]/g, '').length;
  return room && digitsOf(text, mask).length > room ? room : undefined;
}

/** Eleven digits of a phone number begin with the "1" of the country, which the pattern leaves out. */
function digitsOf(text: string, mask: Mask): string {
  const digits = text.replace(/\D/g, '');
  return mask === 'phone' ? digits.replace(/^1(?=\d{10}$)/, '') : digits;
}

/** What `writeMasked` has left as it is can't be read. */
export function holdsLetter(text: string): boolean {
  return /\p{L}/u.test(text);
}

/**
 * Writes the typed text of the field, which showed `before`, in its pattern; the caret stays behind the digit
 * that was typed. A wrong key is dropped, but not the letter of a number that a spreadsheet shows as 1.23457E+11:
 * its digits would look right.
 */
export function writeMasked(
  field: HTMLInputElement | HTMLTextAreaElement,
  mask: Mask,
  before: string,
  event?: Event,
): void {
  const { value } = field;
  const place = field.selectionStart ?? value.length;
  // No key has written a letter amid the digits before the caret, or behind it.
  const parts = holdsLetter(before) ? [value] : [value.slice(0, place), value.slice(place)];
  if (mask === 'digits' && parts.some((part) => /\d.*\p{L}.*\d/u.test(part))) return;
  const digits = value.slice(place).replace(/\D/g, '');
  // Delete has taken a sign of the pattern, which comes back: the digit behind it was meant.
  const isSign =
    (event as InputEvent | undefined)?.inputType === 'deleteContentForward' &&
    masked(value, mask) === before;
  const behind = isSign ? digits.slice(1) : digits;
  field.value = masked(value.slice(0, place) + behind, mask);
  const caret = field.value.match(new RegExp(`(\\D*\\d){${behind.length}}$`))?.index ?? 0;
  field.setSelectionRange(caret, caret);
}
