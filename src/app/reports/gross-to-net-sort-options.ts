/*
 * Runs the gross to net report of one batch with up to four sorts, for the whole client or for one
 * employee. The chosen sorts go out with the request and also shape the result: `columns` reveals
 * the column that belongs to each, and the exports take their font size, filter lines and page
 * breaks from the same list. `rowOf` turns each line of the reply into the keys that those columns
 * name.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import { SortServices } from '../core/lookups/sort-services';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsClientGrossNetSortService } from '../reporting/data/history-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import {
  SortBuilder,
  yesNo,
  type ChosenSort,
} from '../reporting/report-screen/filters/sort-builder';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';

type Line = Record<
  | 'location'
  | 'division'
  | 'department'
  | 'clockNumber'
  | 'project'
  | 'socialSecurityNumber'
  | 'employeeName'
  | 'voucherNumber'
  | 'checkDate'
  | 'codeDescription'
  | 'code'
  | 'codeType'
  | 'unit'
  | 'unitRate'
  | 'amount'
  | 'checkType'
  | 'totalGrossPay'
  | 'totalExpenses'
  | 'totalEarnings'
  | 'totalDeductions'
  | 'totalTaxes'
  | 'totalNetPay',
  string
>;

interface Reply {
  grossToNetWithSortOptionsReport: Line[];
}

/**
 * Taken from `rowOf`, so a key renamed there shows up as a type error wherever `columns` still
 * uses the old one.
 */
type Row = ReturnType<typeof rowOf>;

/** Every line of the checks of a batch; the back office sorts them and adds the subtotals. */
@Component({
  selector: 'app-reports-gross-to-net-sort-options',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class GrossToNetSortOptions {
  private readonly grossNetSortService = inject(ReportsClientGrossNetSortService);
  private readonly authService = inject(AuthService);
  private readonly sortServices = inject(SortServices);
  private readonly batch = new YearAndBatch();
  private readonly sorts = new SortBuilder({
    // The text of an option is compared with the column titles in `columns`, so an option worded
    // otherwise sorts the lines but reveals no column.
    options: () => this.sortServices.getGrossToNetSortOptions(),
    slotCount: 4,
  });

  protected readonly report = defineReport({
    title: 'Gross To Net With Sort Options',
    filters: {
      batch: this.batch,
      isWithoutZeroPay: new CheckBox('Exclude Employees Without Pay'),
      sorts: this.sorts,
    },
    runsWhen: () => this.batch.isHandedOver,
    stamp: 'from the start',
    // With an employee, the ids of that employee are spread over the filters; the session's client
    // id is sent only without one.
    request: ({ batch, isWithoutZeroPay, sorts }, { employee }) => {
      // `zeroPay` carries the tick of 'Exclude Employees Without Pay', so true asks for those
      // employees to be left out. An unset box is sent as false.
      const filters = { batchNumber: batch.BatchNumber, zeroPay: !!isWithoutZeroPay, sorts };
      return employee
        ? this.grossNetSortService.getEmployeeReportGrossNetSortData<Reply>({
            ...filters,
            ...employee,
          })
        : this.grossNetSortService.getClientGrossNetSortData<Reply>({
            ...filters,
            clientId: this.authService.getClientID(),
          });
    },
    rows: ({ grossToNetWithSortOptionsReport }) => grossToNetWithSortOptionsReport?.map(rowOf),
    // Built from the sorts of the run, so the columns shown follow what was chosen for it.
    columns: ({ sorts }) => columns(sorts),
    // Six lines are enough for the batch, its pay date and four sorts; a batch that was handed
    // over has no line for the pay date. The font size is looked up by the number of sorts, so
    // three sorts give 4.8. `fontSizes` has entries for none to four, so a higher `slotCount`
    // needs more of them.
    exports: ({ batch, sorts }) => ({
      fontSize: fontSizes[sorts.length],
      filterLineCount: 6,
      filterText:
        `Batch: ${batch.BatchNumber}\n` +
        (this.batch.isHandedOver ? '' : `Pay Date: ${batch.BatchDate}\n`) +
        sorts.map((sort) => this.sortLine(sort)).join(''),
      pageBreaks: this.sorts.pageBreaks(sorts),
      totalsIn: 'Voucher',
      tableWidth: 'wrap',
    }),
  });

  /**
   * The position counts from zero: it finds the slot as it is and is printed one higher, so
   * 'Department' in slot 0 begins 'Department Order: 1'. The page break is read from the slot,
   * while the text and the subtotal come with the chosen sort.
   */
  private sortLine({ text, position, subtotal }: ChosenSort): string {
    const { pageBreak } = this.sorts.slots()[position];
    return (
      `${text} Order: ${position + 1}   ${text} Subtotal: ${yesNo(subtotal)}` +
      `     Pagebreak: ${yesNo(pageBreak)}\n`
    );
  }
}

/** By the number of sorts, each of which has a column. */
const fontSizes = [5.5, 5.4, 5.4, 4.8, 4.5];

/**
 * The reply's `totalEarnings` is shown as `GrossEarnings`, and `codeType` as `Type`, apart from
 * `CheckType`. Rates and totals are read as money; the units are passed on as received.
 */
function rowOf(line: Sparse<Line>) {
  return {
    Location: line.location,
    Division: line.division,
    Department: line.department,
    ClockNo: line.clockNumber,
    ProjectNo: line.project,
    SSN: line.socialSecurityNumber,
    EmployeeName: line.employeeName,
    Voucher: line.voucherNumber,
    CheckDate: line.checkDate,
    Description: line.codeDescription,
    Code: line.code,
    Type: line.codeType,
    Units: line.unit,
    UnitRate: readMoney(line.unitRate),
    Amount: readMoney(line.amount),
    CheckType: line.checkType,
    TotalGrossPay: readMoney(line.totalGrossPay),
    TotalExpenses: readMoney(line.totalExpenses),
    GrossEarnings: readMoney(line.totalEarnings),
    TotalDeductions: readMoney(line.totalDeductions),
    TotalTaxes: readMoney(line.totalTaxes),
    TotalNetPay: readMoney(line.totalNetPay),
  };
}

/** Those of the sorts stand before the others. Amounts show to everybody who may open the report. */
function columns(sorts: readonly ChosenSort[]): ScreenColumn<Row>[] {
  // The column stays in the list and is only hidden, unless a chosen sort has exactly this title
  // as its text. 'Clock No.' therefore needs its full stop to match.
  const ofSort = (title: string, dataKey: keyof Row) => ({
    title,
    dataKey,
    hideColumn: !sorts.some(({ text }) => text === title),
  });
  // Titles may hold a line break, and some run words together after it. The caption gives the grid
  // its own wording: 'Total \nGrossPay' is captioned 'Total Gross Pay'. Without a third argument
  // the title serves as both.
  const amount = (title: string, dataKey: keyof Row, caption = title) =>
    ({ title, dataKey, valueType: 'amount', grid: { caption } }) as const;
  const alignRight = { align: 'right' } as const;
  return [
    ofSort('Location', 'Location'),
    ofSort('Division', 'Division'),
    ofSort('Department', 'Department'),
    ofSort('Clock No.', 'ClockNo'),
    ofSort('Project No.', 'ProjectNo'),
    { title: 'SSN', dataKey: 'SSN' },
    { title: 'Employee \nName', dataKey: 'EmployeeName' },
    { title: 'Voucher', dataKey: 'Voucher' },
    { title: 'Check \nDate', dataKey: 'CheckDate' },
    { title: 'Description', dataKey: 'Description' },
    { title: 'Code', dataKey: 'Code' },
    { title: 'Type', dataKey: 'Type', grid: alignRight },
    {
      title: 'Units',
      dataKey: 'Units',
      valueType: 'number',
      dataType: 'number',
      grid: { ...alignRight, format: undefined },
    },
    amount('Unit Rate', 'UnitRate'),
    amount('Amount', 'Amount'),
    { title: 'Check \nType', dataKey: 'CheckType', grid: alignRight },
    amount('Total \nGrossPay', 'TotalGrossPay', 'Total Gross Pay'),
    amount('Total \nExpenses', 'TotalExpenses'),
    amount('Gross \nEarnings', 'GrossEarnings'),
    amount('Total \nDeductions', 'TotalDeductions'),
    amount('Total \nTaxes', 'TotalTaxes'),
    amount('Total \nNetPay', 'TotalNetPay', 'Total Net Pay'),
  ];
}
