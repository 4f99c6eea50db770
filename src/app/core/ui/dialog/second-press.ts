import { DestroyRef, inject } from '@angular/core';
import { glance } from './read-first';

/** Other buttons may well be pressed again at once, such as the one that leads to the next month. */
const sending: Record<string, string> = {
  ' ': '.btn-primary',
  Enter: '.btn-primary, form input:not([role=combobox])',
};

/** Second presses that are held, though they may have been meant: who has seen a list for a moment skips its first line. */
export const doubtful = new WeakSet<Event>();

/**
 * Who waits presses Enter or the blank twice, or holds it. By the second press nobody has read the dialog that the
 * first one has opened, nor the page that begins in its first field: it does nothing there. Nor does it send once more
 * what the page has just told of, or do anything behind a message that the first one has answered. Behind a form it
 * does, since the next line of a list is opened at once.
 */
export function holdSecondPress(document: Document): void {
  let last = '';
  let lastAt = -Infinity;
  let focusedAt = -Infinity;
  let pressed: Element | null = null;
  let shown: Element[] = [];
  let answered: Element | undefined;

  const isUnmeant = ({ key, repeat, timeStamp }: KeyboardEvent): boolean => {
    const { activeElement: focused } = document;
    const dialog = focused?.closest('ngb-modal-window') ?? undefined;
    const isNew = !!dialog && !shown.includes(dialog);
    // A page begins in its first field. Who still presses there after a glance goes down its list.
    const isLed =
      !isNew && pressed?.matches('a, button') && focused?.matches('input, select, textarea');
    const since = isLed ? focusedAt : isNew ? Math.max(lastAt, focusedAt) : lastAt;
    // Who has pressed another key meanwhile, such as Tab, means this one. On a busy machine it comes late.
    const isAgain = key === last && timeStamp - since < glance;
    const isSecond = key in sending && (repeat || isAgain);
    last = key;
    if (!repeat) lastAt = timeStamp;
    if (!isSecond) {
      // While its request runs, the focus is on none.
      if (focused?.matches('a, button, input, select, textarea')) pressed = focused;
      shown = [...document.querySelectorAll('ngb-modal-window')];
      const isMessage = !!dialog?.querySelector('[appReadFirst]');
      const isForm = !!dialog?.querySelector('input, select, textarea') && !isMessage;
      answered = isForm ? undefined : dialog;
      return false;
    }
    if (isNew || isLed) return true;
    if (focused === pressed && focused?.matches(sending[key])) return true;
    // A menu sends nothing by itself.
    return !!answered && answered !== dialog && !focused?.matches('.dropdown-toggle');
  };

  const over = new AbortController();
  inject(DestroyRef).onDestroy(() => over.abort());
  let press: KeyboardEvent | undefined;
  const listen = <Type extends keyof DocumentEventMap>(
    type: Type,
    handle: (event: DocumentEventMap[Type]) => void,
  ) => document.addEventListener(type, handle, { capture: true, signal: over.signal });
  listen('keydown', (event) => {
    if (!event.repeat) press = event;
    if (!isUnmeant(event)) return;
    event.preventDefault();
    const { activeElement: focused } = document;
    const isInList = focused !== pressed && focused?.matches('[data-editor]');
    const isSeen = !event.repeat && event.timeStamp - focusedAt > glance / 2;
    if (event.key === 'Enter' && isInList && isSeen) doubtful.add(event);
  });
  // The blank presses a button only when it is let go, in some browsers whatever became of its "keydown".
  listen('keyup', (event) => {
    if (event.key === last) lastAt = event.timeStamp;
    if (press?.defaultPrevented) event.preventDefault();
  });
  // What a slow answer has brought, or what came of a request, is yet to be read.
  listen('focusin', ({ target, timeStamp }) => {
    focusedAt = timeStamp;
    if (target === pressed) lastAt = timeStamp;
  });
  // Nor is it the second one after a click, or after what the browser has filled in without a key.
  listen('pointerdown', () => (last = ''));
  listen('input', () => (last = ''));
}
