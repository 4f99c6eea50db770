import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { formatMoney, readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { EmployeePayStubsService, type PayStubInfo } from './employee-pay-stubs-service';
import { PayStatement } from './pay-statement';
import { payStubSections } from './pay-stub';
import { PayStubEarnings } from './pay-stub-earnings';

/**
 * One pay stub of an employee. An opener that is no page of the employee stores their heading, and clears
 * it when the dialog has closed:
 *
 *     this.authService.setEmployeeNameandId('Reed, Ann - 31');
 *     await this.dialog.open(PayStubSummary, { size: 'xl', inputs: { selectedPayStub, employeeId } }).result;
 *     this.authService.setEmployeeNameandId('');
 */
@Component({
  selector: 'app-pay-stub-summary-modal',
  imports: [DataGrid, DialogFrame, Loaded],
  templateUrl: './pay-stub-summary.html',
  styleUrl: './pay-stub-summary.scss',
})
export class PayStubSummary {
  private readonly authService = inject(AuthService);
  private readonly employeePayStubsService = inject(EmployeePayStubsService);
  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);

  readonly selectedPayStub = input.required<Pick<PayStubInfo, 'voucherNumber'>>();
  readonly employeeId = input.required<string>();

  protected readonly title = `Pay stub details for ${this.authService.getEmployeeNameandId()}`;

  protected readonly stub = replyTo(
    () => this.selectedPayStub().voucherNumber || undefined,
    (voucherNumber) =>
      this.employeePayStubsService.getPayStubSummary(
        voucherNumber,
        this.employeeId(),
        this.authService.getEmployeeClientId(),
      ),
  );
  protected readonly header = computed(() => this.stub.data()?.stubHeader?.[0]);
  protected readonly details = computed(() => this.stub.data()?.stubDetails?.[0]);
  protected readonly summary = computed(() => {
    const details = this.details();
    return [
      { label: 'Total Earnings', value: details?.earningsTotal },
      { label: 'Total Deductions', value: details?.deductionsTotal },
      { label: 'Total Taxes', value: details?.taxesTotal },
      { label: 'NET PAY', value: details?.netPay },
    ].map(({ label, value }) => ({ label, value: formatMoney(readMoney(value)) }));
  });
  protected readonly sections = computed(() => payStubSections(this.stub.data() ?? {}));

  protected readonly statement = new PayStatement();

  protected onViewEarningsDetails(): void {
    this.dialogs.open(PayStubEarnings, {
      size: 'xxl',
      inputs: {
        selectedPayStub: this.selectedPayStub(),
        employeeId: this.employeeId(),
        checkNumber: this.details()?.checkNumber,
      },
    });
  }
}
