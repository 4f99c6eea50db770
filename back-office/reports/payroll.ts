/*
 * Turns the ledger's batches and vouchers into the rows of the payroll reports. Each report picks
 * its payments by batch, by employee or by dates, puts them in order and formats amounts as text
 * only at the end, after all adding up. The two voucher reports share voucherLine, so a column
 * changed there changes in both. Sorting by person goes through byName.
 */
import { describe } from '../codes.ts';
import { employeeOf, fullName, maskedSsn, type Named } from '../employees/find.ts';
import { payTotals } from '../ledger/batch.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { paymentsBetween, paymentsOf, weeksWorked, type Payment } from '../ledger/payments.ts';
import type { Employee } from '../model.ts';
import type { Operations } from '../operation.ts';
import { payCodeRule } from '../payroll/pay-codes.ts';
import { batchToReport } from '../payroll/runs.ts';
import { paidToEach, type About, type Dates } from './people-asked.ts';
import { report } from './report.ts';

/**
 * The batch list below filters before it reverses, so reverse works on a new array and not on the
 * ledger's. It gives the newest first only as long as the ledger lists the oldest first.
 */
export const payrollReports: Operations = {
  /** Newest first: that is the one mostly looked for. */
  clientBatchsByYear: report<{ batchYear: string; includeVoids?: boolean }>(
    'clientBatchesByYear',
    ({ input: { batchYear, includeVoids }, world, client }) =>
      clientBatches(world, client)
        .filter(({ payDate }) => payDate.endsWith(batchYear))
        .filter(({ payrollType }) => includeVoids || payrollType !== 'Void')
        .reverse()
        .map(({ batchNumber, payDate, description }) => ({
          BatchNumber: batchNumber,
          BatchDate: payDate,
          BatchDescription: description,
        })),
  ),

  /** A line for each pay code; the first line of a voucher also holds its totals. */
  clientReportsGrossNetLastName: report<{ batchNumber: string }>(
    'grossToNetByLastNameReport',
    (call) =>
      batchToReport(call, call.input.batchNumber)
        .vouchers.toSorted((a, b) => byName(a.employee, b.employee))
        .flatMap((voucher) => {
          // Totals belong to the whole voucher. Standing on its first line alone, they can be
          // added up over the report without counting a voucher twice; a voucher without earnings
          // gives no line.
          const totals = payTotals(voucher);
          return voucher.earnings.map(({ payCode, units, rate, amount }, index) => ({
            employeeId: voucher.employee.employeeId,
            employeeName: fullName(voucher.employee),
            voucherNumber: voucher.voucherNumber,
            description: describe(call.client.payCodes, payCode),
            unit: String(units),
            unitRate: amountText(rate),
            amount: amountText(amount),
            ...(index === 0 && {
              totalGrossPay: amountText(totals.grossPay),
              totalExpenses: amountText(totals.expenses),
              grossEarnings: amountText(totals.earnings),
              totalDeductions: amountText(totals.deductions),
              totalTaxes: amountText(totals.taxes),
              totalNetPay: amountText(totals.netPay),
            }),
          }));
        }),
  ),

  /** Of a batch, or of one employee between two days. */
  sharedReportsVoucherDetail: report<
    Named & { batchNumber?: string; dateStart: string; dateEnd: string }
  >('voucherDetailReport', (call) => {
    const { batchNumber, dateStart, dateEnd } = call.input;
    // Reads the ledger of the employee's own company, not that of the call, and compares employees
    // by identity.
    const paidTo = (employee: Employee) =>
      paymentsBetween(
        clientBatches(call.world, call.world.client(employee.clientId)),
        dateStart,
        dateEnd,
      ).filter(({ voucher }) => voucher.employee === employee);
    // A batch number wins: the dates and the employee are then not looked at.
    const payments = batchNumber
      ? paymentsOf([batchToReport(call, batchNumber)])
      : paidTo(employeeOf(call));
    // Sorting is stable, so several payments to one person stay in the order in which they were
    // found.
    return payments
      .toSorted((a, b) => byName(a.voucher.employee, b.voucher.employee))
      .map(voucherLine);
  }),

  clientReportsGetVoucherSummaryReport: report<About & Dates>('voucherSummaryReport', (call) =>
    paidToEach(call).flatMap(([, paid]) => paid.map(voucherLine)),
  ),

  clientReportsWCBillingHistoryReport: report<{ dateStart: string; dateEnd: string }>(
    'workersCompensationBillingHistoryReport',
    ({ input: { dateStart, dateEnd }, world, client }) => {
      const payments = paymentsBetween(clientBatches(world, client), dateStart, dateEnd);
      return [...Map.groupBy(payments, ({ voucher }) => voucher.employee)]
        .sort(([a], [b]) => byName(a, b))
        .map(([employee, paid]) => {
          const billable = sum(paid, ({ voucher }) => voucher.workersComp.wages);
          // The rate below is a percentage: 25 billed on 1,000 of billable wages shows as 2.50.
          // Without billable wages it is 0 instead of a division by zero.
          const billed = sum(paid, ({ voucher }) => voucher.workersComp.amount);
          return {
            employeeName: fullName(employee),
            grossWages: amountText(sum(paid, ({ voucher }) => payTotals(voucher).earnings)),
            billableWages: amountText(billable),
            effectiveRate: amountText(billable ? (billed / billable) * 100 : 0),
            amountBilled: amountText(billed),
          };
        });
    },
  ),
};

/** A voucher in one line. */
function voucherLine({ batch, voucher }: Payment) {
  const totals = payTotals(voucher);
  // Splits hourly units by the factor of their pay code: 40 units at factor 1 and 5 at 1.5 give
  // 40.00 regular and 5.00 premium hours. Units of codes that aren't hourly count in neither.
  const hours = (isPremium: boolean) =>
    sum(voucher.earnings, ({ payCode, units }) => {
      const { isHourly, factor } = payCodeRule(payCode);
      return isHourly && factor > 1 === isPremium ? units : 0;
    });
  // The four patterns used below divide all tax codes among them without overlap. The last takes
  // whatever the others leave, so a code given a column of its own must also be excluded there, or
  // it would be counted twice.
  const taxes = (codes: RegExp) =>
    amountText(sum(voucher.taxes, (tax) => (codes.test(tax.taxCode) ? tax.amount : 0)));
  return {
    employeeName: fullName(voucher.employee),
    employeeSsn: maskedSsn(voucher.employee),
    payDate: batch.payDate,
    periodBeginDate: batch.periodStart,
    periodEndDate: batch.periodEnd,
    regularHours: hours(false).toFixed(2),
    premiumHours: hours(true).toFixed(2),
    grossPay: amountText(totals.grossPay),
    federalTax: taxes(/^FIT$/),
    ficaTax: taxes(/^(SS|MDCR)$/),
    stateTax: taxes(/^SIT-/),
    otherTaxes: taxes(/^(?!FIT$|SS$|MDCR$|SIT-)/),
    payrollDeductions: amountText(totals.deductions),
    netPay: amountText(totals.netPay),
    weeksWorked: weeksWorked({ batch, voucher }).toFixed(2),
  };
}

/**
 * Two people of the same name are ordered by their ids, which keeps the order the same from one
 * run to the next.
 */
export function byName(a: Employee, b: Employee): number {
  return fullName(a).localeCompare(fullName(b)) || a.employeeId.localeCompare(b.employeeId);
}
