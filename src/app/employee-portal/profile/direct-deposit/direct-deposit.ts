/*
 * Connects the shared deposit list to the employee's own service. The list does the showing and
 * editing; this component hands it the calls to make, a rule for locked lines and, if the menu
 * grants it, a button that opens the payroll card dialog.
 */
import { Component, computed, inject } from '@angular/core';
import { of } from 'rxjs';
import { MenuAccess } from '../../../core/access/menu-access';
import { I18 } from '../../../core/i18n/i18';
import { windowMatches } from '../../../core/page/window-matches';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { DepositList } from '../../../employees/direct-deposit/deposit-list';
import type { DepositCalls, DepositLine } from '../../../employees/direct-deposit/deposits';
import { DirectDepositService } from './direct-deposit-service';
import { PayrollDebitCard } from './payroll-debit-card';

/** For employees: where their own pay goes. */
@Component({
  selector: 'app-employee-direct-deposit',
  imports: [DepositList],
  template: `
    <app-deposit-list canChange [calls]="calls" [isLocked]="isLocked()">
      @if (mayGetCard) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="openCard()">
          {{ texts().popup.txt_pay_debit }}
        </button>
      }
    </app-deposit-list>
  `,
})
export class EmployeeDirectDeposit {
  private readonly service = inject(DirectDepositService);
  private readonly dialog = inject(Dialog);
  /**
   * The limit lies just under Bootstrap's lg breakpoint of 992 pixels.
   */
  private readonly isNarrow = windowMatches('(max-width: 991.98px)');
  protected readonly texts = inject(I18).comp_dir_dep;
  /**
   * Decided once, when the component is created.
   */
  protected readonly mayGetCard =
    inject(MenuAccess).isAllowAccessESWSecondary('PAYROLLDEBITCARDSUB');

  /**
   * Arrow functions keep this bound to the component when the list calls them.
   */
  protected readonly calls: DepositCalls = {
    read: () => this.service.getEEDirectDepositsData(),
    // Emits true and completes without a request, so the list gets its answer at once.
    prove: () => of(true),
    // The service takes an array of lines, so the single line is wrapped.
    save: (line, recordChecksum) =>
      this.service.setDepositsData({ recordChecksum, depositLineItems: [line] }),
    // To remove a line, its index and the checksum are enough.
    remove: (lineItemIndex, recordChecksum) =>
      this.service.deleteDepositsData({ recordChecksum, depositLineItems: [{ lineItemIndex }] }),
    setPaperless: (unEnrollDirectDeposit, recordChecksum) =>
      this.service.empUnenrollPaperlessStubs(unEnrollDirectDeposit, recordChecksum),
  };

  /** On phones and tablets, employees change bank accounts only; what says nothing of itself may be one. */
  protected readonly isLocked = computed(() => {
    // Read outside the returned function, so that the computed depends on the width and gives out
    // a new function when it changes.
    const isNarrow = this.isNarrow();
    // On a narrow window C and S stay open, as does a missing code, which is read as empty text; a
    // code such as X is locked. On a wide window no line is.
    return ({ bankAccountTypeCode }: DepositLine) =>
      isNarrow && !['C', 'S', ''].includes(bankAccountTypeCode ?? '');
  });

  protected openCard(): void {
    this.dialog.open(PayrollDebitCard);
  }
}
