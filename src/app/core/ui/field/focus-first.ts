/**
 * As Tab does, with the text selected: what is typed next replaces it. Controls that aren't shown, as in a closed menu,
 * don't take the focus. Answers whether one has.
 */
export function focusFirst(controls: HTMLElement[]): boolean {
  return controls.some((control) => {
    control.focus();
    if (document.activeElement !== control) return false;
    if (control instanceof HTMLInputElement) {
      control.select();
      control.addEventListener('pointerup', unmark, { once: true });
    }
    return true;
  });
}

/** A tap leaves a selected text selected: whoever only wants to add to it would replace it. */
function unmark({ pointerType, currentTarget }: PointerEvent): void {
  if (pointerType !== 'touch') return;
  // That follows a tap, but not a finger that has rested there.
  const drop = () => getSelection()!.removeAllRanges();
  currentTarget!.addEventListener('mousedown', drop, { once: true });
}
