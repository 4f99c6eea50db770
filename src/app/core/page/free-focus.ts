/**
 * Whether the focus can be led to what the user has just opened: what had it is gone, or only a part of
 * the page has it, in which nobody types.
 */
export function isFocusFree({ activeElement: focused, body }: Document): boolean {
  return !focused || focused === body || focused.matches('main, main h1, main [role=group]');
}
