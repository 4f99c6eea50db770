/*
 * Checks both halves of the filter service against three employees: which rows a choice lets
 * through, and which options are offered for them. The rows are built once and shared, while the
 * service is made anew for each test.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ChargeCodes } from '../run-state/charge-codes';
import { employee, samplePeriod, sampleProfile } from '../run-state/test-sheet';
import { timesheetFrom } from '../run-state/timesheet';
import { PayrollTsFiltersService, type FilterChoice } from './payroll-ts-filters-service';

/**
 * Small enough to check by eye: P1 has two employees and P2 one, S1 has two and S2 one.
 */
const homes: [id: string, department: string, shift: string][] = [
  ['1', 'P1', 'S1'],
  ['2', 'P1', 'S2'],
  ['3', 'P2', 'S1'],
];
const { employees: rows } = timesheetFrom(
  samplePeriod,
  sampleProfile,
  [],
  homes.map(([employeeId, homeDepartmentCode, homeShiftCode]) =>
    employee({ employeeId, homeDepartmentCode, homeShiftCode }),
  ),
);

let service: PayrollTsFiltersService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  service = TestBed.inject(PayrollTsFiltersService);
});

// Codes of one kind widen the result and kinds narrow it: P1 or P2 lets all three through, and S1
// then leaves 1 and 3. An empty list counts as no choice.
it.each<[FilterChoice, string[]]>([
  [{}, ['1', '2', '3']],
  [{ departments: ['P1'] }, ['1', '2']],
  [{ departments: ['P1', 'P2'], shifts: ['S1'] }, ['1', '3']],
  [{ departments: ['P2'], shifts: ['S2'] }, []],
  [{ departments: [], shifts: ['S2'] }, ['2']],
])('%j leaves the employees %j', (choice, ids) => {
  expect(service.filter(rows, choice).map(({ id }) => id)).toEqual(ids);
});

it('offers what the employees have, told apart, with how many they are', () => {
  // Replaces two of the code lists before the service reads them. P3 and D9 have no employees and
  // must vanish, the latter with its whole kind.
  Object.assign(TestBed.inject(ChargeCodes), {
    departments: () => ['P3', 'P2', 'P1'].map((value) => ({ value, text: 'Packing' })),
    divisions: () => [{ value: 'D9', text: 'Nobody is here' }],
  });
  // The order is that of the code list, not of the rows, and the equal texts are told apart by
  // their codes.
  expect(service.filterOptions(rows)).toEqual([
    {
      name: 'departments',
      options: [
        { code: 'P2', description: 'Packing (P2)', employeeCount: 1 },
        { code: 'P1', description: 'Packing (P1)', employeeCount: 2 },
      ],
    },
  ]);
});
