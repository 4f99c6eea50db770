/*
 * Builds the OSHA 300 log of a year from the client's claims. Claims fill four of the sixteen
 * columns; the other twelve are left blank, marked with ** and coloured for the company to
 * complete. The chosen year goes with the client ID into the request, the reply is checked and
 * wrapped, and each claim becomes one row.
 */
import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { accepted } from '../core/back-office/reply';
import { getMMDDYYYY } from '../core/dates/calendar-day';
import { AuthService } from '../core/session/auth-service';
import { Osha300LogService } from '../reporting/data/hr-reports';
import { reportYear } from '../reporting/report-screen/filters/report-year';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * Each field is optional because a claim supplies just four. The keys tie the rows to the columns,
 * so a change of spelling, as in respitory, has to be made in both.
 */
type LogRow = Partial<
  Record<
    | 'caseNo'
    | 'empName'
    | 'jobTitle'
    | 'dateInjury'
    | 'eventOccured'
    | 'descLoss'
    | 'death'
    | 'daysAway'
    | 'jobTrans'
    | 'otherCases'
    | 'onJobTrans'
    | 'awayHome'
    | 'injury'
    | 'skinDisorder'
    | 'respitory'
    | 'otherIllness',
    string | null
  >
>;

/** A column that no claim fills. */
function toComplete(dataKey: keyof LogRow, title: string): ScreenColumn<LogRow> {
  // The two stars are what the note above the table refers to. The class name must match the style
  // rule, which needs ::ng-deep because the heading is drawn inside ReportScreen and not in this
  // template.
  return { title: `**${title}`, dataKey, grid: { class: 'to-complete', width: 120 } };
}

/** The log as the law has it. The company itself fills in what the claims don't know. */
@Component({
  selector: 'app-reports-osha-300-log',
  imports: [ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <p class="note">
        This log lists the claims that your employees have made for work-related injuries and
        illnesses. Please complete the columns marked with ** yourself.
        <a href="https://www.osha.gov/recordkeeping" target="_blank" rel="noopener"
          >How to keep the log, on the OSHA web site</a
        >
      </p>
    </app-report-screen>
  `,
  styles: `
    .note {
      padding: 0.625rem 0.875rem;
      border-radius: var(--bs-border-radius);
      background: var(--bs-secondary-bg);
      font-size: 0.875rem;
    }

    :host ::ng-deep th.to-complete {
      background: #fbfc88;
    }
  `,
})
export class Osha300Log {
  private readonly authService = inject(AuthService);
  private readonly osha300LogService = inject(Osha300LogService);

  protected readonly report = defineReport({
    title: 'OSHA 300 Log',
    filters: {
      year: reportYear(),
    },
    // The reply passes through accepted before it is wrapped. The wrapper is gone again when rows
    // reads Table, so the two must be changed together.
    request: ({ year }) =>
      this.osha300LogService
        .getOsha300LogData(this.authService.getClientID(), year?.yearDescription)
        .pipe(
          map(accepted),
          map((responseBody) => ({ JSONOUT: { responseBody } })),
        ),
    // A reply without Table gives undefined, not an error. The declared LogRow result makes the
    // compiler refuse a key that isn't a column of the log.
    rows: ({ Table: claims }) =>
      claims?.map((claim): LogRow => ({
        caseNo: claim.claimNo,
        empName: claim.claimName,
        dateInjury: getMMDDYYYY(claim.claimDate),
        descLoss: claim.claimDescription,
      })),
    columns: [
      { title: 'Case NO.', dataKey: 'caseNo' },
      { title: 'Employee Name', dataKey: 'empName' },
      toComplete('jobTitle', 'Job Title'),
      { title: 'Date Of Injury', dataKey: 'dateInjury' },
      toComplete('eventOccured', 'Where The Event Occurred'),
      { title: 'Description Of Loss', dataKey: 'descLoss', grid: { wrap: true, width: 300 } },
      toComplete('death', 'Death'),
      toComplete('daysAway', 'Days Away From Work'),
      toComplete('jobTrans', 'Job Trans Or Restriction'),
      toComplete('otherCases', 'Other Recordable Cases'),
      toComplete('onJobTrans', 'On Job Trans Or Restriction(No Of Days)'),
      toComplete('awayHome', 'Away From Home(No Of Days)'),
      toComplete('injury', 'Injury'),
      toComplete('skinDisorder', 'Skin Disorder'),
      toComplete('respitory', 'Respiratory'),
      toComplete('otherIllness', 'All Other Illness'),
    ],
    onePage: true,
    // The text has two line ends, in step with filterLineCount. For 2025 the second line reads
    // 'YEAR : 2025'.
    exports: ({ year }) => ({
      fontSize: 5.35,
      filterLineCount: 2,
      filterText: `Log of Work-Related Injuries and Illnesses \nYEAR : ${year?.yearDescription}\n`,
    }),
  });
}
