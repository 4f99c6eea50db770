/*
 * Lists employees with their department and supervisor on the shared report screen, in a report
 * that has no filters and so sends the same request on each run.
 */
import { Component, inject } from '@angular/core';
import { SupervisorByDepartmentService } from '../reporting/data/hr-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

/**
 * The fields already have the names the columns use, so rows can pass the list on without mapping
 * it.
 */
interface Reply {
  supervisorByDepartment: Record<
    | 'departmentId'
    | 'departmentName'
    | 'status'
    | 'employeeId'
    | 'employeeName'
    | 'supervisorId'
    | 'supervisorName'
    | 'supervisorPosition',
    string
  >[];
}

@Component({
  selector: 'app-reports-supervisor-by-department',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class SupervisorByDepartment {
  private readonly supervisorByDepartmentService = inject(SupervisorByDepartmentService);

  protected readonly report = defineReport({
    title: 'Supervisor By Department',
    filters: {},
    // With no filters there is no choice to wait for, so the condition for running holds from the
    // start.
    runsWhen: () => true,
    stamp: 'never',
    request: () => this.supervisorByDepartmentService.getSupervisorByDepartment<Reply>(),
    rows: (reply) => reply.supervisorByDepartment,
    columns: [
      { title: 'Dept ID', dataKey: 'departmentId' },
      { title: 'Dept Name', dataKey: 'departmentName' },
      { title: 'Status', dataKey: 'status' },
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Supervisor ID', dataKey: 'supervisorId' },
      { title: 'Supervisor Name', dataKey: 'supervisorName' },
      { title: 'Supervisor Position', dataKey: 'supervisorPosition' },
    ],
    // The small font helps eight columns, three of them names or positions, fit the width of a
    // page.
    exports: () => ({ fontSize: 8 }),
  });
}
