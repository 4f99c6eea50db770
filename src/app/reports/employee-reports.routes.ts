import { Routes } from '@angular/router';
import { EmployeeReports } from './employee-reports';

/** Stands below `/client/employees/employee` until the employees area shows an employee's details. */
export default [
  {
    path: ':employeeId/details',
    pathMatch: 'full',
    redirectTo: ':employeeId/details/employeeReports',
  },
  {
    path: ':employeeId/details/empDocuments',
    loadComponent: () =>
      import('../documents/employee-details-documents').then(
        (file) => file.EmployeeDetailsDocuments,
      ),
  },
  { path: ':employeeId/details/employeeReports', component: EmployeeReports, pathMatch: 'full' },
  {
    path: ':employeeId/details/employeeReports/employee-average-hours',
    data: { pageSource: 'employeeReports' },
    loadComponent: () => import('./average-hours').then((file) => file.AverageHours),
  },
] satisfies Routes;
