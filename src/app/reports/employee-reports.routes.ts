import { Routes } from '@angular/router';
import { employeeReportScreen } from '../reporting/catalogue/report-screens';
import { EmployeeReports, existingReports } from './employee-reports';

export default [
  { path: '', component: EmployeeReports },
  ...existingReports.map(({ link }) => ({
    path: link,
    data: { pageSource: 'employeeReports' },
    loadComponent: employeeReportScreen(link),
  })),
] satisfies Routes;
