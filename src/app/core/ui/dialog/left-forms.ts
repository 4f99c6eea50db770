import { signal } from '@angular/core';
import { firstValueFrom, from, map, race, tap, timer } from 'rxjs';
import type { DialogHandle } from './dialog';

/** How long the next change waits, in milliseconds: some answers never come. */
const patience = 10_000;

/**
 * For lines that share a checksum: until the answer to a form that was left is there, the next change of
 * them would only be refused. `readAgain` follows an answer that comes after the patience has ended.
 */
export function leftForms(readAgain: () => unknown) {
  const isAwaited = signal(false);
  return {
    isAwaited: isAwaited.asReadonly(),
    async resultOf<Result>(form: DialogHandle<Result>): Promise<Result | undefined> {
      await form.closed;
      isAwaited.set(true);
      const answer = form.result;
      const waited = timer(patience).pipe(
        tap(() => answer.then(readAgain)),
        map(() => undefined),
      );
      const result = await firstValueFrom(race(from(answer), waited));
      isAwaited.set(false);
      return result;
    },
  };
}
