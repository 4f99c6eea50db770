/*
 * Adds up what a client's payrolls cost month by month, and tells where the checks of the latest
 * ones are. Both operations start from the batches of the client. The history makes one date per
 * month, lets paidIn pick the batches paid in that month and total their vouchers, and drops
 * months without wages. Shipments are worked out from the pay date at each call, so no state of
 * theirs is kept here.
 */
import { dayText, readDay } from '../dates.ts';
import { billing, payTotals, type Batch } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { sum } from '../ledger/money.ts';
import { dataIn, envelope, type Operations } from '../operation.ts';
import { deliveryDay } from '../payroll/run.ts';

const monthName = new Intl.DateTimeFormat('en-US', { month: 'long' });

export const payrollHistory: Operations = {
  /** Without a number of months: the current year. */
  dashboardGetCostHistoryData: envelope<{ batchMonths: string; includePreviousYear?: boolean }>(
    ({ input, world, client }) => {
      const { today } = world;
      // In May getMonth() is 4, so an empty value gives 5 months, January to May.
      const count = input.batchMonths ? Number(input.batchMonths) : today.getMonth() + 1;
      const batches = clientBatches(world, client);
      // Date carries months below zero into the year before: 12 months asked for in March begin at
      // 2 - 12 + 1 = -9, April of the previous year.
      const months = (year: number) =>
        Array.from({ length: count }, (_, index) =>
          paidIn(batches, new Date(year, today.getMonth() - count + 1 + index, 1)),
        ).filter(({ grossWages }) => grossWages);
      return {
        payrollCostByMonth: months(today.getFullYear()),
        ...(input.includePreviousYear && {
          payrollCostByMonthPrevious: months(today.getFullYear() - 1),
        }),
      };
    },
  ),

  /** The checks of the latest payrolls. One is on its way once it was approved. */
  clientGetConciseShipments: dataIn(({ world, client }) => ({
    content: clientBatches(world, client)
      .slice(-4)
      .map(({ batchNumber, payDate }) => {
        const delivery = deliveryDay(readDay(payDate));
        const isDelivered = delivery < world.today;
        const [site] = client.worksites;
        // Batch 123 gets 748900000123, the same at each call.
        return {
          trackingId: `7489${batchNumber.padStart(8, '0')}`,
          address: {
            addressLine: site.address1,
            city: site.city,
            state: site.stateCode,
            zipCode: site.zip,
          },
          vendor: 'FedEx',
          shipmentStatus: isDelivered ? 'DELIVERED_SCAN' : 'IN_TRANSIT',
          estimatedDelivery: dayText(delivery),
          orderDate: payDate,
        };
      }),
  })),
};

function paidIn(batches: Batch[], month: Date) {
  const vouchers = batches
    .filter(({ payDate }) => {
      const day = readDay(payDate);
      // Without the year, March would also collect the payrolls of other Marches.
      return day.getFullYear() === month.getFullYear() && day.getMonth() === month.getMonth();
    })
    .flatMap((batch) => batch.vouchers);
  return {
    month: monthName.format(month),
    year: String(month.getFullYear()),
    grossWages: sum(vouchers, (voucher) => payTotals(voucher).grossPay),
    invoiceAmount: sum(vouchers, (voucher) => billing(voucher).totalInvoice),
  };
}
