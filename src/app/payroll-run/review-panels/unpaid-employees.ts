/*
 * Shows who goes unpaid, in one of two reports that `pageSource` picks: 'PAYROLL_ENTRY' gets the
 * panel over the batch selection, and any other value, or none, gets the screen with a date range.
 * Both definitions share one title and one `rows`, so either reply passes through `row` before the
 * columns read it by `dataKey`. They differ in filters, request, columns and export text.
 */
import { Component, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { SortServices } from '../../core/lookups/sort-services';
import { fourSortLevels } from '../../reporting/data/sort-levels';
import { dateLine, DateRange } from '../../reporting/report-screen/filters/date-range';
import { defineReport, type ScreenColumn } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import { ReportScreen } from '../../reporting/report-screen/report-screen';
import { SortBuilder } from '../../reporting/report-screen/filters/sort-builder';
import { ReportsUnpaidEmployeesReportService, type UnpaidEmployee } from './panel-services';
import { ReviewPanel } from './review-panel';

/**
 * Built on what `row` returns, so columns go by its keys such as `empId`, not by the reply's
 * `employeeId`.
 */
type Column = ScreenColumn<ReturnType<typeof row>>;

const employee: Column[] = [
  { title: 'Employee ID', dataKey: 'empId' },
  { title: 'Employee Name', dataKey: 'empName' },
];
const department: Column = { title: 'Home Dept', dataKey: 'homeDept' };
const checkDate: Column = { title: 'Check Date', dataKey: 'checkDate', grid: { format: 'date' } };

/** Who gets no pay: a report for any dates, and a panel for the timesheets under review. */
@Component({
  selector: 'app-reports-unpaid-employees',
  imports: [ReportPanel, ReportScreen],
  template: `
    @if (pageSource() === 'PAYROLL_ENTRY') {
      <app-report-panel [report]="ofBatch" />
    } @else {
      <app-report-screen [report]="ofDates" />
    }
  `,
})
export class UnpaidEmployees extends ReviewPanel {
  private readonly reportsUnpaidEmployeesReportService = inject(
    ReportsUnpaidEmployeesReportService,
  );
  private readonly sortServices = inject(SortServices);

  readonly pageSource = input<string>();

  /**
   * Has to stay above `ofDates` and `ofBatch`: fields are set in the order they are written, and
   * both spread this one while they are set.
   */
  private readonly common = {
    title: 'Unpaid Employees',
    // A reply without the list gives undefined, while an empty list gives no rows.
    rows: ({ unpaidEmployees }: { unpaidEmployees?: Sparse<UnpaidEmployee>[] }) =>
      unpaidEmployees?.map(row),
  };

  protected readonly ofDates = defineReport({
    ...this.common,
    filters: { dates: new DateRange() },
    request: ({ dates }) => this.reportsUnpaidEmployeesReportService.getUnpaidEmployeesData(dates),
    columns: [
      ...employee,
      department,
      checkDate,
      { title: 'Benefits Plan', dataKey: 'haveBenefits' },
    ],
    exports: ({ dates }) => ({ fontSize: 9, filterLineCount: 1, filterText: dateLine(dates) }),
  });

  protected readonly ofBatch = defineReport({
    ...this.common,
    filters: {
      sorts: new SortBuilder({
        options: () => this.sortServices.getTimesheetUnpaidEmployeesSortOptions(),
        slotCount: 3,
        ends: 'nothing',
      }),
    },
    runsWhen: () => true,
    request: ({ sorts }) => {
      // Read when the request is made, so it takes the selection of that moment. The number is
      // sent as `batch`, the other codes under their own names.
      const { batchNumber: batch, ...codes } = this.selection();
      return this.reportsUnpaidEmployeesReportService.getUnpaidEmployeesPayrollReportData({
        batch,
        ...codes,
        dateStart: '',
        dateEnd: '',
        ...fourSortLevels(sorts, ['1', '2', '3'], 'sortOrder'),
      });
    },
    columns: [
      ...employee,
      { title: 'Home Loc', dataKey: 'homeLocation' },
      { title: 'Home Div', dataKey: 'homeDivision' },
      department,
      checkDate,
      { title: 'Benefits', dataKey: 'haveBenefits' },
      { title: 'Status', dataKey: 'status' },
    ],
    // The line count has to grow with the text, which gets one line for a sort: two sorts count 4
    // and add "Order: 1" and "Order: 2" below the batch line.
    exports: ({ sorts }) => ({
      fontSize: 9,
      filterLineCount: sorts.length + 2,
      filterText:
        this.batchLine('For Batch') +
        sorts.map(({ text }, index) => `${text} Order: ${index + 1}\n`).join(''),
    }),
  });
}

/**
 * Hoisted, so the definitions above can use it. A field that the reply lacks stays undefined here,
 * and only `ofBatch` shows the division, location and status.
 */
function row(employee: Sparse<UnpaidEmployee>) {
  return {
    empId: employee.employeeId,
    empName: employee.employeeName,
    homeDept: employee.homeDepartment,
    homeDivision: employee.homeDivision,
    homeLocation: employee.homeLocation,
    status: employee.status,
    checkDate: employee.checkDate,
    haveBenefits: employee.haveBenefits,
  };
}
