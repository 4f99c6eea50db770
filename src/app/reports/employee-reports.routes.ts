import { Routes } from '@angular/router';
import { EMPLOYEE_REPORTS } from '../reporting/catalogue/client-reports';
import { employeeReportScreen } from '../reporting/catalogue/report-screens';
import { EmployeeReports } from './employee-reports';

export default [
  { path: '', component: EmployeeReports },
  ...EMPLOYEE_REPORTS.map(({ link }) => ({
    path: link,
    data: { pageSource: 'employeeReports' },
    loadComponent: employeeReportScreen(link),
  })),
] satisfies Routes;
