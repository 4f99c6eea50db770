import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** What a field holds in which somebody has typed. */
interface Text {
  now: string;
  /** The last one that code has written there. */
  written?: string;
}

/** What was left there stays: in a list, the next digits are another person's, and behind a dialog nobody looks. */
const kept = '[data-grid], [aria-hidden=true], [inert]';

/**
 * In Chromium, undo belongs to the page, and leads back into fields that were left. Where code has written another
 * text since, it puts the former one beside that: an account number becomes two in one.
 */
export function provideSafeUndo() {
  return provideEnvironmentInitializer(() => {
    const document = inject(DOCUMENT);
    const texts = new Map<EventTarget | null, Text>();
    /** The field that the browser is about to change, as it says */
    let named: HTMLElement | undefined;
    const listen = (type: 'beforeinput' | 'input', handle: (event: InputEvent) => void) =>
      document.addEventListener(type, (event) => handle(event as InputEvent), { capture: true });

    listen('beforeinput', (event) => {
      for (const [field, text] of texts) {
        const { isConnected, value } = field as HTMLInputElement;
        if (!isConnected) texts.delete(field);
        else if (value !== text.now) text.now = text.written = value;
      }
      const { inputType, target } = event;
      named = target as HTMLElement;
      const text = texts.get(target);
      const isOver = inputType === 'historyUndo' && !!text && text.now === text.written;
      const isLeft = target !== document.activeElement && !!(target as Element).closest(kept);
      if (isOver || (isLeft && inputType.startsWith('history'))) event.preventDefault();
    });
    listen('input', (event) => {
      const field = event.target as HTMLInputElement;
      const text = texts.get(field);
      const meant = named;
      named = undefined;
      if (text && meant && field !== meant && event.inputType?.startsWith('history')) {
        // Chrome 109 names the field in use, and changes another one.
        field.value = text.written = text.now;
        event.stopImmediatePropagation();
        setTimeout(() => meant.focus());
      } else texts.set(field, { ...text, now: field.value });
    });
  });
}
