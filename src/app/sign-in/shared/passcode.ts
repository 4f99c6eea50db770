/** A passcode as it is checked: a message may show it as "123 456" or "123-456". */
export function plainPasscode(typed: string): string {
  return typed.replace(/[^a-z\d]/gi, '');
}
