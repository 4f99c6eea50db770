/**
 * As Tab does, with the text selected: what is typed next replaces it. Controls that aren't shown, as in a closed menu,
 * don't take the focus. Answers whether one has.
 */
export function focusFirst(controls: HTMLElement[]): boolean {
  return controls.some((control) => {
    control.focus();
    if (document.activeElement !== control) return false;
    if (control instanceof HTMLInputElement) control.select();
    return true;
  });
}
