import { clientEnvelope } from '../client-users.ts';
import { codes, describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { loans, type Loan } from '../ledger/loans.ts';
import { sum } from '../ledger/money.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, nextNumber, saveRecord, type Sent } from '../records.ts';
import type { World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

export const loanFrequencies = codes('1 PERIOD', '2 MONTHLY');

export const loanOperations: Operations = {
  clientEmployeeGetLoans: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const list = loans(call.world, employee);
    if (!list.length) return { responseInfo: 'No loans on file.' };
    return {
      employeeLoanItems: list.map((loan) => {
        const { since, repaidBefore, ...item } = loan;
        const loanRepaidAmount = repaid(call.world, employee, loan);
        const isStopped = !!loan.loanStopDate && readDay(loan.loanStopDate) < call.world.today;
        return {
          ...item,
          loanRepaidAmount,
          loanActive: loanRepaidAmount < loan.loanPaybackAmount && !isStopped,
          loanPaymentFrequencyDescription: describe(loanFrequencies, loan.loanPaymentFrequencyCode),
          recordChecksum: checksum(loan),
        };
      }),
      availablePaymentFrequencies: loanFrequencies.map(({ code, description }) => ({
        paymentFrequency: code,
        paymentFrequencyDescription: description,
      })),
    };
  }),

  clientEmployeeSetLoans: clientEnvelope<Named & Sent<Loan>>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const list = loans(world, employee);
    const { loanDate, loanReason, loanAmount, loanPaymentAmount, loanPaybackAmount } = input;
    const amounts = [loanAmount, loanPaymentAmount, loanPaybackAmount].map(Number);
    if (!loanDate || !loanReason || !amounts.every((amount) => amount >= 1)) {
      throw new Refusal('Please enter the date, the reason and the amounts of the loan.');
    }
    const former = list.find(({ loanId }) => loanId === input.loanId);
    const start = readDay(input.loanStartDate || loanDate);
    const loan: Loan = {
      loanId: input.loanId || nextNumber(list, 'loanId'),
      loanDate,
      loanStartDate: input.loanStartDate ?? '',
      loanStopDate: input.loanStopDate ?? '',
      loanAmount: amounts[0],
      loanPaymentAmount: amounts[1],
      loanPaybackAmount: amounts[2],
      loanReason,
      loanPaymentFrequencyCode: String(input.loanPaymentFrequencyCode),
      since: dayText(start < world.today ? world.today : start),
      repaidBefore: former ? repaid(world, employee, former) : 0,
    };
    changeEmployee(
      call,
      employee,
      () => saveRecord(list, 'loanId', { ...loan, recordChecksum: input.recordChecksum }),
      { effectiveDate: loan.since, kept: { loans: list } },
    );
    return { recordUpdateStatus: ['The loan has been saved.'] };
  }),
};

/** What the payrolls have taken for it. */
export function repaid(
  world: World,
  employee: Employee,
  { loanId, loanDate }: Pick<Loan, 'loanId' | 'loanDate'>,
): number {
  const lines = paymentsTo(world, employee, readDay(loanDate).getFullYear())
    .flatMap(({ voucher }) => voucher.deductions)
    .filter((deduction) => deduction.loanId === loanId);
  return sum(lines, ({ amount }) => amount);
}
