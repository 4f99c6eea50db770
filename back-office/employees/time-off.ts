import { describe } from '../codes.ts';
import { dayText } from '../dates.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText } from '../ledger/money.ts';
import { timeOffBalances, timeOffMovements } from '../ledger/time-off.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { envelope, type Call, type Operations } from '../operation.ts';
import { employeeOf } from './find.ts';

interface Named {
  employeeId: string;
  clientId: string;
}

export const timeOffOperations: Operations = {
  clientEmployeePTO: envelope<Named>((call) => {
    const { payments, year } = paidLately(call);
    const yearEndDate = `12/31/${year}`;
    return {
      employeePtoSummary: timeOffBalances(payments, year).map((balance) => ({
        ptoType: balance.absenceCode,
        ptoDescription: balance.description,
        carryOver: amountText(balance.carryOver),
        carryOverExpiresDate: balance.carryOver ? yearEndDate : '',
        hoursAccrued: amountText(balance.accrued),
        hoursTaken: amountText(balance.used),
        hoursAvailable: amountText(balance.available),
        maxUseAvailable: amountText(Math.max(0, balance.available)),
        accruedThruDate: payments.at(-1)?.batch.payDate ?? dayText(call.world.today),
        yearEndDate,
      })),
    };
  }),

  /** Newest first; they add up to the balances. */
  clientEmployeePTOViewDetail: envelope<Named>((call) => {
    const { payments, year } = paidLately(call);
    const carried = timeOffBalances(payments, year)
      .filter(({ carryOver }) => carryOver)
      .map(({ absenceCode, carryOver }) =>
        transaction(`CO${year}`, `01/01/${year}`, absenceCode, {
          carryOver,
          comment: `Carried over from ${year - 1}`,
        }),
      );
    const moved = timeOffMovements(payments, year)
      .filter(({ accrued, used }) => accrued || used)
      .map(({ payment: { batch, voucher }, absenceCode, accrued, used }) =>
        transaction(voucher.voucherNumber, batch.payDate, absenceCode, { accrued, used }),
      );
    return { employeePtoDetails: [...carried, ...moved].reverse() };
  }),
};

/** A year's time off follows from its pays and those of the year before. */
function paidLately(call: Call<Named>) {
  const year = call.world.today.getFullYear();
  return { year, payments: paymentsTo(call.world, employeeOf(call), year - 1) };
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
