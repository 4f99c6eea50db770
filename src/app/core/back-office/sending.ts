import { inject, Service } from '@angular/core';
import { catchError, concat, EMPTY, from, switchMap, type Observable } from 'rxjs';
import { AuthService } from '../session/auth-service';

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
