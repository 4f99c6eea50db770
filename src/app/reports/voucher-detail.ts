/*
 * Shows the vouchers of one payroll batch, which the user picks by year and batch. The request
 * needs just the batch number, while the rest of the chosen batch serves the heading of the
 * exports. Rows and columns come from the shared voucher functions, whose keys match each other.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollVoucherDetailService } from '../reporting/data/payroll-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';
import { voucherColumns, voucherRows, type Vouchers } from './vouchers';

@Component({
  selector: 'app-reports-payroll-voucher-detail',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class VoucherDetail {
  private readonly reportsPayrollVoucherDetailService = inject(ReportsPayrollVoucherDetailService);

  /**
   * `voucherRows` leaves hours as the text received, and the columns mark them with `dataType:
   * 'number'`. Whether pay shows is settled here, once, as the screen is created.
   */
  protected readonly report = defineReport({
    title: 'Voucher Detail',
    filters: { batch: new YearAndBatch() },
    request: ({ batch }) =>
      this.reportsPayrollVoucherDetailService.getVoucherDetailData<Vouchers>({
        batchNumber: batch.BatchNumber,
      }),
    rows: voucherRows,
    columns: voucherColumns(inject(AuthService).getShowPayRate(), { dataType: 'number' }),
    // The year and batch share the first line and the batch date takes the second, hence a count
    // of two.
    exports: ({ batch }) => ({
      fontSize: 5.5,
      filterLineCount: 2,
      filterText:
        `Year: ${batch.yearDescription}  Batch: ${batch.BatchDescription}\n` +
        `Batch Date: ${batch.BatchDate}\n`,
    }),
  });
}
