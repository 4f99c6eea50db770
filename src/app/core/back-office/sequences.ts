import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  defaultIfEmpty,
  defer,
  filter,
  finalize,
  firstValueFrom,
  from,
  takeUntil,
  type Observable,
} from 'rxjs';
import { defaultText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { proven, type Evidence } from './fate';
import { bodyOf, isRefused, type BodyOf, type replyTo } from './reply';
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
      const stopOnceLeft = () =>
        isLeft() || this.destroyRef.destroyed ? new Promise<never>(() => undefined) : undefined;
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
   * A change of one call: a list tells what became of it when its answer is lost.
   *
   *     this.sequences.proven(this.orders.send(order), {
   *       entries: (answered) => listIn(answered(this.orders.getAll()), 'orders'),
   *       key: ({ orderId }) => orderId,
   *       isIt: ({ items }) => isSame(items, order.items),
   *       texts,
   *     });
   */
  proven<Reply, Entry>(
    change: Observable<Reply>,
    evidence: Omit<Evidence<Entry>, 'entries'> & {
      entries: (answered: Answered) => ReturnType<Evidence<Entry>['entries']>;
    },
  ) {
    return this.of((answered) =>
      proven(() => answered(change) as Promise<BodyOf<Reply> & object>, {
        ...evidence,
        entries: () => evidence.entries(answered),
      }),
    );
  }

  /**
   * Adds an entry to a list that the screen has read. Without an answer, the list is read again and tells
   * whether the entry is there; `isThere` gives nothing where that is open, and where others may add the
   * same one, how many there are.
   *
   *     this.sequences.added(this.service.add(code), this.codes, () => this.hasCode(code))
   */
  added(
    change: Observable<unknown>,
    list: Pick<ReturnType<typeof replyTo>, 'reload' | 'message'>,
    isThere: () => boolean | number | undefined,
  ): Observable<object> {
    let isSent = false;
    const entries = async () => {
      if (isSent) await list.reload();
      const found = isThere();
      // An information in place of the list tells that nothing is there.
      if (list.message()?.type === 'warning' || found === undefined) return undefined;
      return Array.from({ length: Number(found) }, (_, at) => at + 1);
    };
    const sent = defer(() => {
      isSent = true;
      // The user may call it off.
      return change.pipe(defaultIfEmpty({ isCalledOff: true }));
    });
    const reply = this.proven(sent, {
      entries,
      key: (place) => place,
      isIt: () => true,
      texts: { done: 'Your change has been saved.', 'not done': defaultText },
    });
    return reply.pipe(filter((body) => !('isCalledOff' in body)));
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
