import { DestroyRef, inject, linkedSignal, signal } from '@angular/core';
import { catchError, lastValueFrom, of, takeUntil, type Observable } from 'rxjs';
import type { ReplyMessage } from '../../core/back-office/reply';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { ExportProgress, ExportRefusal } from './export-progress';

/**
 * Fetches what a file is made of, and tells in the corner of the page that it is under way. The file comes
 * also when the user has left the screen, but not to another user or company. What is said about one leaves
 * with the next `choice`. Make it where services can be injected:
 *
 *     protected readonly download = fileRequest(this.year);
 *
 *     protected save(): Promise<void> {
 *       return this.download.start('Census', this.reports.getCensus(), async ({ file }) => {
 *         if (!file) return { type: 'info', text: 'There is none.' };
 *         return this.files.save('Census.pdf', file);
 *       });
 *     }
 *
 * The template has `download.isRunning()` for its buttons and `download.message()` for `app-reply-box`.
 */
export function fileRequest(choice: () => unknown = () => undefined) {
  const { cachesDropped } = inject(AuthService);
  const destroyRef = inject(DestroyRef);
  const progress = inject(ExportProgress);
  const latest = signal<object | undefined>(undefined);
  const message = linkedSignal<unknown, ReplyMessage | undefined>({
    source: choice,
    computation: () => undefined,
  });

  /** `save` hands the file to the user, or answers why there is none. */
  async function start<Reply>(
    title: string,
    request: Observable<Reply>,
    save: (reply: Reply) => Promise<ReplyMessage | void>,
  ): Promise<void> {
    const current = {};
    latest.set(current);
    message.set(undefined);
    await progress.follow(title, async () => {
      const reply = await lastValueFrom(
        request.pipe(
          takeUntil(cachesDropped),
          catchError(() => of(null)),
        ),
        { defaultValue: undefined },
      );
      // At once is enough.
      const retry = () => message() && start(title, request, save);
      const told = reply
        ? await save(reply)
        : reply === null && ({ type: 'warning', text: defaultText, retry } as const);
      if (!told) return;
      // Nobody may take it for that of another file.
      if (destroyRef.destroyed || latest() !== current) throw new ExportRefusal(told.text);
      message.set(told);
    });
    if (latest() === current) latest.set(undefined);
  }

  return {
    /** Whether the latest one is under way. */
    isRunning: () => !!latest(),
    /** Why there is no file. */
    message,
    start,
  };
}
