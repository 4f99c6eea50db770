/*
 * Shows earnings by employee and pay code, narrowed by a payroll batch when opened for a payroll
 * approval and by dates otherwise. The chosen filters flow into `request`, which asks either for
 * one employee or for the whole selection; `rows` then renames the reply's fields to the keys that
 * `columns` looks up, and `exports` puts the same choices into words. The flags of `entry` steer
 * filters, running and export text alike, some of them read while the report is being built and
 * others inside callbacks.
 */
import { Component, inject, signal } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsEarningsSummaryService } from '../reporting/data/history-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';
import { earningsFilters, sentCodes } from './earnings-filters';

/**
 * Nothing here checks a reply against this type at run time, so `rows` still guards against a
 * missing list and empty amounts.
 */
interface Reply {
  /** The back office's name for the rows of this report. */
  deductionSummary: Record<
    | 'locationCode'
    | 'department'
    | 'division'
    | 'employeeName'
    | 'ssn'
    | 'payCode'
    | 'payCodeDescription'
    | 'hoursUnits'
    | 'amountPaid',
    string
  >[];
}

@Component({
  selector: 'app-reports-earnings-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EarningsSummary {
  private readonly earningsSummaryService = inject(ReportsEarningsSummaryService);
  /**
   * Has to stand above `report`, whose initializer reads `isForEmployee` at once; fields are
   * initialized from top to bottom.
   */
  private readonly entry = new ReportEntry();
  /**
   * The condition is the exact opposite of the one on `dates`, so one of the two filters applies
   * and the other does not.
   */
  private readonly batch = new YearAndBatch({ codes: signal({}) }).when(
    () => this.entry.isPayrollApproval,
  );
  private readonly dates = new DateRange().when(() => !this.entry.isPayrollApproval);

  protected readonly report = defineReport({
    title: 'Earnings Summary',
    filters: {
      batch: this.batch,
      dates: this.entry.isForEmployee ? this.dates : this.dates.orNone(),
      ...earningsFilters(),
      isDetailed: new CheckBox('Detailed Pay Codes'),
    },
    runsWhen: () => this.entry.isPayrollApproval,
    stamp: 'from the start',
    // Whatever `earningsFilters()` contributes ends up in `codes`, so a filter added there reaches
    // `sentCodes` without a change here. An unset check box is sent as false. The employee's own
    // fields are spread last and win over filters of the same name; only the other branch sends a
    // batch number.
    request: ({ batch, dates, isDetailed, ...codes }, { employee }) => {
      const filters = { ...sentCodes(codes), ...dates, detailSummary: !!isDetailed };
      return employee
        ? this.earningsSummaryService.getEmployeeEarningsSummary<Reply>({ ...filters, ...employee })
        : this.earningsSummaryService.getEarningsSummary<Reply>({
            ...filters,
            employeeId: undefined,
            batchNumber: batch.BatchNumber,
          });
    },
    // `|| null` turns an empty or missing amount into null before it is read, while a text such as
    // '0.00' counts as present and is read as an amount.
    rows: ({ deductionSummary }) =>
      deductionSummary?.map((row) => ({
        locationDesc: row.locationCode,
        deptDesc: row.department,
        divisionDesc: row.division,
        empName: row.employeeName,
        empSsn: row.ssn,
        payCodeId: row.payCode,
        payCodeDesc: row.payCodeDescription,
        hoursUnits: readMoney(row.hoursUnits || null),
        amountPaid: readMoney(row.amountPaid || null),
      })),
    columns: [
      { title: 'Location', dataKey: 'locationDesc' },
      { title: 'Department', dataKey: 'deptDesc' },
      { title: 'Division', dataKey: 'divisionDesc' },
      { title: 'Employee Name', dataKey: 'empName' },
      { title: 'SSN', dataKey: 'empSsn' },
      { title: 'Pay Code', dataKey: 'payCodeId' },
      { title: 'Pay Code Description', dataKey: 'payCodeDesc' },
      { title: 'Hours / Units', dataKey: 'hoursUnits', valueType: 'number' },
      {
        title: 'Amount Paid',
        dataKey: 'amountPaid',
        valueType: 'amount',
        hideColumn: !inject(AuthService).getShowPayRate(),
      },
    ],
    // The two fixed lines and the batch or date line make up the three lines counted in
    // `filterLineCount`; change both together.
    exports: ({ batch, dates, location, division, department, payCode }) => ({
      fontSize: 6,
      filterLineCount: 3,
      filterText:
        `Location: ${location?.text}   Division: ${division?.text}\n` +
        `Department: ${department?.text}   Pay Code: ${payCode?.text}\n` +
        (this.entry.isPayrollApproval ? `Batch: ${batch.BatchNumber}` : dateLine(dates)),
    }),
  });
}
