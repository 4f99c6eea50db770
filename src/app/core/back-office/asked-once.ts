import { inject } from '@angular/core';
import { map, of, tap, type Observable } from 'rxjs';
import { AuthService } from '../session/auth-service';
import type { RefreshWindow } from '../session/refresh-window';
import { bodyOf, dataOf, type BodyOf } from './reply';
import { Sending } from './sending';

/**
 * For a service: what many pages show is asked of the back office once for each company. What came in place
 * of data isn't kept. The card of a dashboard may `forget` the answer and ask again when `refresh` lets it.
 *
 *     readonly list = askedOnce(() => this.backOffice.envelope<Reply>('clientEmployeeList'));
 *
 *     protected readonly employees = replyTo(() => true, () => this.service.list.get());
 */
export function askedOnce<Question extends unknown[], Reply>(
  ask: (...question: Question) => Observable<Reply>,
  refresh?: RefreshWindow,
) {
  let kept = new Map<string, BodyOf<Reply>>();
  const forget = () => {
    kept = new Map();
  };
  inject(AuthService).cachesDropped.subscribe(forget);
  const { changes } = inject(Sending);
  return {
    get(...question: Question): Observable<BodyOf<Reply>> {
      const [answers, key] = [kept, JSON.stringify(question)];
      const answer = answers.get(key);
      if (answer) return of(answer);
      const isSettled = !changes.size;
      return ask(...question).pipe(
        map(bodyOf),
        tap((body) => {
          // About the former company, or asked for anew.
          if (answers !== kept) return;
          refresh?.start();
          // It may be older than a change.
          if (isSettled && dataOf(body)) answers.set(key, body);
        }),
      );
    },
    forget,
  };
}
