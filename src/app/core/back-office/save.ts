import { computed, DestroyRef, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { firstValueFrom, type Observable } from 'rxjs';
import {
  DisplayAlertMessageService,
  type MessageType,
  notSentText,
  unansweredText,
} from '../messages/display-alert-message-service';
import { OpenPages } from '../page/page-title';
import { AuthService } from '../session/auth-service';
import { DialogHandle, subjectOf } from '../ui/dialog/dialog-handle';
import { Entries } from '../ui/field/entries';
import { askWhileSending } from '../unsaved-work/unsaved-work';
import { isUnanswered, LostChange } from './fate';
import {
  bodyOf,
  linesOf,
  messageOf,
  reasonOf,
  textsOf,
  type BodyOf,
  type ReplyMessage,
} from './reply';
import { Sending } from './sending';

export interface Saved<Reply = unknown> {
  /** What the back office says about it, often nothing: for `showSaved` of the global message. */
  text: string;
  type: MessageType;
  data: BodyOf<Reply>;
}

export interface SaveMessage extends ReplyMessage {
  /** `unanswered`: nobody knows whether it was stored. */
  outcome: 'saved' | 'refused' | 'failed' | 'unanswered';
  /** Finds out whether it is stored by now: to be sent like the change itself, see `offersLook`. */
  lookAgain?: Observable<object>;
}

/** The message with a button that looks again, where that may help; `send` is how the screen sends a change. */
export function offersLook(
  message: SaveMessage | undefined,
  send: (look: Observable<object>) => unknown,
): SaveMessage | undefined {
  const look = message?.lookAgain;
  return look ? { ...message, retry: () => send(look), retryText: 'txt_look_again' } : message;
}

/**
 * What a press changes. A function looks first at what is stored, as a part of the change: it gives nothing
 * where the user has something to see before that.
 */
export type Change<Reply> = Observable<Reply> | (() => Promise<Observable<Reply> | undefined>);

const calledOff = Symbol();

/**
 * Sends the changes that a screen makes, one at a time: while one runs, further calls do nothing, and
 * leaving the screen asks first. Who has left all the same hears when the change wasn't saved, unless
 * another company is shown by then. `readAgain` reads the record that the screen shows: when a change
 * failed, only the back office knows what is stored. An entry that can't be read stops the press, unless
 * the change sends nothing that is typed (`isTyped`).
 *
 *     protected readonly saving = saver(() => this.notes.reload());
 *
 *     protected async add() {
 *       if (await this.saving.send(this.payrollService.addNote(this.text()))) this.text.set('');
 *     }
 *
 * What has to be read before it is sent belongs to it. Who leaves meanwhile hears that nothing was saved:
 *
 *     await this.saving.send(async () => {
 *       await inTime(this.notes.reload());
 *       return this.mayReplace() ? this.payrollService.addNote(this.text()) : undefined;
 *     });
 *
 * The template has `saving.isSaving()` for its buttons and `saving.message()` for `app-reply-box`.
 */
export function saver(readAgain?: () => unknown, { isTyped = true } = {}) {
  const isSaving = signal(false);
  const message = signal<SaveMessage | undefined>(undefined);
  const sending = inject(Sending);
  const alert = inject(DisplayAlertMessageService);
  const entries = inject(Entries);
  const router = inject(Router);
  const dialog = inject(DialogHandle, { optional: true });
  const pages = inject(OpenPages);
  /** What the latest change was about, in the words of its screen. */
  let about = '';
  let running: object | undefined;
  /** Ends before the record is read again: leaving the screen doesn't wait for that. */
  let answer: Promise<unknown> | undefined;
  /** Why the latest change wasn't saved, when that came on the way to another page. */
  let unread: { told: SaveMessage; navigation: number } | undefined;

  const drop = () => {
    running = undefined;
    answer = undefined;
    unread = undefined;
    isSaving.set(false);
    message.set(undefined);
  };
  inject(DestroyRef).onDestroy(() => {
    const told = unread?.navigation === router.currentNavigation()?.id && unread?.told;
    // The next page begins without a message.
    if (told) setTimeout(() => alert.showLate({ ...told, about }));
    drop();
  });
  inject(AuthService).cachesDropped.pipe(takeUntilDestroyed()).subscribe(drop);
  askWhileSending(() => answer);

  const outcomeOf = async <Reply>(
    change: Change<Reply>,
    isLeft: () => boolean,
  ): Promise<Outcome<Reply>> => {
    let end: ReturnType<Sending['begin']> | undefined;
    let outcome: Outcome<Reply> = {};
    try {
      const isLook = typeof change === 'function';
      const found = isLook ? await change() : change;
      if (isLook && isLeft()) {
        return { told: { type: 'warning', text: notSentText, outcome: 'failed' } };
      }
      if (!found) return {};
      end = sending.begin();
      const reply = await firstValueFrom(found, { defaultValue: calledOff });
      if (reply !== calledOff) outcome = read(reply as Reply);
    } catch (error) {
      outcome = { told: failure(error) };
    }
    end?.(outcome.told?.outcome === 'refused');
    return outcome;
  };

  return {
    isSaving: isSaving.asReadonly(),
    /** What became of the latest change; none when it was saved without a word. */
    message: message.asReadonly(),
    clearMessage: () => message.set(undefined),
    /** It is on its way, or may be stored: whoever sends it once more may do it twice. */
    isHeld: computed(() => isSaving() || message()?.outcome === 'unanswered'),

    /**
     * Answers when the change was saved, unless the screen has closed by then. One that ends without a
     * reply was called off by the user.
     */
    async send<Reply>(change: Change<Reply>): Promise<Saved<Reply> | undefined> {
      if (running) return undefined;
      if (isTyped && entries.leadToUnreadable()) {
        // It was about what was sent, not about what is wrong now.
        message.update((told) => (told?.outcome === 'unanswered' ? told : undefined));
        return undefined;
      }
      const current = (running = {});
      isSaving.set(true);
      message.set(undefined);
      // What the page says of a former change would pass for an answer to this one.
      if (!alert.retry()) alert.resetGlobalMessage();
      const { company } = sending;
      about = untracked(() => subjectOf(dialog) || pages.subject());
      const isLeft = () => running !== current || !!dialog?.isOver;
      const outcome = outcomeOf(change, isLeft);
      answer = outcome;
      const { saved, told } = await outcome;
      if (isLeft()) {
        if (company === sending.company && told && !saved) alert.showLate({ ...told, about });
        return undefined;
      }
      answer = undefined;
      const navigation = router.currentNavigation()?.id;
      unread = !saved && told && navigation ? { told, navigation } : undefined;
      try {
        message.set(told);
        if (told?.outcome === 'failed' || told?.outcome === 'unanswered') await readAgain?.();
        return saved;
      } finally {
        if (running === current) {
          running = undefined;
          isSaving.set(false);
        }
      }
    },
  };
}

interface Outcome<Reply> {
  saved?: Saved<Reply>;
  told?: SaveMessage;
}

function read<Reply>(reply: Reply): Outcome<Reply> {
  const data = bodyOf(reply);
  const message = messageOf(data);
  if (message?.type === 'warning') return { told: { ...message, outcome: 'refused' } };
  const { recordUpdateStatus, successMsg } = (data ?? {}) as Record<string, unknown>;
  const status = linesOf([...textsOf(recordUpdateStatus), ...textsOf(successMsg)]);
  const { type, text } =
    status || !message ? ({ type: 'success', text: status } as const) : message;
  return {
    saved: { type, text, data },
    told: text ? { type, text, outcome: 'saved' } : undefined,
  };
}

function failure(error: unknown): SaveMessage {
  if (error instanceof LostChange) {
    const { message: text, outcome, lookAgain } = error;
    return { type: 'warning', text, outcome, lookAgain };
  }
  return isUnanswered(error)
    ? { type: 'warning', text: unansweredText, outcome: 'unanswered' }
    : { type: 'warning', text: reasonOf(error), outcome: 'failed' };
}
