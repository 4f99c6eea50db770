import { inject, Service } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import type { PayStubInfo } from '../../employees/pay-stub/employee-pay-stubs-service';
import type { PayStubSource } from '../../employees/pay-stub/pay-stub-source';
import { CompensationService } from './compensation-service';

type PayStub = Pick<PayStubInfo, 'voucherNumber' | 'checkNumber'>;

/** Opens pay stubs of the employee who is signed in, in their language. */
@Service()
export class OwnPayStubs implements PayStubSource {
  private readonly authService = inject(AuthService);
  private readonly compensationService = inject(CompensationService);
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  private readonly svSessionService = inject(SvSessionService);

  readonly texts = this.i18.comp_pay_stub_det;
  readonly earningTexts = this.i18.comp_earning_det;
  readonly exportTexts = this.i18.comp_common;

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

  async openSummary(payStub: PayStub): Promise<void> {
    const { PayStubSummary } = await import('../../employees/pay-stub/pay-stub-summary');
    return this.underOwnName(
      () => this.dialog.open(PayStubSummary, { size: 'xl', inputs: this.inputs(payStub) }).result,
    );
  }

  async openEarnings(payStub: PayStub): Promise<void> {
    const { PayStubEarnings } = await import('../../employees/pay-stub/pay-stub-earnings');
    return this.underOwnName(
      () => this.dialog.open(PayStubEarnings, { size: 'xxl', inputs: this.inputs(payStub) }).result,
    );
  }

  private inputs({ voucherNumber, checkNumber }: PayStub) {
    const employeeId = this.authService.getEmployeeID() ?? '';
    return { selectedPayStub: { voucherNumber, checkNumber }, employeeId, source: this };
  }

  /** Titles and exports name whom they are about. */
  private async underOwnName(open: () => Promise<unknown>): Promise<void> {
    const { firstName = '', lastName = '' } = JSON.parse(
      this.authService.getUserFirstNameLastNameObjStr() || '{}',
    );
    const name = `${firstName} ${lastName}`.trim();
    this.authService.setEmployeeNameandId(name && `${name} - ${this.authService.getEmployeeID()}`);
    await open();
    this.authService.setEmployeeNameandId('');
  }
}
