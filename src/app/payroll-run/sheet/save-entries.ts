import { readMoney } from '../../core/money/money';
import {
  hasOwnRate,
  hasRepeats,
  newLine,
  paidLines,
  savedLine,
  type JobCostLine,
  type SheetRules,
} from '../run-state/job-cost-lines';
import type { SaveEntry, SavedTimesheetEntry } from '../run-state/payroll-requests';
import { deductionsOf, type PayCodeColumn, type TimesheetRow } from '../run-state/timesheet';
import { hoursWorked, sum } from '../run-state/totals';

/** What a save sends of a row. Without new hours it sends none, so that those stored stay as they are. */
export function saveEntry(row: TimesheetRow, hasNewHours: boolean, rules: SheetRules): SaveEntry {
  return {
    employeeId: row.id,
    detailDeductionsEntry: deductionsOf(row),
    detailTimeSheetEntry: hasNewHours ? convertJobCostDataStructure(row, rules) : [],
  };
}

/** The hours of a row, which replace all that is stored of them */
export function convertJobCostDataStructure(
  row: TimesheetRow,
  rules: SheetRules,
): SavedTimesheetEntry[] {
  const entries = entriesOf(row, paidLines(row), rules);
  return entries.length ? entries : [{ deleteDetailTimeSheetEntry: true }];
}

/** The same for the deductions step of a manual check, which also names the shown cells without hours. */
export function manualCheckPayEntry(row: TimesheetRow, rules: SheetRules): SavedTimesheetEntry[] {
  const lines = paidLines(row);
  if (row.isByLine) return entriesOf(row, lines, rules);
  const entered = new Set(lines.map(({ payCode }) => payCode));
  const empty = rules.payCodes.filter(({ isDefault, code }) => isDefault && !entered.has(code));
  const zeroLines = empty.map((payCode) => newLine(row, payCode, rules));
  return entriesOf(row, [...lines, ...zeroLines], rules, ({ payCode, payRate }) => {
    const { availPayRate, type } = rules.payCodes.find(({ code }) => code === payCode)!;
    // A rate of the pay code's own holds in both steps.
    if (readMoney(availPayRate) !== null) return payRate ?? '';
    return type === 'Fixed' ? '1.00' : row.rate;
  });
}

/** A line tells all of its rates; a cell, which has usual ones, only the base rate. */
function entriesOf(
  row: TimesheetRow,
  lines: JobCostLine[],
  rules: SheetRules,
  baseRate = ({ payRate }: JobCostLine): string | number => payRate ?? '',
): SavedTimesheetEntry[] {
  const descriptions = new Map(
    rules.payCodes.map(({ code, availPayCodeDescription }) => [
      code,
      availPayCodeDescription || code,
    ]),
  );
  return lines.map((line) =>
    row.isByLine || isRateTold(line, row, rules)
      ? ratedEntry(line, row)
      : {
          ...plainEntry(line),
          payCodeDescription: descriptions.get(line.payCode),
          ...(row.showPayrates && { payRate: baseRate(line) }),
        },
  );
}

/** Nobody knows the usual rate of what the client no longer offers. */
function isRateTold(line: JobCostLine, row: TimesheetRow, { payCodes }: SheetRules): boolean {
  return !payCodes.some(({ code }) => code === line.payCode) || hasOwnRate(line, row, payCodes);
}

/** One value of one pay code, put into many rows */
export interface AutoFill {
  payCode: PayCodeColumn;
  /** The day that it is charged to */
  payPeriod: string;
  value: number;
  /** The pay code that the same hours are taken from */
  subtractPaycode?: PayCodeColumn;
}

/** The stored entries of a row, and what Auto Fill adds to them. The row is as the back office holds it. */
export function convertJobCostDataStructureAutoPay(
  row: TimesheetRow,
  fill: AutoFill,
  rules: SheetRules,
): SavedTimesheetEntry[] {
  const { payCode, payPeriod, value } = fill;
  return [
    ...afterSubtraction(row, fill, rules),
    {
      ...nowhere,
      chargeDate: payPeriod,
      payCode: payCode.code,
      hoursOrAmount: value,
      hoursWorked: getHoursWorkedAutoPayData(payCode, row.jobCode.Code, value, rules),
    },
  ];
}

/** What is left of a pay code's value when Auto Fill takes hours from it */
export function afterAutoFill(before: number, value: number): number {
  return before > 0 ? Math.max(0, sum([before, -value])) : before;
}

function afterSubtraction(
  row: TimesheetRow,
  { payPeriod, value, subtractPaycode }: AutoFill,
  rules: SheetRules,
): SavedTimesheetEntry[] {
  const stored = row.defaultTimeSheetValues.map(savedLine);
  const before = subtractPaycode ? row[subtractPaycode.columnMapping] : 0;
  const entries = (lines: JobCostLine[]) =>
    lines.map((line) => (isRateTold(line, row, rules) ? ratedEntry(line, row) : plainEntry(line)));
  if (!subtractPaycode || before <= 0) return entries(stored);
  if (before >= value && hasRepeats(stored)) {
    const less = { payCode: subtractPaycode.code, hoursOrAmount: -Math.abs(value) };
    return [...entries(stored), { ...nowhere, chargeDate: payPeriod, ...less }];
  }
  const left = afterAutoFill(before, value);
  return entries(
    stored.map((line) =>
      line.payCode === subtractPaycode.code && line.hoursOrAmount
        ? {
            ...line,
            chargeDate: payPeriod,
            hoursOrAmount: left,
            hoursWorked:
              left && getHoursWorkedAutoPayData(subtractPaycode, line.positionCode, left, rules),
          }
        : line,
    ),
  );
}

/** Here units count as hours worked, too. */
function getHoursWorkedAutoPayData(
  payCode: PayCodeColumn,
  jobCode: string,
  hours: number,
  { equivalentHoursWorked }: SheetRules,
): number {
  const counted = { ...payCode, availPayReasonCode: 'R' };
  return hoursWorked(counted, hours, jobCode, equivalentHoursWorked);
}

/** The back office charges what has no place to where the employee usually works. */
const nowhere = {
  positionCode: '',
  payDivisionCode: '',
  payDepartmentCode: '',
  payLocationCode: '',
  payProjectCode: '',
  payShiftCode: '',
};

/** An entry at its usual rate */
function plainEntry(line: JobCostLine) {
  return {
    chargeDate: line.chargeDate,
    positionCode: line.positionCode,
    payDepartmentCode: line.payDepartmentCode,
    payCode: line.payCode,
    payDivisionCode: line.payDivisionCode,
    payProjectCode: line.payProjectCode,
    payLocationCode: line.payLocationCode,
    payShiftCode: line.payShiftCode,
    hoursOrAmount: line.hoursOrAmount ?? '',
    hoursWorked: line.hoursWorked ?? '',
    suppressAllocationFlag: line.suppressAllocationFlag,
  };
}

function ratedEntry(line: JobCostLine, { showPayrates }: TimesheetRow): SavedTimesheetEntry {
  return {
    ...plainEntry(line),
    ...(showPayrates && {
      effectivePayRate: line.effectivePayRate ?? '',
      disableBasePayRate: line.disableBasePayRate,
      effectivePayRateOverrideFlag: line.effectivePayRateOverrideFlag,
      payRate: line.payRate ?? '',
    }),
  };
}
