/*
 * Puts together what payroll needs to know about an employee today, and decides whether a pay
 * period concerns them. The payee gathers rates, deposits and deductions from their own modules
 * into one object. The checks below work on plain employment data and dates, and being on unpaid
 * leave does not by itself take somebody out of a period.
 */
import { readDay } from '../dates.ts';
import type { Employee, Employment } from '../model.ts';
import type { World } from '../world.ts';
import { recurringDeductions, standing } from './deductions.ts';
import { garnishmentDeductions } from './garnishments.ts';
import { loanDeductions } from './loans.ts';
import type { PayPeriod } from './pay-periods.ts';
import { jobRates, payCodeOverrides } from './pay-rates.ts';
import { retirementDeductions } from './retirement.ts';
import { spendingDeductions } from './spending-accounts.ts';
import { activeDeposits, type Payee } from './voucher.ts';

/** The employee as of today, with what is taken from the pay. */
export function payee(world: World, employee: Employee): Payee {
  // Employment and compensation are shallow copies, so setting a field on the payee's leaves the
  // employee's as it was.
  return {
    employee,
    employment: { ...employee.employment },
    compensation: { ...employee.compensation },
    rates: {
      jobs: jobRates(world, employee),
      payCodes: payCodeOverrides(world, employee),
    },
    deposits: activeDeposits(employee),
    deductions: [
      ...garnishmentDeductions(world, employee),
      ...recurringDeductions(world, employee).map((line) => standing(world, employee, line)),
      ...retirementDeductions(world, employee),
      ...spendingDeductions(world, employee),
      ...loanDeductions(world, employee),
    ],
  };
}

/** Whether the employee is on a leave in these days for which the company doesn't pay. */
export function isOnUnpaidLeave(
  { employment }: Pick<Employee, 'employment'>,
  { start }: Pick<PayPeriod, 'start'>,
): boolean {
  // A leave that begins after the first day of the period does not count for that period.
  return ['F', 'LU'].includes(employment.statusCode) && readDay(employment.statusDate) <= start;
}

/** Whether the payroll of these days has the employee in it. */
export function isPaidIn(
  { employment, compensation }: Pick<Employee, 'employment' | 'compensation'>,
  { payGroup, start, end }: Omit<PayPeriod, 'payDate'>,
): boolean {
  return compensation.payGroup === payGroup && isEmployedBetween(employment, start, end);
}

export function isEmployedBetween(
  { lastHireDate, statusCode, statusDate }: Employment,
  start: Date,
  end: Date,
): boolean {
  // Both ends are included. For 12/07 to 12/13, somebody hired on 12/13 or terminated on 12/07 is
  // in, but not one terminated on 12/06.
  return readDay(lastHireDate) <= end && (statusCode !== 'TM' || readDay(statusDate) >= start);
}
