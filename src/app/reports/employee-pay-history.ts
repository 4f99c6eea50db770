/*
 * Shows how an employee's pay rate and standard hours changed, with the values before and after
 * each change. The report needs no filters, only the employee it is opened for. `rows` renames the
 * fields and passes the rates, hours and change amount through `amount`, while the pay columns
 * share settings that hide them from users who may not see pay rates.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { EmployeeReportPayHistoryService } from '../reporting/data/employee-reports';
import { asReceived, defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  compensationHistory: Record<
    | 'reason'
    | 'effectiveDate'
    | 'payRateBefore'
    | 'payPeriodBefore'
    | 'payRate'
    | 'payPeriod'
    | 'standardHoursBefore'
    | 'standardHours'
    | 'changePercent'
    | 'changeAmount',
    string
  >[];
}

@Component({
  selector: 'app-employee-reports-hr-pay-history',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeePayHistory {
  private readonly payHistoryService = inject(EmployeeReportPayHistoryService);
  /**
   * Spread into both rate columns and the change amount, so the three are shown or hidden
   * together. It has to be declared before `report`, which spreads it during initialization, and
   * the permission is read only once.
   */
  private readonly payRate = {
    valueType: 'rate',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } as const;

  protected readonly report = defineReport({
    title: 'Pay History',
    filters: {},
    runsWhen: () => true,
    // The `!` merely satisfies the compiler; the report has to be opened for an employee.
    request: (_, { employee }) => this.payHistoryService.getPayHistoryReports<Reply>(employee!),
    // `changePercent` is passed on as received, without going through `amount`. A reply without
    // the list gives undefined instead of an exception.
    rows: ({ compensationHistory }) =>
      compensationHistory?.map((change) => ({
        reason: change.reason,
        effectiveDate: change.effectiveDate,
        payRateBefore: amount(change.payRateBefore),
        payPerBefore: change.payPeriodBefore,
        rateOfPay: amount(change.payRate),
        payPer: change.payPeriod,
        standardHoursBefore: amount(change.standardHoursBefore),
        hours: amount(change.standardHours),
        changePercent: change.changePercent,
        amount: amount(change.changeAmount),
      })),
    columns: [
      { title: 'Reason', dataKey: 'reason' },
      { title: 'Effective Date', dataKey: 'effectiveDate', grid: { format: 'date' } },
      {
        title: 'Pay Rate Before',
        dataKey: 'payRateBefore',
        ...this.payRate,
        grid: { caption: 'Rate of Pay Before' },
      },
      // Spreadsheets tell the two apart by their blanks.
      { title: 'Per ', dataKey: 'payPerBefore' },
      {
        title: 'Rate of Pay After',
        dataKey: 'rateOfPay',
        ...this.payRate,
      },
      { title: 'Per  ', dataKey: 'payPer' },
      { title: 'Standard Hours Before', dataKey: 'standardHoursBefore', ...asReceived },
      { title: 'Standard Hours After', dataKey: 'hours', ...asReceived },
      { title: 'Change Percent', dataKey: 'changePercent', ...asReceived },
      { title: 'Change Amount', dataKey: 'amount', ...this.payRate },
    ],
    cards: true,
    // There is no filter text, as the report has no filters to describe.
    exports: () => ({ fontSize: 7.5 }),
  });
}

/** A number zero stands for "none" and stays empty; the back office writes a real zero as text. */
function amount(sent: string | null | undefined): number | null {
  // `||` matters here: `??` would let the number 0 and an empty text through. So 0, '' and null
  // all become null, while the text '0.00' is truthy and gets read.
  return readMoney(sent || null);
}
