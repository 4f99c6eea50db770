/*
 * Lists vouchers over a range of dates, for the client or for one employee, with totals. It starts
 * from the shared voucher rows and columns and adapts both: hours become numbers, and the columns
 * gain sorting, totals and date formats.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollVoucherSummaryService } from '../reporting/data/history-reports';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { voucherColumns, voucherRow, type Voucher } from './vouchers';

interface Reply {
  voucherSummaryReport: Voucher[];
}

@Component({
  selector: 'app-reports-payroll-voucher-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class VoucherSummary {
  private readonly voucherSummaryService = inject(ReportsPayrollVoucherSummaryService);

  /**
   * In the totals row `empName` carries the label, and columns with a `valueType` are summed; SSN
   * and dates have none. The pattern picks payDate, periodBegin and periodEnd but not
   * payrollDeducts.
   */
  protected readonly report = defineReport({
    title: 'Voucher Summary',
    filters: { dates: new DateRange() },
    request: ({ dates }, { employee }) =>
      employee
        ? this.voucherSummaryService.getEmployeeVoucherSummary<Reply>({ ...dates, ...employee })
        : this.voucherSummaryService.getVoucherSummary<Reply>(dates),
    // The spread has to come first, so that these numbers replace the text hours from
    // `voucherRow`. Hours that read as null or undefined count as 0.
    rows: ({ voucherSummaryReport }) =>
      voucherSummaryReport?.map((voucher) => ({
        ...voucherRow(voucher),
        regHours: readMoney(voucher.regularHours) ?? 0,
        premHours: readMoney(voucher.premiumHours) ?? 0,
        weeksWorked: readMoney(voucher.weeksWorked) ?? 0,
      })),
    columns: voucherColumns(inject(AuthService).getShowPayRate()).map((column) => ({
      ...column,
      grid: {
        sort: true,
        total: column.dataKey === 'empName' ? 'Report Totals' : 'valueType' in column,
        ...(/^(payDate|period)/.test(column.dataKey) && { format: 'date' }),
      },
    })),
    exports: ({ dates }) => ({
      fontSize: 5.75,
      filterLineCount: 1,
      filterText: dateLine(dates),
    }),
  });
}
