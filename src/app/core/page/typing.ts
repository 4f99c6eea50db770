import { DOCUMENT, inject, Service } from '@angular/core';

/** These lead to what opens next, or do nothing alone. */
const notTyped = ['Escape', 'Shift', 'Control', 'Alt', 'Meta'];

/** A box is pressed, not typed in: the question that follows is read and answered at once. */
const field = 'input:not([type=checkbox], [type=radio]), select, textarea';

/** Knows whether the user types: who does so looks at their paper, and the next key is meant for a field. */
@Service()
export class Typing {
  private readonly document = inject(DOCUMENT);
  /** Since the last press, whether or not a field took the keys. */
  private hasTyped = false;

  constructor() {
    const listen = (type: 'keydown' | 'click', handle: (event: Event) => void) =>
      this.document.defaultView!.addEventListener(type, handle, { capture: true });
    listen('keydown', (event) => {
      const { key, repeat } = event as KeyboardEvent;
      if (!repeat) this.hasTyped = !notTyped.includes(key);
    });
    // Enter and the blank press a button by a click, too.
    listen('click', () => (this.hasTyped = false));
  }

  isGoingOn(): boolean {
    return this.hasTyped || !!this.document.activeElement?.matches(field);
  }
}
