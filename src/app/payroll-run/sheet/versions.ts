import {
  chargedTo,
  openLines,
  ownPayRate,
  withLines,
  withValue,
  type JobCostLine,
  type SheetRules,
} from '../run-state/job-cost-lines';
import { withDeduction, type TimesheetRow } from '../run-state/timesheet';

/** Where the hours of a pay code stand, or an amount of a deduction code; "pc_" alone is for hours without one. */
export type Cell = `pc_${string}` | `dc_${string}`;

/**
 * Puts what the user has typed on top of what is stored by now: somebody else may have saved since the
 * row was `read`. `clashes` are the cells that both have changed, each to something else; the user may
 * have given up some. What the user has `sent` without a confirmation may be stored, too: then nobody else did
 * it, and the user may have changed it since.
 */
export function merge(
  {
    read,
    typed,
    stored,
    sent = read,
  }: Record<'read' | 'typed' | 'stored', TimesheetRow> & { sent?: TimesheetRow },
  rules: SheetRules,
  givenUp: readonly Cell[] = [],
): { row: TimesheetRow; clashes: Cell[] } {
  const own = cellsToSave({ read, typed, sent }, rules).filter((cell) => !givenUp.includes(cell));
  // What the user has saved before may come back rounded.
  const unsent = new Set(changedCells(sent, stored, rules, 2));
  const others = new Set(changedCells(read, stored, rules, 2).filter((cell) => unsent.has(cell)));
  const differing = new Set(changedCells(typed, stored, rules));
  return {
    row: withCells(stored, typed, own, rules),
    clashes: own.filter((cell) => others.has(cell) && differing.has(cell)),
  };
}

/** What differs from the stored row, whichever of the two that is */
export function cellsToSave(
  { read, typed, sent = read }: Record<'read' | 'typed', TimesheetRow> & { sent?: TimesheetRow },
  rules: SheetRules,
): Cell[] {
  return [...new Set([read, sent].flatMap((row) => changedCells(row, typed, rules)))];
}

/** In which cells two versions of an employee's row differ, down to the day, place and rate of a line. */
export function changedCells(
  one: TimesheetRow,
  other: TimesheetRow,
  rules: SheetRules,
  decimals = 4,
): Cell[] {
  const [before, after] = [one, other].map((row) => contentsOf(row, rules, decimals));
  const cells = new Set([...before.keys(), ...after.keys()]);
  return [...cells].filter((cell) => String(before.get(cell)) !== String(after.get(cell)));
}

/** Those of the rows that aren't the same any more, or that are gone. What was saved may come back rounded. */
export function changedRows(
  rows: readonly TimesheetRow[],
  now: readonly TimesheetRow[],
  rules: SheetRules,
): TimesheetRow[] {
  const others = new Map(now.map((row) => [row.id, row]));
  return rows.filter((row) => {
    const other = others.get(row.id);
    return !other || changedCells(row, other, rules, 2).length;
  });
}

function contentsOf(
  row: TimesheetRow,
  rules: SheetRules,
  decimals: number,
): Map<Cell, (string | undefined)[]> {
  const textOf = (amount: unknown) => (amount as number | null)?.toFixed(decimals);
  const contents = new Map<Cell, (string | undefined)[]>();
  for (const [field, value] of Object.entries(row)) {
    if (field.startsWith('dc_') && value) contents.set(field as Cell, [textOf(value)]);
  }
  for (const line of row.jobCostDetails) {
    if (line.isEmptied || isBlank(line)) continue;
    const lines = contents.get(`pc_${line.payCode}`) ?? [];
    const amounts = [line.hoursOrAmount, line.hoursWorked].map(textOf);
    const content = [...amounts, ...termsOf(line, row, rules)].join('|');
    contents.set(`pc_${line.payCode}`, [...lines, content].sort());
  }
  return contents;
}

/** Where the hours are charged, and a rate of their own, unless the user may not see it: then a save leaves it alone. */
function termsOf(line: JobCostLine, row: TimesheetRow, { payCodes }: SheetRules): unknown[] {
  if (!row.showPayrates) return chargedTo(line);
  return [
    ...chargedTo(line),
    line.effectivePayRateOverrideFlag ? String(line.effectivePayRate) : '',
    // What is usual may be told or left out; a box that holds no number is neither.
    line.payRate === null ? 'null' : ownPayRate(line, row, payCodes),
  ];
}

/** The row with these cells as another version has them. */
export function withCells(
  row: TimesheetRow,
  other: TimesheetRow,
  cells: readonly Cell[],
  rules: SheetRules,
): TimesheetRow {
  const isTaken = (cell: Cell) => cells.includes(cell);
  const deductions = cells.filter((cell): cell is `dc_${string}` => cell.startsWith('dc_'));
  const changed = deductions.reduce(
    (changed, columnMapping) =>
      withDeduction(changed, { columnMapping }, other[columnMapping] ?? 0),
    row,
  );
  const payCodes = rules.payCodes.filter(({ columnMapping }) => isTaken(columnMapping));
  const isByLine = row.isByLine || other.isByLine;
  if (!isByLine && (!payCodes.length || !(row.isEditable || other.isEditable))) {
    return payCodes.reduce(
      (changed, payCode) => withValue(changed, payCode, other[payCode.columnMapping], rules),
      changed,
    );
  }
  const left = openLines(row).jobCostDetails.filter(
    (line) => !isBlank(line) && !isTaken(`pc_${line.payCode}`),
  );
  // In the order of the other version: the user may be looking at it.
  const lines = openLines(other).jobCostDetails.flatMap((line) => {
    if (isBlank(line) || isTaken(`pc_${line.payCode}`)) return atRateOf(row, line, other, rules);
    const index = left.findIndex(({ payCode }) => payCode === line.payCode);
    return index < 0 ? [] : left.splice(index, 1);
  });
  const isFilled = ({ payCode }: JobCostLine) => !!payCode;
  return withLines(
    { ...changed, isByLine: true, isEditable: row.isEditable || other.isEditable },
    [...lines.filter(isFilled), ...left, ...lines.filter((line) => !isFilled(line))],
    rules,
  );
}

/** To type in */
function isBlank({ payCode, isUncoded, hoursOrAmount }: JobCostLine): boolean {
  return !payCode && !isUncoded && !hoursOrAmount;
}

/** Who got a raise meanwhile gets it for lines at the usual rate, too. */
function atRateOf(
  { rate }: TimesheetRow,
  line: JobCostLine,
  from: TimesheetRow,
  { payCodes }: SheetRules,
): JobCostLine {
  return rate === from.rate || ownPayRate(line, from, payCodes) !== null
    ? line
    : { ...line, payRate: undefined, isRateDue: true };
}
