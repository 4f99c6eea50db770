import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { absenceTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import { sum } from './money.ts';
import type { Payment } from './payments.ts';
import { isNewlyHired } from './waiting-period.ts';

export interface TimeOffBalance {
  absenceCode: string;
  description: string;
  carryOver: number;
  accrued: number;
  used: number;
  available: number;
}

/** A kind of time off that an employee earns. */
export interface TimeOffEnrollment {
  absenceCode: string;
  /** Pays up to this day, if any, are in the hours that came with the enrollment. */
  accruedThruDate: string;
  carryOverExpiresOn: string;
  yearEndDate: string;
  madeOn: string;
}

/** Who was hired of late has none yet. */
export const timeOffEnrollments = keepEach((world, employee: Employee): TimeOffEnrollment[] => {
  if (isNewlyHired(world, employee)) return [];
  const yearEndDate = `12/31/${world.today.getFullYear()}`;
  return absenceTypes.map(({ code }) => ({
    absenceCode: code,
    accruedThruDate: '',
    carryOverExpiresOn: yearEndDate,
    yearEndDate,
    madeOn: employee.employment.originalHireDate,
  }));
});

/** Hours that the client has added to one kind of time off, or taken away. */
export interface TimeOffAdjustment {
  absenceCode: string;
  effectiveDate: string;
  accrued: number;
  used: number;
  carryOver: number;
  accruedThruDate: string;
  comment: string;
  madeOn: string;
}

export const timeOffAdjustments = keepEach((_, _employee: Employee): TimeOffAdjustment[] => []);

interface TimeOffRegisters {
  enrollments: TimeOffEnrollment[];
  adjustments: TimeOffAdjustment[];
}

/** What counts on a day; a pay of before knows nothing of what was entered later. */
export function registersOf(world: World, employee: Employee, day = world.today): TimeOffRegisters {
  const isKnown = ({ madeOn }: { madeOn: string }) => readDay(madeOn) <= day;
  return {
    enrollments: timeOffEnrollments(world, employee).filter(isKnown),
    adjustments: timeOffAdjustments(world, employee)
      .filter(isKnown)
      .filter(({ effectiveDate }) => readDay(effectiveDate) <= day),
  };
}

/** Hours off earned by each paid hour */
const accrualRates: Record<string, number> = { VAC: 0.05, SICK: 0.025, PERS: 0.0125 };
const accruingPay = ['REG', 'PTO', 'HOL'];

export function hoursEarned(absenceCode: string, paidHours: number): number {
  return paidHours * accrualRates[absenceCode];
}

/** Of what is left at the end of a year, this much stays. */
const mostCarriedOver = 40;

/** What one pay did to one kind of time off. */
interface TimeOffMovement {
  payment: Payment;
  absenceCode: string;
  accrued: number;
  used: number;
}

/** Days off count in the year in which they were, also when they are paid in the next. */
export function timeOffMovements(
  payments: Payment[],
  year: number,
  enrollments: TimeOffEnrollment[],
): TimeOffMovement[] {
  return payments
    .filter(({ batch }) => batch.periodEnd.endsWith(String(year)))
    .flatMap((payment) =>
      enrollments
        .filter(({ accruedThruDate }) => isAfter(payment, accruedThruDate))
        .map(({ absenceCode }) => ({
          payment,
          absenceCode,
          accrued: sum(payment.voucher.earnings, ({ payCode, units }) =>
            accruingPay.includes(payCode) ? hoursEarned(absenceCode, units) : 0,
          ),
          used: sum(payment.voucher.earnings, (earning) =>
            earning.absenceCode === absenceCode ? earning.units : 0,
          ),
        })),
    );
}

function isAfter({ batch }: Payment, day: string): boolean {
  return !day || readDay(batch.periodEnd) > readDay(day);
}

/** The time off of one employee in a year, from what was paid for that year and the one before. */
export function timeOffBalances(
  payments: Payment[],
  year: number,
  { enrollments, adjustments }: TimeOffRegisters,
): TimeOffBalance[] {
  const [before, current] = [year - 1, year].map((wanted) => [
    ...timeOffMovements(payments, wanted, enrollments).map((movement) => ({
      ...movement,
      carryOver: 0,
    })),
    ...adjustments.filter(({ effectiveDate }) => effectiveDate.endsWith(String(wanted))),
  ]);
  return enrollments.map(({ absenceCode: code }) => {
    const totals = (movements: typeof current) => {
      const own = movements.filter(({ absenceCode }) => absenceCode === code);
      return {
        accrued: sum(own, ({ accrued }) => accrued),
        used: sum(own, ({ used }) => used),
        carriedOver: sum(own, ({ carryOver }) => carryOver),
      };
    };
    const last = totals(before);
    const left = Math.max(0, last.carriedOver + last.accrued - last.used);
    const { accrued, used, carriedOver } = totals(current);
    const carryOver = sum([Math.min(mostCarriedOver, left), carriedOver], Number);
    return {
      absenceCode: code,
      description: describe(absenceTypes, code),
      carryOver,
      accrued,
      used,
      available: sum([carryOver, accrued, -used], Number),
    };
  });
}
