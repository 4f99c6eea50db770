import { Component, inject, input } from '@angular/core';
import { MenuAccess } from '../core/access/menu-access';
import { EMPLOYEE_REPORTS } from '../reporting/catalogue/client-reports';
import { ReportsListing } from '../reporting/reports-listing/reports-listing';

/** The reports about one employee that the user's rights open. */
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

  private readonly menuAccess = inject(MenuAccess);
  protected readonly reports = EMPLOYEE_REPORTS.filter(({ menuSubName }) =>
    this.menuAccess.isAllowAccessSecondary('EMPLOYEEREPORTS', menuSubName),
  );
}
