import { Directive, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, concatMap, from, map, of, switchMap, throwError, type Observable } from 'rxjs';
import type { ReplyMessages } from '../../core/back-office/back-office';
import { fateIn } from '../../core/back-office/fate';
import { isSame } from '../../core/back-office/is-same';
import { accepted, bodyOf, isRefused, messageOf } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import {
  linesOf,
  newLine,
  noDeposits,
  type DepositCalls,
  type DepositLine,
  type DepositRecord,
} from './deposits';

/** What the dialogs that change deposits share. */
@Directive()
export abstract class DepositChange {
  readonly title = input.required<string>();
  readonly calls = input.required<DepositCalls>();
  /** As it was when the dialog opened. */
  readonly record = input.required<DepositRecord>();
  /** The account that the change is about. */
  readonly line = input(newLine);

  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_dir_dep;
  protected readonly common = this.i18.comp_common;
  private readonly untilClosed = takeUntilDestroyed();

  /** Holds the checksums that the next try sends. */
  private readonly latest = linkedSignal(this.record);
  /**
   * Once a try may have been stored without an answer, the checksums stay: by them, the back office
   * refuses to store it again.
   */
  private mayBeStored = false;

  /** Whether the deposits, as they are now, show the change. */
  protected abstract isMade(record: DepositRecord): boolean;

  /** Sends the change once the user has proven who it is, unless the dialog has closed by then. */
  protected proven(change: (record: DepositRecord) => Observable<unknown>): Observable<unknown> {
    return this.calls()
      .prove(this.latest())
      .pipe(
        this.untilClosed,
        switchMap(() => {
          const isCertain = !this.mayBeStored;
          this.mayBeStored = true;
          return change(this.latest()).pipe(
            concatMap((reply) => {
              if (!isRefused(reply)) return of(reply);
              if (!isCertain) return this.madeOr(of(reply));
              this.mayBeStored = false;
              return this.readAgain().pipe(
                map((record) => (record && !this.goBy(record) ? this.advised(reply) : reply)),
              );
            }),
            catchError((error) => this.madeOr(throwError(() => error))),
          );
        }),
      );
  }

  /** A change without an answer may be there all the same, and is refused when it is sent again. */
  private madeOr(otherwise: Observable<unknown>): Observable<unknown> {
    const recordUpdateStatus = [this.texts().popup.txt_saved];
    const look = fateIn(this.calls().read(), 'employeeDirectDeposit', ([record = noDeposits]) =>
      this.isMade(record),
    );
    return from(look).pipe(
      switchMap(({ fate }) => (fate === 'done' ? of({ recordUpdateStatus }) : otherwise)),
    );
  }

  private readAgain(): Observable<DepositRecord | undefined> {
    return this.calls()
      .read()
      .pipe(
        map((reply) => accepted(reply).employeeDirectDeposit?.[0] ?? noDeposits),
        catchError(() => of(undefined)),
      );
  }

  /**
   * Somebody else may have changed the deposits. The next try goes by what they stored, unless this
   * very account has changed, moved or been added: it then answers no, as no try from here can succeed.
   */
  private goBy(record: DepositRecord): boolean {
    const line = this.line();
    const lines = linesOf(record);
    const mayTry = line.lineItemIndex
      ? lines.some((other) => isSame(other, line))
      : this.canAdd(lines);
    if (mayTry) this.latest.set(record);
    return mayTry || isSame(lines, linesOf(this.record()));
  }

  private advised(refusal: unknown): ReplyMessages {
    const reason = messageOf(bodyOf(refusal))!.text;
    return { errorMessage: [reason, this.texts().popup.txt_changed] };
  }

  protected canAdd(_lines: readonly DepositLine[]): boolean {
    return true;
  }
}
