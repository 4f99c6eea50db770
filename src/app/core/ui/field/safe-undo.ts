import { DOCUMENT, inject, provideEnvironmentInitializer } from '@angular/core';

/** Typed from paper: the next digits are another number. */
const list = '[data-grid]';
/** Behind a dialog */
const unseen = '[aria-hidden=true], [inert]';
/** A click or Enter there only leads on; elsewhere it chooses or presses something. */
const typed = 'input:not([role=combobox]), textarea';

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
    /** None once something was chosen or pressed: who undoes that means no number before it. */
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

    const press = ({ target }: Event) => {
      if (!(target as Element).matches(typed)) typedIn = undefined;
    };
    document.addEventListener('click', press, { capture: true });
    document.addEventListener('keydown', (event) => event.key === 'Enter' && press(event), {
      capture: true,
    });

    /** Who takes back what they have done since goes on where they are. */
    const staysIn = (active: Element | null, left: HTMLInputElement) =>
      typedIn !== left ||
      (!!active?.closest(list) && !left.closest(list)) ||
      !!left.closest(unseen);
    const leadTo = (field: HTMLInputElement) => {
      field.focus();
      // Nobody types a whole address once more.
      if (!/\p{L}/u.test(field.value)) field.select();
    };

    listen('beforeinput', (field, event, isHistory) => {
      for (const [known, texts] of held) {
        if (!known.isConnected) held.delete(known);
        else if (known.value !== texts.at(-1)) held.set(known, [known.value]);
      }
      named = field;
      if (!isHistory) {
        if (field.localName === 'input' && !held.has(field)) held.set(field, [field.value]);
        return;
      }
      const { activeElement } = document;
      const isLeft = field !== activeElement;
      const isOver = isLeft && staysIn(activeElement, field);
      // What else was written in a text area would be selected with it.
      const isLeftInput = isLeft && field.localName === 'input';
      const isWritten = held.get(field)?.length === 1;
      if (!isOver && !isLeftInput && !isWritten) return;
      event.preventDefault();
      if (isLeft && !isOver) leadTo(field);
    });
    listen('input', (field, event, isHistory) => {
      if (!isHistory) typedIn = field;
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
