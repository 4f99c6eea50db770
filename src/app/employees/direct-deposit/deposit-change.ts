import { Directive, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap, type Observable } from 'rxjs';
import { I18 } from '../../core/i18n/i18';
import type { DepositCalls, DepositRecord } from './deposits';

/** What the dialogs that change deposits share. */
@Directive()
export abstract class DepositChange {
  readonly title = input.required<string>();
  readonly calls = input.required<DepositCalls>();
  /**
   * As it was when the dialog opened, also for a second try: should the first one have been stored
   * without an answer, the back office refuses the second by the old checksum.
   */
  readonly record = input.required<DepositRecord>();

  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_dir_dep;
  protected readonly common = this.i18.comp_common;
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
