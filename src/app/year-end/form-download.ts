import { DestroyRef, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, type Observable } from 'rxjs';
import { accepted, reasonOf, type ReplyMessage } from '../core/back-office/reply';
import { defaultText } from '../core/messages/display-alert-message-service';
import { Helpers } from '../core/phone/helpers';

/**
 * Fetches a PDF, one at a time, and hands it to the user. What is said about one leaves with the next
 * `choice`. Make it where services can be injected:
 *
 *     protected readonly download = formDownload(this.year);
 *
 * The template has `download.isRunning()` for its buttons and `download.message()` for `app-reply-box`.
 */
export function formDownload(choice: () => unknown) {
  const helpers = inject(Helpers);
  const destroyRef = inject(DestroyRef);
  const isRunning = signal(false);
  const message = linkedSignal<unknown, ReplyMessage | undefined>({
    source: choice,
    computation: () => undefined,
  });
  const warn = (text: string) => message.set({ type: 'warning', text });

  return {
    isRunning: isRunning.asReadonly(),
    /** Why there is no file. */
    message,

    async start(request: Observable<Blob>, fileName: string): Promise<void> {
      if (isRunning()) return;
      isRunning.set(true);
      message.set(undefined);
      try {
        const file = await firstValueFrom(request.pipe(takeUntilDestroyed(destroyRef)), {
          defaultValue: undefined,
        });
        if (!file) return;
        // In place of the file, the back office may send the reason.
        if (file.type.startsWith('application/json')) accepted(JSON.parse(await file.text()));
        const isPdf = (await file.slice(0, 5).text()) === '%PDF-';
        if (isPdf) await helpers.saveFile(fileName, file);
        else warn(defaultText);
      } catch (error) {
        warn(reasonOf(error));
      } finally {
        isRunning.set(false);
      }
    },
  };
}
