/*
 * Answers two requests about an employee's time off: the balances of the current year, and the
 * transactions behind them. Both begin with timeOff, which gathers the year, the payments and the
 * employee's registers, and pass these on to the ledger functions that do the arithmetic. What
 * comes back is turned into the text amounts and dates of the reply.
 */
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText } from '../ledger/money.ts';
import { registersOf, timeOffBalances, timeOffMovements } from '../ledger/time-off.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { envelope, type Call, type Operations } from '../operation.ts';
import { employeeOf, type Named } from './find.ts';

export const timeOffOperations: Operations = {
  clientEmployeePTO: envelope<Named>((call) => {
    const { payments, year, registers } = timeOff(call);
    // Takes the last payment for the latest one, so paymentsTo has to return them oldest first.
    // Without payments this is undefined, which latest skips.
    const paidThruDate = payments.at(-1)?.batch.periodEnd;
    return {
      employeePtoSummary: timeOffBalances(payments, year, registers).map((balance, index) => {
        // Balances and enrollments are matched by position, so timeOffBalances has to return one
        // balance for each enrollment, in the same order.
        const { accruedThruDate, carryOverExpiresOn, yearEndDate } = registers.enrollments[index];
        // An expiry date goes out only when something was carried over. With -4 hours available,
        // hoursAvailable is made from -4 but maxUseAvailable from 0.
        return {
          ptoType: balance.absenceCode,
          ptoDescription: balance.description,
          carryOver: amountText(balance.carryOver),
          carryOverExpiresDate: balance.carryOver ? carryOverExpiresOn : '',
          hoursAccrued: amountText(balance.accrued),
          hoursTaken: amountText(balance.used),
          hoursAvailable: amountText(balance.available),
          maxUseAvailable: amountText(Math.max(0, balance.available)),
          accruedThruDate: latest(paidThruDate, accruedThruDate) ?? dayText(call.world.today),
          yearEndDate,
        };
      }),
    };
  }),

  /** Newest first; they add up to the balances. */
  clientEmployeePTOViewDetail: envelope<Named>((call) => {
    const { payments, year, registers } = timeOff(call);
    const { adjustments, enrollments } = registers;
    // Dates end with their year: in 2025, 12/31/2024 is earlier and 01/01/2025 is not.
    const isEarlier = (day: string) => !day.endsWith(String(year));
    const earlier = adjustments.filter(({ effectiveDate }) => isEarlier(effectiveDate));
    // Only adjustments of earlier years go in, since those of this year get rows of their own
    // below and would otherwise count twice. Of the result only carryOver is used.
    const carried = timeOffBalances(payments, year, { enrollments, adjustments: earlier })
      .filter(({ carryOver }) => carryOver)
      .map(({ absenceCode, carryOver }) =>
        transaction(`CO${year}`, `01/01/${year}`, absenceCode, {
          carryOver,
          comment: `Carried over from ${year - 1}`,
        }),
      );
    const moved = timeOffMovements(payments, year, enrollments)
      .filter(({ accrued, used }) => accrued || used)
      .map(({ payment: { batch, voucher }, absenceCode, accrued, used }) =>
        transaction(voucher.voucherNumber, batch.periodEnd, absenceCode, { accrued, used }),
      );
    // Numbered after the filter, so ADJ1 is the first adjustment of this year and not of the whole
    // register.
    const adjusted = adjustments
      .filter((adjustment) => !earlier.includes(adjustment))
      .map((adjustment, index) =>
        transaction(
          `ADJ${index + 1}`,
          adjustment.effectiveDate,
          adjustment.absenceCode,
          adjustment,
        ),
      );
    // The sort keeps rows of the same day in the order carried, moved, adjusted. The later reverse
    // turns that around too, so a carry-over stands below other rows of January 1.
    const all = [...carried, ...moved, ...adjusted].sort(
      (a, b) => readDay(a.effectiveDate).getTime() - readDay(b.effectiveDate).getTime(),
    );
    return { employeePtoDetails: all.reverse() };
  }),
};

/** A year's time off follows from its pays and those of the year before, and from adjustments. */
export function timeOff(call: Call<Named>) {
  const { world } = call;
  const employee = employeeOf(call);
  const year = world.today.getFullYear();
  return {
    year,
    payments: paymentsTo(world, employee, year - 1),
    registers: registersOf(world, employee),
  };
}

/**
 * Compares days as dates, because as text 12/31/2024 would come after 01/15/2025. Missing and
 * empty days are dropped; if none is left the result is undefined, and the caller falls back on
 * today.
 */
function latest(...days: (string | undefined)[]): string | undefined {
  const inOrder = days.filter((day) => !!day) as string[];
  return inOrder.sort((a, b) => readDay(a).getTime() - readDay(b).getTime()).at(-1);
}

function transaction(
  referenceNumber: string,
  effectiveDate: string,
  absenceCode: string,
  { accrued = 0, used = 0, carryOver = 0, comment = '' },
) {
  return {
    referenceNumber,
    effectiveDate,
    absenceCode,
    absenceDescription: describe(absenceTypes, absenceCode),
    hoursAbsent: amountText(used),
    hoursAccrued: amountText(accrued),
    hoursCarriedOver: amountText(carryOver),
    comment,
  };
}
