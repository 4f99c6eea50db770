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

/** A stored text in the pattern, when it fills that; another one, such as a foreign number, as it is. */
export function storedAs(text: string, mask: Mask): string {
  const shown = masked(text, mask);
  const isOwn = !/\p{L}|^\s*\+(?!1)/u.test(text);
  return isOwn && filled[mask].test(shown) ? shown : text;
}

const filled: Record<Mask, RegExp> = {
  phone: /^\(\d{3}\) \d{3}-\d{4}$/,
  // A list may hold the digits alone while they are typed.
  ssn: /^[\d-]{1,11}$/,
  zip: /^\d{5}(-\d{4})?$/,
  zip5: /^\d{5}$/,
  digits: /^\d+$/,
};

/** What `writeMasked` has left as it is can't be read. */
export function isUnmasked(text: string, mask: Mask): boolean {
  return mask === 'digits' ? /\D/.test(text.trim()) : /\p{L}/u.test(text);
}

/**
 * Amid the digits, other than those that group them: 1.23457E+11, 1500.00, or two cells that were copied at once.
 * Between two of a column the browser writes a blank, but no group is as long as a number.
 */
const otherSign = /\d.*[^\d \u00a0\u202f\p{Pd}].*\d|\d{7} +\d{7}/u;

/** Those that are being dictated. */
const composing = new WeakSet<Element>();

/**
 * Writes the typed text of the field, which showed `before`, in its pattern; the caret stays behind the digit
 * that was typed. A wrong key is dropped, but not a sign amid a number that was pasted: its digits would look right.
 */
export function writeMasked(
  field: HTMLInputElement | HTMLTextAreaElement,
  mask: Mask,
  before: string,
  event?: Event,
): void {
  const { isComposing, data, inputType } = (event ?? {}) as Partial<InputEvent>;
  if (isComposing) {
    writeLater(field, mask, before);
    return;
  }
  const { value } = field;
  const place = field.selectionStart ?? value.length;
  const isReplaced = data === value;
  if (isUnmasked(before, mask) && !isReplaced) {
    // It stays wrong until the last such sign has gone.
    if (isUnmasked(value, mask)) return;
  } else if (mask === 'digits') {
    // No key has written a sign amid the digits before the caret, or behind it.
    if ([value.slice(0, place), value.slice(place)].some((part) => otherSign.test(part))) return;
  }
  const digits = value.slice(place).replace(/\D/g, '');
  // Delete has taken a sign of the pattern, which comes back: the digit behind it was meant.
  const isSign = inputType === 'deleteContentForward' && masked(value, mask) === before;
  const behind = isSign ? digits.slice(1) : digits;
  const text = masked(value.slice(0, place) + behind, mask);
  const caret = text.match(new RegExp(`(\\D*\\d){${behind.length}}$`))?.index ?? 0;
  // Written anew after each key, a text is undone digit by digit, and what is typed next follows the others. That is
  // right only once there are signs of the pattern, where undo would take back a whole group and not every screen
  // refuses what is left, and after a deletion, which undo of the next digit would take back as well.
  const isRight = text === value && caret === place && !/\D/.test(text);
  if (isRight && !inputType?.startsWith('delete')) return;
  field.value = text;
  field.setSelectionRange(caret, caret);
}

/**
 * Whether a key writes nothing. Taken out afterwards, its sign would part what undo takes back at once. Over a
 * selection it empties that.
 */
export function isSurplus(
  { inputType, data, target }: InputEvent,
  mask: Mask | undefined,
  before: string,
): boolean {
  const { selectionStart, selectionEnd } = target as HTMLInputElement;
  const isSign = inputType === 'insertText' && /^\D$/.test(data ?? '');
  const isAdded = isSign && selectionStart === selectionEnd;
  return isAdded && mask === 'digits' && !isUnmasked(before, mask);
}

/**
 * The digits of a number that is being pasted with blanks or dashes. Taken out afterwards, these would keep undo from
 * taking it back, and the next number would follow it.
 */
export function pastedDigits(
  { inputType, data, target }: InputEvent,
  mask: Mask | undefined,
  before: string,
): string | undefined {
  if (mask !== 'digits' || inputType !== 'insertFromPaste' || isUnmasked(before, mask)) return;
  const { value, selectionStart } = target as HTMLInputElement;
  // Between two cells of a column, as the browser would write them
  const text = (data ?? '').replace(/[\r\n]/g, ' ');
  const isWrong = otherSign.test(value.slice(0, selectionStart ?? 0) + text);
  return !isWrong && /\D/.test(text) ? text.replace(/\D/g, '') : undefined;
}

/** What is written amid a dictated number is added to it. */
function writeLater(...[field, mask, before]: Parameters<typeof writeMasked>): void {
  if (composing.has(field)) return;
  composing.add(field);
  const write = () => {
    composing.delete(field);
    writeMasked(field, mask, before);
    field.dispatchEvent(new Event('input', { bubbles: true }));
  };
  field.addEventListener('compositionend', write, { once: true });
}
