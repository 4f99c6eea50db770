import { addDays, dayText } from '../dates.ts';
import { batch, type Batch, type Earning } from '../ledger/batch.ts';
import { cents } from '../ledger/money.ts';
import {
  activeDeposits,
  voucherNumber,
  withinPay,
  writeVoucher,
  type Payee,
} from '../ledger/voucher.ts';
import type { Client } from '../model.ts';
import { Refusal } from '../operation.ts';
import { hourlyRate, payCodeRule } from './pay-codes.ts';

/**
 * A payroll on its way to the ledger. It is open until all its timesheets were submitted, then in
 * progress while we calculate it, then the client approves it, which pays it, or sends it back.
 */
export interface PayrollRun {
  clientId: string;
  batchNumber: string;
  description: string;
  frequency: string;
  isOffCycle: boolean;
  payDate: Date;
  cutoffDate: Date;
  /** The batch is broken down by worksite. */
  isByLocation: boolean;
  payGroups: RunPayGroup[];
  timesheets: Timesheet[];
  /** When the calculation is done; set by the submission. */
  calculatedAt?: number;
  denials: { dateSubmitted: string; timeSubmitted: string; denyComment: string }[];
}

export interface RunPayGroup {
  payGroupCode: string;
  payGroupDescription: string;
  start: Date;
  end: Date;
}

/** What is entered and submitted on its own: a worksite, a pay group, or a worksite's pay group. */
export interface Timesheet {
  breakValueCode: string;
  payGroupCode: string;
  status: 'new' | 'saved' | 'ready';
  rows: TimesheetRow[];
  /** The hours of the client's time vendor are in it. */
  isVendorImported?: boolean;
}

export interface TimesheetRow {
  payee: Payee;
  entries: TimesheetEntry[];
  /** By somebody: else they are the usual hours, for who is there. */
  isEntered?: boolean;
  /** Taken from this pay only */
  deductions: { deductionCode: string; deductionAmount: number }[];
}

export interface TimesheetEntry {
  chargeDate: string;
  payCode: string;
  hoursOrAmount: number;
  hoursWorked: number;
  /** Dollars for an hour or a unit, with the factor of the pay code. */
  effectivePayRate: number;
  /** A base rate that isn't the employee's */
  payRate?: number;
  /** The calculated rate was entered by hand. */
  effectivePayRateOverrideFlag: boolean;
  disableBasePayRate: boolean;
  suppressAllocationFlag: boolean;
  positionCode: string;
  payDivisionCode: string;
  payDepartmentCode: string;
  payLocationCode: string;
  payProjectCode: string;
  payShiftCode: string;
}

/** How calls name timesheets: by their codes, or with one word for all of them. */
export function timesheetsOf(
  { timesheets }: PayrollRun,
  { breakTypeValueCode = '', payGroupCode = '' }: TimesheetCodes,
): Timesheet[] {
  const found = timesheets.filter(
    (timesheet) =>
      [timesheet.breakValueCode, 'SUBMITALL'].includes(breakTypeValueCode) &&
      [timesheet.payGroupCode, '', 'SUBMITALL', 'CLEARALL'].includes(payGroupCode),
  );
  if (!found.length) throw new Refusal('We could not find this timesheet.');
  return found;
}

export interface TimesheetCodes {
  breakTypeValueCode?: string;
  payGroupCode?: string;
}

export function nextBatchNumber(
  batches: { clientId: string; batchNumber: string }[],
  client: Client,
): string {
  const numbers = batches
    .filter(({ clientId }) => clientId === client.clientId)
    .map(({ batchNumber }) => Number(batchNumber));
  return String(Math.max(...numbers, Number(client.clientId.at(-1)) * 10_000) + 1);
}

/** The last day for timesheets */
export function cutoff(payDate: Date): Date {
  return addDays(payDate, -2);
}

/** An entry for the employee's usual place of work. */
export function usualEntry(
  { employment, compensation }: Payee,
  payCode: string,
  hoursOrAmount: number,
  chargeDate: string,
): TimesheetEntry {
  const rule = payCodeRule(payCode);
  return {
    chargeDate,
    payCode,
    hoursOrAmount,
    hoursWorked: rule.isProductive ? hoursOrAmount : 0,
    effectivePayRate: rule.isHourly ? hourlyRate(payCode, compensation.payRate) : rule.rate,
    effectivePayRateOverrideFlag: false,
    disableBasePayRate: false,
    suppressAllocationFlag: false,
    positionCode: employment.jobCode,
    payDivisionCode: employment.divisionCode,
    payDepartmentCode: employment.departmentCode,
    payLocationCode: employment.worksiteCode,
    payProjectCode: employment.projectCode,
    payShiftCode: employment.shiftCode,
  };
}

/** Pays an approved run: it becomes a batch of the ledger. */
export function paid(run: PayrollRun, client: Client, approvedBy: string): Batch {
  const rows = run.timesheets.flatMap(({ rows }) => rows).filter(({ entries }) => entries.length);
  const [first] = run.payGroups;
  const vouchers = rows.map(({ payee, entries, deductions }, index) => {
    const deposits = activeDeposits(payee.employee);
    const isExtra = run.isOffCycle || !entries.some(({ payCode }) => payCode === 'REG');
    const voucher = writeVoucher(
      voucherNumber(run.batchNumber, index),
      // What is taken from every pay is not taken from an extra one.
      { ...payee, deposits, ...(isExtra && { deductions: [] }) },
      client,
      { start: first.start, payDate: run.payDate },
      entries.map(earning),
    );
    for (const { deductionCode, deductionAmount } of deductions) {
      voucher.deductions.push({ deductionCode, amount: deductionAmount, employerAmount: 0 });
    }
    return withinPay(voucher);
  });
  return batch(
    {
      clientId: run.clientId,
      batchNumber: run.batchNumber,
      description: run.description,
      payrollType: run.isOffCycle ? 'Off-Cycle' : 'Regular',
      payGroups: run.payGroups.map(({ payGroupDescription }) => payGroupDescription),
      periodStart: dayText(first.start),
      periodEnd: dayText(first.end),
      payDate: dayText(run.payDate),
      approvedBy,
    },
    () => vouchers,
  );
}

export function earning({
  payCode,
  hoursOrAmount,
  hoursWorked,
  effectivePayRate,
}: TimesheetEntry): Earning {
  return {
    payCode,
    units: hoursOrAmount,
    hoursWorked,
    rate: effectivePayRate,
    amount: cents(hoursOrAmount * effectivePayRate),
    isExpense: payCodeRule(payCode).isExpense,
    absenceCode: payCode === 'PTO' ? 'VAC' : undefined,
  };
}
