import { clientEnvelope } from '../client-users.ts';
import { fullName } from '../employees/find.ts';
import { billing } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import type { Operations } from '../operation.ts';
import { byName } from '../reports/payroll.ts';
import { batchToReport } from './runs.ts';

/** Each batch has its invoice: the sum of what its vouchers cost the client. */
export const invoiceOperations: Operations = {
  clientPayrollInvoiceSummaryDetail: clientEnvelope<{ batchNumber: string }>((call) => {
    const { vouchers } = batchToReport(call, call.input.batchNumber);
    const bills = vouchers.map(billing);
    const total = (part: keyof (typeof bills)[number]) =>
      sum(bills, (bill) => bill[part]).toFixed(2);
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
          grossPayrollTotal: total('grossPayroll'),
          administrationFeeTotal: total('administrationFee'),
          netBenefitsTotal: total('netBenefits'),
          deductionsTotal: total('deductions'),
          workersCompensationTotal: total('workersCompensation'),
          comTaxesTotal: total('comTaxes'),
          totalInvoiceTotal: total('totalInvoice'),
          salesTaxTotal: '0.00',
          unbilledGrossTotal: '0.00',
        },
      ],
      reportOptions: [{ useLegalName: false }],
    };
  }),

  clientReportsInvoicesByYear: clientEnvelope<{ batchYear: string }>(
    ({ input, world, client }) => ({
      invoicesByYear: clientBatches(world, client)
        .filter(({ payDate }) => payDate.endsWith(input.batchYear))
        .reverse()
        .map(({ batchNumber, payDate, payrollType, vouchers }) => ({
          InvoiceNumber: `9${batchNumber}`,
          InvoiceDate: payDate,
          BatchNumber: batchNumber,
          payrollType,
          InvoiceAmount: amountText(sum(vouchers, (voucher) => billing(voucher).totalInvoice)),
        })),
      reportOptions: [{ useLegalName: false }],
    }),
  ),
};
