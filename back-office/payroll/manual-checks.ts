import { clientEnvelope } from '../client-users.ts';
import { dayText, readDay } from '../dates.ts';
import { asPlanned } from '../employees/change-log.ts';
import { employeeOf, fullName } from '../employees/find.ts';
import { batch, payTotals, type Voucher } from '../ledger/batch.ts';
import { batches, clientBatches } from '../ledger/ledger.ts';
import { amountText } from '../ledger/money.ts';
import { payee } from '../ledger/payee.ts';
import { voucherNumber, writeVoucher } from '../ledger/voucher.ts';
import { Refusal, type Operations } from '../operation.ts';
import { actorIn } from '../sign-in/accounts.ts';
import { notePaidTimeOff } from '../tasks/paid-time-off.ts';
import { keep } from '../world.ts';
import { earning, enteredRate, nextBatchNumber } from './run.ts';
import { payrollRuns } from './runs.ts';
import { employeeRow, readEntries, timesheetProfile, told, type SentRow } from './timesheets.ts';

interface Dates {
  manualCheckDate: string;
  periodStartDate: string;
  periodEndDate: string;
}

interface CalculatedCheck extends Dates {
  clientId: string;
  voucher: Voucher;
  /** Under which it was recorded */
  checkNumber?: string;
}

/** By their reference. What is recorded is what was calculated, whatever the portal sends. */
const calculated = keep(() => new Map<string, CalculatedCheck>());

/** A single pay check, which the client writes on paper. */
export const manualCheckOperations: Operations = {
  clientPayrollGetManualCheck: clientEnvelope<{ employeeId: string }>((call) => {
    const { world, client } = call;
    const row = { payee: payee(world, employeeOf(call)), entries: [], deductions: [] };
    return {
      clientTimeSheetProfile: [timesheetProfile(call)],
      employeeTimeSheet: [employeeRow(row, dayText(world.today), client)],
    };
  }),

  clientPayrollCalculateManualCheck: clientEnvelope<
    Dates & {
      employeeId: string;
      detailPayEntry: SentRow['detailTimeSheetEntry'];
      /** Takes what is taken from every pay; else only the deductions of the check are. */
      deductionPeriod: string;
      detailDeductionsEntry: SentRow['detailDeductionsEntry'];
    }
  >((call) => {
    const { input, world, client } = call;
    const { manualCheckDate, periodStartDate, periodEndDate, employeeId } = input;
    if (!manualCheckDate || !periodStartDate || !periodEndDate) {
      throw new Refusal('Please enter the check date and the pay period.');
    }
    const employee = employeeOf(call);
    const today = payee(world, employee);
    const paid = { ...today, ...asPlanned(world, employee, readDay(periodEndDate)) };
    const sent = {
      employeeId,
      // They come with the rate of today, also where a raise is planned.
      detailTimeSheetEntry: input.detailPayEntry.map((line) => ({
        ...line,
        payRate: enteredRate(today, line.payCode ?? '', told(line.payRate)),
      })),
      detailDeductionsEntry: input.detailDeductionsEntry,
    };
    const row = { payee: paid, entries: [], deductions: [] };
    const entries = readEntries(sent, row, periodEndDate, client).filter(
      ({ hoursOrAmount }) => hoursOrAmount,
    );
    const batchNumber = nextBatchNumber([...batches(world), ...payrollRuns(world)], client);
    const voucher = writeVoucher(
      voucherNumber(batchNumber, 0),
      input.deductionPeriod ? paid : { ...paid, deductions: [] },
      client,
      { start: readDay(periodStartDate), payDate: readDay(manualCheckDate) },
      entries.map(earning),
    );
    for (const { deductionCode, deductionAmount } of input.detailDeductionsEntry) {
      const amount = Number(deductionAmount);
      voucher.deductions.push({ deductionCode, amount, employerAmount: 0 });
    }
    const totals = payTotals(voucher);
    if (totals.netPay < 0) {
      throw new Refusal(
        `The deductions and taxes of ${fullName(voucher.employee)} are higher than the pay.`,
      );
    }
    const payCheckReference = `MC${calculated(world).size + 1}`;
    calculated(world).set(payCheckReference, {
      clientId: client.clientId,
      voucher,
      manualCheckDate,
      periodStartDate,
      periodEndDate,
    });
    return {
      manualCheckRequestReport: [
        {
          voucherNumber: voucher.voucherNumber,
          payCheckReference,
          voucherType: 'M',
          grossPay: amountText(totals.grossPay),
          taxes: amountText(totals.taxes),
          deductions: amountText(totals.deductions),
          netPay: amountText(totals.netPay),
          payDataTable: voucher.earnings.map(({ payCode, units, rate, amount }) => ({
            payCode,
            payHoursUnits: units.toFixed(2),
            payRate: rate.toFixed(4),
            payAmount: amountText(amount),
          })),
          taxTable: voucher.taxes.map(({ taxCode, description, wages, amount }) => ({
            taxCode,
            taxDescription: description,
            taxableAmount: amountText(wages),
            amountWithheld: amountText(amount),
          })),
          deductionDataTable: voucher.deductions.map(({ deductionCode, amount }) => ({
            deductionCode,
            deductionAmount: amountText(amount),
          })),
        },
      ],
    };
  }),

  clientPayrollSetManualCheckSubmit: clientEnvelope<
    Dates & { manualCheckNumber: string; payCheckReference: string; netPay: string }
  >(({ input, world, client, session }) => {
    const { manualCheckNumber, payCheckReference } = input;
    const check = calculated(world).get(payCheckReference);
    if (!check || check.clientId !== client.clientId) {
      throw new Refusal('This check was not calculated.');
    }
    if (check.checkNumber) {
      throw new Refusal(`This check was recorded before, with number ${check.checkNumber}.`);
    }
    const { voucher, manualCheckDate, periodStartDate, periodEndDate } = check;
    const days = [manualCheckDate, periodStartDate, periodEndDate];
    const netPay = payTotals(voucher).netPay;
    if (
      input.netPay !== amountText(netPay) ||
      days.join() !== [input.manualCheckDate, input.periodStartDate, input.periodEndDate].join()
    ) {
      throw new Refusal('The check differs from its calculation.');
    }
    if (!/^[1-9]\d*$/.test(manualCheckNumber)) throw new Refusal('Please enter a check number.');
    const vouchers = clientBatches(world, client).flatMap((batch) => batch.vouchers);
    if (vouchers.some(({ checkNumber }) => checkNumber === manualCheckNumber)) {
      throw new Refusal(`Check number ${manualCheckNumber} was used before.`);
    }
    check.checkNumber = manualCheckNumber;
    const batchNumber = nextBatchNumber([...batches(world), ...payrollRuns(world)], client);
    const recorded = {
      ...voucher,
      voucherNumber: voucherNumber(batchNumber, 0),
      checkNumber: manualCheckNumber,
    };
    const written = batch(
      {
        clientId: client.clientId,
        batchNumber,
        description: 'Manual Check',
        payrollType: 'Manual Check',
        payGroups: ['Manual'],
        periodStart: periodStartDate,
        periodEnd: periodEndDate,
        payDate: manualCheckDate,
        approvedBy: actorIn(session),
      },
      () => [recorded],
    );
    batches(world).push(written);
    notePaidTimeOff(world, client, written);
    return {
      recordUpdateStatus: [
        `Check ${manualCheckNumber} for ${fullName(voucher.employee)} over $${amountText(netPay)} has been recorded.`,
      ],
    };
  }),
};
