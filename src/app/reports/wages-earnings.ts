/*
 * Reports wages and hours by pay code over at most a year, for the client or for one employee. The
 * filters are checked by `refusal` and then sent by `request`. The reply's lines are filled out,
 * converted and parted by blank rows where the line type changes, which relies on the order in
 * which the lines arrive.
 */
import { Component, inject } from '@angular/core';
import { allFilled } from '../core/back-office/filled';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsWagesEarningsService } from '../reporting/data/history-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { DateRange, dateLine, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { earningsFilters, sentCodes } from './earnings-filters';

/**
 * Serves three ends: its keys give the `Line` type, its values fill gaps in received lines, and
 * converted by `rowOf` it is the blank row between types.
 */
const noLine = {
  rowType: '',
  rowDescription: '',
  payCode: '',
  payCodeDescription: '',
  grossEarnings: '',
  hoursUnits: '',
  payDate: '',
  payRate: '',
};
type Line = typeof noLine;

interface Reply {
  wagesAndEarningsReport: Line[];
}

@Component({
  selector: 'app-reports-wages-earnings',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class WagesEarnings {
  private readonly wagesEarningsService = inject(ReportsWagesEarningsService);
  private readonly hidesPayRate = !inject(AuthService).getShowPayRate();

  protected readonly report = defineReport({
    title: 'Wages and Earnings',
    filters: {
      dates: new DateRange(),
      ...earningsFilters(),
      totalsOnly: new CheckBox('Totals Only'),
    },
    // Checks the range apart from `request`, which itself sets no limit on the dates.
    refusal: ({ dates }) => refuseBeyond('one year', dates),
    // What remains after taking out the dates and the check box are the code filters, which
    // `sentCodes` turns into request fields. `!!` makes an unset box an explicit false.
    request: ({ dates, totalsOnly, ...codes }, { employee }) => {
      const filters = { ...sentCodes(codes), ...dates, totalsOnly: !!totalsOnly };
      return employee
        ? this.wagesEarningsService.getEmployeeWagesEarningsSummary<Reply>({
            ...filters,
            ...employee,
          })
        : this.wagesEarningsService.getWagesEarningsSummary<Reply>(filters);
    },
    // Filling comes first, because `separated` and `rowOf` expect complete lines. `flatMap` is
    // needed since one line may yield two rows.
    rows: ({ wagesAndEarningsReport }) =>
      allFilled(wagesAndEarningsReport, noLine).flatMap(separated),
    columns: [
      { title: 'Details', dataKey: 'details' },
      { title: 'Pay Code', dataKey: 'payCodeID' },
      { title: 'Description', dataKey: 'payCodeDesc' },
      {
        title: 'Gross Earnings',
        dataKey: 'grossEarnings',
        valueType: 'amount',
        hideColumn: this.hidesPayRate,
      },
      { title: 'Hours / Units', dataKey: 'hoursUnits', valueType: 'number', dataType: 'number' },
      { title: 'Pay Date', dataKey: 'payDate', grid: { format: 'date' } },
      { title: 'Pay Rate', dataKey: 'payRate', valueType: 'rate', hideColumn: this.hidesPayRate },
    ],
    // Codes fill two lines and `dateLine` adds the third.
    exports: ({ dates, location, division, department, payCode }) => ({
      fontSize: 7.5,
      filterLineCount: 3,
      filterText:
        `Location: ${location?.text}   Department: ${department?.text}\n` +
        `Division: ${division?.text}   Pay Code: ${payCode?.text}\n` +
        dateLine(dates),
    }),
  });
}

/** A blank row stands between lines of different types. */
function separated(line: Line, index: number, lines: Line[]) {
  // Undefined for the last line, so no blank row trails the table.
  const next = lines[index + 1];
  // Types 1, 1, 2 give row, row, blank, row. Comparing as numbers makes "1" and "01" the same
  // type. A line with an empty type never adds a blank row after itself.
  const endsType = next && line.rowType !== '' && Number(line.rowType) !== Number(next.rowType);
  return endsType ? [rowOf(line), rowOf(noLine)] : [rowOf(line)];
}

/**
 * Empty text becomes null before it is read as a number, which also keeps the separating row free
 * of amounts.
 */
function rowOf(line: Line) {
  return {
    details: line.rowDescription,
    payCodeID: line.payCode,
    payCodeDesc: line.payCodeDescription,
    grossEarnings: readMoney(line.grossEarnings || null),
    hoursUnits: readMoney(line.hoursUnits || null),
    payDate: line.payDate,
    payRate: readMoney(line.payRate || null),
  };
}
