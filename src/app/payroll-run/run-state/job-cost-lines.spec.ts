/*
 * Exercises how a timesheet row's pay code cells and its job cost lines are kept in step.
 * `sampleRow` builds a row and its rules from saved entries, `openLines` turns the entries into
 * editable lines that end with a blank one, and `changeLine`, `withValue` and
 * `removeJobCostingRow` each return the row after an edit. Lines are addressed by index, so a case
 * depends on the order that earlier steps left. Several cases edit the same row more than once and
 * so rely on edits not changing the row they are given.
 */
import {
  areCellsLocked,
  asSaved,
  changeLine,
  isValidJobCostingData,
  lacksPayCode,
  needsLines,
  openLines,
  paidLines,
  removeJobCostingRow,
  usualRates,
  withValue,
  type JobCostLine,
} from './job-cost-lines';
import { entry, payCode, sampleRow } from './test-sheet';
import type { TimesheetRow } from './timesheet';
import type { TimesheetEntry } from './totals';

/**
 * Keeps pay code and hours alone, so that a comparison ignores jobs and rates. A blank line shows
 * up as `['', 0]`.
 */
function lines(details: JobCostLine[]) {
  return details.map(({ payCode, hoursOrAmount }) => [payCode, hoursOrAmount]);
}

describe('cells', () => {
  // Differs from the 20 that the sample employee usually gets, which makes it a rate set by hand.
  const own = { payRate: '25.0000' };
  const calculated = { effectivePayRateOverrideFlag: true };

  // The two booleans are `showPayRates` and whether the cells are locked. One cell can't stand for
  // two REG entries, nor for a rate of its own, so those lock. The calculated rate locks only
  // where pay rates are shown, and two entries of the former code OLD lock nothing.
  it.each<[string, TimesheetEntry[], boolean, boolean]>([
    ['one entry a pay code', [entry('REG', '8.00'), entry('OT', '1.00')], true, false],
    ['the employee’s rate by name', [entry('REG', '8.00', { payRate: '20.0000' })], true, false],
    ['units at their usual rate', [entry('MIL', '9.00', { payRate: '1.0000' })], true, false],
    ['two entries of one pay code', [entry('REG', '8.00'), entry('REG', '1.00')], true, true],
    ['a base rate set by hand', [entry('REG', '8.00', own)], true, true],
    ['a calculated rate set by hand', [entry('REG', '8.00', calculated)], true, true],
    ['a calculated rate that isn’t shown', [entry('REG', '8.00', calculated)], false, false],
    ['a former pay code twice', [entry('OLD', '8.00'), entry('OLD', '1.00')], true, false],
  ])(
    'are open while a value can stand for the entries: %s',
    (_name, entries, showPayRates, isLocked) => {
      const { row, rules } = sampleRow(entries, { showPayRates });
      expect(areCellsLocked(row, rules.payCodes)).toBe(isLocked);
    },
  );

  // The stored 24.0385 is 24.038462 rounded to four decimals, so it still counts as the employee's
  // own rate. 24.038662 would round to 24.0387, a different rate, and needs lines.
  it('are open for a salary by the hour, which is stored with fewer decimals', () => {
    const { row, rules } = sampleRow([entry('REG', '40.00', { payRate: '24.0385' })]);
    expect(needsLines({ ...row, rate: '24.038462' }, rules.payCodes)).toBe(false);
    expect(needsLines({ ...row, rate: '24.038662' }, rules.payCodes)).toBe(true);
  });

  it('stay locked until the rate is gone that was read with them, and open when one is set since', () => {
    const { row, rules } = sampleRow([entry('REG', '8.00', own)]);
    const change = (row: TimesheetRow, index: number, change: Partial<JobCostLine>) =>
      changeLine(row, index, change, rules);
    const isLocked = (row: TimesheetRow) => areCellsLocked(row, rules.payCodes);
    // Index 1 is the blank line after REG. Adding overtime there doesn't touch the 25 that was
    // read for REG, so the lock holds until that line is back at 20.
    const withOvertime = change(openLines(row), 1, { payCode: 'OT' });
    expect(isLocked(withOvertime)).toBe(true);
    const atUsualRate = change(withOvertime, 0, { payRate: 20 });
    expect(isLocked(atUsualRate)).toBe(false);

    const { row: open } = sampleRow([entry('REG', '8.00')]);
    // The same rate of 25 locks nothing here, because it was set after the row was read. A second
    // REG line does lock, even before it has hours.
    const atOwnRate = change(openLines(open), 0, { payRate: 25 });
    expect(isLocked(atOwnRate)).toBe(false);
    expect(isLocked(change(atOwnRate, 1, { payCode: 'REG' }))).toBe(true);
  });
});

describe('lines', () => {
  it('come from each saved entry; a value typed in their cell goes into the first one', () => {
    const { row, rules } = sampleRow([
      entry('REG', '8.00'),
      entry('REG', '2.00'),
      entry('OT', '0.00'),
    ]);
    const opened = openLines(row);
    expect(lines(opened.jobCostDetails)).toEqual([
      ['REG', 8],
      ['REG', 2],
      ['OT', 0],
      ['', 0],
    ]);
    // Opening twice must give back the very same object, so callers may open a row without
    // checking whether it was opened before.
    expect(openLines(opened)).toBe(opened);

    // Also in the cells of lines that were opened: those of an off-cycle payroll are never locked.
    for (const seen of [row, opened]) {
      // The typed 9 replaces the whole sum of 8 and 2: the first REG line takes all of it and the
      // second drops to 0, so that the lines still add up to the cell.
      const typed = openLines(withValue(seen, rules.payCodes[0], 9, rules));
      expect(typed.pc_REG).toBe(9);
      expect(lines(typed.jobCostDetails)).toEqual([
        ['REG', 9],
        ['REG', 0],
        ['OT', 0],
        ['', 0],
      ]);
    }
  });

  // After the hours come the REG cell, whether the cells are locked, and the row's total. Hours of
  // 5 and -8 give -3: negative lines are added like others. An empty box counts as 0 in the cell
  // but makes the row invalid, while a typed 0 is valid.
  it.each<[string, (number | null)[], number, boolean, string]>([
    ['add up', [5, 3], 8, true, '8.00'],
    ['may take hours back', [5, -8], -3, true, '-3.00'],
    ['of no hours count', [0], 0, false, '0.00'],
    ['count for nothing while their box is empty', [null], 0, false, '0.00'],
  ])('fill the cell of their pay code: they %s', (_name, hours, cell, isLocked, total) => {
    const { row, rules } = sampleRow([entry('OT', '40.00')]);
    let changed = openLines(row);
    // Without its overtime line the row starts from a blank one at index 0. Each line that gets a
    // pay code is followed by a new blank one, which is where the next index lands.
    changed = removeJobCostingRow(changed, 0, rules);
    hours.forEach((hoursOrAmount, index) => {
      changed = changeLine(changed, index, { payCode: 'REG' }, rules);
      changed = changeLine(changed, index, { hoursOrAmount }, rules);
    });
    expect(changed).toMatchObject({ pc_REG: cell, pc_OT: 0, hours: total });
    expect(areCellsLocked(changed, rules.payCodes)).toBe(isLocked);
    expect(changed.jobCostDetails.at(-1)?.payCode).toBe('');
    expect(isValidJobCostingData(changed)).toBe(!hours.includes(null));
  });

  it('take a value that is typed in a cell', () => {
    const { row, rules } = sampleRow([entry('REG', '8.00')]);
    const opened = openLines(row);
    const [regular, overtime] = rules.payCodes;
    // Overtime has no line yet, so typing in its cell creates one, here ahead of REG. The total
    // follows both cells: 6 and 1 make "7.00".
    const changed = withValue(withValue(opened, regular, 6, rules), overtime, 1, rules);
    expect(lines(changed.jobCostDetails)).toEqual([
      ['OT', 1],
      ['REG', 6],
      ['', 0],
    ]);
    expect(changed).toMatchObject({ pc_REG: 6, pc_OT: 1, hours: '7.00' });
  });

  it('keep their job and rate while their cell is emptied and typed over', () => {
    const { row, rules } = sampleRow([entry('REG', '8.00')]);
    const [regular] = rules.payCodes;
    const terms = { positionCode: 'PILOT', payRate: 25 };
    let changed = changeLine(openLines(row), 0, terms, rules);
    // Emptying the cell sets the line's hours to 0 but keeps the line, so the 6 typed next still
    // finds job PILOT and rate 25. Dropping the line at 0 would lose both.
    for (const hours of [0, 6]) changed = withValue(changed, regular, hours, rules);
    expect(paidLines(changed)).toMatchObject([{ ...terms, hoursOrAmount: 6, hoursWorked: 6 }]);
    const emptied = withValue(removeJobCostingRow(changed, 1, rules), regular, 0, rules);
    expect(paidLines(emptied)).toEqual([]);
    // A save takes them away, and one to type in is left.
    expect(lines(openLines(asSaved(emptied)).jobCostDetails)).toEqual([['', 0]]);
  });

  it('get nothing back once another one was added, also not the hours of before', () => {
    const { row, rules } = sampleRow([entry('REG', '40.00')]);
    const [regular] = rules.payCodes;
    // The cell is emptied first, which leaves the saved line at 0 hours. The new REG line for
    // PILOT at index 1 then gets 8.
    const added = [{ payCode: 'REG', positionCode: 'PILOT' }, { hoursOrAmount: 8 }].reduce(
      (row, change) => changeLine(row, 1, change, rules),
      openLines(withValue(row, regular, 0, rules)),
    );
    // All 40 go to the PILOT line. The emptied line stays out, although 40 is exactly what it held
    // when it was read.
    const typedOver = withValue(added, regular, 40, rules);
    expect(typedOver.pc_REG).toBe(40);
    expect(paidLines(typedOver)).toMatchObject([{ positionCode: 'PILOT', hoursOrAmount: 40 }]);
    const emptied = withValue(added, regular, 0, rules);
    expect(withValue(emptied, regular, 40, rules)).toEqual(typedOver);
    // Typed into its line, or without the other one, it counts again.
    for (const row of [
      changeLine(emptied, 0, { hoursOrAmount: 4 }, rules),
      removeJobCostingRow(emptied, 1, rules),
    ]) {
      // Either way the DRIVER line is the one to fill again: it had hours typed into it after the
      // other was emptied, or it is the only REG line left.
      const typedBack = withValue(withValue(row, regular, 0, rules), regular, 40, rules);
      expect(paidLines(typedBack)).toMatchObject([{ positionCode: 'DRIVER', hoursOrAmount: 40 }]);
    }
  });

  // An empty rate blocks saving unless the calculated rate is set by hand, which then stands in
  // for it. With that flag on, the calculated rate itself must be filled.
  it.each<[string, boolean, Partial<JobCostLine>]>([
    ['no hours worked', false, { hoursWorked: null }],
    ['no rate', false, { payRate: null }],
    ['no calculated rate', false, { effectivePayRate: null, effectivePayRateOverrideFlag: true }],
    ['a calculated rate alone', true, { payRate: null, effectivePayRateOverrideFlag: true }],
  ])('with %s can be saved: %s', (_name, isValid, change) => {
    const { row, rules } = sampleRow([entry('REG', '8.00')]);
    const changed = changeLine(openLines(row), 0, change, rules);
    expect(isValidJobCostingData(changed)).toBe(isValid);
  });

  it('with hours need a pay code, and count only with it', () => {
    const { row, rules } = sampleRow([]);
    const opened = openLines(row);
    expect(lacksPayCode(opened)).toBe(false);
    // Negative hours need a pay code just as positive ones do. Until one is chosen, the hours stay
    // out of the row's total.
    for (const hoursOrAmount of [4, -5]) {
      const typed = changeLine(opened, 0, { hoursOrAmount }, rules);
      expect([lacksPayCode(typed), typed.hours]).toEqual([true, '0.00']);
    }
  });

  it('that came without a pay code need one only where somebody changes them', () => {
    const { row, rules } = sampleRow([entry('', '8.00'), entry('REG', '40.00')]);
    // Typing in the REG cell leaves the line without a pay code alone: its 8 hours are still paid
    // and nobody is asked for a code. Only an edit of that line itself makes the code required.
    const typed = withValue(openLines(row), rules.payCodes[0], 32, rules);
    expect(lacksPayCode(typed)).toBe(false);
    expect(lines(paidLines(typed))).toEqual([
      ['', 8],
      ['REG', 32],
    ]);
    expect(lacksPayCode(changeLine(typed, 0, { hoursOrAmount: 4 }, rules))).toBe(true);
  });

  // Given are the typed field and what must remain once the pay code is chosen. Overtime pays one
  // and a half times the rate, so 30 becomes 45. An emptied rate falls back to the usual 20, and
  // MIL puts its own 0.7 in place of the typed 30.
  it.each<[string, string, Partial<JobCostLine>, Partial<JobCostLine>]>([
    ['a rate', 'OT', { payRate: 30 }, { payRate: 30, effectivePayRate: 45 }],
    ['hours worked', 'OT', { hoursWorked: 3 }, { hoursWorked: 3 }],
    ['no rate', 'OT', { payRate: null }, { payRate: 20 }],
    ['a rate by the hour', 'MIL', { payRate: 30 }, { payRate: 0.7, effectivePayRate: 0.7 }],
  ])('keep %s that was typed before %s is chosen, also in place of another', (...given) => {
    const [, payCode, typed, expected] = given;
    const { row, rules } = sampleRow([]);
    const types = (changes: Partial<JobCostLine>[]) =>
      changes.reduce((row, change) => changeLine(row, 0, change, rules), openLines(row));
    const hours = { hoursOrAmount: 5 };
    // The first order types into a line that has no pay code yet, the second corrects a line from
    // REG to another code. Both must end the same.
    for (const changes of [
      [hours, typed, { payCode }],
      [{ payCode: 'REG' }, hours, typed, { payCode }],
    ]) {
      expect(types(changes).jobCostDetails[0]).toMatchObject({ ...hours, ...expected });
    }
    // Other hours are worked anew.
    const changed = types([{ payCode: 'REG' }, typed, { hoursOrAmount: 6 }]);
    expect(changed.jobCostDetails[0].hoursWorked).toBe(6);
  });

  it('take the rate of a pay code that has its own, and no hours worked, when they are corrected to it', () => {
    const clientAvailablePayCodes = [payCode('REG'), payCode('CALL', 'H', 'U', '5.0000')];
    const { row, rules } = sampleRow([entry('REG', '8.00')], { clientAvailablePayCodes });
    // Both typed values give way: CALL brings its own rate of 5 in place of 33.5, and 0 hours
    // worked in place of 7. The 8 hours themselves stay.
    const corrected = [{ payRate: 33.5 }, { hoursWorked: 7 }, { payCode: 'CALL' }].reduce(
      (row, change) => changeLine(row, 0, change, rules),
      openLines(row),
    );
    expect(corrected.jobCostDetails[0]).toMatchObject({
      hoursOrAmount: 8,
      hoursWorked: 0,
      payRate: 5,
      effectivePayRate: 5,
    });
  });

  it('count as worked what the job says', () => {
    const equivalentHoursWorked = [
      { jobCode: 'PILOT', payCodes: [{ payCode: 'REG', equivalentHours: '3.00' }] },
    ];
    const { row, rules } = sampleRow([entry('REG', '8.00')], { equivalentHoursWorked });
    const opened = openLines(row);
    const worked = (change: Partial<JobCostLine>) =>
      changeLine(opened, 0, change, rules).jobCostDetails[0].hoursWorked;
    // For PILOT the 8 hours count as the 3 that the job sets. New hours of 6 count as 6, while
    // another shift leaves the 7.5 that goes with the entry's own 8 hours.
    expect(worked({ positionCode: 'PILOT' })).toBe(3);
    expect(worked({ hoursOrAmount: 6 })).toBe(6);
    expect(worked({ payShiftCode: 'S3' })).toBe(7.5);
    // Over 8 hours somebody types "80,5", which can't be read: the field goes back to 8.
    const typed = [80, 8].reduce(
      (row, hoursOrAmount) => changeLine(row, 0, { hoursOrAmount }, rules),
      opened,
    );
    expect(typed.jobCostDetails[0].hoursWorked).toBe(7.5);
  });
});

// The last pair is the rate and what is really paid for a unit. Overtime turns 20 into 30, and
// "1,200.0000" is read with its comma and gives 1800. The per-diem rate of 45 replaces only the
// second value; the first stays at 0.7.
it.each([
  // Pay code, its method, reason and rate, per-diem rate, what a unit pays
  ['REG', 'H', 'R', '', '', [20, 20]],
  ['OT', 'H', 'R', '', '', [20, 30]],
  ['OT', 'H', 'R', '1,200.0000', '', [1200, 1800]],
  ['BON', 'F', 'U', '', '', [1, 1]],
  ['MIL', 'P', 'U', '0.7000', '', [0.7, 0.7]],
  ['SAL', 'S', 'U', '', '', [20, 1]],
  ['DIEM', 'P', 'U', '0.7000', '45.00', [0.7, 45]],
])('an hour or a unit of %s (%s, %s, rate "%s", per diem "%s") pays %j', (...given) => {
  const [code, method, reason, availPayRate, empPerDiemRate, [payRate, effectivePayRate]] = given;
  const { row, rules } = sampleRow([], {
    clientAvailablePayCodes: [payCode(code, method, reason, availPayRate)],
  });
  expect(usualRates(rules.payCodes[0], { ...row, empPerDiemRate })).toEqual({
    payRate,
    effectivePayRate,
  });
});

it('hours, amounts and units are added up apart', () => {
  // The REG and OT hours make 5, while the amount of BON and the units of MIL each go to a total
  // of their own and never into the hours.
  const values = { REG: '4.00', OT: '1.00', BON: '250.00', MIL: '9.00' };
  const { row } = sampleRow(Object.entries(values).map(([code, value]) => entry(code, value)));
  expect(row).toMatchObject({ hours: '5.00', dollarAmounts: '250.00', units: '9.00' });
});
