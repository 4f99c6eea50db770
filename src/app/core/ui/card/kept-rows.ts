import { computed, untracked, type WritableSignal } from '@angular/core';
import { map, of, tap, type Observable } from 'rxjs';
import { bodyOf, messageOf, replyTo, type BodyOf } from '../../back-office/reply';
import type { RefreshWindow } from '../../session/refresh-window';

interface KeptRows<Row, Reply> {
  /** Where the rows outlive the card, until another company takes over. */
  kept: WritableSignal<Row[]>;
  refresh: RefreshWindow;
  ask: () => Observable<Reply>;
  read: (body: BodyOf<Reply>) => Row[] | undefined;
}

/**
 * The rows of a dashboard's card. Who comes back to the dashboard sees them at once, and can have them
 * fetched again every few minutes: give `refresh` to the card, and call `fetchAgain` when it asks.
 */
export function keptRows<Row, Reply>({ kept, refresh, ask, read }: KeptRows<Row, Reply>) {
  const fetched = () =>
    ask().pipe(
      map(bodyOf),
      map((body) => ({ ...(body as object), rows: read(body) ?? [] })),
      tap((body) => {
        if (messageOf(body)) return;
        kept.set(body.rows);
        refresh.start();
      }),
    );
  const reply = replyTo(
    () => true,
    (): Observable<{ rows: Row[] }> => {
      const rows = untracked(kept);
      return rows.length ? of({ rows }) : fetched();
    },
  );
  return {
    isLoading: reply.isLoading,
    message: reply.message,
    /** Those of the last successful reading; absent before it. */
    rows: computed(() => reply.known()?.rows),
    fetchAgain(): void {
      kept.set([]);
      reply.reload();
    },
  };
}
