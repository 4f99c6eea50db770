import { signal } from '@angular/core';
import { firstValueFrom, from, map, race, timer } from 'rxjs';
import type { DialogHandle } from './dialog';

/** How long the next change waits, in milliseconds: some answers never come. */
const patience = 10_000;

/**
 * For lines that share a checksum: until the answer to a form that was left is there, the next change of
 * them would only be refused.
 */
export function leftForms() {
  const isAwaited = signal(false);
  return {
    isAwaited: isAwaited.asReadonly(),
    async resultOf<Result>(form: DialogHandle<Result>): Promise<Result | undefined> {
      await form.closed;
      isAwaited.set(true);
      const waited = timer(patience).pipe(map(() => undefined));
      const result = await firstValueFrom(race(from(form.result), waited));
      isAwaited.set(false);
      return result;
    },
  };
}
