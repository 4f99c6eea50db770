/*
 * Plays random edits on a timesheet row and compares what is stored with a simple model, so that
 * typing, changing lines, merging and saving are tested together. Each Edit carries both sides:
 * change works on the row as a user would, and expected works on the stored entries. A round
 * applies both, sometimes saves a colleague's edit in between, then merges, saves and compares.
 * The result is where the next round starts, so mistakes that take several saves show up too. All
 * draws share one seed, so adding or moving one changes the cases after it.
 */
import {
  changeLine,
  openLines,
  removeJobCostingRow,
  withValue,
  type JobCostLine,
} from '../run-state/job-cost-lines';
import type { SavedTimesheetEntry } from '../run-state/payroll-requests';
import { entry, sampleRow } from '../run-state/test-sheet';
import type { TimesheetRow } from '../run-state/timesheet';
import { noEntry, type TimesheetEntry } from '../run-state/totals';
import { convertJobCostDataStructureAutoPay, saveEntry } from './save-entries';
import { changedCells, merge } from './versions';

const { rules } = sampleRow([]);
/**
 * Only for codes that the rules offer. Entries with OLD or an empty code are merely removed, which
 * needs no column.
 */
const columnOf = (code: string) => rules.payCodes.find((payCode) => payCode.code === code)!;

/** The same in every run */
let seed = 1;
/**
 * Gives 0 to count - 1. The first draw turns the seed into 48271, and 48271 % 4 is 3, so isOnce(4)
 * is false and the first sheet shows rates. The products stay far below 2 ** 53 and are therefore
 * exact.
 */
function below(count: number): number {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % count;
}
/**
 * The list must not be empty, as a remainder by 0 is NaN and finds no value.
 */
const oneOf = <Value>(values: readonly Value[]) => values[below(values.length)];
const isOnce = (times: number) => !below(times);

/** What somebody does to the hours of one pay code, and what it makes of the entries that are stored */
interface Edit {
  name: string;
  change: (row: TimesheetRow) => TimesheetRow;
  /**
   * Has to hand on untouched entries as the same objects, because later edits of a round find
   * theirs by identity.
   */
  expected: (entries: TimesheetEntry[]) => TimesheetEntry[];
}

/**
 * Hours worked have no sign: -3 of an hourly code gives 3, and a code of another type gives 0.
 */
const workedFor = (code: string, hours: number) =>
  String(columnOf(code).type === 'Hourly' ? Math.abs(hours) : 0);

/** At the employee's own place and rate */
const usual = (payCode: string, hours: number, payShiftCode = 'S1') => ({
  ...noEntry,
  chargeDate: '01/04/2027',
  positionCode: 'BAKER',
  payCode,
  payShiftCode,
  hoursOrAmount: String(hours),
  hoursWorked: workedFor(payCode, hours),
});

/**
 * Number turns an empty text into 0, so without the first check an entry without hours would pass
 * for one with 0 hours. 40.00 does hold 40.
 */
function holds({ hoursOrAmount }: TimesheetEntry, hours: number): boolean {
  return hoursOrAmount !== '' && Number(hoursOrAmount) === hours;
}

/** Once or several times, of which the last one counts; the lines of the row may have been opened before */
function typeInCell(code: string): Edit {
  // One to three values, with 0 listed twice so that emptying a cell comes up more often.
  const values = Array.from({ length: 1 + below(3) }, () => oneOf([0, 0, 8, -3, 7.25, 40]));
  const value = values.at(-1)!;
  const open = oneOf([openLines, (row: TimesheetRow) => row]);
  return {
    name: `${code} ${values.join(', ')}${open === openLines ? ' in an opened row' : ''}`,
    change: (row) =>
      values.reduce((row, value) => withValue(row, columnOf(code), value, rules), open(row)),
    // A value equal to the total changes nothing. Otherwise 0 removes all entries of the code, and
    // another value leaves exactly one, the first. With 40.00 and -3.00 stored, typing 37 keeps
    // both, while typing 8 leaves the first with 8 and drops the second.
    expected: (entries) => {
      const [first, ...more] = entries.filter(({ payCode }) => payCode === code);
      const total = [first, ...more].reduce((sum, old) => sum + Number(old?.hoursOrAmount), 0);
      if (first && total === value) return entries;
      const others = entries.filter(({ payCode }) => payCode !== code);
      const { hoursOrAmount, hoursWorked } = usual(code, value);
      if (!value) return others;
      if (!first) return [...others, usual(code, value)];
      // If the first entry already holds the value, it also keeps the hours worked that it came
      // with.
      const typed = holds(first, value) ? first : { ...first, hoursOrAmount, hoursWorked };
      return [...others, typed];
    },
  };
}

function addLine(code: string, hours = oneOf([0, 4, -2])): Edit {
  // Taken from the current seed to tell the new line from the others of its pay code; store and
  // onLine find lines by both codes.
  const payShiftCode = `N${seed}`;
  return {
    name: `new line ${code} ${hours}`,
    change: (row) => {
      const opened = openLines(row);
      // The last line of an opened row is the one to fill in. The index is taken before the pay
      // code is set and serves both changes.
      const index = opened.jobCostDetails.length - 1;
      const line = changeLine(opened, index, { payCode: code, payShiftCode }, rules);
      return changeLine(line, index, { hoursOrAmount: hours }, rules);
    },
    // Unlike an emptied cell, a line with 0 hours is stored as an entry.
    expected: (entries) => [...entries, usual(code, hours, payShiftCode)],
  };
}

/** The cell is emptied, and what is typed in it later belongs to the new line. */
function replaceLines(code: string): Edit {
  const empty: Edit = {
    name: `no ${code}`,
    change: (row) => withValue(row, columnOf(code), 0, rules),
    expected: (entries) => entries.filter(({ payCode }) => payCode !== code),
  };
  // 4 is not among the values that typeInCell draws, so what is typed afterwards always differs
  // from the total.
  return inTurn(inTurn(empty, addLine(code, 4)), typeInCell(code));
}

/** A change of the line of an entry */
function onLine(
  { payCode, payShiftCode }: TimesheetEntry,
  change: (row: TimesheetRow, index: number) => TimesheetRow,
): Edit['change'] {
  // Both codes are needed: entries typed in empty cells all have the shift S1, and a pay code may
  // have several lines.
  const isMeant = (line: JobCostLine) =>
    line.payCode === payCode && line.payShiftCode === payShiftCode;
  return (row) => {
    const opened = openLines(row);
    return change(opened, opened.jobCostDetails.findIndex(isMeant));
  };
}

function removeLine(old: TimesheetEntry): Edit {
  return {
    name: `no line ${old.payCode}`,
    change: onLine(old, (row, index) => removeJobCostingRow(row, index, rules)),
    expected: (entries) => entries.filter((entry) => entry !== old),
  };
}

function changeLineOf(old: TimesheetEntry, showsRates: boolean): Edit {
  const { payCode } = old;
  if (isOnce(5)) return removeLine(old);
  const figure = oneOf([0, 25, -5]);
  // Hours that the entry already holds are not offered as a change, since the model below would
  // work out its hours worked anew. Rates are changed only where they are shown.
  const change = oneOf<Partial<JobCostLine>>([
    ...(holds(old, figure) ? [] : [{ hoursOrAmount: figure }]),
    { hoursWorked: figure },
    { positionCode: 'PILOT' },
    ...(showsRates
      ? [
          { payRate: figure },
          { effectivePayRateOverrideFlag: true, effectivePayRate: figure },
          { effectivePayRateOverrideFlag: false },
        ]
      : []),
  ]);
  // The change itself is spread last and wins. New hours of -5 in an hourly code store -5 with 5
  // worked; a move to PILOT turns 40.00 hours with 8.00 worked into 40 worked, and does nothing to
  // the hours if the entry was there already.
  const stored = {
    // These follow from the hours and the job.
    ...('hoursOrAmount' in change && { hoursWorked: workedFor(payCode, figure) }),
    ...('positionCode' in change &&
      old.positionCode !== 'PILOT' && {
        hoursWorked: workedFor(payCode, Number(old.hoursOrAmount)),
      }),
    ...texts(change),
  };
  const edit: Edit = {
    name: `${payCode} ${JSON.stringify(change)}`,
    change: onLine(old, (row, index) => changeLine(row, index, change, rules)),
    expected: (entries) => entries.map((entry) => (entry === old ? { ...old, ...stored } : entry)),
  };
  // Typed back in the cell, too, hours bring back the hours worked that the entry came with.
  return 'hoursOrAmount' in change || isOnce(2) ? edit : inTurn(edit, typeInCell(payCode));
}

function inTurn(first: Edit, second: Edit): Edit {
  return {
    name: `${first.name}, then ${second.name}`,
    change: (row) => second.change(first.change(row)),
    expected: (entries) => second.expected(first.expected(entries)),
  };
}

/**
 * Entries hold their figures as text, so 25 becomes the text 25, while flags pass unchanged.
 */
function texts(members: object): Partial<TimesheetEntry> {
  return Object.fromEntries(
    Object.entries(members).map(([name, value]) => [
      name,
      typeof value === 'number' ? String(value) : value,
    ]),
  );
}

/** As the back office does it: what is sent replaces what was there. */
function store(
  sent: SavedTimesheetEntry[],
  before: TimesheetEntry[],
  showsRates: boolean,
): TimesheetEntry[] {
  // Sending nothing changes nothing, whereas sending only deletions leaves no entries at all.
  if (!sent.length) return before;
  const lines = sent.filter(
    (line) => !('deleteDetailTimeSheetEntry' in line),
  ) as Partial<TimesheetEntry>[];
  return lines.map((line) => {
    const same = before.find(
      (old) => old.payCode === line.payCode && old.payShiftCode === line.payShiftCode,
    );
    // Who may not see rates changes none.
    const rates = showsRates || !same ? noEntry : same;
    const { payRate, effectivePayRate, effectivePayRateOverrideFlag, disableBasePayRate } = rates;
    // What was sent is spread last, so it overrides the rates taken from the former entry or from
    // noEntry.
    return {
      ...noEntry,
      payRate,
      effectivePayRate,
      effectivePayRateOverrideFlag,
      disableBasePayRate,
      ...texts(line),
    };
  });
}

/** What counts of the entries; the rest the back office works out. */
function contents(entries: TimesheetEntry[]): string[] {
  // Keeps a missing figure apart from 0, and makes 40.00 and 40 the same.
  const number = (text: string) => (text === '' ? 'untold' : Number(text));
  // What is usual may be told or left out.
  const base = (text: string) => (['20', '1', '0.7', ''].includes(text) ? '' : Number(text));
  // An effective rate counts only when set by hand. Sorting makes the order irrelevant, as the
  // model puts retyped entries at the end.
  return entries
    .map((entry) =>
      [
        `${entry.payCode} ${number(entry.hoursOrAmount)}, worked ${number(entry.hoursWorked)}`,
        `on ${entry.chargeDate} as ${entry.positionCode} in ${entry.payShiftCode}`,
        `rate ${base(entry.payRate)} ${entry.disableBasePayRate}`,
        entry.effectivePayRateOverrideFlag ? `by hand ${number(entry.effectivePayRate)}` : '',
        entry.suppressAllocationFlag,
      ].join(', '),
    )
    .sort();
}

/**
 * Up to five entries, with the shifts S2 to S6, so none of them is mistaken for the S1 of a newly
 * typed one.
 */
function randomEntries(): TimesheetEntry[] {
  return Array.from({ length: below(6) }, (_, index) =>
    entry(oneOf(['REG', 'OT', 'BON', 'MIL', 'OLD', '']), oneOf(['40.00', '-3.00', '0.00', '']), {
      payShiftCode: `S${index + 2}`,
      hoursWorked: oneOf(['8.00', '0.00', '-3.00', '']),
      payRate: oneOf(['', '', '25.0000', '0.0000', '-5.0000']),
      effectivePayRate: oneOf(['30.0000', '0.0000', '-12.5000', '']),
      effectivePayRateOverrideFlag: isOnce(3),
      disableBasePayRate: isOnce(5),
    }),
  );
}

it('stores hours and rates as they were typed, and leaves all others as they were', () => {
  for (let sheet = 1; sheet <= 40; sheet++) {
    const showPayRates = !isOnce(4);
    let entries = randomEntries();
    // Builds a new row from the entries as they are at the moment of the call, as if the sheet
    // were opened again.
    const read = () => sampleRow(entries, { showPayRates }).row;
    const save = (row: TimesheetRow) => {
      // Compared with what is stored by now, so after a colleague's save the second one is
      // measured against the colleague's entries.
      const hasNewHours = changedCells(read(), row, rules).length > 0;
      entries = store(
        saveEntry(row, hasNewHours, rules).detailTimeSheetEntry,
        entries,
        showPayRates,
      );
    };

    for (let round = 1; round <= 8; round++) {
      // Each pay code is changed by one person at most: else somebody would be asked whose hours hold.
      const edits = ['REG', 'OT', 'BON', 'MIL']
        .filter(() => isOnce(2))
        .map((code) => {
          const own = entries.filter(({ payCode }) => payCode === code);
          if (own.length && isOnce(3)) return changeLineOf(oneOf(own), showPayRates);
          // Entries that hold only 0 or nothing are passed over: typing 0 would not change their
          // total and they would stay, while replaceLines expects them gone.
          if (own.some(({ hoursOrAmount }) => Number(hoursOrAmount)) && isOnce(3)) {
            return replaceLines(code);
          }
          return isOnce(2) ? typeInCell(code) : addLine(code);
        });
      // The client no longer offers it, or it has come without one.
      for (const code of ['OLD', '']) {
        const former = entries.find(({ payCode }) => payCode === code);
        if (former && isOnce(4)) edits.push(removeLine(former));
      }
      // Worked out before an edit is handed to the colleague, so it covers the edits of both.
      const expected = edits.reduce((entries, edit) => edit.expected(entries), entries);
      const names = edits.map(({ name }) => name).join('; ');
      const about = `sheet ${sheet}, round ${round}: ${names}\n${contents(entries).join('\n')}`;

      const before = read();
      const colleague = isOnce(3) ? edits.pop() : undefined;
      const typed = edits.reduce((row, edit) => edit.change(row), before);
      // Starts from the same row as the user's edits and is saved first, so merge meets stored
      // entries that the typed row knows nothing about.
      if (colleague) save(colleague.change(before));
      const { row, clashes } = merge({ read: before, typed, stored: read() }, rules);
      expect(clashes, about).toEqual([]);
      save(row);
      expect(contents(entries), about).toEqual(contents(expected));

      if (isOnce(4)) {
        const [payCode, payPeriod] = [columnOf(oneOf(['REG', 'BON'])), '01/05/2027'];
        const filled = { ...usual(payCode.code, 2, ''), chargeDate: payPeriod, positionCode: '' };
        const after = [...entries, filled];
        const fill = { payCode, payPeriod, value: 2 };
        // Has to bring along the entries that are there already, because store replaces them all
        // with what is sent.
        const sent = convertJobCostDataStructureAutoPay(read(), fill, rules);
        entries = store(sent, entries, showPayRates);
        expect(contents(entries), `Auto Fill after ${about}`).toEqual(contents(after));
        // The back office finds a place for it, which tells the entries apart.
        const placed = { payShiftCode: `A${seed}` };
        // Without a shift the filled entry could not be told from another one of its pay code in
        // later rounds.
        entries = entries.map((entry) => (entry.payShiftCode ? entry : { ...entry, ...placed }));
      }
    }
  }
});
