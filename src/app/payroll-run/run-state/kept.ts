import { effect, signal, type WritableSignal } from '@angular/core';
import { ofCompany, sessionCopy } from '../../core/session/memory';

const returns = signal(0);

/** Writes all copies anew: those of a user who comes back by "back" went when they left. */
export function keepAgain(): void {
  returns.update((count) => count + 1);
}

/**
 * A signal of the company that outlives a reload: session storage has an encrypted copy of it. Copies that
 * shall go when the user leaves the payroll run are named in `shell/portals/client-portal`.
 */
export function kept<T>(key: string, start: T): WritableSignal<T> {
  const state = ofCompany(start);
  const copy = sessionCopy<T>(key);
  state.set(copy.read() ?? start);
  effect(() => {
    returns();
    if (state() === start) copy.remove();
    else copy.write(state());
  });
  return state;
}
