import { inject } from '@angular/core';
import { ResolveFn, Routes } from '@angular/router';
import { catchError, map, of } from 'rxjs';
import { AuthService } from '../core/session/auth-service';
import { ClientEmployeeService } from '../employees/client-employee-service';
import { EmployeeReports } from './employee-reports';

/** Exports name the employee whose pages are open. */
const nameEmployee: ResolveFn<void> = ({ paramMap }) => {
  const authService = inject(AuthService);
  const employeeId = paramMap.get('employeeId') ?? '';
  authService.setEmployeeNameandId('');
  return inject(ClientEmployeeService)
    .getEmployeeFilterData(
      authService.getToken(),
      employeeId,
      authService.getEmployeeClientId() ?? undefined,
    )
    .pipe(
      map(({ JSONOUT: { responseBody } }) => {
        const [employee] = responseBody.employeesList ?? [];
        if (!employee) return;
        const { firstName, lastName } = employee;
        authService.setEmployeeNameandId(`${firstName} ${lastName} - ${employeeId}`);
      }),
      catchError((error) => {
        console.error(error);
        return of(undefined);
      }),
    );
};

/** Stands below `/client/employees/employee` until the employees area shows an employee's details. */
export default [
  {
    path: ':employeeId/details',
    resolve: { name: nameEmployee },
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'employeeReports' },
      {
        path: 'empDocuments',
        loadComponent: () =>
          import('../documents/employee-details-documents').then(
            (file) => file.EmployeeDetailsDocuments,
          ),
      },
      { path: 'employeeReports', component: EmployeeReports },
      {
        path: 'employeeReports/employee-average-hours',
        data: { pageSource: 'employeeReports' },
        loadComponent: () => import('./average-hours').then((file) => file.AverageHours),
      },
    ],
  },
] satisfies Routes;
