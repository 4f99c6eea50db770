/*
 * Rows are built from stored entries, changed in one way, and run through the converters of
 * save-entries; what comes out is compared with what was stored or with a written-out list.
 * Nothing is sent. The helpers at the top supply changes and awkward stored entries, such as hours
 * left empty, a rate of 0 or a rate below 0. The first group covers saves, deductions and manual
 * checks, the second how Auto Fill takes hours from another pay code. A change returns a new row,
 * so its result has to be passed on to the converter.
 */
import { changeLine, openLines, withValue, type SheetRules } from '../run-state/job-cost-lines';
import type { SavedTimesheetEntry } from '../run-state/payroll-requests';
import {
  employee,
  entry,
  payCode,
  samplePeriod,
  sampleProfile,
  sampleRow,
} from '../run-state/test-sheet';
import { timesheetFrom, withDeduction, type TimesheetRow } from '../run-state/timesheet';
import type { TimesheetEntry } from '../run-state/totals';
import {
  convertJobCostDataStructure,
  convertJobCostDataStructureAutoPay,
  manualCheckPayEntry,
  saveEntry,
  type AutoFill,
} from './save-entries';

const column = ({ payCodes }: SheetRules, code: string) =>
  payCodes.find((payCode) => payCode.code === code)!;

/**
 * Curried, so that it can be handed to save as a change or be called at once with a row and rules.
 */
const type = (code: string, value: number) => (row: TimesheetRow, rules: SheetRules) =>
  withValue(row, column(rules, code), value, rules);

const splitOver = [
  entry('REG', '30.00'),
  entry('REG', '10.00', { positionCode: 'BAKER', chargeDate: '01/04/2027' }),
];
/**
 * The base rate of 25 alone would lose the 40 set over it, so this entry has to go out with all of
 * its rates.
 */
const handSet = entry('OT', '2.00', {
  payRate: '25.0000',
  effectivePayRate: '40.0000',
  effectivePayRateOverrideFlag: true,
});

/**
 * A rate of 0 is a value here and must not be sent as an empty text, which stands for a rate that
 * isn't known.
 */
const unpaid = entry('OT', '2.00', {
  effectivePayRate: '0.0000',
  effectivePayRateOverrideFlag: true,
});
const takenBack = entry('OT', '40.00', { payRate: '-5.0000', effectivePayRate: '-5.0000' });
/** Hours that were worked, and not paid */
const worked = entry('OT', '0.00', { hoursWorked: '8.00' });
/**
 * Empty hours differ from 0 hours. The shift differs from the employee's own, S1, so filling in
 * the usual place would show.
 */
const untold = entry('REG', '', { payShiftCode: 'S3' });

/**
 * In the order in which ratedEntry adds them, because the key lists are compared with toEqual.
 */
const allRates = [
  'effectivePayRate',
  'disableBasePayRate',
  'effectivePayRateOverrideFlag',
  'payRate',
];

describe('what a save sends after one change', () => {
  // Without a pay code to subtract from, the stored entries pass through and the 9 hours are
  // appended. The row itself isn't changed.
  const fill = (row: TimesheetRow, rules: SheetRules) =>
    convertJobCostDataStructureAutoPay(
      row,
      { payCode: column(rules, 'MIL'), payPeriod: '01/04/2027', value: 9 },
      rules,
    );
  const save =
    (change: (row: TimesheetRow, rules: SheetRules) => TimesheetRow) =>
    (row: TimesheetRow, rules: SheetRules) =>
      convertJobCostDataStructure(change(row, rules), rules);

  it.each<
    [string, TimesheetEntry[], (row: TimesheetRow, rules: SheetRules) => SavedTimesheetEntry[]]
  >([
    ['a cell', [entry('REG', '40.00'), entry('OT', '-3.00')], save(type('MIL', 9))],
    ['a cell beside a hidden pay code', [entry('BON', '250.00')], save(type('MIL', 9))],
    ['a cell beside a former pay code', [entry('OLD', '4.00')], save(type('MIL', 9))],
    [
      'a cell beside those without their hours',
      [entry('REG', '40.00'), untold, worked],
      save(type('MIL', 9)),
    ],
    ['a cell beside rates of 0 and below', [unpaid, takenBack], save(type('MIL', 9))],
    [
      'a cell beside hours whose rate was not told',
      [entry('OT', '2.00', { hoursWorked: '', effectivePayRate: '' })],
      save(type('MIL', 9)),
    ],
    [
      'a line of a row that was split',
      splitOver,
      save((row, rules) => {
        const opened = openLines(row);
        // The last line has to be one beyond the two stored ones. Were it one of them, only one
        // other entry would be left and the length check would fail.
        const last = opened.jobCostDetails.length - 1;
        return changeLine(
          changeLine(opened, last, { payCode: 'MIL' }, rules),
          last,
          { hoursOrAmount: 9 },
          rules,
        );
      }),
    ],
    [
      'a cell of a row whose lines were opened',
      [entry('REG', '40.00'), untold, worked, unpaid, takenBack],
      save((row, rules) => type('MIL', 9)(openLines(row), rules)),
    ],
    ['Auto Fill', [entry('REG', '40.00'), untold, worked, handSet, unpaid, takenBack], fill],
  ])('leaves the other entries as they were: %s', (_name, entries, send) => {
    const { row, rules } = sampleRow(entries);
    const sent = send(row, rules) as Partial<TimesheetEntry>[];
    const added = sent.filter(({ payCode }) => payCode === 'MIL');
    // Matching against an array also checks its length, so a second MIL entry would fail.
    expect(added).toMatchObject([{ hoursOrAmount: 9, chargeDate: '01/04/2027' }]);
    const others = sent.filter(({ payCode }) => payCode !== 'MIL');
    // Checked before the loop, which would pass over a dropped entry without a word.
    expect(others).toHaveLength(entries.length);
    // The stored entry is the one examined, and what was sent is the pattern: each field sent must
    // agree with it, while rates that a plain entry leaves out aren't missed. Pairing by index
    // also requires the stored order to be kept.
    others.forEach((other, index) => expect(stored(entries[index])).toMatchObject(stored(other)));
  });

  /** As the back office reads it: numbers may come as texts. */
  function stored(sent: object) {
    // "40.00" becomes 40, and a date stays text. The empty text is kept out because Number would
    // make it 0, and missing hours would then equal zero hours.
    return Object.fromEntries(
      Object.entries(sent).map(([name, value]) => [
        name,
        typeof value === 'string' && value && !isNaN(Number(value)) ? Number(value) : value,
      ]),
    );
  }

  it.each([
    // Entries, pay rates shown, opened as lines, the rate fields that are sent
    ['a usual rate', [entry('REG', '8.00')], true, false, ['payRate']],
    ['no rates to a user who may not see them', [entry('REG', '8.00')], false, false, []],
    ['a rate set by hand', [handSet], true, true, allRates],
    ['all rates of a line', [entry('REG', '8.00')], true, true, allRates],
    ['no rates of a line either', [handSet], false, true, []],
  ])('tells %s', (_name, entries, showPayRates, isOpened, fields) => {
    const { row, rules } = sampleRow(entries, { showPayRates });
    const [sent] = convertJobCostDataStructure(isOpened ? openLines(row) : row, rules);
    expect(Object.keys(sent).filter((name) => allRates.includes(name))).toEqual(fields);
  });

  it('sends no hours of a row whose deductions alone changed, and says when no hours are left', () => {
    const { row, rules } = sampleRow([entry('REG', '8.00')]);
    // The 8 stored hours are left out because the flag is false; an empty list leaves them as they
    // are.
    expect(saveEntry({ ...row, dc_UNI: 12.5 }, false, rules)).toEqual({
      employeeId: '100',
      detailDeductionsEntry: [{ deductionCode: 'UNI', deductionAmount: 12.5 }],
      detailTimeSheetEntry: [],
    });
    // A 0 in the only paid cell leaves no lines, so the delete marker goes out. An empty list
    // would keep the old 8 hours.
    expect(saveEntry(type('REG', 0)(row, rules), true, rules).detailTimeSheetEntry).toEqual([
      { deleteDetailTimeSheetEntry: true },
    ]);
  });

  it('sends deductions back as they came, but for one that was entered', () => {
    const detailDeductionsEntry = [
      { deductionCode: 'BACK', deductionAmount: '-1,005.00' },
      { deductionCode: 'NONE', deductionAmount: '0.00' },
      { deductionCode: 'UNI', deductionAmount: null },
      { deductionCode: 'ADV' },
      { deductionCode: 'OLD' },
    ];
    const { payCodes, employees } = timesheetFrom(
      samplePeriod,
      sampleProfile,
      [],
      [employee({ detailDeductionsEntry })],
    );
    const rules = { payCodes, equivalentHoursWorked: [] };
    // Object.values gives pairs of code and amount, in the order in which the properties were set.
    const sent = (row: TimesheetRow) =>
      saveEntry(row, true, rules).detailDeductionsEntry.map((entry) => Object.values(entry));
    const row = type('MIL', 9)(employees[0], rules);
    // UNI and ADV come first, then the rest in the order they arrived. Null and missing amounts
    // both become an empty text, while "0.00" stays a real 0.
    const asTheyCame = [
      ['UNI', ''],
      ['ADV', ''],
      ['BACK', -1005],
      ['NONE', 0],
      ['OLD', ''],
    ];
    expect(sent(row)).toEqual(asTheyCame);
    // A dialog hands over all its amounts.
    expect(sent(withDeduction(row, { columnMapping: 'dc_UNI' }, 0))).toEqual(asTheyCame);
    // The with method copies the array, so asTheyCame can still serve the last check.
    const entered = asTheyCame.with(1, ['ADV', 5]);
    expect(sent(withDeduction(row, { columnMapping: 'dc_ADV' }, 5))).toEqual(entered);
    // What isn't named is still taken.
    const takenBack = asTheyCame.with(2, ['BACK', 0]);
    // A 0 over -1005 is a change and is sent as 0, unlike the 0 put above into the empty UNI,
    // which stays empty.
    expect(sent(withDeduction(row, { columnMapping: 'dc_BACK' }, 0))).toEqual(takenBack);
  });

  it('charges what is new to the employee’s own day and place', () => {
    const { row, rules } = sampleRow([]);
    expect(convertJobCostDataStructure(type('OT', 2)(row, rules), rules)).toEqual([
      {
        chargeDate: '01/04/2027',
        positionCode: 'BAKER',
        payDepartmentCode: 'P1',
        payCode: 'OT',
        payCodeDescription: 'Pay code OT',
        payDivisionCode: 'D1',
        payProjectCode: 'J1',
        payLocationCode: 'L1',
        payShiftCode: 'S1',
        hoursOrAmount: 2,
        hoursWorked: 2,
        suppressAllocationFlag: false,
        payRate: 20,
      },
    ]);
  });

  it('names a pay code as the client does, also one of two of the same name', () => {
    const clientAvailablePayCodes = ['BON', 'BN2'].map((code) => ({
      ...payCode(code, 'F', 'U'),
      availPayCodeDescription: 'Bonus',
    }));
    const { row, rules } = sampleRow([], { clientAvailablePayCodes });
    // The description has to be looked up by code; a search by name could end at BON.
    expect(convertJobCostDataStructure(type('BN2', 250)(row, rules), rules)).toMatchObject([
      { payCode: 'BN2', payCodeDescription: 'Bonus', hoursOrAmount: 250 },
    ]);
  });

  it('leaves the rate to the back office where the employee came without one', () => {
    const { row, rules } = sampleRow([]);
    const typed = type('REG', 8)({ ...row, rate: '' }, rules);
    // The closed row goes through the plain entry and the opened one through the rated entry, so
    // both must turn a missing rate into an empty text.
    for (const each of [typed, openLines(typed)]) {
      expect(convertJobCostDataStructure(each, rules)).toMatchObject([{ payRate: '' }]);
      expect(manualCheckPayEntry(each, rules)[0]).toMatchObject({ payCode: 'REG', payRate: '' });
    }
  });

  it('names the empty cells that are shown to the deductions step of a manual check', () => {
    const { row, rules } = sampleRow([entry('BON', '250.00')]);
    const sent = manualCheckPayEntry(row, rules) as Partial<TimesheetEntry>[];
    // The paid line leads, followed by a zero line for each shown cell without hours. BON is of a
    // fixed amount and gets 1.00; REG and OT get the employee's rate.
    expect(
      sent.map(({ payCode, hoursOrAmount, payRate }) => [payCode, hoursOrAmount, payRate]),
    ).toEqual([
      ['BON', 250, '1.00'],
      ['REG', 0, '20.0000'],
      ['OT', 0, '20.0000'],
    ]);
  });

  it('pays a pay code at its own rate in both steps of a manual check', () => {
    const { row, rules } = sampleRow([], {
      clientAvailablePayCodes: [payCode('REG', 'H', 'R', '25.0000')],
    });
    const typed = type('REG', 8)(row, rules);
    // The pay code's 25 must win over the employee's usual 20, which manualCheckPayEntry would
    // otherwise put in.
    for (const send of [convertJobCostDataStructure, manualCheckPayEntry]) {
      expect(send(typed, rules)).toMatchObject([{ payCode: 'REG', payRate: 25 }]);
    }
  });
});

describe('Auto Fill of 4 hours', () => {
  const regular = entry('REG', '10.00');
  // Entries that Auto Fill rewrites move to the first day; those it leaves alone keep the second.
  const [day, before] = ['01/04/2027', '01/05/2027'];
  // Whatever a pilot was paid, it counts for 8 hours.
  const equivalentHoursWorked = [
    { jobCode: 'PILOT', payCodes: [{ payCode: 'REG', equivalentHours: '8.00' }] },
  ];

  // Expected are pay code, hours, hours worked and day. Taking 4 from 10 leaves 6. Taking 4 from
  // the pilot's 3 stops at 0, and hours worked are then 0 too, not the pilot's 8. Two entries of
  // 10 make 20, which can't be divided between them, so a separate entry of -4 is added.
  it.each<[string, TimesheetEntry[], string | undefined, (string | number)[][]]>([
    ['adds to what is stored', [regular], undefined, [['REG', 10, 7.5, before]]],
    ['takes them from another pay code', [regular], 'REG', [['REG', 6, 6, day]]],
    [
      'takes no more than there is',
      [entry('REG', '3.00', { positionCode: 'PILOT' }), untold],
      'REG',
      [
        ['REG', 0, 0, day],
        ['REG', '', 7.5, before],
      ],
    ],
    ['takes nothing from nothing', [entry('REG', '0.00')], 'REG', [['REG', 0, 7.5, before]]],
    [
      'leaves split entries, and takes the hours beside them',
      [regular, regular],
      'REG',
      [
        ['REG', 10, 7.5, before],
        ['REG', 10, 7.5, before],
        ['REG', -4, 0, day],
      ],
    ],
  ])('%s', (_name, entries, subtracted, expected) => {
    const { row, rules } = sampleRow(entries, { equivalentHoursWorked });
    const fill: AutoFill = {
      payCode: column(rules, 'OT'),
      payPeriod: day,
      value: 4,
      subtractPaycode: subtracted ? column(rules, subtracted) : undefined,
    };
    const sent = convertJobCostDataStructureAutoPay(row, fill, rules) as Partial<TimesheetEntry>[];
    // The entry of -4 carries no hours worked, which is read as 0 here. The filled OT entry comes
    // last in each case.
    expect(
      sent.map((sent) => [
        sent.payCode,
        sent.hoursOrAmount,
        sent.hoursWorked ?? 0,
        sent.chargeDate,
      ]),
    ).toEqual([...expected, ['OT', 4, 4, day]]);
  });
});
