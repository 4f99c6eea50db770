import type { Sparse } from '../../core/back-office/filled';
import type { SecurityRecord } from '../records';
import { securityRows } from './security-rows';

const client = { clientId: '7', clientName: 'Acme', clientStatus: 'Active', clientType: 'PEO' };
const user: Sparse<SecurityRecord> = {
  userId: 'jdoe',
  userName: 'Doe, Jane',
  userTemplate: 'SOLVANE',
  userEmail: 'j@b.co',
  userEmployeeId: '',
  userEmployeeName: '',
  userEmployeeActive: true,
  showPayRate: false,
  restrictionType: 'Disallow',
  restrictedDepartments: [
    { deptName: 'Sales', deptCode: 'S' },
    { deptName: 'Office', deptCode: 'O' },
  ],
  restrictedPayGroups: [{ pgName: 'Weekly', pgCode: 'W' }],
  menuAccess: [
    { menuName: 'Payroll', menuCode: 'PAYSUB', access: true },
    { menuName: 'Reports', menuCode: 'REPSUB', access: false },
  ],
};

it('gives each menu item of a user a row', () => {
  const rows = securityRows(client, [user, { ...user, menuAccess: [] }]);
  expect(rows.map((row) => [row['Menu Access Allow'], row['Menu Access Disallow']])).toEqual([
    ['Payroll[PAYSUB]', ''],
    ['', 'Reports[REPSUB]'],
  ]);
  expect(rows[1]).toMatchObject({ 'Client ID': '7', 'User ID': 'jdoe', 'Show Pay Rate': 'No' });
});

it('says nothing of what a record lacks', () => {
  const lacking = {
    userId: 'ann',
    clientName: null,
    showPayRate: null,
    restrictionType: 'Allow',
    restrictedDepartments: [{ deptName: 'Sales', deptCode: null }, { deptCode: 'O' }],
    restrictedShifts: null,
    menuAccess: [{ menuName: null, menuCode: 'PAYSUB', access: true }],
  };
  const rows = securityRows(client, [{ menuAccess: null }, lacking, user]);
  expect(rows.map((row) => row['User ID'])).toEqual(['ann', 'jdoe', 'jdoe']);
  expect(rows[0]).toMatchObject({
    'Client Name': 'Acme',
    'Show Pay Rate': '',
    'Allow Departments': 'Sales, [O]',
    'Allow Shifts': '',
    'Menu Access Allow': '[PAYSUB]',
  });
});

it.each([
  ['Allow', 'Sales [S], Office [O]', ''],
  ['Disallow', '', 'Sales [S], Office [O]'],
  ['', '', ''],
])('tells what the restriction "%s" means', (restrictionType, allowed, barred) => {
  const [row] = securityRows(client, [{ ...user, restrictionType }]);
  expect(row).toMatchObject({ 'Allow Departments': allowed, 'Disallow Departments': barred });
  expect(row).toMatchObject({ 'Allow Pay Groups': allowed && 'Weekly [W]' });
});

it.each([
  ['', true, ''],
  ['E1', true, 'Active'],
  ['E1', false, 'In Active'],
])('tells the status of employee "%s"', (userEmployeeId, userEmployeeActive, status) => {
  const [row] = securityRows(client, [{ ...user, userEmployeeId, userEmployeeActive }]);
  expect(row['User Employee Status']).toBe(status);
});

it('tells how many users find no room in a cell', () => {
  const clientJoinUsers = Array.from({ length: 5000 }, (_, at) => ({ clientJoinClient: `${at}` }));
  const text = securityRows(client, [{ ...user, clientJoinUsers }])[0]['Client Join Users'];
  const [, last, missing] = /\[(\d+)\] … and (\d+) more$/.exec(text)!;
  expect(Number(last) + 1 + Number(missing)).toBe(5000);
  expect(text.length).toBeLessThanOrEqual(32_767);
});
