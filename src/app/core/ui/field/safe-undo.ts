import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** What was left there stays: in a list, the next digits are another person's, and behind a dialog nobody looks. */
const kept = '[data-grid], [aria-hidden=true], [inert]';

/**
 * In Chromium, undo belongs to the page, and leads back into fields that were left. Where code has written another
 * text since, it puts the former one beside that: an account number becomes two in one.
 */
export function provideSafeUndo() {
  return provideEnvironmentInitializer(() => {
    const document = inject(DOCUMENT);
    /** What the fields have held since code has last written there: undo may lead back to that alone. */
    const held = new Map<HTMLInputElement, string[]>();
    /** The field that the browser is about to change, as it says */
    let named: HTMLInputElement | undefined;
    const listen = (
      type: 'beforeinput' | 'input',
      handle: (field: HTMLInputElement, event: InputEvent, isHistory: boolean) => void,
    ) => {
      const hear = (event: Event) => {
        const { inputType } = event as InputEvent;
        const isHistory = !!inputType?.startsWith('history');
        handle(event.target as HTMLInputElement, event as InputEvent, isHistory);
      };
      document.addEventListener(type, hear, { capture: true });
    };

    listen('beforeinput', (field, event, isHistory) => {
      for (const [typedIn, texts] of held) {
        if (!typedIn.isConnected) held.delete(typedIn);
        else if (typedIn.value !== texts.at(-1)) held.set(typedIn, [typedIn.value]);
      }
      named = field;
      const isWritten = held.get(field)?.length === 1;
      const isLeft = field !== document.activeElement && !!field.closest(kept);
      if (isHistory && (isWritten || isLeft)) event.preventDefault();
      else if (field.localName === 'input' && !held.has(field)) held.set(field, [field.value]);
    });
    listen('input', (field, event, isHistory) => {
      const texts = held.get(field);
      const meant = named;
      named = undefined;
      // Chrome 109 names the field in use, and changes another one.
      const isOther = !!meant && field !== meant;
      if (!texts || !isHistory || (!isOther && texts.includes(field.value))) {
        texts?.push(field.value);
        return;
      }
      field.value = texts.at(-1)!;
      event.stopImmediatePropagation();
      if (isOther) setTimeout(() => meant.focus());
    });
  });
}
