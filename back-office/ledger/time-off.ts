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
}

/** Who was hired of late has none yet. */
export const timeOffEnrollments = keepEach((world, employee: Employee): TimeOffEnrollment[] =>
  isNewlyHired(world, employee) ? [] : absenceTypes.map(({ code }) => ({ absenceCode: code })),
);

/** Hours that the client has added to one kind of time off, or taken away. */
export interface TimeOffAdjustment {
  absenceCode: string;
  effectiveDate: string;
  accrued: number;
  carryOver: number;
  accruedThruDate: string;
  comment: string;
  madeOn: string;
}

export const timeOffAdjustments = keepEach((_, _employee: Employee): TimeOffAdjustment[] => []);

/** Those that count on a day; what was paid before one was made knows nothing of it. */
export function adjustmentsTo(world: World, employee: Employee, day = world.today) {
  return timeOffAdjustments(world, employee).filter(
    ({ effectiveDate, madeOn }) => readDay(effectiveDate) <= day && readDay(madeOn) <= day,
  );
}

/** Hours off earned by each paid hour */
const accrualRates: Record<string, number> = { VAC: 0.05, SICK: 0.025, PERS: 0.0125 };
const accruingPay = ['REG', 'PTO', 'HOL'];
/** Of what is left at the end of a year, this much stays. */
const mostCarriedOver = 40;

/** What one pay did to one kind of time off. */
export interface TimeOffMovement {
  payment: Payment;
  absenceCode: string;
  accrued: number;
  used: number;
}

export function timeOffMovements(payments: Payment[], year: number): TimeOffMovement[] {
  return payments
    .filter(({ batch }) => batch.payDate.endsWith(String(year)))
    .flatMap((payment) =>
      absenceTypes.map(({ code }) => ({
        payment,
        absenceCode: code,
        accrued: sum(payment.voucher.earnings, ({ payCode, units }) =>
          accruingPay.includes(payCode) ? units * accrualRates[code] : 0,
        ),
        used: sum(payment.voucher.earnings, ({ absenceCode, units }) =>
          absenceCode === code ? units : 0,
        ),
      })),
    );
}

/** The time off of one employee in a year, from what was paid in that year and the one before. */
export function timeOffBalances(
  payments: Payment[],
  year: number,
  adjustments: TimeOffAdjustment[],
): TimeOffBalance[] {
  const [before, current] = [year - 1, year].map((wanted) => [
    ...timeOffMovements(payments, wanted).map((movement) => ({ ...movement, carryOver: 0 })),
    ...adjustments
      .filter(({ effectiveDate }) => effectiveDate.endsWith(String(wanted)))
      .map((adjustment) => ({ ...adjustment, used: 0 })),
  ]);
  return absenceTypes.map(({ code, description }) => {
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
      description,
      carryOver,
      accrued,
      used,
      available: sum([carryOver, accrued, -used], Number),
    };
  });
}
