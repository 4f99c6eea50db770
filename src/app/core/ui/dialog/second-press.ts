import { glance } from './read-first';

/**
 * Who waits presses Enter or the blank twice, or holds it. By the second press nobody has read the dialog that the
 * first one has opened: it does nothing there. Nor does it press a button behind a message that the first one has
 * answered. Behind a form it does, since the next line of a list is opened at once.
 */
export function holdSecondPress(document: Document): void {
  let lastAt = -Infinity;
  let shown: Element[] = [];
  let answered: Element | undefined;

  const isUnmeant = ({ key, repeat }: KeyboardEvent): boolean => {
    const isPress = ['Enter', ' '].includes(key);
    const isSecond = isPress && (repeat || performance.now() - lastAt < glance);
    // Who has pressed another key meanwhile, such as Tab, means this one.
    if (!repeat) lastAt = isPress ? performance.now() : -Infinity;
    const { activeElement: focused } = document;
    const dialog = focused?.closest('ngb-modal-window') ?? undefined;
    if (!isSecond) {
      shown = [...document.querySelectorAll('ngb-modal-window')];
      answered = dialog?.querySelector('[appReadFirst]') ? dialog : undefined;
      return false;
    }
    if (dialog && !shown.includes(dialog)) return true;
    return !!answered && answered !== dialog && !!focused?.closest('button, a');
  };

  let isHeld = false;
  const hold = (event: KeyboardEvent) => {
    if (event.type === 'keydown') isHeld = isUnmeant(event);
    if (isHeld) event.preventDefault();
  };
  document.addEventListener('keydown', hold, { capture: true });
  // In some browsers the blank presses a button when it is let go, whatever became of its "keydown".
  document.addEventListener('keyup', hold, { capture: true });
}
