import { describe } from '../codes.ts';
import { employeeOf, type Named } from '../employees/find.ts';
import { savedIn } from '../employees/retirement.ts';
import { payTotals } from '../ledger/batch.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { linesBy } from '../ledger/payments.ts';
import { envelope, type Operations } from '../operation.ts';
import { payStubInfo, yearsOf } from './pay-stubs.ts';

/** What employees find about their pay on their dashboard and for a whole year. */
export const ownPayOperations: Operations = {
  dashboardPayStubs: envelope<Named>((call) => ({
    payStubInfo: paymentsTo(call.world, employeeOf(call)).slice(-5).reverse().map(payStubInfo),
  })),

  dashboardMyPaySummary: envelope<Named>((call) => {
    const employee = employeeOf(call);
    const latest = paymentsTo(call.world, employee).at(-1);
    if (!latest) return { employeeMyPayTotals: [], employeeMyPaySummary: [] };
    const { batch, voucher } = latest;
    const { netPay, deductions, taxes, grossPay } = payTotals(voucher);
    const isDeposited = !voucher.checkNumber && voucher.deposits.length > 0;
    return {
      employeeMyPayTotals: [
        {
          employeeNetEarnings: netPay.toFixed(2),
          employeeDeductionTotal: deductions.toFixed(2),
          employeeTaxTotal: taxes.toFixed(2),
          employeeGrossEarnings: grossPay.toFixed(2),
          employeePayDate: batch.payDate,
        },
      ],
      employeeMyPaySummary: [
        {
          checkDirectDepositFlag: isDeposited ? 'D' : 'C',
          checkDirectDepositDesc: isDeposited ? 'Direct Deposit' : 'Check',
        },
      ],
    };
  }),

  compensationPaySummaryYears: envelope<Named>((call) => {
    const employee = employeeOf(call);
    const years = yearsOf(paymentsTo(call.world, employee));
    return {
      availableEmployeeYears: years.map((employeeYear) => ({ employeeYear })),
      available401kEmployeeYears: years
        .filter((year) => savedIn(call.world, employee, year).length)
        .map((employee401kYear) => ({ employee401kYear })),
    };
  }),

  compensationPaySummaryDetails: envelope<Named & { employeeYear: string }>((call) => {
    const employee = employeeOf(call);
    const client = call.world.client(employee.clientId);
    const payments = paymentsTo(call.world, employee).filter(({ batch }) =>
      batch.payDate.endsWith(call.input.employeeYear),
    );
    const totals = payments.map(({ voucher }) => payTotals(voucher));
    const total = (part: keyof (typeof totals)[number]) =>
      amountText(sum(totals, (pay) => pay[part]));
    return {
      employeeAnnualPaySummary: [
        { employeeSummaryDescription: 'Gross Pay', employeeSummaryAmount: total('grossPay') },
        { employeeSummaryDescription: 'Deductions', employeeSummaryAmount: total('deductions') },
        { employeeSummaryDescription: 'Taxes', employeeSummaryAmount: total('taxes') },
        { employeeSummaryDescription: 'Net Pay', employeeSummaryAmount: total('netPay') },
      ],
      employeeDeductionsSummary: linesBy(
        payments,
        ({ deductions }) => deductions,
        ({ deductionCode }) => describe(client.deductionCodes, deductionCode),
      ).map(([employeeDeductionsDescription, lines]) => ({
        employeeDeductionsDescription,
        employeeDeductionsAmount: amountText(sum(lines, ({ amount }) => amount)),
      })),
      employeeEarningsSummary: linesBy(
        payments,
        ({ earnings }) => earnings,
        ({ payCode }) => describe(client.payCodes, payCode),
      ).map(([employeeEarningsDescription, lines]) => ({
        employeeEarningsDescription,
        employeeEarningsAmount: amountText(sum(lines, ({ amount }) => amount)),
      })),
      employeeTaxSummary: linesBy(
        payments,
        ({ taxes }) => taxes,
        ({ description }) => description,
      ).map(([employeeTaxDescription, lines]) => ({
        employeeTaxDescription,
        employeeTaxAmount: amountText(sum(lines, ({ amount }) => amount)),
      })),
    };
  }),
};
