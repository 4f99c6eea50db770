import { readDay } from '../dates.ts';
import { Refusal } from '../operation.ts';
import type { Batch, Voucher } from './batch.ts';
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
