/*
 * Shows what was billed for workers' compensation per employee over a range of dates, beside the
 * wages that the billing rests on. The dates are the whole request, and `rows` reads the four
 * figures from text into numbers under the keys that the columns use.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { ReportWcBillingHistoryService } from '../reporting/data/payroll-reports';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  workersCompensationBillingHistoryReport: Record<
    'employeeName' | 'grossWages' | 'billableWages' | 'effectiveRate' | 'amountBilled',
    string
  >[];
}

@Component({
  selector: 'app-reports-wc-billing-history',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class WcBillingHistory {
  private readonly reportWcBillingHistoryService = inject(ReportWcBillingHistoryService);

  /**
   * The note explains the Effective Rate column. That rate is taken from the reply and not worked
   * out here, so dividing the billed amount by the wages need not give a rate that was in force on
   * a given day.
   */
  protected readonly report = defineReport({
    title: 'WC Billing History',
    note: 'The rate on this report is a weighted average and may vary based on rate changes during the selected period.',
    filters: { dates: new DateRange() },
    request: ({ dates }) =>
      this.reportWcBillingHistoryService.getWCBillingHistoryData<Reply>(dates),
    // A reply without the list gives undefined. `effecRate` and `empName` are names made here, so
    // their columns must use the same spelling.
    rows: (reply) =>
      reply.workersCompensationBillingHistoryReport?.map((row) => ({
        empName: row.employeeName,
        grossWages: readMoney(row.grossWages),
        billableWages: readMoney(row.billableWages),
        effecRate: readMoney(row.effectiveRate),
        amountBilled: readMoney(row.amountBilled),
      })),
    columns: [
      { title: 'Employee Name', dataKey: 'empName' },
      { title: 'Gross Wages', dataKey: 'grossWages', valueType: 'amount' },
      { title: 'Billable Wages', dataKey: 'billableWages', valueType: 'amount' },
      { title: 'Effective Rate', dataKey: 'effecRate', valueType: 'amount' },
      { title: 'Amount Billed', dataKey: 'amountBilled', valueType: 'amount' },
    ],
    // `dateLine` supplies the single line counted here.
    exports: ({ dates }) => ({ fontSize: 9, filterLineCount: 1, filterText: dateLine(dates) }),
  });
}
