/**
 * As Tab does, with the text selected: what is typed next replaces it. Controls that aren't shown, as in a closed menu,
 * don't take the focus. Answers whether one has.
 */
export function focusFirst(controls: HTMLElement[]): boolean {
  return controls.some((control) => {
    // Whoever is there already may be typing, or correct one sign.
    if (document.activeElement === control) return true;
    control.focus();
    if (document.activeElement !== control) return false;
    mark(control);
    return true;
  });
}

/** Selects its text, if it is a field. */
export function mark(control: Element): void {
  if (!(control instanceof HTMLInputElement)) return;
  control.select();
  control.addEventListener('pointerup', unmark, { once: true });
}

/** A tap leaves a selected text selected: whoever only wants to add to it would replace it. */
function unmark({ pointerType, currentTarget }: PointerEvent): void {
  if (pointerType !== 'touch') return;
  // That follows a tap, but not a finger that has rested there.
  const drop = () => getSelection()!.removeAllRanges();
  currentTarget!.addEventListener('mousedown', drop, { once: true });
}
