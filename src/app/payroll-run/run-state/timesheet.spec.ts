/*
 * Runs sample replies through `timesheetFrom` and checks the columns and rows that come out, then
 * the arithmetic of the totals. Data goes one way: a profile gives the columns, employees' entries
 * give the rows, and the row values are added up by the functions in `totals`. The last group
 * takes its pay code columns from `timesheetFrom` too, so a change to how a column gets its type
 * or reason code shows up there as wrong totals.
 */
import { employee, entry, payCode, samplePeriod, sampleProfile } from './test-sheet';
import { getPayPeriodList, timesheetFrom } from './timesheet';
import { calculateTotals, getTotalDeductions, hoursWorked } from './totals';

describe('timesheetFrom', () => {
  it('makes a column of each pay code, in the reply’s order, with the user’s view', () => {
    // `userPayCodePriority` is the code's index in the user's view, not in the reply: OT has 0 and
    // REG 1, though REG is the first column.
    const { payCodes, deductionCodes } = timesheetFrom(samplePeriod, sampleProfile, [], []);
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
    expect(deductionCodes.map(({ columnMapping }) => columnMapping)).toEqual(['dc_UNI', 'dc_ADV']);
  });

  it('shows the client’s default columns to a user who never chose any', () => {
    // The empty `userViewPayCodes` below makes this view count. Only an explicit false hides a
    // code that is listed, so OT with null is shown; REG isn't listed at all and stays hidden.
    const defaultUserViewPayCodes = [
      { userViewPayCode: 'MIL', userViewShowPayCode: true },
      { userViewPayCode: 'BON', userViewShowPayCode: false },
      // Nobody has said that it shall be out of sight.
      { userViewPayCode: 'OT', userViewShowPayCode: null },
    ];
    const { payCodes } = timesheetFrom(
      samplePeriod,
      { ...sampleProfile, userViewPayCodes: [], defaultUserViewPayCodes },
      [],
      [],
    );
    const shown = payCodes.filter(({ isDefault }) => isDefault).map(({ code }) => code);
    // Sorted because the columns keep the reply's order, in which OT comes before MIL.
    expect(shown.toSorted()).toEqual(['MIL', 'OT']);
  });

  it('tells people, pay codes and deduction codes of one name apart', () => {
    const clientAvailablePayCodes = ['BON', 'BN2', 'REG'].map((code) => ({
      ...payCode(code),
      availPayCodeDescription: code === 'REG' ? 'Regular' : 'Bonus',
    }));
    // UNI has an empty description, so its code serves as its name.
    const clientAvailableDeductionCodes = ['CS1', 'CS2', 'UNI'].map((availDeductionCode) => ({
      availDeductionCode,
      availDeductionCodeDescription: availDeductionCode === 'UNI' ? '' : 'Child Support',
    }));
    const { payCodes, deductionCodes, employees } = timesheetFrom(
      samplePeriod,
      { ...sampleProfile, clientAvailablePayCodes, clientAvailableDeductionCodes },
      [],
      ['100', '200', '300'].map((employeeId) =>
        employee({ employeeId, employeeSortName: employeeId === '200' ? '' : 'Perry, Omar' }),
      ),
    );
    expect(payCodes.map(({ name }) => name)).toEqual(['Bonus (BON)', 'Bonus (BN2)', 'Regular']);
    expect(deductionCodes.map(({ name }) => name)).toEqual([
      'Child Support (CS1)',
      'Child Support (CS2)',
      'UNI',
    ]);
    expect(employees.map(({ employeeName }) => employeeName)).toEqual([
      'Perry, Omar (100)',
      '200',
      'Perry, Omar (300)',
    ]);
  });

  it('has a column for a former deduction code while somebody has an amount of it', () => {
    // Only a code with an amount other than zero gets a column, so OLD0 with 80.00 does and OLD1
    // with 0.00 doesn't.
    const rows = ['80.00', '0.00'].map((deductionAmount, index) =>
      employee({ detailDeductionsEntry: [{ deductionCode: `OLD${index}`, deductionAmount }] }),
    );
    const { deductionCodes, employees } = timesheetFrom(samplePeriod, sampleProfile, [], rows);
    expect(deductionCodes.map(({ name }) => name)).toEqual(['UNI', 'ADV', 'OLD0']);
    // The second employee has no OLD0 entry; the 0 is there because each row starts with 0 for all
    // deduction columns.
    expect(employees.map(({ dc_OLD0 }) => dc_OLD0)).toEqual([80, 0]);
  });

  it('adds the entries of one code', () => {
    const {
      employees: [row],
    } = timesheetFrom(
      samplePeriod,
      sampleProfile,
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
    // Codes with entries are written first, in entry order, and the client's others are then
    // filled with 0. OT is -3.30 + 1.10, rounded to six decimals to give exactly -2.2.
    const payCodeFields = Object.entries(row).filter(([field]) => field.startsWith('pc_'));
    // Later steps go through the values in this order.
    expect(payCodeFields).toEqual([
      ['pc_OT', -2.2],
      ['pc_OLD', 1],
      ['pc_REG', 0],
      ['pc_BON', 0],
      ['pc_MIL', 0],
    ]);
    // OLD has no column, and such a code counts as hours: -2.2 + 1 gives -1.20. `totalDed` is the
    // plain number as text, hence 30.3 without a second decimal.
    expect(row).toMatchObject({ dc_UNI: 0, dc_ADV: 30.3, totalDed: '30.3', hours: '-1.20' });
    // `isJobCode` depends on the allocation column POSITION.
    expect(row).toMatchObject({ isDepartment: true, isJobCode: true, isShift: false });
    expect(row).toMatchObject({ empPerDiemRate: 0 });
  });

  it('reads thousands, and takes what is missing for nothing', () => {
    const rich = employee({
      payRatePerHour: '1,250.0000',
      detailTimeSheetEntry: [
        entry('BON', '2,000.50', { effectivePayRate: '1,000.0000' }),
        { payCode: 'BON', hoursOrAmount: null },
      ],
      detailDeductionsEntry: [{ deductionCode: 'ADV', deductionAmount: '1,010.00' }],
    });
    const poor = employee({ detailTimeSheetEntry: null, detailDeductionsEntry: null });
    const [first, second] = timesheetFrom(samplePeriod, sampleProfile, [], [rich, poor]).employees;
    expect(first).toMatchObject({ pc_BON: 2000.5, dollarAmounts: '2000.50', totalDed: '1010' });
    expect(second).toMatchObject({ pc_REG: 0, hours: '0.00', totalDed: '0' });
    // Entries alone make no pay code column, unlike deductions: BON has an amount here, but an
    // empty profile offers no codes.
    expect(timesheetFrom(samplePeriod, {}, [], [rich]).payCodes).toEqual([]);
  });

  it('charges hours to the days of the employee’s pay group, or of the roster without any', () => {
    const rows = [employee(), employee({ payGroupCode: 'B' })];
    const days = (payGroups: Parameters<typeof timesheetFrom>[2]) =>
      timesheetFrom(samplePeriod, sampleProfile, payGroups, rows).employees.map(
        ({ payPeriods }) => payPeriods,
      );
    expect(days([])).toEqual([
      ['01/04/2027', '01/05/2027'],
      ['01/04/2027', '01/05/2027'],
    ]);
    // Once the batch has pay groups, the roster's own period no longer stands in: group B isn't
    // listed, so its employee gets no days.
    expect(
      days([{ payGroupCode: 'W', periodStartDate: '12/31/2026', periodEndDate: '01/01/2027' }]),
    ).toEqual([['12/31/2026', '01/01/2027'], []]);
  });
});

// US clocks go forward on March 14, 2027. Steps of 24 hours from local midnight would reach March
// 16 at 01:00, past an end at midnight, and lose the last day.
it('lists each day of a period once, also when the clock changes', () => {
  expect(getPayPeriodList('03/13/2027', '03/16/2027')).toEqual([
    '03/13/2027',
    '03/14/2027',
    '03/15/2027',
    '03/16/2027',
  ]);
});

describe('totals', () => {
  const { payCodes } = timesheetFrom(samplePeriod, sampleProfile, [], []);

  it('tell hours, dollars and units apart', () => {
    // REG and OLD make 8.00 + 1.25 = 9.25 hours; BON counts as dollars and MIL as units, so
    // neither may leak into the hours.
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
    // No entry is left for units, and an empty sum still gives a text with two decimals.
    expect(calculateTotals(payCodes, [entry('REG', '8.00')], 'units')).toBe('0.00');
    // Half a hundredth counts up, though its binary fraction is a little less.
    expect(calculateTotals(payCodes, [entry('REG', '1.005')], 'hours')).toBe('1.01');
  });

  it('add deductions without binary remains', () => {
    // Text and number are mixed on purpose, as `deductionAmount` allows both. Plain addition would
    // give 0.30000000000000004, which `toBe` would reject.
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
    // Equivalent hours go by job and pay code together: BON counts 6 for DRIVER, while BAKER finds
    // no match and falls back to the paid value for productive codes or 0 for others.
    const equivalents = [
      { jobCode: 'DRIVER', payCodes: [{ payCode: 'BON', equivalentHours: '6.00' }] },
    ];
    expect(hoursWorked(column, paid, jobCode, equivalents)).toBe(worked);
  });
});
