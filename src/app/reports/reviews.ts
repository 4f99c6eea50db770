/*
 * Declares the screen for employee reviews, with filters that are mostly lists from a single
 * lookup of codes. The `list` method turns those differently named lists into one shape of `code`
 * and `text`, which the request and the export text then rely on. The right to see pay is read
 * once and decides on the pay filter and the pay columns alike. Rows are renamed on arrival, and
 * their money is parsed.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import { ReportYears } from '../core/dates/report-years';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import type { ClientCodes } from '../core/lookups/client-codes';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ClientReportsReviewsService } from '../reporting/data/hr-reports';
import { AmountRange } from '../reporting/report-screen/filters/amount-range';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * Everything arrives as text, amounts included, and under names that differ in part from the
 * column keys used below.
 */
interface Reply {
  employeeReviewsReport: Record<
    | 'dateDue'
    | 'dept'
    | 'employeeName'
    | 'jobTitle'
    | 'currentPay'
    | 'payMethod'
    | 'supervisor'
    | 'exempt'
    | 'lastChangeAmount'
    | 'lastChangePercent'
    | 'lastPerformanceReview'
    | 'nextPerformanceReview'
    | 'nextPayReview',
    string
  >[];
}

const answers: { text: 'NO' | 'YES' }[] = [{ text: 'NO' }, { text: 'YES' }];

@Component({
  selector: 'app-hr-reviews',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class Reviews {
  private readonly clientReportsReviewsService = inject(ClientReportsReviewsService);
  private readonly reportYears = inject(ReportYears);
  /**
   * Read once, when the screen is created, so a later change of the right doesn't show until the
   * screen is opened anew. It must stand above `report`, which reads it at once for `hideColumn`.
   */
  private readonly showsPay = inject(AuthService).getShowPayRate();
  private readonly codes = codeLists(inject(ClientAvailableCodesService).getHRReviewDropdownData);

  protected readonly report = defineReport({
    title: 'Reviews',
    note: '*Include Open Reviews From Previous Months.',
    filters: {
      month: this.list('Month', 'month', (codes) => codes.availableMonths?.[0]?.monthCodes),
      year: this.list('Year', 'year', ({ availableClientYears }) =>
        this.reportYears.getUpdateReportYears(availableClientYears ?? []),
      ),
      employeeType: this.list(
        'Employee Type',
        'employeeType',
        (codes) => codes.availableEmployeeTypes?.[0]?.employeeTypeCodes,
      ),
      division: this.list(
        'Division',
        'division',
        (codes) => codes.availableCompanyDivisions,
        'ALL DIVISIONS',
      ),
      // The back office can't filter by it: the exports hold all locations, and say so.
      location: this.list(
        'Location',
        'location',
        (codes) => codes.availableCompanyLocations,
        'ALL LOCATIONS',
      ),
      department: this.list(
        'Department',
        'department',
        (codes) => codes.availableCompanyDepartments,
        'ALL DEPARTMENTS',
      ),
      reviewType: this.list(
        'Type of Review',
        'reviewType',
        (codes) => codes.availableReviewTypes?.[0]?.reviewTypeCodes,
      ),
      // Narrowed step by step, it would tell everybody's pay.
      annualPay: new AmountRange('Annual Pay Range').when(() => this.showsPay),
      openReviews: new Choice({
        label: '*Open Reviews',
        placeholder: 'Select Open Review',
        items: () => answers,
        code: 'text',
        text: 'text',
      }),
    },
    // Lists send their code, but open reviews send the text itself, 'NO' or 'YES'. The location is
    // left out, whatever was chosen.
    request: (filters) =>
      this.clientReportsReviewsService.getReviewsData<Reply>({
        month: filters.month?.code,
        year: filters.year?.code,
        employeeType: filters.employeeType?.code,
        division: filters.division?.code,
        department: filters.department?.code,
        reviewType: filters.reviewType?.code,
        openReview: filters.openReviews?.text,
        lowAnnual: filters.annualPay.low,
        highAnnual: filters.annualPay.high,
      }),
    // The keys made here must match the `dataKey` of the columns: `dept` becomes `department`, and
    // `lastPerformanceReview` becomes `lastPerfReview`. An answer without the list gives
    // undefined.
    rows: (reply) =>
      reply.employeeReviewsReport?.map((row) => ({
        dateDue: row.dateDue,
        department: row.dept,
        employeeName: row.employeeName,
        jobTitle: row.jobTitle,
        currentPay: readMoney(row.currentPay),
        payMethod: row.payMethod,
        supervisor: row.supervisor,
        exempt: row.exempt,
        lastChangeAmount: readMoney(row.lastChangeAmount),
        lastChangePercent: row.lastChangePercent,
        lastPerfReview: row.lastPerformanceReview,
        nextPerfReview: row.nextPerformanceReview,
        nextPayReview: row.nextPayReview,
      })),
    columns: [
      { title: 'Date Due', dataKey: 'dateDue' },
      { title: 'Department', dataKey: 'department' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Job Title', dataKey: 'jobTitle' },
      {
        title: 'Current Pay',
        dataKey: 'currentPay',
        valueType: 'rate',
        hideColumn: !this.showsPay,
      },
      { title: 'Pay Method', dataKey: 'payMethod' },
      { title: 'Supervisor', dataKey: 'supervisor' },
      { title: 'Exempt', dataKey: 'exempt' },
      {
        title: 'Last Change Amount',
        dataKey: 'lastChangeAmount',
        valueType: 'rate',
        hideColumn: !this.showsPay,
      },
      {
        title: 'Last Change %',
        dataKey: 'lastChangePercent',
        valueType: 'number',
        dataType: 'number',
        hideColumn: !this.showsPay,
      },
      { title: 'Last Perf Review', dataKey: 'lastPerfReview' },
      { title: 'Next Perf Review', dataKey: 'nextPerfReview' },
      { title: 'Next Pay Review', dataKey: 'nextPayReview' },
    ],
    // Print gets the smaller type, 6 against 7.5 for other media. `filterLineCount` has to agree
    // with the five joined lines below, so adding or removing a line means changing both.
    exports: (filters, _, medium) => ({
      fontSize: medium === 'print' ? 6 : 7.5,
      filterLineCount: 5,
      filterText: [
        `Year: ${filters.year?.text}, Month: ${filters.month?.text}`,
        `Location: ALL LOCATIONS, Division: ${filters.division?.text}`,
        `Department: ${filters.department?.text}, Type: ${filters.employeeType?.text}`,
        `Review Type: ${filters.reviewType?.text}, Annual Pay Range: ${filters.annualPay.low} -> ${filters.annualPay.high}`,
        `Open Reviews: ${filters.openReviews?.text}\n`,
      ].join('\n'),
    }),
  });

  /** Its entries hold `nameCode` and `nameDescription`. With nothing but `all` to choose, that is chosen. */
  private list(
    label: string,
    name: string,
    read: (
      codes: Sparse<ClientCodes>,
    ) => readonly Sparse<Record<string, string>>[] | null | undefined,
    all?: string,
  ) {
    // Reads the signal on each call, so the list can be set up before the codes arrive and is
    // empty until then. For the name 'month', an entry with `monthCode` '06' and
    // `monthDescription` 'June' becomes code '06' and text 'June'. An entry without such a code
    // falls back to the plain name, such as `year`. ALL is added only once there are codes;
    // otherwise it would look like the sole choice during loading.
    const items = () => {
      const codes = this.codes();
      const entries = (codes && read(codes)) ?? [];
      return [
        ...(codes && all ? [{ code: 'ALL', text: all }] : []),
        ...entries.map((entry) => ({
          code: entry[`${name}Code`] ?? entry[name],
          text: entry[`${name}Description`],
        })),
      ];
    };
    return new Choice({
      label,
      placeholder: `Select ${label}`,
      items,
      code: 'code',
      text: 'text',
      // The count includes ALL itself. With no divisions the list has one item and ALL is chosen;
      // with one division it has two, and the user must decide. Lists without an `all` text start
      // with nothing chosen.
      initial: () => (all && items().length === 1 ? 'ALL' : undefined),
      // Tied to the literal name passed for the location filter. Under another name it would
      // become required, and its entries would be looked up under other keys.
      isRequired: () => name !== 'location',
    });
  }
}
