import { Directive, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap, type Observable } from 'rxjs';
import type { DepositCalls, DepositRecord, DepositTexts } from './deposits';

/** What the dialogs that change deposits share. */
@Directive()
export abstract class DepositChange {
  readonly title = input.required<string>();
  readonly texts = input.required<DepositTexts>();
  readonly calls = input.required<DepositCalls>();
  /**
   * As it was when the dialog opened, also for a second try: should the first one have been stored
   * without an answer, the back office refuses the second by the old checksum.
   */
  readonly record = input.required<DepositRecord>();

  private readonly untilClosed = takeUntilDestroyed();

  /** Sends the change once the user has proven who it is, unless the dialog has closed by then. */
  protected proven(change: Observable<unknown>): Observable<unknown> {
    return this.calls()
      .prove(this.record())
      .pipe(
        this.untilClosed,
        switchMap(() => change),
      );
  }
}
