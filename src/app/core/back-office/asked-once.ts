import { untracked } from '@angular/core';
import { map, of, tap, type Observable } from 'rxjs';
import { ofCompany } from '../session/memory';
import type { RefreshWindow } from '../session/refresh-window';
import { bodyOf, messageOf, type BodyOf } from './reply';

/**
 * For a service: what many pages show is asked of the back office once for each company. A refusal isn't
 * kept. The card of a dashboard may `forget` the answer and ask again when `refresh` lets it.
 *
 *     readonly list = askedOnce(() => this.backOffice.envelope<Reply>('clientEmployeeList'));
 *
 *     protected readonly employees = replyTo(() => true, () => this.service.list.get());
 */
export function askedOnce<Question extends unknown[], Reply>(
  ask: (...question: Question) => Observable<Reply>,
  refresh?: RefreshWindow,
) {
  const kept = ofCompany<BodyOf<Reply> | undefined>(undefined);
  return {
    get(...question: Question): Observable<BodyOf<Reply>> {
      const answer = untracked(kept);
      if (answer) return of(answer);
      return ask(...question).pipe(
        map(bodyOf),
        tap((body) => {
          if (messageOf(body)) return;
          kept.set(body);
          refresh?.start();
        }),
      );
    },
    forget: () => kept.set(undefined),
  };
}
