/*
 * Shows one employee's vouchers between two pay dates. Rows and columns come from the shared
 * voucher helpers; this screen adds the date filter, the employee and the export settings.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollVoucherDetailService } from '../reporting/data/payroll-reports';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { voucherColumns, voucherRows, type Vouchers } from './vouchers';

@Component({
  selector: 'app-employee-reports-payroll-voucher-detail',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeVoucherDetail {
  private readonly reportsPayrollVoucherDetailService = inject(ReportsPayrollVoucherDetailService);

  /**
   * The right to see pay is read once, while this field is initialised, which is also when
   * `inject` is allowed.
   */
  protected readonly report = defineReport({
    title: 'Voucher Detail',
    filters: { dates: new DateRange('Start Pay Date', 'End Pay Date') },
    // Both objects are spread into one flat request: dateStart, dateEnd, employeeId and clientId.
    request: ({ dates }, { employee }) =>
      this.reportsPayrollVoucherDetailService.getEmployeeVoucherDetailData<Vouchers>({
        ...dates,
        ...employee!,
      }),
    rows: voucherRows,
    columns: voucherColumns(inject(AuthService).getShowPayRate()),
    cards: true,
    exports: () => ({ title: 'Employee Voucher Detail', fontSize: 6 }),
  });
}
