import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { replyTo } from '../../core/back-office/reply';
import { FileService } from '../../core/files/file-service';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Loaded } from '../../core/messages/loaded';
import { formatMoney, readMoney } from '../../core/money/money';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { PayrollAnalyticsService } from '../../reporting/data/payroll-analytics-service';
import { EmployeePayStubsService, type PayStubInfo } from './employee-pay-stubs-service';
import { payStubSections } from './pay-stub';
import { PayStubEarnings } from './pay-stub-earnings';

/**
 * One pay stub of an employee. The opener stores the employee's heading, and clears it when the dialog
 * has closed:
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
  private readonly payrollAnalyticsService = inject(PayrollAnalyticsService);
  private readonly fileService = inject(FileService);
  private readonly dialogs = inject(Dialog);
  private readonly destroyRef = inject(DestroyRef);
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

  protected readonly isLoadingStatement = signal(false);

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

  protected onClickElectronicPayStatement(): void {
    const employeeId = this.employeeId();
    this.isLoadingStatement.set(true);
    this.payrollAnalyticsService
      .getElectronicPayStatement({
        clientId: this.authService.getEmployeeClientId(),
        batchNumber: '',
        voucherNumber: this.selectedPayStub().voucherNumber,
        employeeId,
      })
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.isLoadingStatement.set(false)),
      )
      .subscribe({
        next: ({ response, errorMessage }) => {
          if (!response) this.warn(errorMessage?.[0]?.message);
          else {
            const name = `${employeeId}_PayStub_${Date.now()}.pdf`;
            this.fileService.convertToPdfFromBlob(response, name);
          }
        },
        error: () => this.warn(),
      });
  }

  private warn(message = defaultText): void {
    this.dialogs.confirm({ title: 'Warning', message, buttons: ['Close'], closable: true });
  }
}
