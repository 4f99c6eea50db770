/*
 * Lists what each employee of one batch earned, had deducted and was paid. The chosen batch
 * supplies the number for the request, the reply's lines are renamed to the keys of the columns
 * with their amounts read as money, and the same batch heads the exported file. The report can
 * also run by itself for a batch that was handed over.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ClientReportGrossNetLastNameService } from '../reporting/data/payroll-reports';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { batchLines, YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';

interface Reply {
  grossToNetByLastNameReport: Record<
    | 'employeeId'
    | 'employeeName'
    | 'voucherNumber'
    | 'description'
    | 'unit'
    | 'unitRate'
    | 'amount'
    | 'totalGrossPay'
    | 'totalExpenses'
    | 'grossEarnings'
    | 'totalDeductions'
    | 'totalTaxes'
    | 'totalNetPay',
    string
  >[];
}

@Component({
  selector: 'app-reports-payroll-gross-net-lastname',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class GrossToNetByLastName {
  private readonly clientReportGrossNetLastNameService = inject(
    ClientReportGrossNetLastNameService,
  );
  private readonly batch = new YearAndBatch();
  /**
   * Spread into the columns of money, so that they are hidden together when the session may not
   * show pay rates; the units stay visible. It has to stand before `report`, whose list of columns
   * reads it while that field is being set. `satisfies` checks the shape and keeps 'amount' a
   * literal.
   */
  private readonly amount = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Gross To Net by Last Name',
    filters: { batch: this.batch },
    runsWhen: () => this.batch.isHandedOver,
    request: ({ batch }) =>
      this.clientReportGrossNetLastNameService.getGrossToNetBYLastNameData<Reply>({
        batchNumber: batch.BatchNumber,
      }),
    // A reply without the list gives undefined, not an empty array. The keys are this screen's
    // own: `employeeId` becomes `iD` and `grossEarnings` becomes `grossEarning`, so a change here
    // needs the same change in `columns`.
    rows: (reply) =>
      reply.grossToNetByLastNameReport?.map((row) => ({
        iD: row.employeeId,
        name: row.employeeName,
        voucher: row.voucherNumber,
        description: row.description,
        units: row.unit,
        unitRate: readMoney(row.unitRate),
        amount: readMoney(row.amount),
        totalGrossPay: readMoney(row.totalGrossPay),
        totalExpenses: readMoney(row.totalExpenses),
        grossEarning: readMoney(row.grossEarnings),
        totalDeductions: readMoney(row.totalDeductions),
        totalTaxes: readMoney(row.totalTaxes),
        totalNetPay: readMoney(row.totalNetPay),
      })),
    columns: [
      { title: 'Emp ID', dataKey: 'iD' },
      { title: 'Employee Name', dataKey: 'name' },
      { title: 'Voucher', dataKey: 'voucher' },
      { title: 'Description', dataKey: 'description' },
      { title: 'Units', dataKey: 'units', valueType: 'number', grid: { decimals: 4 } },
      { title: 'Unit Rate', dataKey: 'unitRate', ...this.amount },
      { title: 'Amount', dataKey: 'amount', ...this.amount },
      { title: 'Total Gross Pay', dataKey: 'totalGrossPay', ...this.amount },
      { title: 'Total Expenses', dataKey: 'totalExpenses', ...this.amount },
      { title: 'Gross Earnings', dataKey: 'grossEarning', ...this.amount },
      { title: 'Total Deductions', dataKey: 'totalDeductions', ...this.amount },
      { title: 'Total Taxes', dataKey: 'totalTaxes', ...this.amount },
      { title: 'Total Net Pay', dataKey: 'totalNetPay', ...this.amount },
    ],
    // A batch that was handed over is named by its number alone, as in 'Batch: 120'; one chosen on
    // the screen is described by `batchLines`.
    exports: ({ batch }) => ({
      title: 'Gross To Net By Last Name',
      fontSize: 6,
      filterLineCount: 2,
      filterText: this.batch.isHandedOver ? `Batch: ${batch.BatchNumber}` : batchLines(batch),
    }),
  });
}
