export const masks = { phone: '(###) ###-####', ssn: '###-##-####', zip: '#####-####', digits: '' };

export type Mask = keyof typeof masks;

/** The digits of a text in the pattern of the mask, as far as they go; surplus ones follow it. */
export function masked(text: string, mask: Mask): string {
  const digits = [...text.replace(/\D/g, '')];
  let shown = '';
  for (const sign of masks[mask]) {
    if (!digits.length) break;
    shown += sign === '#' ? digits.shift() : sign;
  }
  return shown + digits.join('');
}

/** Writes the typed text of the field in its pattern; the caret stays behind the digit that was typed. */
export function writeMasked(field: HTMLInputElement | HTMLTextAreaElement, mask: Mask): void {
  const { value, selectionStart } = field;
  const digitsBefore = value.slice(0, selectionStart ?? value.length).replace(/\D/g, '').length;
  field.value = masked(value, mask);
  const caret = field.value.match(new RegExp(`^(\\D*\\d){${digitsBefore}}`))![0].length;
  field.setSelectionRange(caret, caret);
}
