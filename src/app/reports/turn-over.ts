/*
 * Builds the turnover report, run by location or by department over a range of dates. The chosen
 * type acts twice: `request` sends it to the service, and `columns` uses it to show or hide the
 * department. `rows` renames the reply's fields to the keys that the columns look up, so a key
 * changed in one place must change in the other.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { TurnOverReportService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { asReceived, defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  turnOverReport: Record<
    | 'department'
    | 'location'
    | 'division'
    | 'jobCode'
    | 'employeeName'
    | 'payRate'
    | 'lastHireDate'
    | 'terminationDate'
    | 'partOfYearWorked'
    | 'terminationCount'
    | 'subTotalTermPercent',
    string
  >[];
}

/**
 * The same field is both the value sent and the text shown, so rewording an entry also changes the
 * request.
 */
const types = [{ reportType: 'LOCATION' }, { reportType: 'DEPARTMENT' }];

@Component({
  selector: 'app-reports-turn-over',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class TurnOver {
  private readonly turnOverReportService = inject(TurnOverReportService);
  /**
   * Read once, when the screen is created; a later change of the setting does not reach a screen
   * that is already open.
   */
  private readonly hidesPayRate = !inject(AuthService).getShowPayRate();

  protected readonly report = defineReport({
    title: 'Turn Over Report',
    filters: {
      dates: new DateRange(),
      type: new Choice({
        label: 'Report Type',
        placeholder: 'Select Report Type',
        items: () => types,
        code: 'reportType',
        text: 'reportType',
        // A type is chosen from the start, so the user has just the dates left to fill in.
        initial: () => 'LOCATION',
      }),
    },
    request: ({ dates, type }) =>
      this.turnOverReportService.getClientTurnOverReportData<Reply>({
        ...dates,
        reportType: type?.reportType,
      }),
    // The percentage becomes finished text with two decimals: "12.5" is read as 12.5 and shown as
    // "12.50%". An empty value stays as it is, so that rows without a percentage do not show a
    // lone "%".
    rows: (reply) =>
      reply.turnOverReport?.map((row) => ({
        department: row.department,
        location: row.location,
        division: row.division,
        jobCode: row.jobCode,
        employeeInfo: row.employeeName,
        payRate: readMoney(row.payRate),
        lastHire: row.lastHireDate,
        termDate: row.terminationDate,
        totalEmps: row.partOfYearWorked,
        termCount: row.terminationCount,
        termPercent:
          row.subTotalTermPercent && `${readMoney(row.subTotalTermPercent)?.toFixed(2) ?? ''}%`,
      })),
    // A function rather than a list, because the Department column depends on the filters: it
    // shows for DEPARTMENT and is hidden for LOCATION.
    columns: ({ type }) => [
      {
        title: 'Department',
        dataKey: 'department',
        hideColumn: type?.reportType !== 'DEPARTMENT',
      },
      { title: 'Location', dataKey: 'location' },
      { title: 'Division', dataKey: 'division' },
      { title: 'Job Code', dataKey: 'jobCode' },
      { title: 'Employee Information', dataKey: 'employeeInfo', grid: { pinned: true } },
      {
        title: 'Pay Rate',
        dataKey: 'payRate',
        valueType: 'rate',
        hideColumn: this.hidesPayRate,
      },
      { title: 'Last Hire', dataKey: 'lastHire', grid: { format: 'date' } },
      { title: 'Term Date', dataKey: 'termDate', grid: { format: 'date' } },
      { title: 'Total #EE', dataKey: 'totalEmps', ...asReceived },
      { title: 'Term Count', dataKey: 'termCount', ...asReceived },
      { title: 'Term Percent', dataKey: 'termPercent', valueType: 'percent' },
    ],
    // `dateLine` ends its own line, so the report type starts the second one, which makes the two
    // lines counted here.
    exports: ({ dates, type }) => ({
      title: 'Turn Over',
      fontSize: 7,
      filterLineCount: 2,
      filterText: `${dateLine(dates)}Report Type: ${type?.reportType}\n`,
    }),
  });
}
