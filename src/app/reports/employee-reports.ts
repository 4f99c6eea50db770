/*
 * Narrows the catalogue of employee reports to the entries that the secondary menu rights allow
 * and passes them to the listing.
 */
import { Component, inject } from '@angular/core';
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
      [reportsList]="reports"
    />
  `,
})
export class EmployeeReports {
  private readonly menuAccess = inject(MenuAccess);
  /**
   * Filtered once, when the component is created. `menuAccess` has to be declared above, since
   * fields are initialised in order and the filter uses it immediately.
   */
  protected readonly reports = EMPLOYEE_REPORTS.filter(({ menuSubName }) =>
    this.menuAccess.isAllowAccessSecondary('EMPLOYEEREPORTS', menuSubName),
  );
}
