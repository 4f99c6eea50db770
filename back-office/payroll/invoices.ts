/*
 * Builds invoices from the ledger's batches when they are asked for; nothing is stored here.
 * `billing` prices a single voucher, `billOf` adds those prices up for a batch, and the replies
 * show the result as totals, as invoice lines or as one amount per invoice. An invoice number is
 * derived from its batch number, and finding an invoice means searching the client's batches for
 * it.
 */
import { clientEnvelope } from '../client-users.ts';
import { addDays, readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { billing, type Batch } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import type { Client } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { byName } from '../reports/payroll.ts';
import { batchToReport } from './runs.ts';

/**
 * Follows what `billing` returns, so the names in `parts` are checked against it.
 */
type Bill = ReturnType<typeof billing>;

/** What an invoice bills, in the order of its lines. */
const parts: [part: keyof Bill, text: string][] = [
  ['grossPayroll', 'Gross Payroll'],
  ['administrationFee', 'Administration Fee'],
  ['netBenefits', 'Benefits'],
  ['deductions', 'Deductions Credited'],
  ['workersCompensation', "Workers' Compensation"],
  ['comTaxes', 'Employer Taxes'],
  ['totalInvoice', 'Total Invoice'],
];

/** Each batch has its invoice: the sum of what its vouchers cost the client. */
export const invoiceOperations: Operations = {
  clientPayrollInvoiceSummaryDetail: clientEnvelope<{ batchNumber: string }>((call) => {
    const { vouchers } = batchToReport(call, call.input.batchNumber);
    // The totals are added from the unrounded amounts and only then turned into text, so they can
    // differ by a cent from the sum of the printed rows.
    const bill = billOf({ vouchers });
    // `toSorted` works on a copy: the vouchers of the batch keep their own order while the reply
    // lists them by employee name.
    return {
      invoiceSummary: vouchers
        .toSorted((a, b) => byName(a.employee, b.employee))
        .map((voucher) => ({
          employeeName: fullName(voucher.employee),
          employeeId: voucher.employee.employeeId,
          voucherNumber: voucher.voucherNumber,
          ...Object.fromEntries(
            Object.entries(billing(voucher)).map(([part, amount]) => [part, amount.toFixed(2)]),
          ),
        })),
      invoiceSummaryTotal: [
        {
          ...Object.fromEntries(
            Object.entries(bill).map(([part, amount]) => [`${part}Total`, amount.toFixed(2)]),
          ),
          salesTaxTotal: '0.00',
          unbilledGrossTotal: '0.00',
        },
      ],
      ...optionsFor(call.client),
    };
  }),

  clientReportsInvoicesByYear: clientEnvelope<{ batchYear: string }>(
    ({ input, world, client }) => ({
      invoicesByYear: clientBatches(world, client)
        .filter(({ payDate }) => payDate.endsWith(input.batchYear))
        .reverse()
        .map((batch) => ({
          InvoiceNumber: invoiceNumber(batch),
          InvoiceDate: batch.payDate,
          BatchNumber: batch.batchNumber,
          BatchDescription: batch.description,
          payrollType: batch.payrollType,
          InvoiceAmount: amountText(billOf(batch).totalInvoice),
        })),
      ...optionsFor(client),
    }),
  ),

  clientReportsInvoiceReprintDetail: clientEnvelope<{ invoiceNumber: string }>((call) => {
    // The caller sends an invoice number here, not a batch number; the lines then repeat the
    // batch's details so that each one stands by itself.
    const batch = invoicedBatch(call, call.input.invoiceNumber);
    return {
      invoiceReprint: invoiceLines(batch).map((line) => ({
        ...line,
        batchNumber: batch.batchNumber,
        invoiceDate: batch.payDate,
        periodEndingDate: batch.periodEnd,
      })),
      ...optionsFor(call.client),
    };
  }),

  clientPayrollInvoiceSummaryRpt: clientEnvelope<{ batchNumber: string }>((call) => {
    const batch = batchToReport(call, call.input.batchNumber);
    return {
      invoiceReprint: [
        {
          invoiceDate: batch.payDate,
          periodEndingDate: batch.periodEnd,
          controlNumber: invoiceNumber(batch),
          invoiceDetail: invoiceLines(batch),
          openInvoiceDetail: openInvoices(call, batch),
        },
      ],
      ...optionsFor(call.client),
    };
  }),
};

/**
 * Batch "1234" has invoice "91234". The summaries, the search and the open invoices all use this
 * function, so the format can be changed in one place.
 */
export function invoiceNumber({ batchNumber }: Pick<Batch, 'batchNumber'>): string {
  return `9${batchNumber}`;
}

/**
 * Builds the number of each batch and compares, so nothing has to take a number apart. The search
 * covers the calling client's batches; a number that isn't among them is refused.
 */
export function invoicedBatch(call: Call<unknown>, number: string): Batch {
  const found = clientBatches(call.world, call.client).find(
    (batch) => invoiceNumber(batch) === number,
  );
  if (!found) throw new Refusal('We could not find this invoice.');
  return found;
}

/**
 * Adds up each part over the vouchers: totals of 1,200 and 800 give a `totalInvoice` of 2,000.
 * Only what is listed in `parts` gets into the bill, and the cast hides a gap from the compiler,
 * so a new part of `billing` must be added there too.
 */
function billOf({ vouchers }: Pick<Batch, 'vouchers'>): Bill {
  const bills = vouchers.map(billing);
  return Object.fromEntries(
    parts.map(([part]) => [part, sum(bills, (bill) => bill[part])]),
  ) as Bill;
}

/**
 * A part that comes to zero gets no line, and this holds for the total as well. The other lines
 * keep the order of `parts`.
 */
function invoiceLines(batch: Batch) {
  const bill = billOf(batch);
  return parts
    .filter(([part]) => bill[part])
    .map(([part, text]) => ({ valueDescription: text, valueAmount: amountText(bill[part]) }));
}

/** Companies that employ their people themselves are billed under their legal name. */
function optionsFor({ type }: Client) {
  return { reportOptions: [{ useLegalName: type === 'ASO' }] };
}

/** They also pay later than others: what was billed in the two weeks before is still open. */
function openInvoices({ world, client }: Call<unknown>, { payDate, batchNumber }: Batch) {
  // For other types of client the reply has an empty list.
  if (client.type !== 'ASO') return [];
  const day = readDay(payDate);
  // Earlier means a lower batch number, compared as numbers because "999" would sort after "1000"
  // as text. The limit itself is left out: for a pay date of 15 March, an invoice of 1 March is
  // not listed, while one of 2 March is, with 13 days open. Rounding keeps the days whole when a
  // clock change makes one of them longer or shorter.
  return clientBatches(world, client)
    .filter((earlier) => Number(earlier.batchNumber) < Number(batchNumber))
    .filter((earlier) => readDay(earlier.payDate) > addDays(day, -14))
    .map((earlier) => ({
      openInvoiceNumber: invoiceNumber(earlier),
      openInvoiceDate: earlier.payDate,
      openInvoiceBalanceAmount: amountText(billOf(earlier).totalInvoice),
      openInvoiceDaysOpen: String(
        Math.round((day.getTime() - readDay(earlier.payDate).getTime()) / 86_400_000),
      ),
    }));
}
