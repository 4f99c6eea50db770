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
  const field = currentTarget as HTMLInputElement;
  // Fields for e-mail addresses tell no caret, and take none.
  const end = field.selectionEnd;
  if (pointerType === 'touch' && end !== null) field.setSelectionRange(end, end);
}
