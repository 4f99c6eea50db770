/*
 * Lists how many employees there are for a status and type. It needs neither a filter nor an
 * employee, so the request goes out without arguments, and the reply's fields are renamed to the
 * keys that the columns read.
 */
import { Component, inject } from '@angular/core';
import { readMoney } from '../core/money/money';
import { EmployeeStatisticsService } from '../reporting/data/hr-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  /**
   * The count comes as text too; `readMoney` makes it a number, so '1,250' becomes 1250.
   */
  employeeStatistics: Record<'employeeStatus' | 'employeeType' | 'count', string>[];
}

@Component({
  selector: 'app-reports-employee-statistics',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeStatistics {
  private readonly employeeStatisticsService = inject(EmployeeStatisticsService);

  protected readonly report = defineReport({
    title: 'Employee Statistics',
    filters: {},
    // Nothing has to be chosen first, so the report runs on opening.
    runsWhen: () => true,
    stamp: 'never',
    search: false,
    request: () => this.employeeStatisticsService.getEmployeeStatistics<Reply>(),
    rows: (reply) =>
      reply.employeeStatistics?.map(({ employeeStatus, employeeType, count }) => ({
        status: employeeStatus,
        type: employeeType,
        count: readMoney(count),
      })),
    columns: [
      { title: 'Employee Status', dataKey: 'status' },
      { title: 'Employee Type', dataKey: 'type' },
      { title: 'Count', dataKey: 'count', grid: { align: 'right' } },
    ],
  });
}
