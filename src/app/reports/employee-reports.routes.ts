import { Routes } from '@angular/router';
import { EmployeeReports } from './employee-reports';

export default [
  { path: '', component: EmployeeReports },
  {
    path: 'employee-average-hours',
    data: { pageSource: 'employeeReports' },
    loadComponent: () => import('./average-hours').then((file) => file.AverageHours),
  },
] satisfies Routes;
