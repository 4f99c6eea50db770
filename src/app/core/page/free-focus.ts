/** Whether nothing has the focus that the user has given it to. */
export function isFocusLost({ activeElement: focused, body }: Document): boolean {
  return !focused || focused === body || focused.matches('.keeps-focus');
}

/**
 * Whether the focus can be led to what the user has just opened: what had it is gone, or only a part of
 * the page has it, in which nobody types.
 */
export function isFocusFree(document: Document): boolean {
  const parts = 'main, main h1, main [role=group]';
  return isFocusLost(document) || document.activeElement!.matches(parts);
}

/** Keeps the next key, and a screen reader, at the place where something vanished. */
export function keepFocusIn(place: HTMLElement): void {
  if (!place.hasAttribute('tabindex')) place.tabIndex = -1;
  place.classList.add('keeps-focus');
  place.focus({ preventScroll: true });
}
