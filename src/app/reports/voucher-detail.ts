import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollVoucherDetailService } from '../reporting/data/payroll-reports';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { YearAndBatch } from '../reporting/year-and-batch';

interface Reply {
  voucherDetailReport?: Record<
    | 'employeeName'
    | 'employeeSsn'
    | 'payDate'
    | 'periodBeginDate'
    | 'periodEndDate'
    | 'regularHours'
    | 'premiumHours'
    | 'grossPay'
    | 'federalTax'
    | 'ficaTax'
    | 'stateTax'
    | 'otherTaxes'
    | 'payrollDeductions'
    | 'netPay'
    | 'weeksWorked',
    string
  >[];
}

const hours = { valueType: 'number', dataType: 'number' } as const;

@Component({
  selector: 'app-reports-payroll-voucher-detail',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class VoucherDetail {
  private readonly reportsPayrollVoucherDetailService = inject(ReportsPayrollVoucherDetailService);
  private readonly amount = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Voucher Detail',
    filters: { batch: new YearAndBatch() },
    request: ({ batch }) =>
      this.reportsPayrollVoucherDetailService.getVoucherDetailData<Reply>({
        batchNumber: batch.BatchNumber,
      }),
    rows: (reply) =>
      reply.voucherDetailReport?.map((row) => ({
        empName: row.employeeName,
        empSsn: row.employeeSsn,
        payDate: row.payDate,
        periodBegin: row.periodBeginDate,
        periodEnd: row.periodEndDate,
        regHours: row.regularHours,
        premHours: row.premiumHours,
        grossPay: readMoney(row.grossPay),
        fedIncTax: readMoney(row.federalTax),
        fica: readMoney(row.ficaTax),
        stateIncTax: readMoney(row.stateTax),
        otherTaxes: readMoney(row.otherTaxes),
        payrollDeducts: readMoney(row.payrollDeductions),
        netPay: readMoney(row.netPay),
        weeksWorked: row.weeksWorked,
      })),
    columns: [
      { title: 'Employee Name', dataKey: 'empName' },
      { title: 'SSN', dataKey: 'empSsn' },
      { title: 'Pay Date', dataKey: 'payDate' },
      { title: 'Period Begin', dataKey: 'periodBegin' },
      { title: 'Period End', dataKey: 'periodEnd' },
      { title: 'Reg Hours', dataKey: 'regHours', ...hours },
      { title: 'Premium Hours', dataKey: 'premHours', ...hours },
      { title: 'Gross Pay', dataKey: 'grossPay', ...this.amount },
      { title: 'Fed Inc. Tax', dataKey: 'fedIncTax', ...this.amount },
      { title: 'FICA', dataKey: 'fica', ...this.amount },
      { title: 'State Inc. Tax', dataKey: 'stateIncTax', ...this.amount },
      { title: 'Other Taxes', dataKey: 'otherTaxes', ...this.amount },
      { title: 'Payroll Deducts', dataKey: 'payrollDeducts', ...this.amount },
      { title: 'Net Pay', dataKey: 'netPay', ...this.amount },
      { title: 'Weeks Worked', dataKey: 'weeksWorked', ...hours },
    ],
    exports: ({ batch }) => ({
      fontSize: 5.5,
      filterLineCount: 2,
      filterText:
        `Year: ${batch.yearDescription}  Batch: ${batch.BatchDescription}\n` +
        `Batch Date: ${batch.BatchDate}\n`,
    }),
  });
}
