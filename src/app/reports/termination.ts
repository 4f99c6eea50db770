/*
 * Reports terminated employees either for a range of dates or for a month of a year, with totals
 * beneath the rows. The chosen mode decides which filters count, which of two requests is sent and
 * how the export describes the selection. Rows are renamed and converted for the grid, while the
 * footer is built from a separate list in the same reply. The right to see pay governs both the
 * pay column and the totals, so the two have to change together.
 */
import { Component, inject } from '@angular/core';
import { formatMoney, readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsHRTerminationService } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { DateRange, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { Modes } from '../reporting/report-screen/filters/modes';
import { reportYear } from '../reporting/report-screen/filters/report-year';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * The flags are typed unknown because just their truthiness is used, and totals may be numbers or
 * text. The capital H of HireDate is the reply's own spelling and must be kept.
 */
interface Reply {
  employeeTerminations: (Record<
    | 'terminationDate'
    | 'name'
    | 'title'
    | 'department'
    | 'location'
    | 'division'
    | 'terminationReason'
    | 'HireDate'
    | 'yearsOfService'
    | 'annualPay'
    | 'status'
    | 'clientId'
    | 'employeeId',
    string
  > & { reHire: unknown; garnFlag: unknown })[];
  employeeTerminationsfooter: Record<
    'totalAnnualPay' | 'avgAnnualPay' | 'totalTerminated',
    string | number
  >[];
}

/**
 * Codes have two digits: index 2 gives code 03 and the text March. The year 2000 has no effect, as
 * the name of the month is all that is taken from the date.
 */
const months = [
  { code: 'ALL', text: 'All Months' },
  ...Array.from({ length: 12 }, (_, month) => ({
    code: String(month + 1).padStart(2, '0'),
    text: new Date(2000, month).toLocaleString('en-US', { month: 'long' }),
  })),
];

@Component({
  selector: 'app-hr-termination',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class Termination {
  private readonly service = inject(ReportsHRTerminationService);
  /**
   * Read once, when the screen is created; a later change to the setting doesn't reach an open
   * report.
   */
  private readonly showsPay = inject(AuthService).getShowPayRate();

  /**
   * These filters are fields because the same instances are used twice below: Modes switches
   * between them, and the report reads their values.
   */
  private readonly dates = new DateRange();
  private readonly year = reportYear();
  private readonly month = new Choice({
    label: 'Month',
    placeholder: 'Select Month',
    items: () => months,
    code: 'code',
    text: 'text',
  });

  protected readonly report = defineReport({
    title: 'Termination',
    filters: {
      mode: new Modes(
        { 'By Date Range': [this.dates], 'By Month': [this.year, this.month] },
        undefined,
        'Terminations',
      ).clearing(),
      dates: this.dates,
      year: this.year,
      month: this.month,
    },
    // Applies to the date range; a month and year can't exceed the limit.
    refusal: ({ dates }) => refuseBeyond('one year', dates),
    stamp: 'from the start',
    // The request by month leaves out the dates and the other one leaves out month and year, so a
    // value from the unused mode is not sent.
    request: ({ mode, dates, year, month }) =>
      mode === 'By Month'
        ? this.service.getHRTerminationDataYearMonth<Reply>({
            year: year?.year,
            month: month?.code,
          })
        : this.service.getHRTerminationDataDateRange<Reply>(dates),
    // Flags become Y or N, with a missing one counted as N. Annual pay becomes a number, so
    // 52,000.00 is exported as 52000.
    rows: (reply) =>
      reply.employeeTerminations?.map((row) => ({
        employeeId: row.employeeId,
        termDate: row.terminationDate,
        employeeName: row.name,
        employeeTitle: row.title,
        employeeDept: row.department,
        employeeLoc: row.location,
        employeeDiv: row.division,
        termReason: row.terminationReason,
        hireDate: row.HireDate,
        yearsService: row.yearsOfService,
        annualPay: readMoney(row.annualPay),
        status: row.status,
        rehireOkay: row.reHire ? 'Y' : 'N',
        garnFlag: row.garnFlag ? 'Y' : 'N',
        clientId: row.clientId,
      })),
    // Two lines in each heading of the PDF; spreadsheets keep only the blank between them.
    columns: [
      { title: 'Emp \nID', dataKey: 'employeeId' },
      { title: 'Term \nDate', dataKey: 'termDate' },
      { title: 'Emp \nName', dataKey: 'employeeName', grid: { pinned: true } },
      { title: ' \nTitle', dataKey: 'employeeTitle' },
      { title: ' \nDepartment', dataKey: 'employeeDept' },
      { title: ' \nLocation', dataKey: 'employeeLoc' },
      { title: ' \nDivision', dataKey: 'employeeDiv' },
      { title: 'Termination \nReason', dataKey: 'termReason' },
      { title: 'Hire \nDate', dataKey: 'hireDate' },
      {
        title: 'Years \nService',
        dataKey: 'yearsService',
        valueType: 'number',
        dataType: 'number',
      },
      {
        title: 'Annual \nPay',
        dataKey: 'annualPay',
        valueType: 'amount',
        dataType: 'number',
        hideColumn: !this.showsPay,
      },
      { title: ' \nStatus', dataKey: 'status' },
      { title: 'Rehire \nOkay', dataKey: 'rehireOkay' },
      { title: 'Garnishment \nFlag', dataKey: 'garnFlag' },
      { title: 'Client \nID', dataKey: 'clientId' },
    ],
    // The totals come as a list, of which the first entry is used. An absent or empty list means
    // no footer.
    footer: ({ employeeTerminationsfooter }) => {
      const totals = employeeTerminationsfooter?.[0];
      if (!totals) return undefined;
      const count = `Total Terminated Employees: ${totals.totalTerminated ?? ''}`;
      // With one of them alone, these would tell a salary.
      if (!this.showsPay) return count;
      // readMoney takes both forms the totals come in: the number 52000 becomes $52,000.00 and the
      // text 1234.5 becomes $1,234.50.
      const average = formatMoney(readMoney(totals.avgAnnualPay));
      const total = formatMoney(readMoney(totals.totalAnnualPay));
      return (
        `Average Terminated Employee Annual Pay: ${average}\n` +
        `Total Terminated Employee Annual Pay: ${total}\n${count}`
      );
    },
    // Both wordings take one line, as filterLineCount states. All months of 2026 read "For The
    // Month Of All Months , 2026".
    exports: ({ mode, dates, year, month }) => ({
      fontSize: 4.75,
      filterLineCount: 1,
      filterText:
        mode === 'By Month'
          ? `For The Month Of ${month?.text} , ${year?.yearDescription}\n`
          : `Termination Dates: ${dates.dateStart} TO ${dates.dateEnd}\n`,
    }),
  });
}
