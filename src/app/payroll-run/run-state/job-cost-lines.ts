import { readMoney } from '../../core/money/money';
import type { PayCodeColumn, TimesheetRow } from './timesheet';
import { amountOf, calculateTotals, hoursWorked, sum } from './totals';
import type { EquivalentHours, TimesheetEntry } from './totals';

/**
 * Hours or an amount of one pay code, charged to one day and place: a saved entry, or what was typed since. The
 * last line of a row that was opened has no pay code yet.
 */
export interface JobCostLine extends Pick<TimesheetEntry, 'chargeDate' | 'payCode' | keyof Place> {
  /**
   * A figure is null while its box is empty or holds no number, which can't be saved. It is absent where the
   * saved entry came without it.
   */
  hoursOrAmount?: number | null;
  hoursWorked?: number | null;
  /** Without a rate the usual one holds. */
  payRate?: number | null;
  effectivePayRate?: number | null;
  disableBasePayRate: boolean;
  /** The calculated rate was entered by hand. */
  effectivePayRateOverrideFlag: boolean;
  suppressAllocationFlag: boolean;
  /** By a value typed in its cell: a save leaves it out, and until then the next value goes back into it. */
  isEmptied?: boolean;
  /** Its entry came without a pay code, and goes back so until somebody changes the line. */
  isUncoded?: boolean;
  /** As it was until its hours or their job were changed: changed back, it has its hours worked again. */
  before?: JobCostLine;
  /** Counts the lines that came into use one after another: see `latestOf`. */
  turn?: number;
  /** The line is new, or something that its rate depends on has changed: see `sheet/line-rates`. */
  isRateDue?: boolean;
  /** By the user; a manual check charges other lines to the days of its period. */
  isDayChosen?: boolean;
  /** The hours worked were typed, and hold until the hours paid change. */
  isWorkedTyped?: boolean;
  /** Tells it apart while the user sees it: see `recognised`. */
  id?: symbol;
}

/** What the rate of a line depends on */
const terms: readonly (keyof JobCostLine)[] = [
  'chargeDate',
  'payCode',
  'positionCode',
  'payProjectCode',
  'payShiftCode',
  'payRate',
  'effectivePayRateOverrideFlag',
];

/** What the hours worked follow from */
const causes = ['payCode', 'positionCode', 'hoursOrAmount'] as const;

const places = [
  'positionCode',
  'payDivisionCode',
  'payDepartmentCode',
  'payLocationCode',
  'payProjectCode',
  'payShiftCode',
] as const;

type Place = Pick<TimesheetEntry, (typeof places)[number]>;

/** What lines, figures and entries of a row follow from. */
export interface SheetRules {
  payCodes: readonly PayCodeColumn[];
  equivalentHoursWorked: readonly EquivalentHours[];
}

// --- Rows: each function answers with a new row --------------------------------------------------

/** Takes a value typed in a cell: it goes into the first of the latest lines of its pay code, and empties the others. */
export function withValue(
  row: TimesheetRow,
  payCode: PayCodeColumn,
  value: number,
  rules: SheetRules,
): TimesheetRow {
  if (row[payCode.columnMapping] === value) return row;
  const isOwn = (line: JobCostLine) => line.payCode === payCode.code;
  const lines = row.jobCostDetails.some(isOwn)
    ? row.jobCostDetails
    : withNewLine(row, payCode, rules);
  const latest = latestOf(lines.filter(isOwn));
  const first = latest.find(({ isEmptied }) => !isEmptied) ?? latest[0];
  const before = latest.map(asBefore);
  const isTypedBack = before.every(isOwn) && hoursIn(before) === value;
  const figuresOf = (line: JobCostLine): Partial<JobCostLine> => {
    if (isTypedBack && latest.includes(line)) return asBefore(line);
    return value && !isTypedBack && line === first
      ? { hoursOrAmount: value }
      : { hoursOrAmount: 0, isEmptied: true };
  };
  const typedOver = (line: JobCostLine) => {
    const { hoursOrAmount, isEmptied } = figuresOf(line);
    return withHoursWorked({ ...line, hoursOrAmount, isEmptied }, line, payCode, rules);
  };
  return withLines(
    row,
    lines.map((line) => (isOwn(line) ? typedOver(line) : line)),
    rules,
  );
}

/** Gives a row the empty line with which its lines are edited. Nothing that could be saved changes. */
export function openLines(row: TimesheetRow): TimesheetRow {
  const isOpen = row.isByLine && row.jobCostDetails.length > 0;
  return isOpen ? row : { ...addEmptyJobCostingRow(row), isByLine: true };
}

export function addEmptyJobCostingRow(row: TimesheetRow): TimesheetRow {
  return { ...row, jobCostDetails: [...row.jobCostDetails, emptyLine(row)] };
}

export function removeJobCostingRow(
  row: TimesheetRow,
  index: number,
  rules: SheetRules,
): TimesheetRow {
  const lines = row.jobCostDetails.filter((_, other) => other !== index);
  return withLines(row, lines.length ? lines : [emptyLine(row)], rules);
}

/** A pay code on the last line is followed by an empty line. */
export function changeLine(
  row: TimesheetRow,
  index: number,
  change: Partial<JobCostLine>,
  rules: SheetRules,
): TimesheetRow {
  const old = row.jobCostDetails[index];
  let line: JobCostLine = { ...old, ...change, isEmptied: false, isUncoded: false };
  if (terms.some((term) => term in change)) line.isRateDue = true;
  if (change.chargeDate) line.isDayChosen = true;
  if ('hoursWorked' in change) {
    line.before = undefined;
    line.isWorkedTyped = true;
  }
  if (change.payCode || old.isEmptied) line.turn = 1 + latestTurn(row.jobCostDetails);
  const payCode = columnOf(line.payCode, rules);
  if (payCode && change.payCode) {
    const base = typedHourlyRate(old, payCode, row, rules);
    line = { ...line, ...usualRates(payCode, row, base), disableBasePayRate: false };
  }
  if (payCode && causes.some((cause) => cause in change)) {
    // A corrected pay code may count none.
    const isLeisure = !!old.payCode && !worked(payCode, 1, line.positionCode, rules);
    const isKept =
      old.isWorkedTyped && !('hoursOrAmount' in change) && !('payCode' in change && isLeisure);
    if (!isKept) line = withHoursWorked(line, old, payCode, rules);
  }
  const lines = row.jobCostDetails.map((old, other) => (other === index ? line : old));
  return withLines(row, lines.at(-1)?.payCode ? [...lines, emptyLine(row)] : lines, rules);
}

/** After a save nothing is left to go back to, and an emptied rate is the usual one. */
export function asSaved(row: TimesheetRow): TimesheetRow {
  const lines = row.jobCostDetails.filter(({ isEmptied }) => !isEmptied);
  const saved = lines.map((line) => ({
    ...line,
    payRate: line.payRate ?? undefined,
    before: undefined,
  }));
  return { ...row, jobCostDetails: saved };
}

/**
 * Each cell is the sum of its lines, also where the client no longer offers its pay code. What has no pay
 * code yet isn't counted: it may be an amount.
 */
export function withLines(
  row: TimesheetRow,
  jobCostDetails: JobCostLine[],
  rules: SheetRules,
): TimesheetRow {
  const codes = new Set([
    ...rules.payCodes.map(({ code }) => code),
    ...[...row.jobCostDetails, ...jobCostDetails].map(({ payCode }) => payCode),
  ]);
  const paid = paidLines({ jobCostDetails });
  const values = [...codes].map((code) => [
    `pc_${code}`,
    hoursIn(paid.filter(({ payCode }) => payCode === code)),
  ]);
  const changed = { ...row, ...Object.fromEntries(values), jobCostDetails };
  return { ...changed, ...totalsOf(changed, rules) };
}

/** What the values of a row come to. */
export function totalsOf(row: Pick<TimesheetRow, `pc_${string}`>, { payCodes }: SheetRules) {
  const values = payCodeFields(row)
    .filter((field) => row[field])
    .map((field) => ({
      payCode: field.slice('pc_'.length),
      hoursOrAmount: String(row[field]),
    }));
  return {
    hours: calculateTotals(payCodes, values, 'hours'),
    dollarAmounts: calculateTotals(payCodes, values, 'dollarAmounts'),
    units: calculateTotals(payCodes, values, 'units'),
  };
}

// --- Lines ---------------------------------------------------------------------------------------

/** Those that a save sends */
export function paidLines({ jobCostDetails }: Pick<TimesheetRow, 'jobCostDetails'>): JobCostLine[] {
  return jobCostDetails.filter(
    ({ payCode, isUncoded, isEmptied }) => (payCode || isUncoded) && !isEmptied,
  );
}

function hoursIn(lines: readonly JobCostLine[]): number {
  return sum(lines.map(({ hoursOrAmount }) => hoursOrAmount ?? 0));
}

/** The day and the places of a line */
export function chargedTo(line: JobCostLine): unknown[] {
  return [line.chargeDate, ...places.map((place) => line[place])];
}

/** Lines that were read again get the ids of those before them: they may stand elsewhere now, or be gone. */
export function recognised(lines: JobCostLine[], before: readonly JobCostLine[]): JobCostLine[] {
  const termsOf = (line: JobCostLine) => [line.payCode, ...chargedTo(line)].join('|');
  const held = new Set(lines.map(({ id }) => id));
  const left = before.filter(({ id }) => !held.has(id));
  return lines.map((line) => {
    if (line.id) return line;
    const index = left.findIndex((old) => termsOf(old) === termsOf(line));
    const [same] = index < 0 ? [] : left.splice(index, 1);
    return { ...line, id: same?.id ?? Symbol() };
  });
}

/** Those into which a value of their cell goes: what was emptied before they came gets nothing back. */
function latestOf(lines: JobCostLine[]): JobCostLine[] {
  const latest = latestTurn(lines);
  return lines.filter(({ turn = 0 }) => turn === latest);
}

function latestTurn(lines: JobCostLine[]): number {
  return Math.max(...lines.map(({ turn = 0 }) => turn));
}

function asBefore(line: JobCostLine): JobCostLine {
  return line.before ?? line;
}

/** Hours worked follow from those paid and their job, unless these are as before. */
function withHoursWorked(
  line: JobCostLine,
  old: JobCostLine,
  payCode: PayCodeColumn,
  rules: SheetRules,
): JobCostLine {
  const before = asBefore(old);
  const { hoursWorked, isWorkedTyped } = causes.every((cause) => line[cause] === before[cause])
    ? before
    : { hoursWorked: worked(payCode, line.hoursOrAmount ?? 0, line.positionCode, rules) };
  return { ...line, hoursWorked, isWorkedTyped, before };
}

/** With the figures of the entry, whatever the screen makes of them: what nobody changes is sent as it came. */
export function savedLine(entry: TimesheetEntry): JobCostLine {
  return {
    chargeDate: entry.chargeDate,
    payCode: entry.payCode,
    positionCode: entry.positionCode,
    payDivisionCode: entry.payDivisionCode,
    payDepartmentCode: entry.payDepartmentCode,
    payLocationCode: entry.payLocationCode,
    payProjectCode: entry.payProjectCode,
    payShiftCode: entry.payShiftCode,
    hoursOrAmount: readMoney(entry.hoursOrAmount) ?? undefined,
    hoursWorked: readMoney(entry.hoursWorked) ?? undefined,
    payRate: readMoney(entry.payRate) ?? undefined,
    effectivePayRate: readMoney(entry.effectivePayRate) ?? undefined,
    disableBasePayRate: entry.disableBasePayRate,
    effectivePayRateOverrideFlag: entry.effectivePayRateOverrideFlag,
    suppressAllocationFlag: entry.suppressAllocationFlag,
    isUncoded: !entry.payCode,
  };
}

/** An empty line at the end stays there. */
function withNewLine(row: TimesheetRow, payCode: PayCodeColumn, rules: SheetRules): JobCostLine[] {
  const [lines, line] = [row.jobCostDetails, newLine(row, payCode, rules)];
  return lines.at(-1)?.payCode ? [...lines, line] : [line, ...lines];
}

/** For a value to come */
export function newLine(row: TimesheetRow, payCode: PayCodeColumn, rules: SheetRules): JobCostLine {
  return {
    ...emptyLine(row),
    ...usualRates(payCode, row),
    payCode: payCode.code,
    hoursWorked: worked(payCode, 0, row.jobCode.Code, rules),
    isEmptied: true,
    isRateDue: true,
  };
}

function emptyLine(row: TimesheetRow): JobCostLine {
  return {
    chargeDate: row.defaultChargeDate,
    payCode: '',
    positionCode: row.jobCode.Code,
    payDivisionCode: row.division.ID,
    payDepartmentCode: row.department.ID,
    payLocationCode: row.location.ID,
    payProjectCode: row.project.projectCode,
    payShiftCode: row.shift.ID,
    hoursOrAmount: 0,
    hoursWorked: 0,
    payRate: unsigned(row.rate),
    effectivePayRate: 0,
    disableBasePayRate: false,
    effectivePayRateOverrideFlag: false,
    suppressAllocationFlag: false,
  };
}

// --- Rates ---------------------------------------------------------------------------------------

type RatedRow = Pick<TimesheetRow, 'jobCostDetails' | 'rate' | 'empPerDiemRate' | 'showPayrates'>;

/**
 * What an hour or a unit of a pay code pays an employee when nobody says otherwise, or says only its `base`. Only
 * the back office knows it where the employee came without a rate.
 */
export function usualRates(
  payCode: PayCodeColumn,
  { rate, empPerDiemRate }: RatedRow,
  base?: number | null,
): { payRate?: number; effectivePayRate?: number } {
  const kind = `${payCode.availPayMethodCode}/${payCode.availPayReasonCode}`;
  const isFixed = payCode.type === 'Fixed';
  const ownRate = readMoney(payCode.availPayRate);
  const payRate = base ?? ownRate ?? (isFixed && kind !== 'S/U' ? 1 : unsigned(rate));
  const factor = readMoney(payCode.availPayFactor) ?? 1;
  const effective = isFixed && ownRate === null ? 1 : payRate && payRate * factor;
  const isPerDiem = isFixed && kind === 'P/U' && !!amountOf(empPerDiemRate);
  return {
    payRate,
    effectivePayRate: isPerDiem ? unsigned(empPerDiemRate) : effective && sum([effective]),
  };
}

/** What the boxes of a line show */
export function shownRates(
  line: JobCostLine,
  row: RatedRow,
  payCodes: readonly PayCodeColumn[],
): Pick<JobCostLine, 'payRate' | 'effectivePayRate'> {
  const payCode = columnOf(line.payCode, { payCodes });
  if (!payCode) return line;
  const usual = usualRates(payCode, row);
  const { payRate = usual.payRate, effectivePayRate = usual.effectivePayRate } = line;
  // Units and amounts at their usual rate are saved without one.
  const isUsual =
    !effectivePayRate &&
    payCode.type === 'Fixed' &&
    line.payRate === undefined &&
    !line.effectivePayRateOverrideFlag;
  return { payRate, effectivePayRate: isUsual ? usual.effectivePayRate : effectivePayRate };
}

/** Whether a row has to be entered line by line: one value a pay code couldn't stand for its lines. */
export function needsLines(row: RatedRow, payCodes: readonly PayCodeColumn[]): boolean {
  const lines = linesOfCells(row, payCodes);
  return hasRepeats(lines) || lines.some((line) => hasOwnRate(line, row, payCodes));
}

/** Whoever sets a rate in an open row knows it, and types on in its cells. */
export function areCellsLocked(row: TimesheetRow, payCodes: readonly PayCodeColumn[]): boolean {
  if (!row.isByLine) return row.isEditable;
  return row.isEditable ? needsLines(row, payCodes) : hasRepeats(linesOfCells(row, payCodes));
}

/** What the client no longer offers has no cell. */
function linesOfCells(
  row: Pick<TimesheetRow, 'jobCostDetails'>,
  payCodes: readonly PayCodeColumn[],
): JobCostLine[] {
  return paidLines(row).filter(({ payCode }) => columnOf(payCode, { payCodes }));
}

/** A rate was set by hand. */
export function hasOwnRate(
  entry: TimesheetEntry | JobCostLine,
  row: RatedRow,
  payCodes: readonly PayCodeColumn[],
): boolean {
  if (row.showPayrates && (entry.effectivePayRateOverrideFlag || entry.disableBasePayRate)) {
    return true;
  }
  return ownPayRate(entry, row, payCodes) !== null;
}

/** The base rate, unless it is the usual one */
export function ownPayRate(
  entry: TimesheetEntry | JobCostLine,
  row: RatedRow,
  payCodes: readonly PayCodeColumn[],
): number | null {
  const payCode = columnOf(entry.payCode, { payCodes });
  const payRate = readMoney(entry.payRate);
  if (!payCode || payRate === null) return null;
  const usual = [usualRates(payCode, row).payRate, ...(payCode.type === 'Fixed' ? [1] : [])];
  // A salary by the hour has more decimals than what is stored of it.
  return usual.some((rate) => rate?.toFixed(4) === payRate.toFixed(4)) ? null : payRate;
}

/**
 * A base rate of one's own also holds for another pay code by the hour, unless that has a rate itself; before there is
 * a pay code, lines show the employee's rate.
 */
function typedHourlyRate(
  line: JobCostLine,
  next: PayCodeColumn,
  row: RatedRow,
  { payCodes }: SheetRules,
): number | null | undefined {
  if (line.disableBasePayRate || next.type !== 'Hourly') return null;
  if (!line.payCode) return line.payRate === unsigned(row.rate) ? null : line.payRate;
  const isByHour = columnOf(line.payCode, { payCodes })?.type === 'Hourly';
  return isByHour && readMoney(next.availPayRate) === null ? ownPayRate(line, row, payCodes) : null;
}

// --- Checks --------------------------------------------------------------------------------------

/** Hours were typed that no pay code says how to pay. */
export function lacksPayCode({ jobCostDetails }: TimesheetRow): boolean {
  return jobCostDetails.some(
    ({ payCode, isUncoded, hoursOrAmount }) => !payCode && !isUncoded && !!hoursOrAmount,
  );
}

export function isValidJobCostingData(row: TimesheetRow): boolean {
  return paidLines(row).every(
    (line) => ![line.hoursOrAmount, line.hoursWorked, typedRate(line)].includes(null),
  );
}

/** Of the two rates only one has a box, if any. */
function typedRate(line: JobCostLine): number | null | undefined {
  if (line.effectivePayRateOverrideFlag) return line.effectivePayRate;
  return line.disableBasePayRate ? undefined : line.payRate;
}

export function hasRepeats(entries: readonly { payCode: string }[]): boolean {
  const payCodes = entries.map(({ payCode }) => payCode).filter(Boolean);
  return new Set(payCodes).size < payCodes.length;
}

function columnOf(
  code: string,
  { payCodes }: Pick<SheetRules, 'payCodes'>,
): PayCodeColumn | undefined {
  return payCodes.find((payCode) => payCode.code === code);
}

function worked(payCode: PayCodeColumn, paid: number, jobCode: string, rules: SheetRules): number {
  return hoursWorked(payCode, paid, jobCode, rules.equivalentHoursWorked);
}

function payCodeFields(row: object): `pc_${string}`[] {
  return Object.keys(row).filter((field): field is `pc_${string}` => field.startsWith('pc_'));
}

/** What an employee usually earns has no sign. */
function unsigned(value: string | number): number | undefined {
  const amount = readMoney(value);
  return amount === null ? undefined : Math.abs(amount);
}
