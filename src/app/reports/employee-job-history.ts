/*
 * Shows an employee's jobs with date, code and title, requested without filters and passed to the
 * columns under the names that the reply uses.
 */
import { Component, inject } from '@angular/core';
import { EmployeeReportJobHistoryService } from '../reporting/data/employee-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  jobHistory: { date: string; jobCode: string; jobTitle: string }[];
}

@Component({
  selector: 'app-employee-reports-job-history',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeJobHistory {
  private readonly jobHistoryService = inject(EmployeeReportJobHistoryService);

  protected readonly report = defineReport({
    title: 'Job History',
    filters: {},
    runsWhen: () => true,
    // The `!` has no effect at run time: the report relies on being opened for an employee, whose
    // fields are the whole request.
    request: (_, { employee }) => this.jobHistoryService.getJobHistoryReports<Reply>(employee!),
    rows: ({ jobHistory }) => jobHistory,
    columns: [
      { title: 'Date', dataKey: 'date', grid: { format: 'date' } },
      { title: 'Job Code', dataKey: 'jobCode' },
      { title: 'Job Title', dataKey: 'jobTitle' },
    ],
  });
}
