import { absenceTypes } from '../lookups/codes.ts';
import { sum } from './money.ts';
import type { Payment } from './payments.ts';

export interface TimeOffBalance {
  absenceCode: string;
  description: string;
  carryOver: number;
  accrued: number;
  used: number;
  available: number;
}

/** Hours off earned by each paid hour */
const accrualRates: Record<string, number> = { VAC: 0.05, SICK: 0.025, PERS: 0.0125 };
const accruingPay = ['REG', 'PTO', 'HOL'];
/** Of what is left at the end of a year, this much stays. */
const mostCarriedOver = 40;

/** The time off of one employee in a year, from what was paid in that year and the one before. */
export function timeOffBalances(payments: Payment[], year: number): TimeOffBalance[] {
  return absenceTypes.map(({ code, description }) => {
    const inYear = (wanted: number) => {
      const earnings = payments
        .filter(({ batch }) => batch.payDate.endsWith(String(wanted)))
        .flatMap(({ voucher }) => voucher.earnings);
      return {
        accrued: sum(earnings, ({ payCode, units }) =>
          accruingPay.includes(payCode) ? units * accrualRates[code] : 0,
        ),
        used: sum(earnings, ({ absenceCode, units }) => (absenceCode === code ? units : 0)),
      };
    };
    const before = inYear(year - 1);
    const carryOver = sum(
      [Math.min(mostCarriedOver, Math.max(0, before.accrued - before.used))],
      Number,
    );
    const { accrued, used } = inYear(year);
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
