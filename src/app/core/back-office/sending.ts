import { inject, Service } from '@angular/core';
import {
  catchError,
  concat,
  EMPTY,
  firstValueFrom,
  from,
  map,
  race,
  switchMap,
  timer,
  type Observable,
} from 'rxjs';
import { AuthService } from '../session/auth-service';

/** What comes next waits so long for the answer to a change, in milliseconds: some never come. */
const patience = 10_000;

/** Gives the answer, or nothing when it is late. */
export function inTime<Answer>(answer: Promise<Answer>): Promise<Answer | undefined> {
  return firstValueFrom(race(from(answer), timer(patience).pipe(map(() => undefined))));
}

/** What is on its way to the back office for the company that is shown. */
@Service()
export class Sending {
  private readonly onTheirWay = new Set<Promise<boolean>>();
  /** Each ends with its answer, and tells whether that was a refusal. */
  readonly changes: ReadonlySet<Promise<boolean>> = this.onTheirWay;
  /** Another one with each user or company. */
  company = {};

  constructor() {
    inject(AuthService).cachesDropped.subscribe(() => {
      this.onTheirWay.clear();
      this.company = {};
    });
  }

  /** Returns the function that ends it. */
  begin(): (isRefused?: boolean) => void {
    let end!: (isRefused: boolean) => void;
    const change = new Promise<boolean>((resolve) => (end = resolve));
    this.onTheirWay.add(change);
    return (isRefused = false) => {
      end(isRefused);
      this.onTheirWay.delete(change);
    };
  }

  /** For what is saved again as it was read: without a change on its way, that would undo it. */
  afterChanges<Reply>(reading: Observable<Reply>): Observable<Reply> {
    if (!this.changes.size) return reading;
    return from(inTime(Promise.all(this.changes))).pipe(switchMap(() => reading));
  }

  /** What is read while changes are on their way may be older than these: it is read once more. */
  upToDate<Reply>(reading: Observable<Reply>): Observable<Reply> {
    if (!this.changes.size) return reading;
    const again = from(Promise.all(this.changes)).pipe(
      switchMap(() => reading),
      catchError(() => EMPTY),
    );
    return concat(reading, again);
  }
}
