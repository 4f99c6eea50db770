/*
 * Defines the report that lists the timesheet lines of a batch by employee, with up to four sorts.
 * The base class supplies the batch, the codes, the money format and the cards; this class adds
 * the request, the mapping of reply lines to rows, the columns and the export settings. A row
 * passes from the request through the mapping to the columns, which find their values by dataKey.
 */
import { Component, inject, viewChild } from '@angular/core';
import { SortServices } from '../../core/lookups/sort-services';
import { readMoney } from '../../core/money/money';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import { SortBuilder } from '../../reporting/report-screen/filters/sort-builder';
import { ClientReviewSubmitSummaryService } from '../review-submit/client-review-submit-summary-service';
import { ReviewPanel } from './review-panel';

/** Every line of the timesheets. */
@Component({
  selector: 'app-payroll-run-review-submit-ee-defaults',
  imports: [ReportPanel],
  template: `<app-report-panel [report]="report" />`,
})
export class EmployeeDefaults extends ReviewPanel {
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);
  private readonly sortServices = inject(SortServices);

  /**
   * Undefined until the view exists. The condition on the sorts below then counts as met, because
   * a missing panel has no message.
   */
  private readonly panel = viewChild(ReportPanel);
  /**
   * Has to stand above the report, which takes it into its filters as soon as the field is
   * initialized.
   */
  private readonly sorts = new SortBuilder({
    options: () => this.sortServices.getTimesheetEEDefaultsSortOptions(),
    slotCount: 4,
    ends: 'subtotals',
    // Begins with a single level, by employee and without a subtotal; the other three slots are
    // left free.
    stored: () => [{ sortNumber: 1, sortField: 'Employee', subTotal: false }],
  }).when(() => !this.panel()?.message());

  protected readonly report = defineReport({
    title: 'Detail Totals By EE Defaults',
    filters: { sorts: this.sorts },
    // No filter has to be filled in first, so the report may always run.
    runsWhen: () => true,
    // The batch and its codes are read at the time of each request, not when the report is
    // defined. The sorts travel as a separate argument.
    request: ({ sorts }) =>
      this.clientReviewSubmitSummaryService.getDetailTotalsEEDefaultsReportsData(
        {
          batchNumber: this.batchNumber(),
          breakTypeValueCode: this.breakTypeCode(),
          payGroupCode: this.payGroupCode(),
        },
        sorts,
      ),
    // The names given here must match the dataKey values in the columns, or a column stays empty.
    // Number fields go through amount(), the others are taken over as they are. A reply without
    // the list gives undefined, not an empty array.
    rows: ({ timeSheetDetailsByEmployeeDefaults }) =>
      timeSheetDetailsByEmployeeDefaults?.map((line) => ({
        empID: line.employeeId,
        empName: line.employeeName,
        sheetSource: line.timesheetSource,
        date: line.periodEndDate,
        hrs: amount(line.hours),
        hrsWorked: amount(line.hoursWorked),
        amtUnits: amount(line.hoursOrAmount),
        rate: amount(line.payRate),
        total: amount(line.totalPay),
        payCode: line.payCode,
        department: line.department,
        location: line.location,
        division: line.division,
        jobCode: line.jobCode,
        projectCode: line.projectCode,
      })),
    columns: [
      { title: 'Emp \nID', dataKey: 'empID' },
      { title: 'Employee \nName', dataKey: 'empName' },
      { title: 'Sheet \nSource', dataKey: 'sheetSource' },
      { title: 'Date', dataKey: 'date' },
      { title: 'Hrs', dataKey: 'hrs', valueType: 'number' },
      { title: 'Hrs \nWorked', dataKey: 'hrsWorked', valueType: 'number' },
      {
        title: 'Amt/Units',
        dataKey: 'amtUnits',
        ...this.money,
        valueType: 'number',
        grid: { caption: 'Units' },
      },
      { title: 'Rate', dataKey: 'rate', ...this.money, valueType: 'rate' },
      { title: 'Total', dataKey: 'total', ...this.money },
      { title: 'Pay \nCode', dataKey: 'payCode' },
      { title: 'Department', dataKey: 'department' },
      { title: 'Location', dataKey: 'location' },
      { title: 'Division', dataKey: 'division' },
      { title: 'Job \nCode', dataKey: 'jobCode' },
      { title: 'Project \nCode', dataKey: 'projectCode' },
    ],
    ...this.cards(5),
    // The batch line comes first in the text and the sorts follow it. The line count is fixed,
    // while the number of sorts can vary.
    exports: ({ sorts }) => ({
      fontSize: 6.5,
      // The table begins at the same place, however many sorts stand above it.
      filterLineCount: 6,
      filterText: this.batchLine('For Batch') + this.sorts.filterText(sorts),
    }),
  });
}

/** A number zero stands for "none" and stays empty; the back office writes a real zero as text. */
function amount(value: string | number | null | undefined): number | null {
  // With "||" the number 0, an empty text and undefined all become null before they are read. The
  // text "0.00" is truthy and reaches readMoney, so it can still show as a zero. With "??" the
  // number 0 would get through as well.
  return readMoney(value || null);
}
