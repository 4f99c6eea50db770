/*
 * Describes a spreadsheet report of employees' status and pay, and hands that description to the
 * shared report screen, which does the running. The user narrows it by two ranges of hire dates
 * and an employment status whose choices come from a lookup. One request serves a single employee
 * and another the whole company, and both replies pass through the same conversion of pay to
 * numbers. Users without the right to see pay rates get neither pay column.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollStatusDownloadService } from '../reporting/data/history-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange, type Dates } from '../reporting/report-screen/filters/date-range';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * Everything arrives as text, dates and amounts included; just the two pay fields are converted,
 * in rows.
 */
interface Reply {
  employeeStatusReport: Record<
    | 'clientId'
    | 'employeeId'
    | 'employeeNumber'
    | 'lastName'
    | 'firstName'
    | 'gender'
    | 'birthDate'
    | 'ssn'
    | 'location'
    | 'homeDivision'
    | 'homeDepartment'
    | 'projCostCenter'
    | 'origHireDate'
    | 'lastHireDate'
    | 'employmentStatus'
    | 'termDate'
    | 'currentJob'
    | 'jobTitle'
    | 'exempt'
    | 'payMethod'
    | 'payGroup'
    | 'annualPay'
    | 'hourlyRate'
    | 'employmentType'
    | 'workersCompensationClass',
    string
  >[];
}

@Component({
  selector: 'app-reports-payroll-status-download',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class StatusDownload {
  private readonly statusDownloadService = inject(ReportsPayrollStatusDownloadService);
  /**
   * Read as a signal that may still be undefined, hence the optional chaining where the statuses
   * are used.
   */
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientEmployeeStatus);
  /**
   * Must stand above report, whose columns spread it while the field is being initialised. The
   * right to see pay is read once, when the screen is created.
   */
  private readonly amount = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Status Download',
    formats: 'sheets',
    filters: {
      originalHire: hireDates('Original Hire Date'),
      lastHire: hireDates('Last Hire Date'),
      status: new Choice({
        label: 'Employee Status',
        placeholder: 'Select Status',
        // Being a function, it picks up the statuses once they have loaded. The added entry has an
        // empty code, so choosing ALL sends an empty employeeStatus and not the word ALL.
        items: () =>
          withAll({ statusCode: '', statusDescription: 'ALL' }, this.codes()?.availableStatusCodes),
        code: 'statusCode',
        text: 'statusDescription',
      }),
    },
    // The second argument carries an employee when the report is run for one person; without it
    // the request covers the company.
    request: ({ originalHire, lastHire, status }, { employee }) => {
      const filters = {
        employeeStatus: status?.statusCode,
        originalHireBeginDate: originalHire.dateStart,
        originalHireEndDate: originalHire.dateEnd,
        lastHireBeginDate: lastHire.dateStart,
        lastHireEndDate: lastHire.dateEnd,
      };
      // The employee's fields are spread last, so they win over a filter of the same name.
      return employee
        ? this.statusDownloadService.getEmployeeStatusDownload<Reply>({ ...filters, ...employee })
        : this.statusDownloadService.getClientStatusDownload<Reply>(filters);
    },
    // A reply without the list gives undefined instead of throwing. Other fields pass through
    // unchanged under the names the columns use.
    rows: ({ employeeStatusReport }) =>
      employeeStatusReport?.map((row) => ({
        ...row,
        annualPay: readMoney(row.annualPay),
        hourlyRate: readMoney(row.hourlyRate),
      })),
    columns: [
      { title: 'Client Id', dataKey: 'clientId' },
      { title: 'Employee Id', dataKey: 'employeeId' },
      { title: 'Employee Nbr', dataKey: 'employeeNumber' },
      { title: 'Last Name', dataKey: 'lastName' },
      { title: 'First Name', dataKey: 'firstName' },
      { title: 'Gender', dataKey: 'gender' },
      { title: 'BirthDate', dataKey: 'birthDate', grid: { caption: 'Birth Date' } },
      { title: 'SSN', dataKey: 'ssn' },
      { title: 'Location', dataKey: 'location' },
      { title: 'Home Division', dataKey: 'homeDivision' },
      { title: 'Home Department', dataKey: 'homeDepartment' },
      { title: 'Proj Cost Center', dataKey: 'projCostCenter' },
      { title: 'Orig Hire Date', dataKey: 'origHireDate' },
      { title: 'Last Hire Date', dataKey: 'lastHireDate' },
      { title: 'Employment Status', dataKey: 'employmentStatus' },
      { title: 'Term Date', dataKey: 'termDate' },
      { title: 'Current Job', dataKey: 'currentJob' },
      { title: 'Job Title', dataKey: 'jobTitle' },
      { title: 'Exempt', dataKey: 'exempt' },
      { title: 'Pay Method', dataKey: 'payMethod' },
      { title: 'Pay Group', dataKey: 'payGroup' },
      { title: 'Annual Pay', dataKey: 'annualPay', ...this.amount },
      { title: 'Hourly Rate', dataKey: 'hourlyRate', ...this.amount, valueType: 'rate' },
      { title: 'Employment Type', dataKey: 'employmentType' },
      { title: 'WC Class', dataKey: 'workersCompensationClass' },
    ],
    pageSize: 10,
    // The three lines are the status and the two hire periods. A period with neither date adds no
    // line, so ALL without dates gives just "Selected Status: ALL".
    exports: ({ originalHire, lastHire, status }) => ({
      xls: 'xlml',
      filterLineCount: 3,
      filterText:
        `Selected Status: ${status?.statusDescription}\n` +
        periodLine('Orig Hire Date', originalHire) +
        periodLine('Last Hire Date', lastHire),
    }),
  });
}

/** Most people were hired before the years of reports. */
function hireDates(label: string): DateRange {
  // Either end may stay empty, a case periodLine allows for.
  return new DateRange(`${label} Start`, `${label} End`).ofAnyYear().openEnded();
}

function periodLine(label: string, { dateStart, dateEnd }: Dates): string {
  // One date is enough for a line: a start of 03/31/2026 alone gives "Orig Hire Date Period:
  // 03/31/2026 To " with nothing after it.
  return dateStart || dateEnd ? `${label} Period: ${dateStart} To ${dateEnd}\n` : '';
}
