/*
 * Shows pay and job code overrides on the shared report screen, for one employee when one is given
 * and otherwise for the whole client. The component holds no data of its own: it hands the screen
 * a definition, whose request picks the service call and whose rows turn the reply into what the
 * columns name.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { AuthService } from '../core/session/auth-service';
import { PayJobcodeOverridesService } from '../reporting/data/history-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  /**
   * Rates arrive as text like the rest, so they have to pass through readMoney before the screen
   * can treat them as amounts.
   */
  payJobCodeOverrides: Record<
    | 'type'
    | 'clientId'
    | 'employeeId'
    | 'employeeName'
    | 'jobCode'
    | 'jobTitle'
    | 'standardPayRate'
    | 'payCode'
    | 'payDescription'
    | 'payRate'
    | 'billRate',
    string
  >[];
}

@Component({
  selector: 'app-payroll-pay-and-job-overrides',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class PayAndJobOverrides {
  private readonly overridesService = inject(PayJobcodeOverridesService);
  /**
   * Read once, when the component is created, and shared by the three rate columns, so they are
   * hidden or shown together.
   */
  private readonly hideColumn = !inject(AuthService).getShowPayRate();

  protected readonly report = defineReport({
    title: 'Pay and Job Code Overrides',
    filters: {},
    runsWhen: () => true,
    request: (_, { employee }) =>
      employee
        ? this.overridesService.getEmployeePayJobOverrides<Reply>(employee)
        : this.overridesService.getClientPayJobOverrides<Reply>(),
    // The three fields taken out here come back under the keys that the columns use, so a rename
    // must be made in both places. An empty rate becomes null before it is read. A reply without
    // the list gives undefined instead of failing.
    rows: ({ payJobCodeOverrides }) =>
      payJobCodeOverrides?.map(({ clientId, employeeId, payDescription, ...row }) => ({
        ...row,
        clientID: clientId,
        employeeID: employeeId,
        payDesc: payDescription,
        standardPayRate: readMoney(row.standardPayRate || null),
        payRate: readMoney(row.payRate || null),
        billRate: readMoney(row.billRate || null),
      })),
    columns: [
      { title: 'Type', dataKey: 'type' },
      { title: 'Client ID', dataKey: 'clientID' },
      { title: 'Employee ID', dataKey: 'employeeID' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Job Code', dataKey: 'jobCode' },
      { title: 'Job Title', dataKey: 'jobTitle' },
      {
        title: 'Standard Pay Rate',
        dataKey: 'standardPayRate',
        valueType: 'rate',
        hideColumn: this.hideColumn,
      },
      { title: 'Pay Code', dataKey: 'payCode' },
      { title: 'Pay Description', dataKey: 'payDesc' },
      { title: 'Pay Rate', dataKey: 'payRate', valueType: 'rate', hideColumn: this.hideColumn },
      { title: 'Bill Rate', dataKey: 'billRate', valueType: 'amount', hideColumn: this.hideColumn },
    ],
    exports: () => ({ fontSize: 7 }),
  });
}
