/*
 * Checks how `merge` lays a user's edits over a row that somebody else has saved since, and which
 * cells `changedCells` reports. Rows are built from back office records with `rowOf`, edited by
 * small curried functions, and merged. The outcome is mostly judged by what `saveEntry` would
 * send, so a case covers the way from typing to request. The later tests compare two versions of a
 * row directly, without a merge.
 */
import { changeLine, openLines, withValue, type SheetRules } from '../run-state/job-cost-lines';
import {
  employee,
  entry,
  payCode,
  samplePeriod,
  sampleProfile,
  sampleRow,
} from '../run-state/test-sheet';
import { timesheetFrom, withDeduction, type TimesheetRow } from '../run-state/timesheet';
import { noEntry, type TimesheetEntry } from '../run-state/totals';
import { saveEntry } from './save-entries';
import { changedCells, merge, type Cell } from './versions';

/**
 * An edit is a function of the row, so edits nest: `uniform(5)(type('OT', 3)(read))` types the
 * hours first, then the deduction.
 */
type Change = (row: TimesheetRow) => TimesheetRow;

const before = [entry('REG', '40.00'), entry('OT', '2.00')];
const { payCodes } = timesheetFrom(samplePeriod, sampleProfile, [], []);
const rules: SheetRules = { payCodes, equivalentHoursWorked: [] };

/**
 * An empty `uniform` leaves the deduction out altogether, so `rowOf([], '', '22.0000')` is a row
 * without hours or deductions at another rate.
 */
function rowOf(detailTimeSheetEntry: TimesheetEntry[], uniform = '', payRatePerHour = '20.0000') {
  const detailDeductionsEntry = uniform ? [{ deductionCode: 'UNI', deductionAmount: uniform }] : [];
  const record = employee({ detailTimeSheetEntry, detailDeductionsEntry, payRatePerHour });
  return timesheetFrom(samplePeriod, sampleProfile, [], [record]).employees[0];
}

/**
 * The code must be among those of the sample profile: the `!` hides a failed search from the
 * compiler.
 */
const type =
  (code: string, value: number): Change =>
  (row) =>
    withValue(
      row,
      payCodes.find((payCode) => payCode.code === code)!,
      value,
      rules,
    );
/**
 * Opens the lines first, so `index` counts opened lines: for `before`, 0 is REG, 1 is OT and 2 is
 * a line still without a pay code.
 */
const lineTo =
  (index: number, change: Parameters<typeof changeLine>[2]): Change =>
  (row) =>
    changeLine(openLines(row), index, change, rules);
const uniform =
  (amount: number): Change =>
  (row) =>
    withDeduction(row, { columnMapping: 'dc_UNI' }, amount);

describe('what the user typed on top of what somebody else saved meanwhile', () => {
  // Replaces all of `before`, so OT is gone from the stored row. Where the user didn't touch OT,
  // it has to stay gone.
  const moved = entry('REG', '40.00', { positionCode: 'PILOT' });
  // Still 40 hours in total, but on two lines with different dates, which is enough for `pc_REG`
  // to differ.
  const split = [entry('REG', '30.00'), entry('REG', '10.00', { chargeDate: '01/04/2027' })];

  // What the user changes, what the other one does; what is sent then, and what is asked about
  it.each<[string, Change, TimesheetRow, string[], Cell[]]>([
    ['hours, nothing', type('REG', 38), rowOf(before), ['REG 38 DRIVER', 'OT 2 DRIVER'], []],
    [
      'hours, others and a deduction',
      type('REG', 38),
      rowOf([before[0], entry('OT', '5.00'), entry('BON', '99.00')], '7.50'),
      ['REG 38 DRIVER', 'OT 5 DRIVER', 'BON 99 DRIVER', 'UNI 7.5'],
      [],
    ],
    ['a deduction, hours', uniform(5), rowOf([moved]), ['REG 40 PILOT', 'UNI 5'], []],
    [
      'hours, the same',
      type('REG', 38),
      rowOf([entry('REG', '38.00', { hoursWorked: '38.00' }), before[1]]),
      ['REG 38 DRIVER', 'OT 2 DRIVER'],
      [],
    ],
    [
      'hours, the same hours otherwise',
      type('REG', 38),
      rowOf([entry('REG', '32.00'), before[1]]),
      ['REG 38 DRIVER', 'OT 2 DRIVER'],
      ['pc_REG'],
    ],
    ['hours, their job', type('REG', 38), rowOf([moved]), ['REG 38 PILOT'], ['pc_REG']],
    [
      'a deduction, the same otherwise',
      uniform(5),
      rowOf([moved], '7.50'),
      ['REG 40 PILOT', 'UNI 5'],
      ['dc_UNI'],
    ],
    [
      'the job of hours, other hours that were split',
      lineTo(1, { positionCode: 'BAKER' }),
      rowOf([...split, before[1]]),
      ['REG 30 DRIVER', 'REG 10 DRIVER', 'OT 2 BAKER'],
      [],
    ],
    [
      'other hours, hours that were split',
      type('MIL', 9),
      rowOf(split),
      ['REG 30 DRIVER', 'REG 10 DRIVER', 'MIL 9 BAKER'],
      [],
    ],
  ])('%s', (_name, change, stored, expected, clashes) => {
    // The edit starts from what the user read, never from `stored`. With REG 40 read, 38 typed and
    // 32 stored, both sides have changed `pc_REG` to different values, so it clashes, yet the
    // merged row still carries the user's 38. Had 38 been stored as well, the cell would be no
    // clash.
    const read = rowOf(before);
    const typed = change(read);
    const merged = merge({ read, typed, stored }, rules);
    expect(merged.clashes).toEqual(clashes);
    const { detailTimeSheetEntry, detailDeductionsEntry } = saveEntry(merged.row, true, rules);
    const sent = [
      ...(detailTimeSheetEntry as TimesheetEntry[]).map(
        ({ payCode, hoursOrAmount, positionCode }) =>
          [payCode, hoursOrAmount, positionCode].join(' '),
      ),
      ...detailDeductionsEntry.map((entry) => Object.values(entry).join(' ')),
    ];
    // Sorted on both sides, since the order of the lines is not what these cases are about.
    expect(sent.sort()).toEqual(expected.sort());
  });

  it('leaves the hours of pay codes that the client has retired or added meanwhile', () => {
    // Only the stored row is built with this shorter list; `rules` keeps the codes of the sample
    // profile. The user changed REG alone, so OT and NEW must come through from the stored row.
    const clientAvailablePayCodes = [payCode('REG'), payCode('NEW')];
    const record = employee({ detailTimeSheetEntry: [...before, entry('NEW', '3.00')] });
    const profile = { ...sampleProfile, clientAvailablePayCodes };
    const [stored] = timesheetFrom(samplePeriod, profile, [], [record]).employees;
    const read = rowOf(before);
    const { row } = merge({ read, typed: type('REG', 38)(read), stored }, rules);
    expect(saveEntry(row, true, rules).detailTimeSheetEntry).toMatchObject([
      { payCode: 'REG', hoursOrAmount: 38 },
      { payCode: 'OT', hoursOrAmount: 2 },
      { payCode: 'NEW', hoursOrAmount: 3 },
    ]);
  });

  // To two decimals, 7.4961 is 7.50 and 2.0049 is 2.00, just as stored, so nobody else counts as
  // having changed these cells. The later 5 and 3 are then plain edits, though they differ from
  // what is stored.
  it('is no clash with what the user has saved before, which comes back rounded', () => {
    const read = uniform(7.4961)(type('OT', 2.0049)(rowOf(before)));
    const stored = rowOf([before[0], entry('OT', '2.00', { hoursWorked: '2.00' })], '7.50');
    const typed = uniform(5)(type('OT', 3)(read));
    expect(merge({ read, typed, stored }, rules).clashes).toEqual([]);
  });

  // The two cases take different ways through `withCells`. A typed cell is set on the stored row
  // and gets its 22. An opened line is carried over from the user's version, where `atRateOf`
  // drops the usual rate because 20 has become 22, and it is sent with an empty rate.
  it.each([
    ['a cell', type('OT', 2), 22],
    ['a line', (row: TimesheetRow) => type('OT', 2)(openLines(row)), ''],
  ])('is paid at the rate by then: %s', (_name, change, payRate) => {
    const read = rowOf([]);
    const stored = rowOf([], '', '22.0000');
    const { row } = merge({ read, typed: change(read), stored }, rules);
    expect(saveEntry(row, true, rules).detailTimeSheetEntry).toMatchObject([{ payRate }]);
  });
});

it.each<[string, Change, Cell[]]>([
  ['opening the lines', (row) => openLines(row), []],
  ['typing what was there', (row) => type('REG', 40)(type('REG', 4)(row)), []],
  ['choosing a job before the pay code', lineTo(2, { positionCode: 'PILOT' }), []],
  ['a job', lineTo(0, { positionCode: 'PILOT' }), ['pc_REG']],
  ['a rate', lineTo(0, { payRate: 21 }), ['pc_REG']],
  ['an empty box', lineTo(0, { hoursOrAmount: null }), ['pc_REG']],
  ['an empty box of the usual rate', lineTo(0, { payRate: null }), ['pc_REG']],
  ['hours without a pay code', lineTo(2, { hoursOrAmount: 4 }), ['pc_']],
  ['no more hours, and a deduction', (row) => uniform(5)(type('OT', 0)(row)), ['dc_UNI', 'pc_OT']],
])('%s: changes %s', (_name, change, cells) => {
  const row = rowOf(before);
  // Only the result is sorted, so the expected cells must be listed in alphabetical order.
  expect(changedCells(row, change(row), rules).sort()).toEqual(cells);
});

it.each([
  [true, ['pc_REG']],
  [false, []],
])('another rate counts only for who sees it: %s', (showPayRates, cells) => {
  // Two rows alike but for the rate of their line: 25 against none.
  const [row, other] = ['25.0000', ''].map(
    (payRate) => sampleRow([entry('REG', '40.00', { payRate })], { showPayRates }).row,
  );
  expect(changedCells(row, other, rules)).toEqual(cells);
});

/** They come with the rate and the pay code, not from the user. */
const untyped = ['disableBasePayRate', 'suppressAllocationFlag'];
/** Names of codes go nowhere. */
const fields = Object.keys(noEntry).filter((field) => !field.endsWith('Description'));

// The names come from `noEntry`, so a field added there is tested at once: it must be sent, and
// must count as a change unless `untyped` lists it.
it.each(fields)('another %s of a line is saved, and counts where users change it', (field) => {
  // The override flag has to be set here, because `termsOf` compares `effectivePayRate` only on
  // lines that have it.
  const stored = entry('REG', '40.00', { payRate: '25.0000', effectivePayRateOverrideFlag: true });
  const value = stored[field as keyof TimesheetEntry];
  const other = typeof value === 'boolean' ? !value : '9';
  const [row, changed] = [stored, { ...stored, [field]: other }].map((entry) => rowOf([entry]));
  const [sent] = saveEntry(changed, true, rules).detailTimeSheetEntry;
  expect(String((sent as Record<string, unknown>)[field])).toBe(String(other));
  expect(changedCells(row, changed, rules).length > 0).toBe(!untyped.includes(field));
});
