/*
 * Shows the scheduled deductions of the employee whose page is open. The definition asks the
 * service on opening, turns each amount from text into a number, and leaves the table and exports
 * to the report screen. Column definitions come from the helper at the end, which makes them
 * sortable.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { EmployeeReportScheduledDeductionService } from '../reporting/data/employee-reports';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  scheduledDeductions: Record<
    | 'deductionCode'
    | 'description'
    | 'amount'
    | 'periods'
    | 'benefitPlan'
    | 'limit'
    | 'maximum'
    | 'basis'
    | 'trackArrears'
    | 'startDate'
    | 'stopDate'
    | 'glOverrideAccount',
    string
  >[];
}

/** What is taken from an employee's pay: shown to everyone who may open it, with its amounts. */
@Component({
  selector: 'app-employee-reports-scheduled-deductions',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeScheduledDeductions {
  private readonly scheduledDeductionService = inject(EmployeeReportScheduledDeductionService);

  protected readonly report = defineReport({
    title: 'Scheduled Deductions',
    filters: {},
    // There are no filters to wait for, so the data is requested at once.
    runsWhen: () => true,
    // The `!` relies on the screen being opened on a route that names an employee.
    request: (_, { employee }) =>
      this.scheduledDeductionService.getEmployeeReportScheduledDeductions<Reply>(employee!),
    // A reply without the list gives undefined instead of throwing. An amount of '1,085.00'
    // becomes 1085, which the page shows as $1,085.00 and a sheet stores as a number.
    rows: ({ scheduledDeductions }) =>
      scheduledDeductions?.map((deduction) => ({
        ...deduction,
        amount: readMoney(deduction.amount),
      })),
    columns: [
      column('Deduction Code', 'deductionCode'),
      column('Description', 'description'),
      { ...column('Amount', 'amount'), valueType: 'amount' },
      { ...column('Periods', 'periods'), dataType: 'number' },
      column('Benefit Plan', 'benefitPlan'),
      column('Limit', 'limit'),
      column('Maximum', 'maximum'),
      column('Basis', 'basis'),
      column('Track Arrears', 'trackArrears'),
      column('Start Date', 'startDate', 'date'),
      column('Stop Date', 'stopDate', 'date'),
      column('GL Override Account', 'glOverrideAccount'),
    ],
    cards: true,
    // Without a page break, yet in the order in which the rows came.
    exports: () => ({ fontSize: 8, pageBreaks: [] }),
  });
}

/**
 * Leaves `format` out of `grid` unless one is given, because spreading undefined adds nothing.
 * `Key` keeps the literal field name in the result's type, so a misspelt name can be caught
 * against the rows.
 */
function column<Key extends string>(title: string, dataKey: Key, format?: 'date') {
  return { title, dataKey, grid: { sort: true, ...(format && { format }) } } satisfies ScreenColumn<
    Record<Key, unknown>
  >;
}
