/*
 * Defines a report of employee loans that has no filters and so needs no input before it runs. The
 * reply's rows are reshaped for the columns, with the three money fields read from text, and
 * ReportScreen draws the result. Who may not see pay rates gets the table without those three
 * columns.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { LoansService } from '../reporting/data/payroll-reports';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeeLoans: Record<
    | 'employeeName'
    | 'ssn'
    | 'loanDate'
    | 'loanReason'
    | 'deductionFrequency'
    | 'paybackAmount'
    | 'paidToDate'
    | 'balance',
    string
  >[];
}

@Component({
  selector: 'app-payroll-loans',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class Loans {
  private readonly loansService = inject(LoansService);
  /**
   * Spread into each money column, so the format and the right to see it stay the same for all
   * three. The satisfies check keeps 'amount' a literal type, which a plain object would widen to
   * string.
   */
  private readonly amount = {
    valueType: 'amount',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Loans',
    filters: {},
    runsWhen: () => true,
    stamp: 'never',
    request: () => this.loansService.getLoans<Reply>(),
    // Only ssn changes its name, to match the column key employeeSSN. The test is for falsy
    // values: 0 and an empty text become null, while the text '0.00' is not empty and is read as
    // money.
    rows: (reply) =>
      reply.employeeLoans?.map(({ ssn, ...row }) => ({
        ...row,
        employeeSSN: ssn,
        // A number zero stands for "none" and stays empty.
        paybackAmount: readMoney(row.paybackAmount || null),
        paidToDate: readMoney(row.paidToDate || null),
        balance: readMoney(row.balance || null),
      })),
    columns: [
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Employee SSN', dataKey: 'employeeSSN' },
      { title: 'Loan Date', dataKey: 'loanDate', grid: { format: 'date' } },
      { title: 'Loan Reason', dataKey: 'loanReason' },
      {
        title: 'Deduction frequency',
        dataKey: 'deductionFrequency',
        grid: { caption: 'Deduction Frequency' },
      },
      {
        title: 'Pay Back Amount',
        dataKey: 'paybackAmount',
        ...this.amount,
        grid: { caption: 'Payback Amount' },
      },
      { title: 'Paid To Date', dataKey: 'paidToDate', ...this.amount },
      { title: 'Balance', dataKey: 'balance', ...this.amount },
    ],
    exports: () => ({ fontSize: 8 }),
  });
}
