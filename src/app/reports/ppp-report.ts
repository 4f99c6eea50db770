/*
 * Defines a monthly payroll report for loan applications and leaves filtering, showing and
 * exporting to the report screen. The chosen months and clients go into `request`, whose reply is
 * a text that `unpacked` turns into an envelope with either the report or a refusal. The rows come
 * from that report, and `averages` serves both the details and the text of the exports. The months
 * are listed once, when the component is created, and the list for the end begins at the chosen
 * start.
 */
import { Component, computed, inject } from '@angular/core';
import { map } from 'rxjs';
import type { Envelope } from '../core/back-office/back-office';
import { formatMoney, readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { settings } from '../core/settings';
import { WebLink } from '../core/ui/text/web-link';
import { ReportsCovidWshePppService } from '../reporting/data/payroll-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { defineReport, type Answer } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/** One month of one company. */
interface MonthlyCosts {
  clientId: string;
  clientNameForPrint: string;
  monthYear: string;
  earnings: number;
  stateLocalTaxes: number;
  employerBenefitsCost: number;
  totalExcessCompDeductedLoanAmount: number;
  noOfEmployeesNonUsPrincipleResidences: number;
  totalCompEmployeesNonUsPrincipleResidences: number;
  payrollCost: number;
}

/**
 * The averages may come as numbers or as texts, so `averages` reads both with `readMoney`.
 */
interface Reply {
  reportData: MonthlyCosts[];
  avgMonthlyPayroll: number | string;
  avgMonthlyEmployeeCount: number | string;
}

/**
 * A month in either list. Its `number` is also its index in `months`, which `slice` relies on.
 * February 2021 has number 25, with 2/1/2021 as `first` and 2/28/2021 as `last`.
 */
interface Month {
  /** Counted from January of the first year. */
  number: number;
  name: string;
  first: string;
  last: string;
}

const firstYear = 2019;
/**
 * Joined with blank lines for the screen, but cut into lines of limited length for the exports.
 */
const notes = [
  '*This column shows the part of health care and retirement contributions paid by you. It only includes amounts that were calculated when you ran payroll. You may need to include other benefits costs too.',
  'The report totals the gross monthly payroll processed through Telvaro, a Mirandel® company for the company ids listed. It includes up to $100,000 earned by each employee during the chosen range. Please review and confirm the figures, and confirm with your lender its definition of "Number of Employees".',
  'If your payroll was not processed through Telvaro for the whole period, or employer benefit costs were processed elsewhere, please gather those figures for your application yourself. Your lender may require other documents.',
  'Version 3: Based on guidance issued that Employer FICA wages are not included in payroll costs on 4/6/2020',
];
/**
 * The line break shows on the page only because the style of the notice has `white-space:
 * pre-line`.
 */
const legalNotice =
  'This report is provided for your information only. It is neither legal nor financial advice, and it does not guarantee that a loan is granted or forgiven.\n' +
  'You are responsible for the figures in your loan application. Please review them with your lender, your accountant or your attorney before you submit them.';

/**
 * `keyof` lets only fields of a row through, and `as const` keeps the value type a literal instead
 * of any string.
 */
function amount(dataKey: keyof MonthlyCosts, title: string) {
  return { title, dataKey, valueType: 'amount' } as const;
}

/** The payroll figures that a lender asks for, month by month. */
@Component({
  selector: 'app-reports-covid-wshe-ppp',
  imports: [ReportScreen, WebLink],
  template: `
    <app-report-screen [report]="report">
      <p><a [appWebLink]="instructionsUrl">Download Instructions and Details</a></p>
    </app-report-screen>
    <p class="legal-notice">{{ legalNotice }}</p>
  `,
  styles: `
    .legal-notice {
      margin: 0.75rem 0 0;
      font-size: 0.875rem;
      white-space: pre-line;
    }
  `,
})
export class PppReport {
  private readonly authService = inject(AuthService);
  private readonly reportsCovidWshePppService = inject(ReportsCovidWshePppService);
  protected readonly instructionsUrl = settings.pppReportInstructionsUrl;
  protected readonly legalNotice = legalNotice;

  private readonly months = monthsUntil(new Date());
  private readonly start = monthChoice('Start Date', () => this.months);
  /**
   * Begins with the start month itself, so a range of one month is possible: April 2019 has number
   * 3, and `slice(3)` drops January to March. Without a start, all months are offered.
   */
  private readonly end = monthChoice(
    'End Date',
    computed(() => this.months.slice(this.start.value()?.number ?? 0)),
  );
  private readonly clientJoin = new ClientJoin();

  /**
   * Has to stay below the filters: fields are set up in order, and `filters` reads them at once.
   */
  protected readonly report = defineReport({
    title: 'Paycheck Protection Program',
    note: notes.join('\n\n'),
    filters: { start: this.start, end: this.end, clientJoin: this.clientJoin },
    // Needs both months, and covers them whole: March to May 2020 asks for 3/1/2020 to 5/31/2020.
    request: ({ start, end, clientJoin }) =>
      this.reportsCovidWshePppService
        .getCovidWhsePppReportData({
          dataIn: {
            startDate: start!.first,
            endDate: end!.last,
            clientIds: this.clientIds(clientJoin),
          },
        })
        .pipe(map(({ d }) => unpacked(d))),
    details: averages,
    rows: ({ reportData }) => reportData,
    columns: [
      { title: 'Client ID', dataKey: 'clientId' },
      { title: 'Client Name', dataKey: 'clientNameForPrint', grid: { wrap: true } },
      { title: 'Month - Year', dataKey: 'monthYear' },
      amount('earnings', 'Employee Earnings'),
      amount('stateLocalTaxes', 'State/Local\n Taxes Assessed'),
      amount('employerBenefitsCost', 'Employer Benefits\n Costs*'),
      amount(
        'totalExcessCompDeductedLoanAmount',
        'Total Excess Comp\n deducted from loan\n amt potential',
      ),
      {
        title: 'Number of\n Employees\n with non-US\n principle\n residences',
        dataKey: 'noOfEmployeesNonUsPrincipleResidences',
        valueType: 'align',
      },
      amount(
        'totalCompEmployeesNonUsPrincipleResidences',
        'Total Comp for\n Employees\n with non-US\n principle residences',
      ),
      amount('payrollCost', 'Total Payroll Costs'),
    ],
    // The filter text repeats the months, clients, averages and notes in the exported file. An
    // average without a value gives an empty text, which the filter removes so that no blank line
    // is left.
    exports: ({ start, end, clientJoin }, reply, medium) => ({
      pdf: 'printOrDownloadPPPReport_PDF',
      // Without rows there is no file at all, as there is no PDF.
      formats: reply.reportData?.length ? undefined : 'pdf',
      footnote: legalNotice,
      footerText: legalNotice,
      fontSize: 6,
      filterLineCount: medium === 'sheet' ? 12 : 15,
      filterText: [
        `Start Date: ${start?.name}  End Date: ${end?.name}`,
        `Clients: ${this.clientIds(clientJoin).join(', ')}`,
        ...Object.entries(averages(reply)).map(
          ([name, average]) => average && `${name}: ${average}`,
        ),
        ...notes.flatMap(pageLines),
      ]
        .filter(Boolean)
        .join('\n'),
    }),
  });

  /**
   * Used by the request and by the exports, so both name clients by the same rule. Undefined
   * counts as not joined and gives the client of the session alone.
   */
  private clientIds(isJoined: boolean | undefined): string[] {
    return isJoined ? this.clientJoin.clientIds.split(',') : [this.authService.getClientID()!];
  }
}

function monthChoice(label: string, items: () => Month[]) {
  return new Choice({ label, placeholder: 'Month Year', items, code: 'number', text: 'name' });
}

/**
 * Lists the months from January of `firstYear` up to and including the current one, oldest first.
 */
function monthsUntil(today: Date): Month[] {
  // `getMonth` counts from 0, hence the 1 at the end: in March 2020 this is 12 + 2 + 1 = 15
  // months, numbered 0 to 14.
  const count = (today.getFullYear() - firstYear) * 12 + today.getMonth() + 1;
  return Array.from({ length: count }, (_, number) => {
    // Date carries months beyond December into the next years, so number 14 becomes March 2020.
    // Day 0 below is the day before the next month begins, which gives 2/29/2020 for number 13
    // without a table of lengths.
    const first = new Date(firstYear, number, 1);
    return {
      number,
      name: first.toLocaleDateString('en-US', { month: 'long', year: 'numeric' }),
      first: first.toLocaleDateString('en-US'),
      last: new Date(firstYear, number + 1, 0).toLocaleDateString('en-US'),
    };
  });
}

/**
 * An average of zero is treated like a missing one: the cost is passed on as null, and the
 * employees become an empty text. Other counts are rounded to whole people, 12.5 to 13.
 */
function averages({ avgMonthlyPayroll, avgMonthlyEmployeeCount }: Answer<Reply>) {
  const employees = readMoney(avgMonthlyEmployeeCount);
  return {
    'Average monthly payroll cost': formatMoney(readMoney(avgMonthlyPayroll) || null),
    'Average monthly number of employees': employees ? String(Math.round(employees)) : '',
  };
}

/** As long as the page is wide, in small print. */
function pageLines(text: string): string[] {
  // Takes up to 220 characters and steps back to the last white space, so words stay whole as long
  // as none is longer than that. An empty text has no match and gives no lines.
  return text.match(/.{1,220}(?:\s|$)/g) ?? [];
}

/** The reply is a text that holds the report, or why there is none. */
function unpacked(text: string | null | undefined): Envelope<Partial<Reply>> {
  // A missing text can't be parsed; the exception inside `map` becomes an error of the stream.
  const { Error: refusal, ...report } = JSON.parse(text ?? '') as Reply & { Error?: string };
  // A refusal goes out as an error message and the rest of the reply is dropped; an empty one
  // counts as none.
  return { JSONOUT: { responseBody: refusal ? { errorMessage: [refusal] } : report } };
}
