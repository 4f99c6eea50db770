/*
 * Builds three client-wide reports about deductions, each as flat rows whose amounts are already
 * text. Loans are reached through the employees of the client, arrears through a year of payments,
 * and the deduction details through the vouchers of one batch. The handlers share no state; each
 * hands its rows to `report`, together with the member name they go under.
 */
import { describe } from '../codes.ts';
import { addDays, dayText } from '../dates.ts';
import { fullName, maskedSsn, peopleOf } from '../employees/find.ts';
import { loanFrequencies, repaid } from '../employees/loans.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { loans } from '../ledger/loans.ts';
import { amountText, sum } from '../ledger/money.ts';
import { paymentsBetween } from '../ledger/payments.ts';
import { employeeStatuses } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { batchToReport } from '../payroll/runs.ts';
import { byName } from './payroll.ts';
import { report } from './report.ts';

/** What is taken from pay, and what couldn't be. */
export const deductionReports: Operations = {
  clientReportsLoans: report('employeeLoans', ({ world, client }) =>
    peopleOf(world, client).flatMap((employee) =>
      loans(world, employee).map((loan) => {
        // Kept as a number, because the balance is worked out from it before either becomes text:
        // a payback of 500 with 120 repaid leaves 380.
        const paidToDate = repaid(world, employee, loan);
        return {
          employeeName: fullName(employee),
          ssn: maskedSsn(employee),
          loanDate: loan.loanDate,
          loanReason: loan.loanReason,
          deductionFrequency: describe(loanFrequencies, loan.loanPaymentFrequencyCode),
          paybackAmount: amountText(loan.loanPaybackAmount),
          paidToDate: amountText(paidToDate),
          balance: amountText(loan.loanPaybackAmount - paidToDate),
        };
      }),
    ),
  ),

  /** What the pays of a year were too small for. */
  clientReportsDeductionArrears: report('deductionsInArrears', ({ world, client }) => {
    // With today at 06/15/2026, the period asked for starts at 06/15/2025.
    const { today } = world;
    const payments = paymentsBetween(
      clientBatches(world, client),
      dayText(addDays(today, -365)),
      dayText(today),
    );
    // The key is the employee object itself, so the vouchers of a person have to share one object.
    // Grouping keeps the order of the payments within each person, and the sort by name moves only
    // whole groups.
    return [...Map.groupBy(payments, ({ voucher }) => voucher.employee)]
      .sort(([a], [b]) => byName(a, b))
      .flatMap(([employee, paid]) => {
        // The filter drops deductions whose arrears are absent or zero, so the default of 0 serves
        // only the types. The batch goes along for its pay date.
        const missed = paid.flatMap(({ batch, voucher }) =>
          voucher.deductions
            .filter(({ arrears }) => arrears)
            .map(({ deductionCode, arrears = 0 }) => ({ batch, deductionCode, arrears })),
        );
        const { statusCode, statusDate } = employee.employment;
        // One row per deduction code: 20 and 35 missed under the same code become a single 55,
        // dated by the first of the two payments. `lines[0]` exists because grouping makes no
        // empty groups, and an employee who missed nothing yields no row.
        return [...Map.groupBy(missed, ({ deductionCode }) => deductionCode)].map(
          ([deductionCode, lines]) => ({
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            status: describe(employeeStatuses, statusCode),
            statusDate,
            dateInArrears: lines[0].batch.payDate,
            deductionCode,
            deductionDesc: describe(client.deductionCodes, deductionCode),
            arrearsAmount: amountText(sum(lines, ({ arrears }) => arrears)),
          }),
        );
      });
  }),

  clientReportsDeductionCodeDetails: report<{
    batchId: string;
    division: string;
    department: string;
    location: string;
  }>('deductionDetails', (call) => {
    const { input, client } = call;
    const { payDate, vouchers } = batchToReport(call, input.batchId);
    // Both an empty filter and 'All' let every code through; anything else must equal the code
    // exactly.
    const isWanted = (wanted: string, code: string) => ['', 'All', code].includes(wanted);
    // Two sorts work together here. Vouchers are put in order of name first, and the last sort, by
    // deduction code, is stable, so names stay in order within each code. Deductions with an
    // amount of zero get no line.
    return vouchers
      .filter(
        ({ employment }) =>
          isWanted(input.division, employment.divisionCode) &&
          isWanted(input.department, employment.departmentCode) &&
          isWanted(input.location, employment.worksiteCode),
      )
      .toSorted((a, b) => byName(a.employee, b.employee))
      .flatMap(({ employee, employment, voucherNumber, deductions }) =>
        deductions
          .filter(({ amount }) => amount)
          .map(({ deductionCode, amount }) => ({
            deductionCode,
            deductionDescription: describe(client.deductionCodes, deductionCode),
            location: describe(client.worksites, employment.worksiteCode),
            division: describe(client.divisions, employment.divisionCode),
            department: describe(client.departments, employment.departmentCode),
            ssn: maskedSsn(employee),
            employeeName: fullName(employee),
            statusCode: employment.statusCode,
            statusDescription: describe(employeeStatuses, employment.statusCode),
            statusDate: employment.statusDate,
            payDate,
            voucherNumber,
            deductionAmount: amountText(amount),
          })),
      )
      .sort((a, b) => a.deductionCode.localeCompare(b.deductionCode));
  }),
};
