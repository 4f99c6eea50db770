import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, finalize, firstValueFrom, from, takeUntil, type Observable } from 'rxjs';
import { AuthService } from '../session/auth-service';
import { bodyOf, isRefused, type BodyOf } from './reply';
import { Sending } from './sending';

/** Sends one call of a sequence, and answers with the reply's body. */
export type Answered = <Reply>(call: Observable<Reply>) => Promise<BodyOf<Reply>>;

/**
 * Several calls of which the later ones follow from the answers to the earlier. They go on when their
 * screen has closed, but end with their company: until they are through, leaving it asks first.
 *
 *     const change = this.sequences.of(async (answered) => {
 *       const { rowGUID } = await answered(this.cases.open(request));
 *       return answered(this.cases.attach(rowGUID, file));
 *     });
 *     if (await this.saving.send(change)) …
 */
@Service()
export class Sequences {
  private readonly left = inject(AuthService).cachesDropped;
  private readonly sending = inject(Sending);
  private readonly destroyRef = inject(DestroyRef);

  /** Comes to nothing when another user or company takes over: `answered` then never answers. */
  of<Result>(steps: (answered: Answered) => Promise<Result>): Observable<Result> {
    return defer(() => {
      const { company } = this.sending;
      const isLeft = () => company !== this.sending.company;
      // Also for what `proven` looks up or sends after the end.
      const stopOnceLeft = () => (isLeft() ? new Promise<never>(() => undefined) : undefined);
      const end = this.sending.begin();
      let calls = 0;
      const answered: Answered = async <Reply>(call: Observable<Reply>) => {
        await stopOnceLeft();
        const isFirst = !calls++;
        try {
          const body = bodyOf<Reply>(await firstValueFrom(call));
          // The session was over before anything was changed.
          if (isFirst && isLeft() && isRefused(body)) end(true);
          return body;
        } finally {
          await stopOnceLeft();
        }
      };
      return from(steps(answered)).pipe(
        takeUntil(this.left),
        takeUntilDestroyed(this.destroyRef),
        finalize(() => {
          // What has been sent by then ends with its answer.
          if (!isLeft() || !calls) end(isLeft());
        }),
      );
    });
  }

  /**
   * For changes that follow each other fast: returns the function that takes the next one, which is sent
   * once the former has its answer.
   *
   *     private readonly saveOrder = this.sequences.queue((order: Order, answered) => …);
   */
  queue<Change>(
    send: (change: Change, answered: Answered) => Promise<void>,
  ): (change: Change) => Promise<void> {
    let waiting: Change[] = [];
    return async (change) => {
      waiting.push(change);
      if (waiting.length > 1) return;
      const changes = this.of(async (answered) => {
        for (; waiting.length; waiting.shift()) await send(waiting[0], answered);
      });
      try {
        await firstValueFrom(changes, { defaultValue: undefined });
      } finally {
        waiting = [];
      }
    };
  }
}
