import { allFilled, filled, type Filled, type Sparse } from '../../core/back-office/filled';
import { daysBetween, getMMDDYYYY, readDay } from '../../core/dates/calendar-day';
import { readMoney } from '../../core/money/money';
import { toldApart } from '../../core/ui/select-box/options';
import type { Roster } from './batches';
import { needsLines, savedLine, totalsOf, type JobCostLine } from './job-cost-lines';
import {
  amountOf,
  getTotalDeductions,
  noEntry,
  sum,
  type DeductionEntry,
  type TimesheetEntry,
} from './totals';

/** What the back office says about a roster beside its employees. */
export interface RosterProfile {
  batchNumber: string;
  clientAvailablePayCodes: AvailablePayCode[];
  clientAvailableDeductionCodes: (typeof noDeductionCode)[];
  userViewPayCodes: PayCodeView[];
  defaultUserViewPayCodes: PayCodeView[];
  clientDetailAllocColumns: string[];
  showPayRates: boolean;
  batchPayGroups: BatchPayGroup[];
}

export const noProfile: RosterProfile = {
  batchNumber: '',
  clientAvailablePayCodes: [],
  clientAvailableDeductionCodes: [],
  userViewPayCodes: [],
  defaultUserViewPayCodes: [],
  clientDetailAllocColumns: [],
  showPayRates: false,
  batchPayGroups: [],
};

const noPayCode = {
  availPayCode: '',
  availPayCodeDescription: '',
  availPayFactor: '',
  availPayMethodCode: '',
  availPayReasonCode: '',
  availPayRate: '',
  productivePayFlag: false,
};

export type AvailablePayCode = typeof noPayCode & { availUseHours?: boolean };

const noDeductionCode = { availDeductionCode: '', availDeductionCodeDescription: '' };

/** Whether a user sees the column of a pay code. */
export interface PayCodeView {
  userViewPayCode: string;
  userViewShowPayCode: boolean;
}

interface BatchPayGroup {
  payGroupCode: string;
  periodStartDate: string;
  periodEndDate: string;
}

const plainEmployee = {
  employeeId: '',
  employeeSortName: '',
  defaultChargeDate: '',
  payRatePerHour: '',
  detailViewFlag: false,
  homePositionCode: '',
  homePositionDescription: '',
  homeDivisionCode: '',
  homeDivisionDescription: '',
  homeDepartmentCode: '',
  homeDepartmentDescription: '',
  homeLocationCode: '',
  homeLocationDescription: '',
  homeShiftCode: '',
  homeShiftDescription: '',
  homeProjectCode: '',
  homeProjectDescription: '',
  payMethodCode: '',
  employmentTypeCode: '',
  empPerDiemRate: '',
  payGroupCode: '',
};

const noDeduction: DeductionEntry = { deductionCode: '', deductionAmount: '' };

/** One employee of a roster, as the back office sends it. */
export type EmployeeReplyRow = typeof plainEmployee & {
  detailTimeSheetEntry: TimesheetEntry[];
  detailDeductionsEntry: DeductionEntry[];
};

const noEmployee: EmployeeReplyRow = {
  ...plainEmployee,
  detailTimeSheetEntry: [],
  detailDeductionsEntry: [],
};

/** What the entry grids show of an available pay code or deduction code. */
interface CodeColumn {
  code: string;
  /** Tells it apart from others of the same name */
  name: string;
  editorOptions: { format: string; min?: number; max?: number };
  /** The column is shown. */
  isDefault: boolean;
}

export interface PayCodeColumn extends CodeColumn, Omit<typeof noPayCode, 'availPayCode'> {
  type: 'Hourly' | 'Fixed';
  columnMapping: `pc_${string}`;
  userPayCodePriority: number;
}

export interface DeductionCodeColumn extends CodeColumn {
  type: 'Fixed';
  columnMapping: `dc_${string}`;
}

/** Digits after the point of what is typed for a code */
export function decimalsOf({ editorOptions }: CodeColumn): number {
  return editorOptions.format.split('.')[1].length;
}

interface AllocationCode {
  ID: string;
  Text: string;
}

interface ProjectCode {
  projectCode: string;
  projectDescription: string;
}

interface JobCode {
  Code: string;
  Title: string;
}

interface DeductionPeriod {
  name: string;
  id: number;
}

export const deductionPeriods: readonly DeductionPeriod[] = [1, 2, 3, 4, 5].map((id) => ({
  name: String(id),
  id,
}));

export const deductionTypes = ['Manual', 'Deduction Period'] as const;
type DeductionType = (typeof deductionTypes)[number];

/** An employee of an open roster: a row of the entry grids. */
export interface TimesheetRow {
  id: string;
  employeeName: string;
  defaultChargeDate: string;
  /** Which allocations the client charges hours to */
  isDivision: boolean;
  isJobCode: boolean;
  isDepartment: boolean;
  isLocation: boolean;
  isProject: boolean;
  isShift: boolean;
  /** Dollars an hour, as text */
  rate: string;
  /** Despite its name: as it was read, one value a pay code can't stand for the entries. See `areCellsLocked`. */
  isEditable: boolean;
  /** Totals, as texts with two decimals */
  hours: string;
  dollarAmounts: string;
  units: string;
  totalDed: string;
  selectedDeductionPeriodValue: DeductionPeriod;
  selectedDeductionType: DeductionType;
  jobCode: JobCode;
  division: AllocationCode;
  department: AllocationCode;
  location: AllocationCode;
  shift: AllocationCode;
  project: ProjectCode;
  /** What its hours and amounts consist of: the value of a pay code is the sum of its lines. */
  jobCostDetails: JobCostLine[];
  /** Its lines were edited: a save tells all rates of each. */
  isByLine: boolean;
  /** The entries as the back office sent them */
  defaultTimeSheetValues: TimesheetEntry[];
  savedDeductions: DeductionEntry[];
  showPayrates: boolean;
  employeePayMethod: string;
  employeeTypeCode: string;
  empPerDiemRate: string | number;
  /** Days that hours can be charged to */
  payPeriods: string[];
  /** Hours or amount of each pay code: those with entries first, then the client's others. */
  [payCode: `pc_${string}`]: number;
  /** Amount of each deduction code */
  [deductionCode: `dc_${string}`]: number;
}

/** The columns and rows of a roster. */
export interface Timesheet {
  payCodes: PayCodeColumn[];
  deductionCodes: DeductionCodeColumn[];
  employees: TimesheetRow[];
}

/** Makes them from the reply that opens a roster; `payGroups` are those of its batch. */
export function timesheetFrom(
  roster: Pick<Roster, 'periodStartDate' | 'periodEndDate' | 'isManual'>,
  sparseProfile: Sparse<RosterProfile>,
  payGroups: readonly Sparse<BatchPayGroup>[],
  sparseEmployees?: readonly Sparse<EmployeeReplyRow>[] | null,
): Timesheet {
  const profile = filled(sparseProfile, noProfile);
  const people = allFilled(sparseEmployees, noEmployee);
  const employees = toldApart(people, 'employeeSortName', 'employeeId');
  const payCodes = payCodeColumns(profile);
  const deductionCodes = deductionCodeColumns(profile, employees);
  const { periodStartDate, periodEndDate } = roster;
  const noPayGroup: BatchPayGroup = { payGroupCode: '', periodStartDate, periodEndDate };
  const payPeriods = new Map(
    allFilled(payGroups, noPayGroup).map((group) => [group.payGroupCode, daysOf(group)]),
  );
  const rosterPeriod = daysOf(roster);
  const rules = { payCodes, equivalentHoursWorked: [] };
  const rows = employees.map((employee) => {
    const row = timesheetRow(employee, payCodes, deductionCodes, profile);
    const isEditable = row.isEditable || (!roster.isManual && needsLines(row, payCodes));
    const days = payGroups.length ? (payPeriods.get(employee.payGroupCode) ?? []) : rosterPeriod;
    // Of thousands of rows, each with a field a pay code, copies would take longer than all the rest.
    return Object.assign(row, { isEditable, payPeriods: days }, totalsOf(row, rules));
  });
  return { payCodes, deductionCodes, employees: rows };
}

function payCodeColumns(profile: Filled<RosterProfile>): PayCodeColumn[] {
  // A user who never chose columns has the client's default view.
  const view = profile.userViewPayCodes.length
    ? profile.userViewPayCodes
    : profile.defaultUserViewPayCodes;
  const columns = allFilled<AvailablePayCode>(profile.clientAvailablePayCodes, noPayCode).map(
    ({ availPayCode: code, availUseHours, ...payCode }): PayCodeColumn => ({
      ...payCode,
      userPayCodePriority: priorityIn(view, code),
      code,
      name: payCode.availPayCodeDescription || code,
      // An amount must not be paid like hours, nor hours like an amount.
      type:
        (availUseHours ?? payCode.availPayReasonCode.toLowerCase() !== 'u') ? 'Hourly' : 'Fixed',
      columnMapping: `pc_${code}`,
      editorOptions: { format: '#0,###.##' },
      isDefault: isShownIn(view, code),
    }),
  );
  return toldApart(columns, 'name', 'code');
}

/** Those of the client, and what it no longer offers while an amount stands there: it can be taken back. */
function deductionCodeColumns(
  profile: Filled<RosterProfile>,
  employees: readonly Filled<EmployeeReplyRow>[],
): DeductionCodeColumn[] {
  const names = new Map(
    allFilled(profile.clientAvailableDeductionCodes, noDeductionCode).map((offered) => [
      offered.availDeductionCode,
      offered.availDeductionCodeDescription,
    ]),
  );
  for (const { deductionCode, deductionAmount } of employees.flatMap(
    ({ detailDeductionsEntry }) => detailDeductionsEntry,
  )) {
    if (deductionCode && amountOf(deductionAmount) && !names.has(deductionCode)) {
      names.set(deductionCode, '');
    }
  }
  const columns = [...names].map(([code, name]): DeductionCodeColumn => ({
    code,
    name: name || code,
    type: 'Fixed',
    columnMapping: `dc_${code}`,
    editorOptions: { format: '$ #0,###.####' },
    isDefault: true,
  }));
  return toldApart(columns, 'name', 'code');
}

/** The position that a user gave a pay code; codes that the view doesn't know come last. */
function priorityIn(view: readonly Sparse<PayCodeView>[], payCode: string): number {
  const position = view.findIndex(({ userViewPayCode }) => userViewPayCode === payCode);
  return position < 0 ? view.length : position;
}

/** Only who has said so goes without a column: its hours would be out of sight. */
export function isShownIn(view: readonly Sparse<PayCodeView>[], payCode: string): boolean {
  return view.some(
    ({ userViewPayCode, userViewShowPayCode }) =>
      userViewPayCode === payCode && userViewShowPayCode !== false,
  );
}

/** Before its values are added up */
type UncountedRow = Omit<TimesheetRow, 'payPeriods' | 'hours' | 'dollarAmounts' | 'units'>;

function timesheetRow(
  employee: Filled<EmployeeReplyRow>,
  payCodes: readonly PayCodeColumn[],
  deductionCodes: readonly DeductionCodeColumn[],
  { clientDetailAllocColumns: allocations, showPayRates }: Filled<RosterProfile>,
): UncountedRow {
  const entries = allFilled(employee.detailTimeSheetEntry, noEntry);
  const deductions = allFilled(employee.detailDeductionsEntry, noDeduction);
  const row: UncountedRow = {
    id: employee.employeeId,
    employeeName: employee.employeeSortName || employee.employeeId,
    defaultChargeDate: employee.defaultChargeDate,
    isDivision: getAllocColumns(allocations, 'DIVISION'),
    isJobCode: getAllocColumns(allocations, 'POSITION'),
    isDepartment: getAllocColumns(allocations, 'DEPARTMENT'),
    isLocation: getAllocColumns(allocations, 'LOCATION'),
    isProject: getAllocColumns(allocations, 'PROJECT'),
    isShift: getAllocColumns(allocations, 'SHIFT'),
    rate: employee.payRatePerHour,
    isEditable: employee.detailViewFlag,
    totalDed: String(getTotalDeductions(deductions)),
    selectedDeductionPeriodValue: deductionPeriods[0],
    selectedDeductionType: deductionTypes[0],
    jobCode: { Code: employee.homePositionCode, Title: employee.homePositionDescription },
    division: { ID: employee.homeDivisionCode, Text: employee.homeDivisionDescription },
    department: { ID: employee.homeDepartmentCode, Text: employee.homeDepartmentDescription },
    location: { ID: employee.homeLocationCode, Text: employee.homeLocationDescription },
    shift: { ID: employee.homeShiftCode, Text: employee.homeShiftDescription },
    project: {
      projectCode: employee.homeProjectCode,
      projectDescription: employee.homeProjectDescription,
    },
    jobCostDetails: entries.map(savedLine),
    isByLine: false,
    defaultTimeSheetValues: entries,
    savedDeductions: deductions,
    showPayrates: showPayRates,
    employeePayMethod: employee.payMethodCode,
    employeeTypeCode: employee.employmentTypeCode,
    empPerDiemRate: employee.empPerDiemRate || 0,
  };
  addDeductionValues(row, deductions, deductionCodes);
  addPayCodeValues(row, entries, payCodes);
  return row;
}

/** Takes an amount typed in a cell. It is taken from the pay, whatever its sign. */
export function withDeduction(
  row: TimesheetRow,
  { columnMapping }: Pick<DeductionCodeColumn, 'columnMapping'>,
  amount: number,
): TimesheetRow {
  if (row[columnMapping] === amount) return row;
  const changed = { ...row, [columnMapping]: Math.abs(amount) };
  return { ...changed, totalDed: String(getTotalDeductions(deductionsOf(changed))) };
}

/** The saved ones as they came, but for those that were typed over: what isn't sent stays stored, so 0 takes it back. */
export function deductionsOf(row: TimesheetRow): DeductionEntry[] {
  const fields = Object.keys(row).filter((field) => field.startsWith('dc_')) as `dc_${string}`[];
  return fields.flatMap((field) => {
    const deductionCode = field.slice('dc_'.length);
    const saved = row.savedDeductions.filter((entry) => entry.deductionCode === deductionCode);
    if (row[field] !== getTotalDeductions(saved)) {
      return { deductionCode, deductionAmount: row[field] };
    }
    return saved.map(({ deductionAmount }) => ({
      deductionCode,
      deductionAmount: readMoney(deductionAmount) ?? '',
    }));
  });
}

/** Entries of one pay code add up. */
function addPayCodeValues(
  values: Record<`pc_${string}`, number>,
  entries: readonly TimesheetEntry[],
  payCodes: readonly PayCodeColumn[],
): void {
  for (const { payCode, hoursOrAmount } of entries) {
    values[`pc_${payCode}`] = sum([values[`pc_${payCode}`] ?? 0, amountOf(hoursOrAmount)]);
  }
  for (const { columnMapping } of payCodes) values[columnMapping] ??= 0;
}

/** Those of one deduction code do so, too. */
function addDeductionValues(
  values: Record<`dc_${string}`, number>,
  entries: readonly DeductionEntry[],
  deductionCodes: readonly DeductionCodeColumn[],
): void {
  for (const { columnMapping } of deductionCodes) values[columnMapping] = 0;
  for (const { deductionCode, deductionAmount } of entries) {
    values[`dc_${deductionCode}`] = sum([
      values[`dc_${deductionCode}`] ?? 0,
      amountOf(deductionAmount),
    ]);
  }
}

type AllocationColumn = 'DIVISION' | 'POSITION' | 'DEPARTMENT' | 'LOCATION' | 'PROJECT' | 'SHIFT';

function getAllocColumns(columns: readonly string[], column: AllocationColumn): boolean {
  return columns.includes(column);
}

function daysOf({ periodStartDate, periodEndDate }: Omit<BatchPayGroup, 'payGroupCode'>): string[] {
  return getPayPeriodList(periodStartDate, periodEndDate);
}

/** Every day of a period, first to last, as "MM/DD/YYYY". */
export function getPayPeriodList(periodStartDate: string, periodEndDate: string): string[] {
  const [first, last] = [readDay(periodStartDate), readDay(periodEndDate)];
  return first && last ? daysBetween(first, last).map(getMMDDYYYY) : [];
}
