import { computed, DestroyRef, Directive, inject, input } from '@angular/core';
import { Observable, switchMap, take, takeUntil } from 'rxjs';
import { listIn } from '../../core/back-office/fate';
import { Refusal } from '../../core/back-office/refusal';
import { Sequences } from '../../core/back-office/sequences';
import { I18 } from '../../core/i18n/i18';
import { defaultText, notSentText } from '../../core/messages/display-alert-message-service';
import { SharedLine } from '../change-dialog/shared-line';
import {
  depositsIn,
  newLine,
  type DepositCalls,
  type DepositLine,
  type Deposits,
} from './deposits';

/** What the dialogs that change deposits share. */
@Directive()
export abstract class DepositChange extends SharedLine<DepositLine, Deposits> {
  readonly title = input.required<string>();
  readonly calls = input.required<DepositCalls>();

  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_dir_dep;
  protected readonly common = this.i18.comp_common;
  private readonly sequences = inject(Sequences);
  private readonly destroyRef = inject(DestroyRef);
  /** Who leaves before the passcode is accepted hears that nothing was saved. */
  private readonly left = new Observable<never>((waiting) =>
    this.destroyRef.onDestroy(() => waiting.error(new Refusal(notSentText))),
  );

  protected readonly line = computed(() => this.stored() ?? this.opened() ?? newLine);

  /** Nobody adds an account that somebody else has added meanwhile. */
  protected override hasEachOnce(): boolean {
    return true;
  }

  /**
   * Sends the change once the user has proven who it is, unless the dialog has closed by then. Without an
   * answer, `isMade` tells by the deposits before and after whether it was made.
   */
  protected proven(
    change: (record: Deposits) => Observable<object>,
    isMade: (now: Deposits, before: Deposits) => boolean,
  ): Observable<unknown> {
    const record = this.latest()();
    const { prove, read } = this.calls();
    return prove(record).pipe(
      take(1),
      takeUntil(this.left),
      switchMap(() =>
        this.sequences.proven(change(record), {
          entries: async (answered) => {
            const employeeDirectDeposit = await listIn(answered(read()), 'employeeDirectDeposit');
            return employeeDirectDeposit && [isMade(depositsIn({ employeeDirectDeposit }), record)];
          },
          key: (isIt) => isIt,
          isIt: (isIt) => isIt,
          texts: { done: this.texts().popup.txt_saved, 'not done': defaultText },
        }),
      ),
    );
  }
}
