/*
 * Shows what was paid under each pay code, on the screen and as a PDF. The inputs of ReviewPanel
 * become the request through selection(), the service sends it, and the rows of the reply are
 * parsed from text before the report panel shows them.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../../core/money/money';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import { PayrollRunTimesheetPaycodeDetailSummaryService } from './panel-services';
import { ReviewPanel } from './review-panel';

@Component({
  selector: 'app-payroll-run-review-submit-pc-detail-summary',
  imports: [ReportPanel],
  template: `<app-report-panel [report]="report" />`,
})
export class PayCodeDetailSummary extends ReviewPanel {
  private readonly payrollRunTimesheetPaycodeDetailSummaryService = inject(
    PayrollRunTimesheetPaycodeDetailSummaryService,
  );

  protected readonly report = defineReport({
    title: 'Pay Code Detail Summary',
    formats: 'pdf',
    filters: {},
    runsWhen: () => true,
    // The inputs are read inside the function because they are not bound yet when this field is
    // initialized. Read any earlier, the batch number would still be its default.
    request: () =>
      this.payrollRunTimesheetPaycodeDetailSummaryService.getTimesheetPaycodeDetailSummary(
        this.selection(),
      ),
    // A paidAmount of '1,234.50' becomes a number here and is shown as $1,234.50. A reply without
    // the list gives undefined instead of failing.
    rows: ({ payCodeSummaryDetail }) =>
      payCodeSummaryDetail?.map((line) => ({
        payCode: line.payCode,
        payCodeDescription: line.payCodeDescription,
        paidUnits: readMoney(line.paidUnits),
        paidHours: readMoney(line.paidHours),
        paidHoursWorked: readMoney(line.paidHoursWorked),
        paidAmount: readMoney(line.paidAmount),
      })),
    columns: [
      { title: 'Pay Code', dataKey: 'payCode' },
      { title: 'Pay Code Description', dataKey: 'payCodeDescription' },
      { title: 'Paid Units', dataKey: 'paidUnits', valueType: 'number' },
      { title: 'Paid Hours', dataKey: 'paidHours', valueType: 'number' },
      { title: 'Paid Hours Worked', dataKey: 'paidHoursWorked', valueType: 'number' },
      { title: 'Paid Amount', dataKey: 'paidAmount', ...this.money },
    ],
    ...this.cards(),
    // The count matches the one line that batchLine ends with a line break, as in 'Batch : 7 - WK
    // - W01'.
    exports: () => ({
      filterLineCount: 1,
      filterText: this.batchLine('Batch :'),
    }),
  });
}
