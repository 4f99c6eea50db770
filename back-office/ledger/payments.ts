import { readDay } from '../dates.ts';
import { Refusal } from '../operation.ts';
import { workOf, type Batch, type Voucher } from './batch.ts';
import { weeksPerPay } from './pay-periods.ts';

/** A voucher, and the batch that says when it was paid and for which days. */
export interface Payment {
  batch: Batch;
  voucher: Voucher;
}

/** What a voucher pays for; corrections pay for weeks that a regular payroll has paid. */
export function weeksWorked({ batch, voucher }: Payment): number {
  return batch.payrollType === 'Regular' ? weeksPerPay(voucher.compensation.payGroup) : 0;
}

/** What was paid from one day to another, both included. */
export function paymentsBetween(batches: Batch[], start: string, end: string): Payment[] {
  if (!start || !end) throw new Refusal('Please enter the start and the end date.');
  const [first, last] = [readDay(start), readDay(end)];
  return paymentsOf(
    batches.filter(({ payDate }) => readDay(payDate) >= first && readDay(payDate) <= last),
  );
}

export function paymentsOf(batches: Batch[]): Payment[] {
  return batches.flatMap((batch) => batch.vouchers.map((voucher) => ({ batch, voucher })));
}

/**
 * A payment for each place that its earnings were charged to, as if the employee had worked there alone. The first
 * has all that was taken from them, and all that they cost besides.
 */
export function byPlace(payment: Payment): Payment[] {
  const { batch, voucher } = payment;
  if (!voucher.earnings.some(({ place }) => place)) return [payment];
  const places = Map.groupBy(voucher.earnings, ({ place }) => JSON.stringify(place));
  const { classCode } = voucher.workersComp;
  const nothingElse = {
    deductions: [],
    taxes: [],
    employerTaxes: [],
    workersComp: { classCode, wages: 0, amount: 0 },
    administrationFee: 0,
  };
  return [...places.values()].map((earnings, index) => ({
    batch,
    voucher: {
      ...voucher,
      employment: workOf(voucher, earnings[0]),
      earnings,
      ...(index && nothingElse),
    },
  }));
}

/** Lines of many vouchers, under what they have in common. */
export function linesBy<Line>(
  payments: Payment[],
  lines: (voucher: Voucher) => Line[],
  name: (line: Line) => string,
): [string, Line[]][] {
  return [
    ...Map.groupBy(
      payments.flatMap(({ voucher }) => lines(voucher)),
      name,
    ),
  ];
}
