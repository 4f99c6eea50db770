/**
 * "Next" on Android's keyboard and the arrows above an iPad's send no key: the browser goes to the nearest field that
 * it finds. It passes over cells that aren't drawn, and Safari over those below the names and totals: the next number
 * would be another person's. So it finds one of these first, on each side of the cell in use, and the grid hears Tab.
 * Nobody sees them, and they lie above whatever the cell has scrolled below.
 */
export class SideFields {
  private readonly fields = navigator.maxTouchPoints
    ? [this.create('0 0 0 -4px'), this.create('0 -4px 0 0')]
    : [];
  private editor?: HTMLInputElement;

  has(target: EventTarget | null): boolean {
    return this.fields.includes(target as HTMLInputElement);
  }

  surround(editor: HTMLInputElement): void {
    this.editor = editor;
    const [before, after] = this.fields;
    if (!before) return;
    // The keyboard stays as it is on the way.
    before.inputMode = after.inputMode = editor.inputMode;
    editor.before(before);
    editor.after(after);
  }

  /** Else the keys of the browser's own would lead back into the cell. */
  leave(to?: EventTarget | null): void {
    if (to && (to === this.editor || this.has(to))) return;
    for (const field of this.fields) field.remove();
  }

  private create(margin: string): HTMLInputElement {
    const field = document.createElement('input');
    field.className = 'passes-on';
    field.ariaHidden = 'true';
    field.autocomplete = 'off';
    field.style.cssText = `position: relative; z-index: 3; width: 4px; height: 4px; margin: ${margin};
      padding: 0; border: 0; font-size: 1rem; vertical-align: top; opacity: 0`;
    field.onfocus = () => this.press(field === this.fields[0]);
    // Who taps there means the cell.
    field.onmousedown = () => false;
    return field;
  }

  private press(shiftKey: boolean): void {
    const tab = { key: 'Tab', shiftKey, bubbles: true, cancelable: true };
    const isStaying = this.editor!.dispatchEvent(new KeyboardEvent('keydown', tab));
    if (isStaying && shiftKey) this.editor!.focus();
  }
}
