/*
 * Opens the summary or the earnings of a pay stub in a dialog and is also the source of the data
 * for it. The two public openers differ only in the size and the component they load; open() does
 * the rest. It loads the component, sets the employee's name in the session, opens the dialog with
 * this service as its source, and clears the name once the dialog has closed.
 */
import { inject, Service, type Type } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Dialog, type DialogSize } from '../../core/ui/dialog/dialog';
import { Waiting } from '../../core/ui/dialog/waiting';
import { joined } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import type { PayStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';
import type { PayStubSource } from '../../employees/pay-stub/pay-stub-source';
import { CompensationService } from './compensation-service';

/**
 * Just the two fields that the dialogs are given, so callers can pass fuller rows, such as those
 * of the pay stub grid, whose netPay is no longer a text.
 */
type PayStub = Pick<PayStubInfo, 'voucherNumber' | 'checkNumber'>;

/** Opens pay stubs of the employee who is signed in, in their language. */
@Service()
export class OwnPayStubs implements PayStubSource {
  private readonly authService = inject(AuthService);
  private readonly compensationService = inject(CompensationService);
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  private readonly svSessionService = inject(SvSessionService);
  private readonly waiting = inject(Waiting);
  private readonly words = inject(WORDS);
  /**
   * Shared by both openers: while a summary is loading, earnings cannot be opened either.
   */
  private isLoading = false;

  readonly texts = this.i18.comp_pay_stub_det;
  readonly earningTexts = this.i18.comp_earning_det;

  /** Nobody's own pay is hidden from them. */
  showsPay(): boolean {
    return true;
  }

  offersEarnings(): boolean {
    return !this.svSessionService.isMobileOrTablet();
  }

  getSummary(voucherNumber: string) {
    return this.compensationService.getEmpPayStubSummary(voucherNumber);
  }

  getEarnings(voucherNumber: string) {
    return this.compensationService.getPayStubDetails(voucherNumber);
  }

  /**
   * The component is imported on demand, so its code is not needed until a dialog is asked for.
   * The promise settles after the dialog has closed, not when it appears.
   */
  openSummary(payStub: PayStub): Promise<void> {
    return this.open(payStub, 'xl', async () => {
      const { PayStubSummary } = await import('../../employees/pay-stub/pay-stub-summary');
      return PayStubSummary;
    });
  }

  openEarnings(payStub: PayStub): Promise<void> {
    return this.open(payStub, 'xxl', async () => {
      const { PayStubEarnings } = await import('../../employees/pay-stub/pay-stub-earnings');
      return PayStubEarnings;
    });
  }

  private async open(
    { voucherNumber, checkNumber }: PayStub,
    size: DialogSize,
    load: () => Promise<Type<unknown>>,
  ): Promise<void> {
    // A second tap while the dialog is on its way would open another one.
    if (this.isLoading) return;
    // Set before the first await, so a second call made meanwhile already sees it. It is reset in
    // finally, so a failed load does not block later attempts.
    this.isLoading = true;
    const component = await this.waiting
      .during(load(), this.words().txt_load)
      .finally(() => (this.isLoading = false));
    // Leaves before the name is set, so there is nothing to clear.
    if (!component) return;

    const employeeId = this.authService.getEmployeeID() ?? '';
    // Built field by field, which keeps other properties of the caller's row out of the dialog's
    // input.
    const selectedPayStub = { voucherNumber, checkNumber };
    // Its title and its exports name whom they are about.
    this.authService.setEmployeeNameandId(this.ownName(employeeId));
    // Waits for the dialog to close, as the name has to stay set for as long as it is open.
    await this.dialog.open(component, {
      size,
      inputs: { selectedPayStub, employeeId, source: this },
    }).closed;
    this.authService.setEmployeeNameandId('');
  }

  /**
   * The stored name is JSON text: with firstName Ann, lastName Lee and ID 123 the result is "Ann
   * Lee - 123". Without a stored name the result is empty, even if the ID is known.
   */
  private ownName(employeeId: string): string {
    const name = this.authService.getUserFirstNameLastNameObjStr();
    if (!name) return '';
    const { firstName, lastName } = JSON.parse(name) as Record<string, string>;
    return joined(' - ', joined(' ', firstName, lastName), employeeId);
  }
}
