import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/** Whether the window is as a media query says, also after the user has changed it. */
export function windowMatches(query: string): Signal<boolean> {
  const matches = inject(BreakpointObserver)
    .observe(query)
    .pipe(map(({ matches }) => matches));
  return toSignal(matches, { requireSync: true });
}
