import { Component, input } from '@angular/core';
import type { ClientReport } from '../reporting/catalogue/client-reports';
import { ReportsListing } from '../reporting/reports-listing/reports-listing';

/** The reports about one employee. */
@Component({
  selector: 'app-employee-details-employee-reports',
  imports: [ReportsListing],
  template: `
    <app-reports-listing
      pageSource="employeeReports"
      tabSubTitle="Employee Reports"
      [employeeId]="employeeId()"
      [reportsList]="reports"
    />
  `,
})
export class EmployeeReports {
  readonly employeeId = input.required<string>();

  protected readonly reports: ClientReport[] = [
    {
      id: 10,
      type: 'PAYROLL',
      report: 'Average Hours',
      description: 'Average hours by date range',
      link: 'employee-average-hours',
      menuSubName: 'AVERAGEHOURSSUB',
    },
  ];
}
