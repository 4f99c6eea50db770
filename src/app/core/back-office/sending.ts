import { inject, Service } from '@angular/core';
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
}
