/*
 * Sets what payroll took for benefit plans against their monthly cost, split into employee and
 * client shares. Because the comparison is by month, a date range that crosses months is refused
 * before the request, unless client join is chosen. The sort choice does double duty: its text
 * goes to the back office as the sort type, and it decides which of the location, division, job
 * and department columns appears.
 */
import { Component, inject } from '@angular/core';
import { SortServices } from '../core/lookups/sort-services';
import { readMoney } from '../core/money/money';
import { ClientBenefitsPayrollregister } from '../reporting/data/payroll-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { Choice } from '../reporting/report-screen/filters/choice';
import { ClientJoin } from '../reporting/report-screen/filters/client-join';
import { DateRange, type Dates } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  benefitsPayrollRegisterReport: Record<
    | 'location'
    | 'division'
    | 'job'
    | 'department'
    | 'employeeName'
    | 'clientId'
    | 'employeeLastHire'
    | 'payStatus'
    | 'payPeriod'
    | 'planDescription'
    | 'totalTakenEmployee'
    | 'totalTakenClient'
    | 'totalTaken'
    | 'perMonthEmployee'
    | 'perMonthClient'
    | 'monthlyTotal',
    string
  >[];
}

const beyondMonth =
  'This report is designed to be run with a date range that falls within a single month.' +
  'With the dates entered it is unlikely the actual amounts would reconcile to the monthly amounts shown on the report.';
/**
 * as const keeps the type at the literal 'amount' rather than string, which the column type would
 * not take once this is spread into a column.
 */
const amount = { valueType: 'amount' } as const;

/** What payroll took for each benefit plan beside what the plan costs in a month. */
@Component({
  selector: 'app-reports-benefits-payroll-register-download',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class BenefitsPayrollRegister {
  private readonly clientBenefitsPayrollregister = inject(ClientBenefitsPayrollregister);
  /**
   * Read once at creation, so unlike code lists from the back office these options need no
   * waiting.
   */
  private readonly sorts = inject(SortServices).getSortOptions();
  private readonly clientJoin = new ClientJoin();

  protected readonly report = defineReport({
    title: 'Benefits Payroll Register',
    filters: {
      dates: new DateRange('Pay Date From', 'Pay Date To'),
      sort: new Choice({
        label: 'Sort By',
        placeholder: 'Select Sort',
        items: () => this.sorts,
        code: 'ID',
        text: 'Text',
        // Matched against the ID of an option, not its position in the list.
        initial: () => 4,
      }).repeating(),
      subtotal: new CheckBox('Subtotal'),
      clientJoin: this.clientJoin,
    },
    // Client join is tested first, so with it the dates are not compared at all. Returning
    // undefined lets the report run.
    refusal: ({ dates, clientJoin }) =>
      clientJoin || isWithinMonth(dates) ? undefined : { text: beyondMonth, emptiesReport: true },
    request: ({ dates, sort, subtotal, clientJoin }) =>
      this.clientBenefitsPayrollregister.getEmployeeBenefitsPayrollListingData<Reply>({
        ...dates,
        sortType: sort?.Text,
        showSubTotals: !!subtotal,
        clientJoin,
      }),
    // An amount that is missing or can't be read counts as 0 here, so the amount columns hold a
    // number in each row.
    rows: (reply) =>
      reply.benefitsPayrollRegisterReport?.map((row) => ({
        ...row,
        totalTakenEmployee: readMoney(row.totalTakenEmployee) ?? 0,
        totalTakenClient: readMoney(row.totalTakenClient) ?? 0,
        totalTaken: readMoney(row.totalTaken) ?? 0,
        perMonthEmployee: readMoney(row.perMonthEmployee) ?? 0,
        perMonthClient: readMoney(row.perMonthClient) ?? 0,
        monthlyTotal: readMoney(row.monthlyTotal) ?? 0,
      })),
    // A function rather than a list, since the columns depend on the chosen sort.
    columns: ({ sort }) => {
      // The title doubles as the test: a column shows only if the text of the sort equals its
      // title exactly. Sorting by 'Division' shows Division and hides the other three; any sort
      // outside these four, or none, hides them all. Renaming a title here without the matching
      // sort option would hide its column for good.
      const ifSorted = (text: string) => ({ title: text, hideColumn: sort?.Text !== text });
      return [
        { dataKey: 'location', ...ifSorted('Location') },
        { dataKey: 'division', ...ifSorted('Division') },
        { dataKey: 'job', ...ifSorted('Job') },
        { dataKey: 'department', ...ifSorted('Department') },
        { title: 'Employee \nName', dataKey: 'employeeName' },
        { title: 'Client ID', dataKey: 'clientId', hideColumn: !this.clientJoin.isOffered() },
        { title: 'Last \nHire Date', dataKey: 'employeeLastHire' },
        { title: 'Pay \nStatus', dataKey: 'payStatus' },
        { title: 'Pay \nPeriod', dataKey: 'payPeriod' },
        { title: 'Plan \nDescription', dataKey: 'planDescription' },
        { title: 'Total\n Taken/EE', dataKey: 'totalTakenEmployee', ...amount },
        { title: 'Total\n Taken/Client', dataKey: 'totalTakenClient', ...amount },
        { title: 'Total\n Taken', dataKey: 'totalTaken', ...amount },
        { title: 'Per\n Month/Employee', dataKey: 'perMonthEmployee', ...amount },
        { title: 'Per\n Month/Client', dataKey: 'perMonthClient', ...amount },
        { title: 'Monthly\n Total', dataKey: 'monthlyTotal', ...amount },
      ];
    },
    // The reply is the second argument and goes unused; it is named only to reach the medium. For
    // a sheet the count follows client join, 1 with it and 0 without; other media get 2 either
    // way.
    exports: ({ dates, clientJoin }, _, medium) => ({
      fontSize: 6,
      filterLineCount: medium !== 'sheet' ? 2 : clientJoin ? 1 : 0,
      filterText:
        `Report Date From ${dates.dateStart} To ${dates.dateEnd}\n` +
        (clientJoin ? `Client Join: Y  Clients: ${this.clientJoin.clientIds}\n` : ''),
    }),
  });
}

/**
 * Compares month and year as text, so it relies on dates with slashes and on both being written
 * alike.
 */
function isWithinMonth({ dateStart, dateEnd }: Dates): boolean {
  // Cuts everything from the first slash to the last, which is the day: '01/31/2024' becomes
  // '01/2024' and '02/01/2024' becomes '02/2024', so that range is refused. The year stays, so
  // January of two different years doesn't match. Text without two slashes is left whole, and two
  // empty dates count as equal.
  const monthOf = (date: string) => date.replace(/\/.+\//, '/');
  return monthOf(dateStart) === monthOf(dateEnd);
}
