import { TestBed } from '@angular/core/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { actionGroups, allowedActions } from './employee-actions';

const withDialogs = actionGroups.map((group) => ({
  ...group,
  items: group.items.map((action) => ({ ...action, dialog: vi.fn() })),
}));
const withoutDialogs = actionGroups.map((group) => ({
  ...group,
  items: group.items.map((action) => ({ ...action, dialog: undefined })),
}));

it.each([
  [
    'one right for all changes of pay',
    ['EMPLOYEEACTIONSPAYROLLHDR PAYRATECHANGESUB'],
    withDialogs,
    [['PAYROLL', 'payRateChange', 'payMethodChange', 'positionChange']],
  ],
  [
    '401(k) loans as an HR right, below the payroll actions',
    ['EMPLOYEEACTIONSHRHDR CLIENTSPONSORED401KLOANS', 'EMPLOYEEACTIONSPAYROLLHDR LOANSSUB'],
    withDialogs,
    [
      ['PAYROLL', 'loans'],
      ['PAYROLL', '401kLoans'],
    ],
  ],
  [
    'no 401(k) loans as a payroll right',
    ['EMPLOYEEACTIONSPAYROLLHDR CLIENTSPONSORED401KLOANS'],
    withDialogs,
    [],
  ],
  ['nothing that has no dialog yet', ['EMPLOYEEACTIONSHRHDR TERMINATIONSUB'], withoutDialogs, []],
])('offers %s', (_, rights, offered, expected) => {
  TestBed.configureTestingModule({
    providers: [
      {
        provide: MenuAccess,
        useValue: {
          isAllowAccessSecondary: (...right: string[]) => rights.includes(right.join(' ')),
        },
      },
    ],
  });
  const allowed = TestBed.runInInjectionContext(() => allowedActions(offered));
  expect(allowed.map(({ key, items }) => [key, ...items.map(({ id }) => id)])).toEqual(expected);
});
