import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** Typed from paper: the next digits are another number. */
const list = '[data-grid]';
/** Behind a dialog */
const unseen = '[aria-hidden=true], [inert]';

/**
 * In Chromium, undo belongs to the page, and changes fields that were left. Where code has written another text
 * since, it puts the former one beside that: an account number becomes two in one. Here it only leads back to such
 * a field, so that the right number can take the place of the wrong one.
 */
export function provideSafeUndo() {
  return provideEnvironmentInitializer(() => {
    const document = inject(DOCUMENT);
    /** What the fields have held since code has last written there: undo may lead back to that alone. */
    const held = new Map<HTMLInputElement, string[]>();
    /** The field that the browser is about to change, as it says */
    let named: HTMLInputElement | undefined;
    let typedIn: Element | undefined;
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

    /** Who takes back what they have typed here goes on here. */
    const staysIn = (active: Element | null, left: HTMLInputElement) =>
      typedIn === active ||
      (!!active?.closest(list) && !left.closest(list)) ||
      !!left.closest(unseen);
    const leadTo = (field: HTMLInputElement) => {
      field.focus();
      field.select();
    };

    listen('beforeinput', (field, event, isHistory) => {
      for (const [known, texts] of held) {
        if (!known.isConnected) held.delete(known);
        else if (known.value !== texts.at(-1)) held.set(known, [known.value]);
      }
      named = field;
      if (!isHistory) {
        typedIn = field;
        if (field.localName === 'input' && !held.has(field)) held.set(field, [field.value]);
        return;
      }
      const { activeElement } = document;
      const isLeft = field !== activeElement;
      const isOver = isLeft && staysIn(activeElement, field);
      const isListed = isLeft && !!field.closest(list);
      const isWritten = held.get(field)?.length === 1;
      if (!isOver && !isListed && !isWritten) return;
      event.preventDefault();
      if (isLeft && !isOver) leadTo(field);
    });
    listen('input', (field, event, isHistory) => {
      const texts = held.get(field);
      const meant = named;
      named = undefined;
      // Chrome 109 names the field in use, and changes another one.
      const isOther = !!meant && field !== meant;
      if (texts && isHistory && (isOther || !texts.includes(field.value))) {
        field.value = texts.at(-1)!;
        event.stopImmediatePropagation();
        if (isOther) setTimeout(() => (staysIn(meant, field) ? meant.focus() : leadTo(field)));
        return;
      }
      const isShorter = field.value.length < (texts?.at(-1)?.length ?? 0);
      texts?.push(field.value);
      // It may have taken back the last digit alone.
      const isNumber = !/[^\d.,]/.test(field.value);
      if (isHistory && isShorter && isNumber && field.closest(list)) field.select();
    });
  });
}
