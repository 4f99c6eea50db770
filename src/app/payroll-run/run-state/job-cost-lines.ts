import { readMoney } from '../../core/money/money';
import type { PayCodeColumn, TimesheetRow } from './timesheet';
import { amountOf, calculateTotals, hoursWorked, sum } from './totals';
import type { EquivalentHours, TimesheetEntry } from './totals';

/**
 * Hours or an amount of one pay code, charged to one day and place: a saved entry while it is edited.
 * The last line of a row has no pay code yet.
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
  if (row[payCode.columnMapping] === value) return row;
  const lines = row.jobCostDetails;
  if (!lines.length) return withFigures({ ...row, [payCode.columnMapping]: value }, rules);
  const index = lines.findIndex((line) => line.payCode === payCode.code);
  // The value stands for all lines of its pay code.
  const jobCostDetails = lines.filter(
    (line, other) => line.payCode !== payCode.code || (value && other === index),
  );
  if (!value) return withLines(row, jobCostDetails, rules);
  return index < 0
    ? withLines(row, [newLine(row, payCode, value, rules), ...lines], rules)
    : changeLine({ ...row, jobCostDetails }, index, { hoursOrAmount: value }, rules);
}

/** Gives a row its lines when it is opened. */
export function openLines(row: TimesheetRow, rules: SheetRules): TimesheetRow {
  if (row.jobCostDetails.length) return row;
  const lines = addJobCostingSummaryView(row, rules);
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
    hoursIn(jobCostDetails.filter(({ payCode }) => payCode === code)),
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
  return lines.length
    ? lines.filter(({ payCode }) => payCode)
    : addJobCostingSummaryView(row, rules);
}

/** One for each saved entry */
function addJobCostingRow(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  return row.defaultTimeSheetValues
    .filter(({ payCode }) => columnOf(payCode, rules))
    .map(savedLine);
}

/** The saved entries as they are, but for a value that was typed over them: it has one line. */
function addJobCostingSummaryView(row: TimesheetRow, rules: SheetRules): JobCostLine[] {
  const saved = addJobCostingRow(row, rules);
  return payCodeFields(row).flatMap((field) => {
    const lines = saved.filter(({ payCode }) => `pc_${payCode}` === field);
    if (row[field] === hoursIn(lines)) return lines;
    const payCode = row[field] && columnOf(field.slice('pc_'.length), rules);
    return payCode ? [valueLine(row, payCode, rules)] : [];
  });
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

export function valueLine(
  row: TimesheetRow,
  payCode: PayCodeColumn,
  rules: SheetRules,
): JobCostLine {
  const value = row[payCode.columnMapping];
  const entry = isDefaultTimeSheetMatchingValue(row, payCode);
  if (!entry) return newLine(row, payCode, value, rules);
  const line = savedLine(entry);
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
    payRate: unsigned(row.rate),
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

/**
 * What an hour or a unit of a pay code pays an employee when nobody says otherwise. Only the back office knows
 * it where the employee came without a rate.
 */
export function usualRates(
  payCode: PayCodeColumn,
  { rate, empPerDiemRate }: RatedRow,
): { payRate?: number; effectivePayRate?: number } {
  const kind = `${payCode.availPayMethodCode}/${payCode.availPayReasonCode}`;
  const isFixed = payCode.type === 'Fixed';
  const ownRate = readMoney(payCode.availPayRate);
  const base = isFixed && kind !== 'S/U' ? 1 : unsigned(rate);
  const payRate = ownRate ?? base;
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

/** What an employee usually earns has no sign. */
function unsigned(value: string | number): number | undefined {
  const amount = readMoney(value);
  return amount === null ? undefined : Math.abs(amount);
}
