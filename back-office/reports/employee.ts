/*
 * Answers questions about a single employee, whom `employeeOf` finds from the input at the start
 * of every handler. The histories pass on what the employee modules return, scheduled deductions
 * are turned into described lines, and the payroll inquiry adds up vouchers over a quarter or a
 * year. The inquiry uses `clientEnvelope` directly, because it returns several members and words
 * its own empty reply.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { planNames } from '../employees/benefits.ts';
import { payHistory } from '../employees/change-log.ts';
import { employeeOf, type Named } from '../employees/find.ts';
import { jobHistory, statusHistory } from '../employees/history.ts';
import { bases } from '../employees/recurring-deductions.ts';
import { payTotals } from '../ledger/batch.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { recurringDeductions } from '../ledger/deductions.ts';
import type { Operations } from '../operation.ts';
import { report } from './report.ts';

/** About one employee, the newest first. */
export const employeeReports: Operations = {
  employeeReportsPayHistory: report<Named>('compensationHistory', (call) =>
    payHistory(call.world, employeeOf(call)).map((change) => ({
      reason: change.reason,
      effectiveDate: change.effectiveDate,
      payRateBefore: change.rateOfPayBefore,
      payPeriodBefore: change.payPerBefore,
      payRate: change.rateOfPay,
      payPeriod: change.payPer,
      standardHoursBefore: change.standardHoursBefore,
      standardHours: change.standardHours,
      changePercent: change.changePercent,
      changeAmount: change.changeAmount,
    })),
  ),

  employeeReportsJobHistory: report<Named>('jobHistory', (call) =>
    jobHistory(call.world, employeeOf(call)),
  ),

  employeeReportsStatusInquiry: report<Named>('StatusInquiryData', (call) =>
    statusHistory(call.world, employeeOf(call)),
  ),

  employeeScheduledDeductions: report<Named>('scheduledDeductions', (call) => {
    const employee = employeeOf(call);
    // Codes are described from the lists of the employee's own client, which need not be the
    // client of the call.
    const { deductionCodes } = call.world.client(employee.clientId);
    // The further members appear only on lines with the detail flag; spreading a false value adds
    // nothing. A limit or maximum of null becomes empty text, whereas 0 is still written as an
    // amount.
    return recurringDeductions(call.world, employee).map((line) => ({
      deductionCode: line.deductionCode,
      description: describe(deductionCodes, line.deductionCode),
      amount: amountText(line.deductionAmount),
      periods: line.deductionPeriods,
      benefitPlan: planNames[line.deductionCode] ?? '',
      ...(line.deductionDetailFlag && {
        limit: line.limit === null ? '' : amountText(line.limit),
        maximum: line.maximum === null ? '' : amountText(line.maximum),
        basis: describe(bases, line.basisCode),
        trackArrears: line.trackArrears ? 'Y' : 'N',
        startDate: line.startDate,
        stopDate: line.stopDate,
        glOverrideAccount: line.glOverrideAccount,
      }),
    }));
  }),

  /** Sums over the vouchers that the employee got in the period. */
  employeeReportsPayrollInquiry: clientEnvelope<Named & { year: string; period: string }>(
    (call) => {
      const { year, period } = call.input;
      const employee = employeeOf(call);
      const { payCodes, deductionCodes } = call.world.client(employee.clientId);
      // Both tests work on the text of the pay date, which has the month first and the year last.
      const vouchers = paymentsTo(call.world, employee)
        .filter(({ batch: { payDate } }) => {
          // The month decides: 03 gives 3 / 3 = 1 and so Q1, while 05 gives 1.67, rounded up to
          // Q2.
          const quarter = `Q${Math.ceil(Number(payDate.slice(0, 2)) / 3)}`;
          // 'YR' takes the whole year. Any other period has to equal the quarter of the pay, so an
          // unknown one matches nothing and ends in the reply below.
          return payDate.endsWith(year) && ['YR', quarter].includes(period);
        })
        .map(({ voucher }) => voucher);
      if (!vouchers.length) return { responseInfo: 'No records found.' };
      const totals = vouchers.map(payTotals);
      // Groups by the text that is shown, not by the code, so two codes with the same description
      // share a line. With `member` as 'earningDetail', amounts of 800 and 750 under one
      // description become one object with that description and the text of 1550.
      const lines = <Line extends { amount: number }>(
        member: string,
        all: Line[],
        name: (line: Line) => string,
      ) =>
        [...Map.groupBy(all, name)].map(([description, group]) => ({
          [member]: description,
          periodAmount: amountText(sum(group, ({ amount }) => amount)),
        }));
      // Each section is a list of one object that holds its lines. The order of the summary
      // matters, since readers such as the tests pick gross, deductions and net by position.
      return {
        summaryData: [
          {
            summaryDetails: (
              [
                ['Gross Pay', 'grossPay'],
                ['Deductions', 'deductions'],
                ['Taxes', 'taxes'],
                ['Net Pay', 'netPay'],
              ] as const
            ).map(([summaryDetail, part]) => ({
              summaryDetail,
              periodAmount: amountText(sum(totals, (total) => total[part])),
            })),
          },
        ],
        earningData: [
          {
            earningDetails: lines(
              'earningDetail',
              vouchers.flatMap(({ earnings }) => earnings),
              ({ payCode }) => describe(payCodes, payCode),
            ),
          },
        ],
        deductionsData: [
          {
            deductionsDetails: lines(
              'deductionDetail',
              vouchers.flatMap(({ deductions }) => deductions),
              ({ deductionCode }) => describe(deductionCodes, deductionCode),
            ),
          },
        ],
        taxData: [
          {
            taxDetails: lines(
              'taxDetail',
              vouchers.flatMap(({ taxes }) => taxes),
              ({ description }) => description,
            ),
          },
        ],
      };
    },
  ),
};
