/*
 * Builds sample back-office replies for tests and turns them into timesheet rows. The builders
 * fill in complete defaults and let a test override what it is about. sampleRow joins them: it
 * merges the profile, wraps the entries in one employee, and passes both through the real
 * timesheetFrom, so a test gets a row made the way the program makes it.
 */
import type { Sparse } from '../../core/back-office/filled';
import type { SheetRules } from './job-cost-lines';
import {
  timesheetFrom,
  type AvailablePayCode,
  type EmployeeReplyRow,
  type RosterProfile,
  type TimesheetRow,
} from './timesheet';
import type { EquivalentHours, TimesheetEntry } from './totals';

/** For tests: replies of the back office, each with what a test says of it. */
export function payCode(
  availPayCode: string,
  method = 'H',
  reason = 'R',
  availPayRate = '',
): AvailablePayCode {
  // Flags follow from the arguments: payCode('BON', 'F', 'U') uses no hours and isn't productive,
  // while the defaults H and R give a code that is both. The factor depends on the name alone, 1.5
  // for OT and 1 otherwise.
  return {
    availPayCode,
    availPayCodeDescription: `Pay code ${availPayCode}`,
    availUseHours: method === 'H',
    availPayFactor: availPayCode === 'OT' ? '1.5000' : '1.0000',
    availPayMethodCode: method,
    availPayReasonCode: reason,
    availPayRate,
    productivePayFlag: reason === 'R',
  };
}

/** Regular and overtime hours, a bonus and miles; the bonus is not shown. */
export const sampleProfile: Sparse<RosterProfile> = {
  batchNumber: '7',
  clientAvailablePayCodes: [
    payCode('REG'),
    payCode('OT'),
    payCode('BON', 'F', 'U'),
    payCode('MIL', 'P', 'U', '0.7000'),
  ],
  clientAvailableDeductionCodes: ['UNI', 'ADV'].map((availDeductionCode) => ({
    availDeductionCode,
    availDeductionCodeDescription: '',
  })),
  userViewPayCodes: [
    { userViewPayCode: 'OT', userViewShowPayCode: true },
    { userViewPayCode: 'REG', userViewShowPayCode: true },
    { userViewPayCode: 'BON', userViewShowPayCode: false },
  ],
  defaultUserViewPayCodes: [],
  clientDetailAllocColumns: ['DEPARTMENT', 'POSITION'],
  showPayRates: true,
};

/** Charged to another day and place than usual */
export function entry(
  payCode: string,
  hoursOrAmount: string,
  more: Partial<TimesheetEntry> = {},
): TimesheetEntry {
  // Codes, date and rate differ from those of the sample employee, such as D2 against D1 and 30
  // against 20, so a mix-up of the two shows. The hours worked stay 7.50 whatever hoursOrAmount
  // is, unless overridden; overrides come last and win.
  return {
    chargeDate: '01/05/2027',
    payCode,
    payCodeDescription: `Pay code ${payCode}`,
    hoursOrAmount,
    hoursWorked: '7.50',
    payRate: '',
    effectivePayRate: '30.0000',
    disableBasePayRate: false,
    effectivePayRateOverrideFlag: false,
    suppressAllocationFlag: true,
    positionCode: 'DRIVER',
    positionDescription: 'Driver',
    payDivisionCode: 'D2',
    payDivisionDescription: 'West',
    payDepartmentCode: 'P2',
    payDepartmentDescription: 'Packing',
    payLocationCode: 'L2',
    payLocationDescription: 'Tucson',
    payProjectCode: 'J2',
    payProjectDescription: 'Fair',
    payShiftCode: 'S2',
    payShiftDescription: 'Late',
    ...more,
  };
}

/**
 * Overrides replace whole fields: a given list of entries takes the place of the empty one.
 */
export function employee(more: Sparse<EmployeeReplyRow> = {}): Sparse<EmployeeReplyRow> {
  return {
    employeeId: '100',
    employeeSortName: 'Abbott, Omar',
    defaultChargeDate: '01/04/2027',
    payRatePerHour: '20.0000',
    payGroupCode: 'W',
    detailTimeSheetEntry: [],
    detailDeductionsEntry: [],
    homePositionCode: 'BAKER',
    homeDivisionCode: 'D1',
    homeDepartmentCode: 'P1',
    homeLocationCode: 'L1',
    homeShiftCode: 'S1',
    homeProjectCode: 'J1',
    ...more,
  };
}

/**
 * Two days: the employee's default charge date and the date of the sample entries.
 */
export const samplePeriod = { periodStartDate: '01/04/2027', periodEndDate: '01/05/2027' };

/** The row of an employee with these entries, and what its figures follow from */
export function sampleRow(
  detailTimeSheetEntry: TimesheetEntry[],
  {
    equivalentHoursWorked = [] as EquivalentHours[],
    ...profile
  }: Sparse<RosterProfile> & Partial<SheetRules> = {},
): { row: TimesheetRow; rules: SheetRules } {
  // Profile fields from the test replace the sample's as a whole. The equivalent hours were split
  // off before, as they belong to the rules and not to the profile.
  const { payCodes, employees } = timesheetFrom(
    samplePeriod,
    { ...sampleProfile, ...profile },
    [],
    [employee({ detailTimeSheetEntry })],
  );
  // The pay codes come from the same call as the row, so the rules match its columns.
  return { row: employees[0], rules: { payCodes, equivalentHoursWorked } };
}
