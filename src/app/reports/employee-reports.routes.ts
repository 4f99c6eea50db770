/*
 * Puts the listing at the empty path and derives a lazily loaded route from each catalogue entry,
 * tagged with the page source.
 */
import { Routes } from '@angular/router';
import { employeeReportScreens } from '../reporting/catalogue/report-screens';
import { EmployeeReports } from './employee-reports';

export default [
  { path: '', component: EmployeeReports },
  ...Object.entries(employeeReportScreens).map(([path, loadComponent]) => ({
    path,
    data: { pageSource: 'employeeReports' },
    loadComponent,
  })),
] satisfies Routes;
