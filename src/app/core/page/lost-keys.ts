import { DestroyRef, DOCUMENT, inject, Service } from '@angular/core';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { doubtful } from '../ui/dialog/second-press';
import { WORDS } from '../ui/words';
import { isFocusFree } from './free-focus';

const field = ':read-write, select';

/**
 * Also a letter that looks for a choice is none of an entry, and whoever types in a locked field sees the lock. What
 * other programs have put into the page may hide its fields.
 */
const taking = [
  field,
  '[readonly]',
  '[role=tree] *',
  '.dropdown-menu *',
  '.dropdown-toggle[aria-expanded=true]',
  'body > :not(app-root, ngb-modal-window)',
].join();

/** For so many milliseconds people may look at their paper, and then go on where they believe to be. */
const pause = 10_000;

/**
 * Knows of what was typed before the page was ready for it. The next entry would take its place: each would be
 * somebody else's, and a blank or Enter would press whatever has the focus. So no key gets into a field any more,
 * and none presses anything, until the user has been told, or has clicked.
 */
@Service()
export class LostKeys {
  private readonly document = inject(DOCUMENT);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly words = inject(WORDS);
  private lostAt = -Infinity;
  /** When a press was held in a list that may have been meant: what is entered next may be the next line's. */
  private doubtAt = -Infinity;
  /** The notice has yet to get the focus, and the next keys with it. */
  private isOpening = false;
  private closeNotice?: () => void;

  constructor() {
    const end = new AbortController();
    inject(DestroyRef).onDestroy(() => end.abort());
    const listen = <Type extends keyof WindowEventMap>(
      type: Type,
      handle: (event: WindowEventMap[Type]) => void,
      capture = true,
    ) => this.document.defaultView!.addEventListener(type, handle, { capture, signal: end.signal });
    listen('keydown', (event) => this.press(event));
    // Behind all that take the key for themselves.
    listen('keydown', (event) => this.count(event), false);
    listen('beforeinput', (event) => {
      if (performance.now() - this.doubtAt > pause) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      this.tell();
    });
    listen('focusin', ({ target }) => this.enter(target as Element));
    listen('pointerdown', () => this.beginAnew());
    listen('click', () => this.beginAnew());
  }

  private beginAnew(): void {
    this.lostAt = this.doubtAt = -Infinity;
  }

  private count(event: KeyboardEvent): void {
    const { key, repeat, ctrlKey, metaKey, altKey, defaultPrevented } = event;
    if (doubtful.has(event)) this.doubtAt = performance.now();
    if (defaultPrevented || repeat || ctrlKey || metaKey || altKey) return;
    // Other signs are keys of some browsers, such as the one that searches.
    const isEntry = /^[\p{L}\p{N}]$/u.test(key);
    if (isEntry && !(event.target as Element).matches(taking)) this.lostAt = performance.now();
  }

  private press(event: KeyboardEvent): void {
    if (event.key === 'Escape') this.beginAnew();
    // Tab would lead away from where the field will be. A blank scrolls the page where it has nothing to press.
    const isEnd =
      ['Enter', 'Tab'].includes(event.key) || (event.key === ' ' && !isFocusFree(this.document));
    if (isEnd && this.areLost() && !this.isTaken(event.target as Element)) this.tell();
    if (!this.isOpening) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  /** A message keeps what was typed from its buttons by itself. */
  private isTaken(target: Element): boolean {
    const dialog = target.closest('ngb-modal-window');
    return target.matches(taking) || !!dialog?.querySelector('[appReadFirst]');
  }

  private enter(target: Element): void {
    this.isOpening = false;
    if (this.areLost() && target.matches(field)) this.tell();
  }

  private areLost(): boolean {
    return performance.now() - this.lostAt < pause;
  }

  private tell(): void {
    const { txt_notice: title, txt_cls } = this.words();
    // A dialog may have opened above the former one.
    this.closeNotice?.();
    const closed = new Promise<undefined>((close) => (this.closeNotice = () => close(undefined)));
    this.beginAnew();
    this.isOpening = true;
    this.alert.dialog!.confirm({
      title,
      message: lostText,
      buttons: [txt_cls],
      size: 'md',
      closable: true,
      about: { closed },
    });
  }
}

export const lostText =
  'What you have just typed went nowhere: no field was ready for it. Please see what is there, and begin again with the first entry that is missing.';
