type Text = string | null | undefined;

/** Whether two texts are the same but for capitals; a missing one counts as empty. */
export function isSameText(one: Text, other: Text): boolean {
  return (one ?? '').toLowerCase() === (other ?? '').toLowerCase();
}

/** Whether the text holds what the user looks for, in capitals or not; blanks around that don't count. */
export function holdsText(text: Text, search: string): boolean {
  return (text ?? '').toLowerCase().includes(search.trim().toLowerCase());
}

/** `joined(', ', lastName, firstName)`: what is there of them. */
export function joined(separator: string, ...texts: Text[]): string {
  return texts.filter(Boolean).join(separator);
}
