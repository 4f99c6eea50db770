import { effect } from '@angular/core';

/** What the user answers, unless half an hour has passed: somebody else may sit there by then. */
export async function withinHalfHour<T>(answer: Promise<T>): Promise<T | 'late'> {
  const end = Date.now() + 30 * 60_000;
  const isOver = () => Date.now() > end;
  let clock: ReturnType<typeof setInterval>;
  const over = new Promise<void>((resolve) => {
    // A computer that sleeps stops its timers, but not its clock.
    clock = setInterval(() => isOver() && resolve(), 1000);
  });
  const first = await Promise.race([answer, over]).finally(() => clearInterval(clock));
  return isOver() ? 'late' : (first as T);
}

/** Runs `forget` when `typed` has stayed the same for half an hour. */
export function afterHalfHour(typed: () => unknown, forget: () => void): void {
  effect((onCleanup) => {
    typed();
    const changed = new Promise<void>((resolve) => onCleanup(resolve));
    withinHalfHour(changed).then((answer) => answer === 'late' && forget());
  });
}
