/*
 * Checks which menu entries a set of rights yields. Rights are written as module code and sub name
 * joined by a space, and the expected rows hold a group's key followed by the ids of its actions.
 */
import { TestBed } from '@angular/core/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { allowedActions } from './employee-actions';

it.each([
  [
    'one right for all changes of pay',
    ['EMPLOYEEACTIONSPAYROLLHDR PAYRATECHANGESUB'],
    [['PAYROLL', 'payRateChange', 'payMethodChange', 'positionChange']],
  ],
  [
    '401(k) loans as an HR right, below the payroll actions',
    ['EMPLOYEEACTIONSHRHDR CLIENTSPONSORED401KLOANS', 'EMPLOYEEACTIONSPAYROLLHDR LOANSSUB'],
    [
      ['PAYROLL', 'loans'],
      ['PAYROLL', '401kLoans'],
    ],
  ],
  [
    'no 401(k) loans as a payroll right',
    ['EMPLOYEEACTIONSPAYROLLHDR CLIENTSPONSORED401KLOANS'],
    [],
  ],
])('offers %s', (_, rights, expected) => {
  TestBed.configureTestingModule({
    providers: [
      {
        provide: MenuAccess,
        useValue: {
          // Both parts are compared, so a sub name under the wrong module code grants nothing.
          isAllowAccessSecondary: (...right: string[]) => rights.includes(right.join(' ')),
        },
      },
    ],
  });
  const allowed = TestBed.runInInjectionContext(() => allowedActions());
  expect(allowed.map(({ key, items }) => [key, ...items.map(({ id }) => id)])).toEqual(expected);
});
