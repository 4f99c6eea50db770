/*
 * Lists the payroll deductions that are in arrears. There is nothing to choose: the report asks
 * its service as soon as it opens, parses the amount in each row and hands the rows to the shared
 * screen, which shows and exports them by the columns given here.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { DeductionArrearsReportService } from '../reporting/data/payroll-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  deductionsInArrears: Record<
    | 'employeeId'
    | 'employeeName'
    | 'status'
    | 'statusDate'
    | 'dateInArrears'
    | 'deductionCode'
    | 'deductionDesc'
    | 'arrearsAmount',
    string
  >[];
}

@Component({
  selector: 'app-reports-payroll-deduction-in-arrears',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class DeductionsInArrears {
  private readonly deductionArrearsReportService = inject(DeductionArrearsReportService);

  protected readonly report = defineReport({
    title: 'Payroll Deduction In Arrears',
    filters: {},
    // No filter has to be filled in first, so there is nothing to wait for.
    runsWhen: () => true,
    request: () => this.deductionArrearsReportService.getDeductionArrears<Reply>(),
    // The amount is taken out of the row and put back parsed under the key its column uses. An
    // empty one stays blank and is not shown as zero.
    rows: (reply) =>
      reply.deductionsInArrears?.map(({ arrearsAmount, ...row }) => ({
        ...row,
        amountInArrears: readMoney(arrearsAmount),
      })),
    columns: [
      { title: 'Employee ID', dataKey: 'employeeId', grid: { caption: 'Employee Id' } },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Status', dataKey: 'status' },
      { title: 'Status Date', dataKey: 'statusDate', grid: { format: 'date' } },
      { title: 'Date In Arrears', dataKey: 'dateInArrears', grid: { format: 'date' } },
      { title: 'Deduction Code', dataKey: 'deductionCode' },
      { title: 'Deduction Desc', dataKey: 'deductionDesc' },
      { title: 'Amount In Arrears', dataKey: 'amountInArrears', valueType: 'amount' },
    ],
    exports: () => ({ fontSize: 8 }),
  });
}
