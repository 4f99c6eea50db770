import { addDays, dayText } from '../dates.ts';
import { batch, type Batch, type Earning } from '../ledger/batch.ts';
import { cents } from '../ledger/money.ts';
import { bankingDay } from '../ledger/pay-periods.ts';
import { baseRate } from '../ledger/pay-rates.ts';
import {
  activeDeposits,
  voucherNumber,
  withinPay,
  writeVoucher,
  type Payee,
} from '../ledger/voucher.ts';
import type { Client, Employment } from '../model.ts';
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
  /** A base rate that somebody has entered */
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

/** The days for which a payroll pays the people of a pay group. Off cycle, they are the same for all. */
export function periodFor({ payGroups }: PayrollRun, payGroup: string): RunPayGroup {
  return payGroups.find(({ payGroupCode }) => payGroupCode === payGroup) ?? payGroups[0];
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

/** Checks on paper come a day before they can be cashed. */
export function deliveryDay(payDate: Date): Date {
  return bankingDay(addDays(payDate, -1));
}

/** The last day for timesheets */
export function cutoff(payDate: Date): Date {
  return bankingDay(addDays(deliveryDay(payDate), -1));
}

/** An entry for the employee's usual place of work. */
export function usualEntry(
  payee: Payee,
  payCode: string,
  hoursOrAmount: number,
  chargeDate: string,
): TimesheetEntry {
  return rated(payee, {
    chargeDate,
    payCode,
    hoursOrAmount,
    hoursWorked: payCodeRule(payCode).isProductive ? hoursOrAmount : 0,
    effectivePayRate: 0,
    effectivePayRateOverrideFlag: false,
    disableBasePayRate: false,
    suppressAllocationFlag: false,
    ...atHome(payee.employment),
  });
}

/** The place of entries at home */
export function atHome(home: Employment) {
  return {
    positionCode: home.jobCode,
    payDivisionCode: home.divisionCode,
    payDepartmentCode: home.departmentCode,
    payLocationCode: home.worksiteCode,
    payProjectCode: home.projectCode,
    payShiftCode: home.shiftCode,
  };
}

/** The entry with what an hour or a unit pays by now, unless somebody has entered that. */
export function rated(payee: Payee, entry: TimesheetEntry): TimesheetEntry {
  if (entry.effectivePayRateOverrideFlag) return entry;
  const { payCode, positionCode, payRate = baseRate(payee, payCode, positionCode) } = entry;
  const { isHourly, rate } = payCodeRule(payCode);
  return { ...entry, effectivePayRate: isHourly ? hourlyRate(payCode, payRate) : rate };
}

/** A base rate that was sent. The employee's own one comes with every line, and says nothing. */
export function enteredRate(
  { compensation }: Payee,
  payCode: string,
  payRate: number | undefined,
): number | undefined {
  const isOwn = payRate?.toFixed(4) === compensation.payRate.toFixed(4);
  return isOwn || !payCodeRule(payCode).isHourly ? undefined : payRate;
}

/** Pays an approved run: it becomes a batch of the ledger. */
export function paid(run: PayrollRun, client: Client, approvedBy: string): Batch {
  const rows = run.timesheets.flatMap(({ rows }) => rows).filter(({ entries }) => entries.length);
  const [first] = run.payGroups;
  const vouchers = rows.map(({ payee, entries, deductions }, index) => {
    // What is taken from every pay is not taken from an extra one, such as a bonus.
    const isExtra = run.isOffCycle || !entries.some(({ payCode }) => payCodeRule(payCode).isHourly);
    const deposits = activeDeposits(payee.employee);
    const voucher = writeVoucher(
      voucherNumber(run.batchNumber, index),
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

export function earning(entry: TimesheetEntry): Earning {
  const { payCode, hoursOrAmount, hoursWorked, effectivePayRate } = entry;
  const { method, isExpense } = payCodeRule(payCode);
  const amount = cents(hoursOrAmount * effectivePayRate);
  return {
    payCode,
    chargeDate: entry.chargeDate,
    place: {
      jobCode: entry.positionCode,
      divisionCode: entry.payDivisionCode,
      departmentCode: entry.payDepartmentCode,
      worksiteCode: entry.payLocationCode,
      projectCode: entry.payProjectCode,
      shiftCode: entry.payShiftCode,
    },
    // An amount is paid once, not by the dollar.
    ...(method === 'F'
      ? { units: 1, rate: amount }
      : { units: hoursOrAmount, rate: effectivePayRate }),
    hoursWorked,
    amount,
    isExpense,
    absenceCode: payCode === 'PTO' ? 'VAC' : undefined,
  };
}
