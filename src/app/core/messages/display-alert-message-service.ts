import { computed, inject, Injector, Service, signal } from '@angular/core';
import { settings } from '../settings';
import type { Dialog } from '../ui/dialog/dialog';
import { joined } from '../ui/text/texts';
import { WORDS, type Words } from '../ui/words';

export type MessageType = '' | 'success' | 'warning' | 'info' | 'danger' | 'exceptions';

// These five stand in `en.json`, too: most screens show that text, some this one.

/** Where a failure says nothing by itself. */
export const defaultText = 'Something went wrong. Please try again after some time.';
export const unansweredText =
  'There was no answer, so we do not know whether your change was saved. Please check before you try again.';
/** After a look for such a change that has found nothing. */
export const notYetText =
  'It is not there yet, but may still arrive. Please look again in a moment, before you send it a second time.';
/** Who left while it was still being looked up what is stored. */
export const notSentText = 'It had not been sent yet, so nothing was saved.';
/** Another tab has changed the user or the company, for whom this one must not act. */
export const outOfDateText =
  'This page is out of date, so this was not sent. Reload the page to go on.';

/** What the portal says in place of the back office is in the language of the page. */
export function translated(
  text: string,
  { txt_failed, txt_unanswered, txt_not_yet, txt_not_sent, txt_out_of_date }: Words,
): string {
  const own: Record<string, string> = {
    [defaultText]: txt_failed,
    [unansweredText]: txt_unanswered,
    [notYetText]: txt_not_yet,
    [notSentText]: txt_not_sent,
    [outOfDateText]: txt_out_of_date,
  };
  return own[text] || text;
}

/**
 * The one message of the screen, shown by `app-global-display-message`.
 *
 *     this.alert.resetGlobalMessage();                        // on opening and before each call
 *     this.alert.setGlobalMessage(true, 'warning', errors[0]);
 *     this.alert.showSaved(saved);                            // what a `saver` gives
 */
@Service()
export class DisplayAlertMessageService {
  readonly showMessage = signal(false);
  readonly messageType = signal<MessageType>('');
  readonly displayMessage = signal('');
  /** What the message offers to ask for again. */
  private readonly failed = signal<readonly (() => void)[]>([]);
  readonly retry = computed(() => (this.failed().length ? () => this.askAgain() : undefined));

  /** Dialogs aren't part of the first load; this is there once one could be opened. */
  dialog?: Pick<Dialog, 'confirm' | 'notice' | 'leaveUppermost'>;

  /** Tell whether the user can see the message there. */
  private readonly displays = new Set<() => boolean>();
  private readonly injector = inject(Injector);
  private timer?: ReturnType<typeof setTimeout>;

  setGlobalMessage(show: boolean, type: MessageType, text?: string | null): void {
    clearTimeout(this.timer);
    this.failed.set([]);
    this.showMessage.set(show);
    this.messageType.set(type);
    this.displayMessage.set(text || defaultText);
  }

  /** A success message that leaves after `setTimeSuccessMsg`, unless another took its place. */
  showSuccess(text: string): void {
    this.showSaved({ type: 'success', text });
  }

  /** What the back office said when it saved something. An information stays. */
  showSaved({ type, text }: { type: MessageType; text: string }): void {
    if (!text) return;
    this.setGlobalMessage(true, type, text);
    if (type !== 'success') return;
    this.timer = setTimeout(() => this.resetGlobalMessage(), settings.setTimeSuccessMsg);
  }

  /** For what nothing else on the page tells: in a notice where no message can be seen. */
  tell({ type, text }: { type: MessageType; text: string }): void {
    const isSeen = [...this.displays].some((display) => display());
    if (isSeen) this.setGlobalMessage(true, type, text);
    else this.showNotice(text);
  }

  /**
   * What became of a change whose screen has closed, and what that was about: another person may be shown by now.
   * Another change may have ended so a moment ago.
   */
  showLate({ type, text, about }: { type: MessageType; text: string; about?: string }): void {
    const words = this.injector.get(WORDS)();
    const shown = this.messageType() === type ? this.displayMessage() : '';
    const before = shown.startsWith(words.txt_late) ? shown : words.txt_late;
    this.tell({ type, text: `${before}\n${joined(': ', about, translated(text, words))}` });
  }

  /** For `app-global-display-message`. Returns the function that ends it. */
  addDisplay(isSeen: () => boolean): () => void {
    this.displays.add(isSeen);
    return () => this.displays.delete(isSeen);
  }

  /** Something couldn't be read. "Try again" asks for all that failed while the message shows. */
  showFailure(retry: () => void): void {
    const failed = [...this.failed(), retry];
    this.setGlobalMessage(true, 'warning');
    this.failed.set(failed);
  }

  resetGlobalMessage(): void {
    clearTimeout(this.timer);
    this.failed.set([]);
    this.showMessage.set(false);
    this.messageType.set('');
    this.displayMessage.set('');
  }

  /** The "Notice" pop-up in place of the message. */
  async showNotice(text = defaultText): Promise<void> {
    this.resetGlobalMessage();
    const dialog = this.dialog ?? this.injector.get((await import('../ui/dialog/dialog')).Dialog);
    await dialog.notice(text);
  }

  private askAgain(): void {
    const failed = this.failed();
    this.resetGlobalMessage();
    for (const retry of failed) retry();
  }
}
