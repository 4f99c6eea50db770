/*
 * Declares two report screens on 401(k) savings, one for a year and one for a range of pay dates.
 * Both work for a single employee or for the whole client, depending on whether the report's
 * context holds an employee. They share the service, the columns and the conversion of rows, and
 * differ in their filter and in the key under which the answer holds its rows.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../core/session/auth-service';
import {
  savingsCaptions,
  savingsColumns,
  savingsRow,
  type SavingsSummary,
} from '../employees/retirement/savings';
import { Reports401kSummaryReportService } from '../reporting/data/history-reports';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { reportYear } from '../reporting/report-screen/filters/report-year';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface YearReply {
  employees401kSummaryReport: SavingsSummary[];
}

interface DatesReply {
  employees401kSummaryReportByDate: SavingsSummary[];
}

/**
 * Calls `inject`, so it must run in an injection context, as it does from the field initialisers
 * below. The captions set here come after the spread and so replace the shared ones of the same
 * name.
 */
function columns() {
  return savingsColumns(inject(AuthService).get401kContribution(), {
    ...savingsCaptions,
    erNonElectiveMatch: 'Employer\nNON-ELECTIVE\nContribution',
    erSafeHarborNonElectiveContribution: 'Employer\nSafe Harbor\nNON-ELECTIVE\nContribution',
  });
}

@Component({
  selector: 'app-reports-401k-summary',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class RetirementSavings {
  private readonly savingsService = inject(Reports401kSummaryReportService);
  private readonly year = reportYear({ startsWithLatest: true });

  protected readonly report = defineReport({
    title: '401(k) Summary',
    filters: { year: this.year },
    // No year, no run: the request would otherwise go out with `requestYear` undefined.
    runsWhen: () => !!this.year.value(),
    // With an employee, its fields are merged in last and would win over a filter of the same
    // name. Without one, the filters alone go to the client-wide call.
    request: ({ year }, { employee }) => {
      const filters = { requestYear: year?.yearDescription };
      return employee
        ? this.savingsService.getEmployee401kSummary<YearReply>({ ...filters, ...employee })
        : this.savingsService.getClient401kSummaryData<YearReply>(filters);
    },
    // An answer without the list gives undefined here and doesn't throw.
    rows: ({ employees401kSummaryReport }) => employees401kSummaryReport?.map(savingsRow),
    columns: columns(),
    exports: ({ year }) => ({
      title: '401K Summary',
      fontSize: 6.5,
      filterLineCount: 1,
      filterText: `Selected Year: ${year?.yearDescription}\n`,
    }),
  });
}

@Component({
  selector: 'app-reports-401k-summary-by-date',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class RetirementSavingsByDate {
  private readonly savingsService = inject(Reports401kSummaryReportService);

  protected readonly report = defineReport({
    title: '401(k) Summary By Date Range',
    filters: { dates: new DateRange('Start Pay Date', 'End Pay Date') },
    // The same choice between employee and client as above, but the range goes out under its own
    // field names, with no renaming.
    request: ({ dates }, { employee }) =>
      employee
        ? this.savingsService.getEmployee401kSummaryDateData<DatesReply>({ ...dates, ...employee })
        : this.savingsService.getClient401kSummaryDateData<DatesReply>(dates),
    rows: ({ employees401kSummaryReportByDate }) =>
      employees401kSummaryReportByDate?.map(savingsRow),
    columns: columns(),
    exports: ({ dates }) => ({
      title: '401K Summary By Date Range',
      fontSize: 7,
      filterLineCount: 1,
      filterText: `The figures shown are for date range of ${dates.dateStart} to ${dates.dateEnd}\n`,
    }),
  });
}
