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
  private editor: HTMLElement | null = null;

  has(target: EventTarget | null): boolean {
    return this.fields.includes(target as HTMLInputElement);
  }

  /** Without an editor they go: the browser's own keys would lead back into the cell that was left. */
  surround(editor: HTMLElement | null, isByKey = false): void {
    this.editor = editor;
    if (!this.fields.length) return;
    // Who has keys sees the new figures first.
    if (isByKey) requestAnimationFrame(() => setTimeout(() => this.place()));
    else this.place();
  }

  private place(): void {
    const { editor } = this;
    for (const [at, field] of this.fields.entries()) {
      field.remove();
      if (!editor) continue;
      // The keyboard stays as it is on the way.
      field.inputMode = editor.inputMode;
      if (at) editor.after(field);
      else editor.before(field);
    }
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
    const editor = this.editor!;
    const isStaying = editor.dispatchEvent(new KeyboardEvent('keydown', tab));
    if (isStaying && shiftKey) editor.focus();
  }
}
