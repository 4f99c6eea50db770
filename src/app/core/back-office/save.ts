import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, type Observable } from 'rxjs';
import { defaultText, unansweredText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { bodyOf, linesOf, messageOf, textsOf, type BodyOf, type ReplyMessage } from './reply';
import { Sending } from './sending';

export interface Saved<Reply = unknown> {
  /** What the back office says about it, often nothing. */
  text: string;
  data: BodyOf<Reply>;
}

export interface SaveMessage extends ReplyMessage {
  /** `unanswered`: nobody knows whether it was stored. */
  outcome: 'saved' | 'refused' | 'information' | 'failed' | 'unanswered';
}

const notSent = Symbol();

/**
 * Sends the changes that a screen makes, one at a time: while one runs, further calls do nothing. What
 * comes back after the screen has closed, or for a former company, is dropped. `readAgain` reads the
 * record that the screen shows: when a change failed, only the back office knows what is stored.
 *
 *     protected readonly saving = saver(() => this.notes.reload());
 *
 *     protected async add() {
 *       if (await this.saving.send(this.payrollService.addNote(this.text()))) this.text.set('');
 *     }
 *
 * The template has `saving.isSaving()` for its buttons and `saving.message()` for `app-reply-box`.
 */
export function saver(readAgain?: () => unknown) {
  const isSaving = signal(false);
  const message = signal<SaveMessage | undefined>(undefined);
  const sending = inject(Sending);
  let running: object | undefined;

  const drop = () => {
    running = undefined;
    isSaving.set(false);
    message.set(undefined);
  };
  inject(DestroyRef).onDestroy(drop);
  inject(AuthService).cachesDropped.pipe(takeUntilDestroyed()).subscribe(drop);

  return {
    isSaving: isSaving.asReadonly(),
    /** What became of the latest change; none when it was saved without a word. */
    message: message.asReadonly(),
    clearMessage: () => message.set(undefined),

    /** Answers when the change was saved. One that ends without a reply was called off by the user. */
    async send<Reply>(change: Observable<Reply>): Promise<Saved<Reply> | undefined> {
      if (running) return undefined;
      const current = (running = {});
      isSaving.set(true);
      sending.changes++;
      message.set(undefined);
      try {
        const reply = await firstValueFrom(change, { defaultValue: notSent }).finally(
          () => sending.changes--,
        );
        if (running !== current || reply === notSent) return undefined;
        const { saved, told } = read(reply as Reply);
        message.set(told);
        return saved;
      } catch (error) {
        if (running !== current) return undefined;
        message.set(failure(error));
        await readAgain?.();
        return undefined;
      } finally {
        if (running === current) {
          running = undefined;
          isSaving.set(false);
        }
      }
    },
  };
}

function read<Reply>(reply: Reply): { saved?: Saved<Reply>; told?: SaveMessage } {
  const data = bodyOf(reply);
  const { recordUpdateStatus, successMsg } = (data ?? {}) as Record<string, unknown>;
  const text = linesOf([...textsOf(recordUpdateStatus), ...textsOf(successMsg)]);
  const message = messageOf(data);
  if (message?.type === 'warning') return { told: { ...message, outcome: 'refused' } };
  if (message && !text) return { told: { ...message, outcome: 'information' } };
  return {
    saved: { text, data },
    told: text ? { type: 'success', text, outcome: 'saved' } : undefined,
  };
}

function failure(error: unknown): SaveMessage {
  return isUnanswered(error)
    ? { type: 'warning', text: unansweredText, outcome: 'unanswered' }
    : { type: 'warning', text: defaultText, outcome: 'failed' };
}

/** The connection broke, a gateway gave up waiting, or the answer can't be read. */
function isUnanswered(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  // Without a cause the request was never sent.
  return [200, 408, 502, 504].includes(error.status) || (!error.status && !!error.error);
}
