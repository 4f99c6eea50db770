/*
 * Lists what is billed for each employee's benefit plan: the premium, the employee's contribution
 * and the net amount. The dates come from one of two places: the user picks them, or, when the
 * screen is entered from payroll approval, the constructor takes them from the query. Whoever may
 * not see pay rates gets the table without its three amount columns.
 */
import { Component, inject } from '@angular/core';
import { DateFormatter } from '../core/dates/date-formatter';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { ReportsPayrollBenefitsBillingService } from '../reporting/data/payroll-reports';
import { DateRange, dateLine } from '../reporting/report-screen/filters/date-range';
import { defineReport, type ScreenColumn } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  benefitsBillingInfo: Record<
    | 'benefitPlan'
    | 'employeeName'
    | 'ssn'
    | 'premiumAmount'
    | 'employeeContribution'
    | 'netAmountBilled',
    string
  >[];
}

@Component({
  selector: 'app-reports-payroll-benefits-billing',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class BenefitsBilling {
  private readonly reportsPayrollBenefitsBillingService = inject(
    ReportsPayrollBenefitsBillingService,
  );
  private readonly entry = new ReportEntry();
  /**
   * Kept as a field because the constructor sets its start and end. The user is offered the filter
   * only outside payroll approval.
   */
  private readonly dates = new DateRange().when(() => !this.entry.isPayrollApproval);
  /**
   * Shared by the three amount columns, so they are shown or hidden together. The permission is
   * read once, when the screen is created. satisfies checks the object yet keeps the literal
   * types.
   */
  private readonly amount = {
    valueType: 'amount',
    dataType: 'number',
    hideColumn: !inject(AuthService).getShowPayRate(),
  } satisfies Partial<ScreenColumn<object>>;

  protected readonly report = defineReport({
    title: 'Benefits Billing',
    filters: { dates: this.dates },
    // Without dates, the back office says what it needs.
    runsWhen: () => true,
    request: ({ dates }) =>
      this.reportsPayrollBenefitsBillingService.getBenefitsBillingData<Reply>(dates),
    // Amounts arrive as text and are converted after the spread, so the numbers replace the text
    // under the same keys.
    rows: (reply) =>
      reply.benefitsBillingInfo?.map((row) => ({
        ...row,
        premiumAmount: readMoney(row.premiumAmount),
        employeeContribution: readMoney(row.employeeContribution),
        netAmountBilled: readMoney(row.netAmountBilled),
      })),
    columns: [
      { title: 'Benefit Plan', dataKey: 'benefitPlan' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'SSN', dataKey: 'ssn' },
      { title: 'Premium Amount', dataKey: 'premiumAmount', ...this.amount },
      { title: 'Employee Contribution', dataKey: 'employeeContribution', ...this.amount },
      { title: 'Net Amount Billed', dataKey: 'netAmountBilled', ...this.amount },
    ],
    exports: ({ dates }) => ({ fontSize: 9, filterLineCount: 1, filterText: dateLine(dates) }),
  });

  /**
   * Runs after the fields are set, so entry and dates are ready. inject is allowed here because
   * the constructor body still belongs to creation.
   */
  constructor() {
    if (!this.entry.isPayrollApproval) return;
    const formatter = inject(DateFormatter);
    // A parameter missing from the query is parsed as an empty string.
    const day = (name: string) => formatter.parse(this.entry.query.get(name) ?? '');
    this.dates.start.set(day('periodStart'));
    this.dates.end.set(day('periodEnd'));
  }
}
