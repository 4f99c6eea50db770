import {
  getPayPeriodList,
  timesheetFrom,
  type AvailablePayCode,
  type EmployeeReplyRow,
  type RosterProfile,
} from './timesheet';
import {
  calculateTotals,
  getTotalDeductions,
  getTotalHoursCalculation,
  hoursWorked,
  type TimesheetEntry,
} from './totals';

function payCode(availPayCode: string, method = 'H', reason = 'R'): AvailablePayCode {
  return {
    availPayCode,
    availPayCodeDescription: `Pay code ${availPayCode}`,
    availUseHours: method === 'H',
    availPayFactor: '1.0000',
    availPayMethodCode: method,
    availPayReasonCode: reason,
    availPayClassCode: 'W',
    availPayRate: '',
    cashFlag: true,
    productivePayFlag: reason === 'R',
  };
}

const profile: RosterProfile = {
  batchNumber: '7',
  clientAvailablePayCodes: [
    payCode('REG'),
    payCode('OT'),
    payCode('BON', 'F', 'U'),
    payCode('MIL', 'P', 'U'),
  ],
  clientAvailableDeductionCodes: ['UNI', 'ADV'].map((availDeductionCode) => ({
    availDeductionCode,
    availDeductionCodeDescription: '',
  })),
  userViewPayCodes: [
    { userViewPayCode: 'OT', userViewShowPayCode: true },
    { userViewPayCode: 'REG', userViewShowPayCode: true },
    { userViewPayCode: 'BON', userViewShowPayCode: false },
  ],
  defaultUserViewPayCodes: [],
  clientDetailAllocColumns: ['DEPARTMENT', 'POSITION'],
  showPayRates: true,
};

function entry(payCode: string, hoursOrAmount: string, more: Partial<TimesheetEntry> = {}) {
  return {
    payCode,
    hoursOrAmount,
    payRate: '',
    effectivePayRate: '30.0000',
    payFactor: '1.5000',
    ...more,
  } as TimesheetEntry;
}

function employee(more: Partial<EmployeeReplyRow> = {}): EmployeeReplyRow {
  return {
    employeeId: '100',
    employeeSortName: 'Abbott, Omar',
    payRatePerHour: '20.0000',
    payGroupCode: 'W',
    detailTimeSheetEntry: [],
    detailDeductionsEntry: [],
    ...more,
  } as EmployeeReplyRow;
}

const roster = { periodStartDate: '01/04/2027', periodEndDate: '01/05/2027' };

describe('timesheetFrom', () => {
  it('makes a column of each pay code, in the reply’s order, with the user’s view', () => {
    const { payCodes, deductionCodes } = timesheetFrom(roster, profile, [], []);
    expect(
      payCodes.map(({ columnMapping, type, userPayCodePriority, isDefault }) => [
        columnMapping,
        type,
        userPayCodePriority,
        isDefault,
      ]),
    ).toEqual([
      ['pc_REG', 'Hourly', 1, true],
      ['pc_OT', 'Hourly', 0, true],
      ['pc_BON', 'Fixed', 2, false],
      ['pc_MIL', 'Fixed', 3, false],
    ]);
    expect(deductionCodes.map(({ columnMapping, priority }) => [columnMapping, priority])).toEqual([
      ['dc_UNI', 1],
      ['dc_ADV', 2],
    ]);
  });

  it('shows the client’s default columns to a user who never chose any', () => {
    const defaultUserViewPayCodes = [{ userViewPayCode: 'MIL', userViewShowPayCode: true }];
    const { payCodes } = timesheetFrom(
      roster,
      { ...profile, userViewPayCodes: [], defaultUserViewPayCodes },
      [],
      [],
    );
    expect(payCodes.filter(({ isDefault }) => isDefault).map(({ code }) => code)).toEqual(['MIL']);
  });

  it('adds the entries of a pay code, and takes the last of a deduction code', () => {
    const {
      employees: [row],
    } = timesheetFrom(
      roster,
      profile,
      [],
      [
        employee({
          detailTimeSheetEntry: [entry('OT', '-3.30'), entry('OLD', '1.00'), entry('OT', '1.10')],
          detailDeductionsEntry: [
            { deductionCode: 'ADV', deductionAmount: '10.10' },
            { deductionCode: 'ADV', deductionAmount: '20.20' },
          ],
        }),
      ],
    );
    const payCodeFields = Object.entries(row).filter(([field]) => field.startsWith('pc_'));
    // Later steps go through the values in this order.
    expect(payCodeFields).toEqual([
      ['pc_OT', -2.2],
      ['pc_OLD', 1],
      ['pc_REG', 0],
      ['pc_BON', 0],
      ['pc_MIL', 0],
    ]);
    expect(row).toMatchObject({ dc_UNI: 0, dc_ADV: 20.2, totalDed: '30.3', hours: '-1.20' });
    expect(row).toMatchObject({ isDepartment: true, isJobCode: true, isShift: false });
    expect(row).toMatchObject({ enabled: true, empPerDiemRate: 0 });
  });

  it('charges hours to the days of the employee’s pay group, or of the roster without any', () => {
    const rows = [employee(), employee({ payGroupCode: 'B' })];
    const days = (payGroups: Parameters<typeof timesheetFrom>[2]) =>
      timesheetFrom(roster, profile, payGroups, rows).employees.map(({ payPeriods }) => payPeriods);
    expect(days([])).toEqual([
      ['01/04/2027', '01/05/2027'],
      ['01/04/2027', '01/05/2027'],
    ]);
    expect(
      days([{ payGroupCode: 'W', periodStartDate: '12/31/2026', periodEndDate: '01/01/2027' }]),
    ).toEqual([['12/31/2026', '01/01/2027'], []]);
  });
});

it('lists each day of a period once, also when the clock changes', () => {
  expect(getPayPeriodList('03/13/2027', '03/16/2027')).toEqual([
    '03/13/2027',
    '03/14/2027',
    '03/15/2027',
    '03/16/2027',
  ]);
});

describe('totals', () => {
  const { payCodes } = timesheetFrom(roster, profile, [], []);

  it('tell hours, dollars and units apart', () => {
    const entries = [
      entry('REG', '8.00'),
      entry('OLD', '1.25'),
      entry('BON', '250.00'),
      entry('MIL', '12.00'),
    ];
    const totals = (['hours', 'dollarAmounts', 'units'] as const).map((kind) =>
      calculateTotals(payCodes, entries, kind),
    );
    expect(totals).toEqual(['9.25', '250.00', '12.00']);
    expect(calculateTotals(payCodes, [entry('REG', '8.00')], 'units')).toBe('0.00');
  });

  it.each([
    // Pay code, pay rate of the entry, whether rates are shown, what 10 pay
    ['BON', '1.0000', true, '300.00'],
    ['BON', '1.0000', false, '300.00'],
    ['BON', '', true, '15.00'],
    ['BON', '2.0000', true, '300.00'],
    ['BON', '2.0000', false, '10.00'],
    ['REG', '', true, '300.00'],
    ['REG', '18.0000', true, '300.00'],
    ['REG', '1.0000', false, '0.00'],
    ['OLD', '', true, '300.00'],
    ['OLD', '', false, '0.00'],
  ])('pay 10 of %s with rate "%s", rates shown: %s', (code, payRate, isShown, total) => {
    const entries = [entry(code, '10.00', { payRate })];
    expect(getTotalHoursCalculation(payCodes, entries, employee(), isShown)).toBe(total);
  });

  it('count half a cent up, as the pay check does', () => {
    const half = entry('BON', '1.00', { payRate: '1.0000', effectivePayRate: '1.0050' });
    expect(getTotalHoursCalculation(payCodes, [half], employee(), true)).toBe('1.01');
  });

  it('add deductions without binary remains', () => {
    const amounts = ['0.10', 0.2].map((deductionAmount) => ({
      deductionCode: 'UNI',
      deductionAmount,
    }));
    expect(getTotalDeductions(amounts)).toBe(0.3);
  });

  it.each([
    ['productive hours', 'REG', -8, 'BAKER', 8],
    ['nothing for an amount', 'BON', 250, 'BAKER', 0],
    ['what counts for the job, whatever was paid', 'BON', 250, 'DRIVER', 6],
  ])('count as worked: %s', (_name, code, paid, jobCode, worked) => {
    const column = payCodes.find((payCode) => payCode.code === code)!;
    const equivalents = [
      { jobCode: 'DRIVER', payCodes: [{ payCode: 'BON', equivalentHours: '6.00' }] },
    ];
    expect(hoursWorked(column, paid, jobCode, equivalents)).toBe(worked);
  });
});
