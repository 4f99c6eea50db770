import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, type Observable } from 'rxjs';
import {
  defaultText,
  DisplayAlertMessageService,
  type MessageType,
  unansweredText,
} from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { Entries } from '../ui/field/entries';
import { askWhileSending } from '../unsaved-work/unsaved-work';
import { isUnanswered, LostChange } from './fate';
import { bodyOf, linesOf, messageOf, textsOf, type BodyOf, type ReplyMessage } from './reply';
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

const notSent = Symbol();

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
 * The template has `saving.isSaving()` for its buttons and `saving.message()` for `app-reply-box`.
 */
export function saver(readAgain?: () => unknown, { isTyped = true } = {}) {
  const isSaving = signal(false);
  const message = signal<SaveMessage | undefined>(undefined);
  const sending = inject(Sending);
  const alert = inject(DisplayAlertMessageService);
  const entries = inject(Entries);
  let running: object | undefined;
  let isOnItsWay = false;

  const drop = () => {
    running = undefined;
    isOnItsWay = false;
    isSaving.set(false);
    message.set(undefined);
  };
  inject(DestroyRef).onDestroy(drop);
  inject(AuthService).cachesDropped.pipe(takeUntilDestroyed()).subscribe(drop);
  askWhileSending(() => isOnItsWay);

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
    async send<Reply>(change: Observable<Reply>): Promise<Saved<Reply> | undefined> {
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
      isOnItsWay = true;
      const end = sending.begin();
      const { saved, told } = await outcomeOf(change);
      const isSameCompany = end(told?.outcome === 'refused');
      if (running !== current) {
        if (isSameCompany && told && !saved) alert.showLate(told);
        return undefined;
      }
      isOnItsWay = false;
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

async function outcomeOf<Reply>(change: Observable<Reply>): Promise<Outcome<Reply>> {
  try {
    const reply = await firstValueFrom(change, { defaultValue: notSent });
    return reply === notSent ? {} : read(reply as Reply);
  } catch (error) {
    return { told: failure(error) };
  }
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
    : { type: 'warning', text: defaultText, outcome: 'failed' };
}
