import { inject, Service } from '@angular/core';
import { catchError, concat, EMPTY, from, race, switchMap, timer, type Observable } from 'rxjs';
import { AuthService } from '../session/auth-service';

/** How long a reading waits for the changes before it. */
const patience = 10_000;

/** What is on its way to the back office for the company that is shown. */
@Service()
export class Sending {
  private readonly onTheirWay = new Set<Promise<void>>();
  /** Each ends with its answer, whatever that says. */
  readonly changes: ReadonlySet<Promise<void>> = this.onTheirWay;

  constructor() {
    inject(AuthService).cachesDropped.subscribe(() => this.onTheirWay.clear());
  }

  /** Returns the function that ends it, which tells whether the company is still shown. */
  begin(): () => boolean {
    let end!: () => void;
    const change = new Promise<void>((resolve) => (end = resolve));
    this.onTheirWay.add(change);
    return () => {
      end();
      return this.onTheirWay.delete(change);
    };
  }

  /** For what is saved again as it was read: without a change on its way, that would undo it. */
  afterChanges<Reply>(reading: Observable<Reply>): Observable<Reply> {
    if (!this.changes.size) return reading;
    const answered = from(Promise.all(this.changes));
    return race(answered, timer(patience)).pipe(switchMap(() => reading));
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
