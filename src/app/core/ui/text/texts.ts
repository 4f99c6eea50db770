type Text = string | null | undefined;

/** Whether two texts are the same but for capitals; a missing one counts as empty. */
export function isSameText(one: Text, other: Text): boolean {
  return (one ?? '').toLowerCase() === (other ?? '').toLowerCase();
}

/** Whether the text holds what the user looks for. */
export function holdsText(text: Text, search: string): boolean {
  return searchable(text).includes(searchable(search));
}

/**
 * What searches compare: capitals, accents, commas and typographic signs make no difference, nor do the tab or
 * the blanks between two names that were copied.
 */
export function searchable(text: Text): string {
  // "Reed,Ann" is "Reed, Ann", and "1,250" is 1250.
  const spaced = (text ?? '').toLowerCase().replace(/,(?=[^\s\d])/g, ' ');
  const plain = spaced.replaceAll(',', '').trim();
  // Most texts end here: each key of a search reads thousands.
  if (!/[^ -~]|  /.test(plain)) return plain;
  return plainSigns(plain).normalize('NFD').replace(/\p{M}/gu, '').replace(/\s+/g, ' ').trim();
}

const typographic: readonly (readonly [RegExp, string])[] = [
  [/[‘’]/g, "'"],
  [/[“”]/g, '"'],
  [/[–—−]/g, '-'],
  [/…/g, '...'],
  [/[\u00a0\u2007\u202f]/g, ' '],
];

/** The signs that phones and word processors write by themselves, as a computer's keyboard has them. */
export function plainSigns(text: string): string {
  return typographic.reduce((plain, [sign, key]) => plain.replace(sign, key), seenSigns(text));
}

/** Without the signs that nobody sees, which come with copied texts: where a line may break, which way it runs. */
export function seenSigns(text: string): string {
  return text.replace(/[\u00ad\u200b\u200e\u200f\u202a-\u202e\u2060\u2066-\u2069\ufeff]/g, '');
}

/** The first few names of people, "Last, First", and how many others there are. */
export function someOf(names: readonly string[]): string {
  const others = names.length - 5;
  return joined('; ', ...names.slice(0, 5), others > 0 ? `${others} more` : '');
}

/** `joined(', ', lastName, firstName)`: what is there of them. */
export function joined(separator: string, ...texts: Text[]): string {
  return texts.filter(Boolean).join(separator);
}
