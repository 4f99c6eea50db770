import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, finalize, map, type Observable, type Subscription } from 'rxjs';
import { AuthService } from '../session/auth-service';
import {
  bodyOf,
  dataOf,
  isSameData,
  messageOf,
  reasonOf,
  type BodyOf,
  type ReplyMessage,
} from './reply';
import { Sending } from './sending';

/**
 * `replyTo` for a question that a press asks, or a service at a moment of its own. The latest one wins; none
 * outlives the screen, or the company. `take` puts an answer that is no refusal where others change it, too.
 *
 *     protected readonly files = reader((year: string) => this.service.getFiles(year));
 *
 * A button has `(click)="files.read(year())"`, the list `*appLoaded="files; let data"`.
 */
export function reader<Question extends unknown[], Reply>(
  ask: (...question: Question) => Observable<Reply>,
  take?: (body: BodyOf<Reply>) => void,
) {
  const destroyRef = inject(DestroyRef);
  const sending = inject(Sending);
  const outcome = signal<{ isLoading?: true; data?: BodyOf<Reply>; message?: ReplyMessage }>({});
  let request: Subscription | undefined;

  const stop = () => {
    request?.unsubscribe();
    outcome.set({});
  };
  destroyRef.onDestroy(stop);
  inject(AuthService).cachesDropped.pipe(takeUntilDestroyed()).subscribe(stop);

  /** Ends when the answer is there, or nobody waits for it any more. */
  const read = (...question: Question): Promise<void> => {
    stop();
    if (destroyRef.destroyed) return Promise.resolve();
    outcome.set({ isLoading: true });
    return new Promise((done) => {
      const retry = () => read(...question);
      request = sending
        .upToDate(defer(() => ask(...question)))
        .pipe(map(bodyOf), finalize(done))
        .subscribe({
          next: (data) => {
            const message = messageOf(data);
            outcome.set({ message, data: dataOf(data) });
            if (message?.type !== 'warning') take?.(data);
            done();
          },
          error: (error) =>
            outcome.set({ message: { type: 'warning', text: reasonOf(error), retry } }),
        });
    });
  };

  return {
    isLoading: computed(() => !!outcome().isLoading),
    message: computed(() => outcome().message),
    data: computed(() => outcome().data, { equal: isSameData }),
    read,
    /** Drops the answer, and what is still on its way. */
    stop,
  };
}
