import { inject, signal } from '@angular/core';
import { finalize, switchMap, takeUntil } from 'rxjs';
import { textsOf } from '../../core/back-office/reply';
import { FileService } from '../../core/files/file-service';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { PayrollAnalyticsService } from '../../reporting/data/payroll-analytics-service';

/**
 * Hands out pay stubs as PDF files. Make it where services can be injected:
 *
 *     protected readonly statement = new PayStatement();
 */
export class PayStatement {
  private readonly authService = inject(AuthService);
  private readonly payrollAnalyticsService = inject(PayrollAnalyticsService);
  private readonly fileService = inject(FileService);
  private readonly dialog = inject(Dialog);
  private readonly words = inject(WORDS);

  /** The vouchers whose files are on their way. */
  readonly awaited = signal<readonly string[]>([]);

  download(voucherNumber: string, employeeId: string): void {
    if (this.awaited().includes(voucherNumber)) return;
    this.awaited.update((vouchers) => [...vouchers, voucherNumber]);
    this.payrollAnalyticsService
      .getElectronicPayStatement({
        clientId: this.authService.getEmployeeClientId(),
        batchNumber: '',
        voucherNumber,
        employeeId,
      })
      .pipe(
        // It comes also when the user has left the page.
        takeUntil(this.authService.cachesDropped),
        // A phone takes its time to write and open the file.
        switchMap(async ({ response, errorMessage }) => {
          if (!response) return this.warn(textsOf(errorMessage)[0]);
          const name = `${employeeId}_PayStub_${Date.now()}.pdf`;
          await this.fileService.convertToPdfFromBlob(response, name);
        }),
        finalize(() =>
          this.awaited.update((vouchers) => vouchers.filter((each) => each !== voucherNumber)),
        ),
      )
      .subscribe({ error: () => this.warn() });
  }

  private warn(reason?: string): void {
    const { txt_warn: title, txt_failed, txt_cls } = this.words();
    const message = reason || txt_failed;
    this.dialog.confirm({ title, message, buttons: [txt_cls], closable: true });
  }
}
