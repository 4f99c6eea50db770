import { readMoney } from '../../core/money/money';
import type { PayCodeColumn, TimesheetRow } from './timesheet';
import { amountOf, calculateTotals, hoursWorked, sum } from './totals';
import type { EquivalentHours, TimesheetEntry } from './totals';

/**
 * Hours or an amount of one pay code, charged to one day and place: a saved entry while it is edited.
 * The last line of a row has no pay code yet.
 */
export interface JobCostLine extends Pick<TimesheetEntry, 'chargeDate' | 'payCode' | keyof Place> {
  /** None, like the other figures, while its box is empty or holds no number, which can't be saved */
  hoursOrAmount: number | null;
  hoursWorked: number | null;
  /** Absent while the usual one holds */
  payRate?: number | null;
  effectivePayRate: number | null;
  disableBasePayRate: boolean;
  /** The calculated rate was entered by hand. */
  effectivePayRateOverrideFlag: boolean;
  suppressAllocationFlag: boolean;
  /** The line is new, or something that its rate depends on has changed: see `line-rates`. */
  isRateDue?: boolean;
  /** By the user; a manual check charges other lines to the days of its period. */
  isDayChosen?: boolean;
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

/** Takes a value typed in a cell; where the row has lines, it goes into the one of its pay code. */
export function withValue(
  row: TimesheetRow,
  payCode: PayCodeColumn,
  value: number,
  rules: SheetRules,
): TimesheetRow {
  const lines = row.jobCostDetails;
  if (!lines.length) return withFigures({ ...row, [payCode.columnMapping]: value }, rules);
  const index = lines.findIndex((line) => line.payCode === payCode.code);
  return index < 0
    ? withLines(row, [newLine(row, payCode, value, rules), ...lines], rules)
    : changeLine(row, index, { hoursOrAmount: value }, rules);
}

/**
 * Gives a row its lines when it is opened. Where the cells are locked there is one for each saved entry,
 * else one for each value.
 */
export function openLines(row: TimesheetRow, rules: SheetRules): TimesheetRow {
  if (row.jobCostDetails.length) return row;
  const lines = row.isEditable
    ? addJobCostingRow(row, rules)
    : addJobCostingSummaryView(row, rules);
  return { ...row, jobCostDetails: [...lines, emptyLine(row)] };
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
  let line = { ...row.jobCostDetails[index], ...change };
  if (terms.some((term) => term in change)) line.isRateDue = true;
  if (change.chargeDate) line.isDayChosen = true;
  const payCode = columnOf(line.payCode, rules);
  if (payCode && change.payCode) {
    line = { ...line, ...usualRates(payCode, row), disableBasePayRate: false };
  }
  if (payCode && ['payCode', 'positionCode', 'hoursOrAmount'].some((field) => field in change)) {
    line.hoursWorked = worked(payCode, line.hoursOrAmount ?? 0, line.positionCode, rules);
  }
  const lines = row.jobCostDetails.map((old, other) => (other === index ? line : old));
  return withLines(row, lines.at(-1)?.payCode ? [...lines, emptyLine(row)] : lines, rules);
}

/** Each cell is the sum of its lines. Cells that can't stand for several lines are locked. */
export function withLines(
  row: TimesheetRow,
  jobCostDetails: JobCostLine[],
  rules: SheetRules,
): TimesheetRow {
  const values = rules.payCodes.map(({ code, columnMapping }) => [
    columnMapping,
    sum(jobCostDetails.map((line) => (line.payCode === code ? (line.hoursOrAmount ?? 0) : 0))),
  ]);
  const isEditable = hasRepeats(jobCostDetails);
  return withFigures({ ...row, ...Object.fromEntries(values), jobCostDetails, isEditable }, rules);
}

function withFigures(row: TimesheetRow, rules: SheetRules): TimesheetRow {
  return { ...row, ...totalsOf(row, rules) };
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

/** Those of a row that was opened, or those that its values stand for. */
export function paidLines(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  const lines = row.jobCostDetails;
  return lines.length ? lines.filter(({ payCode }) => payCode) : valueLines(row, rules);
}

/** One for each saved entry */
function addJobCostingRow(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  return row.defaultTimeSheetValues
    .filter((entry) => columnOf(entry.payCode, rules) && !isUntold(entry))
    .map((entry) => savedLine(entry, row, rules));
}

/** An entry that came without its hours: none would be "0.00". */
export function isUntold({ hoursOrAmount }: TimesheetEntry): boolean {
  return hoursOrAmount === '';
}

/** One for each value, and for each saved entry without hours */
export function addJobCostingSummaryView(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  const zeroLines = addJobCostingRow(row, rules).filter(({ hoursOrAmount }) => !hoursOrAmount);
  const lines = valueLines(row, rules);
  const codes = new Set(lines.map(({ payCode }) => payCode));
  return [...lines, ...zeroLines.filter(({ payCode }) => !codes.has(payCode))];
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

function valueLines(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  return payCodeFields(row).flatMap((field) => {
    const payCode = rules.payCodes.find(({ columnMapping }) => columnMapping === field);
    return payCode && row[field] ? [valueLine(row, payCode, rules)] : [];
  });
}

/** What the user didn't touch stays as it was saved. */
export function valueLine(
  row: TimesheetRow,
  payCode: PayCodeColumn,
  rules: SheetRules,
): JobCostLine {
  const value = row[payCode.columnMapping];
  const entry = isDefaultTimeSheetMatchingValue(row, payCode);
  if (!entry) return newLine(row, payCode, value, rules);
  const line = savedLine(entry, row, rules);
  if (line.hoursOrAmount === value) return line;
  const hoursWorked = worked(payCode, value, line.positionCode, rules);
  return { ...line, hoursOrAmount: value, hoursWorked };
}

/** The saved entry whose day, place and rate hold for the value of a pay code */
function isDefaultTimeSheetMatchingValue(
  { defaultTimeSheetValues }: TimesheetRow,
  { code }: PayCodeColumn,
): TimesheetEntry | undefined {
  return defaultTimeSheetValues.find(({ payCode }) => payCode === code);
}

export function savedLine(
  entry: TimesheetEntry,
  row: TimesheetRow,
  rules: SheetRules,
): JobCostLine {
  const payCode = columnOf(entry.payCode, rules);
  return {
    chargeDate: entry.chargeDate,
    payCode: entry.payCode,
    positionCode: entry.positionCode,
    payDivisionCode: entry.payDivisionCode,
    payDepartmentCode: entry.payDepartmentCode,
    payLocationCode: entry.payLocationCode,
    payProjectCode: entry.payProjectCode,
    payShiftCode: entry.payShiftCode,
    hoursOrAmount: amountOf(entry.hoursOrAmount),
    hoursWorked: unsigned(entry.hoursWorked),
    payRate: entry.payRate ? unsigned(entry.payRate) : undefined,
    effectivePayRate:
      unsigned(entry.effectivePayRate) || (payCode ? usualRates(payCode, row).effectivePayRate : 0),
    disableBasePayRate: entry.disableBasePayRate,
    effectivePayRateOverrideFlag: entry.effectivePayRateOverrideFlag,
    suppressAllocationFlag: entry.suppressAllocationFlag,
  };
}

function newLine(
  row: TimesheetRow,
  payCode: PayCodeColumn,
  value: number,
  rules: SheetRules,
): JobCostLine {
  return {
    ...emptyLine(row),
    ...usualRates(payCode, row),
    payCode: payCode.code,
    hoursOrAmount: value,
    hoursWorked: worked(payCode, value, row.jobCode.Code, rules),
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
    payRate: amountOf(row.rate),
    effectivePayRate: 0,
    disableBasePayRate: false,
    effectivePayRateOverrideFlag: false,
    suppressAllocationFlag: false,
  };
}

// --- Rates ---------------------------------------------------------------------------------------

type RatedRow = Pick<
  TimesheetRow,
  'defaultTimeSheetValues' | 'rate' | 'empPerDiemRate' | 'showPayrates'
>;

/** What an hour or a unit of a pay code pays an employee when nobody says otherwise. */
export function usualRates(
  payCode: PayCodeColumn,
  { rate, empPerDiemRate }: RatedRow,
): { payRate: number; effectivePayRate: number } {
  const kind = `${payCode.availPayMethodCode}/${payCode.availPayReasonCode}`;
  const isFixed = payCode.type === 'Fixed';
  const ownRate = readMoney(payCode.availPayRate);
  const base = isFixed && kind !== 'S/U' ? 1 : unsigned(rate);
  const payRate = ownRate ?? base;
  const factor = readMoney(payCode.availPayFactor) ?? 1;
  const effective = isFixed && ownRate === null ? 1 : payRate * factor;
  const isPerDiem = isFixed && kind === 'P/U' && !!amountOf(empPerDiemRate);
  return {
    payRate,
    effectivePayRate: isPerDiem ? unsigned(empPerDiemRate) : sum([effective]),
  };
}

/** Whether a row has to be entered line by line: one value a pay code couldn't stand for its entries. */
export function needsLines(row: RatedRow, payCodes: readonly PayCodeColumn[]): boolean {
  const entries = row.defaultTimeSheetValues;
  return hasRepeats(entries) || entries.some((entry) => hasOwnRate(entry, row, payCodes));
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
  return usual.includes(payRate) ? null : payRate;
}

// --- Checks --------------------------------------------------------------------------------------

/** Hours that no pay code says how to pay */
export function lacksPayCode({ jobCostDetails }: TimesheetRow): boolean {
  return jobCostDetails.some(({ payCode, hoursOrAmount }) => !payCode && (hoursOrAmount ?? 0) > 0);
}

export function isValidJobCostingData({ jobCostDetails }: TimesheetRow): boolean {
  return jobCostDetails.every(
    (line) =>
      !line.payCode || ![line.hoursOrAmount, line.hoursWorked, typedRate(line)].includes(null),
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

/** The back office wants rates and hours worked without a sign. */
function unsigned(value: string | number): number {
  return Math.abs(amountOf(value));
}
