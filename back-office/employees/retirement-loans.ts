import { clientEnvelope } from '../client-users.ts';
import { dayText, readDay } from '../dates.ts';
import { amountText } from '../ledger/money.ts';
import {
  retirementLoanId,
  retirementLoans,
  retirementPlan,
  type RetirementLoan,
} from '../ledger/retirement.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, deleteRecord, nextNumber, saveRecord } from '../records.ts';
import type { World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';
import { repaid } from './loans.ts';

interface SentLoan {
  loanNumber?: string;
  loanDate: string;
  originalLoanAmount: string;
  loanPaymentAmount: string;
  loanStartDate: string;
  loanPaybackAmount: string;
  tpaLoanIdentifier: string;
  overridePaymentAmount: string;
  overrideFromPayDate: string;
  overrideToPayDate: string;
  retirementPlanId: string;
  loanRecordChecksum: string;
  loanUpdateAction: '' | 'stop' | 'delete';
}

const done = { '': 'saved', stop: 'stopped', delete: 'deleted' };

export const retirementLoanOperations: Operations = {
  clientEmpGet401KLoansData: clientEnvelope<Named>((call) => {
    const { world } = call;
    const employee = employeeOf(call);
    return {
      clientSponsoredRetirementPlan: [retirementPlan(world, employee)],
      employeeRetirementLoans: retirementLoans(world, employee).map((loan) => {
        const { loanPaybackAmount, overridePaymentAmount, isSatisfied } = loan;
        const taken = taken401k(world, employee, loan);
        return {
          ...loan,
          originalLoanAmount: amountText(loan.originalLoanAmount),
          loanPaymentAmount: amountText(loan.loanPaymentAmount),
          loanPaybackAmount: amountText(loanPaybackAmount),
          loanRepaidAmount: amountText(taken),
          loanBalanceDueAmount: amountText(isSatisfied ? 0 : loanPaybackAmount - taken),
          overridePaymentAmount:
            overridePaymentAmount === null ? '' : amountText(overridePaymentAmount),
          loanRecordChecksum: checksum(loan),
        };
      }),
    };
  }),

  clientEmpUpd401KLoansData: clientEnvelope<Named & { employeeRetirementLoans: [SentLoan] }>(
    (call) => {
      const { world, input } = call;
      const employee = employeeOf(call);
      const loans = retirementLoans(world, employee);
      const [sent] = input.employeeRetirementLoans;
      const { loanUpdateAction: action, loanRecordChecksum: recordChecksum } = sent;
      const former = loans.find(({ loanNumber }) => loanNumber === sent.loanNumber);
      const write = () => {
        const named = { loanNumber: sent.loanNumber, recordChecksum };
        if (action === 'delete') deleteRecord(loans, 'loanNumber', named);
        else if (action === 'stop')
          saveRecord(loans, 'loanNumber', { ...named, isSatisfied: true });
        else {
          const loan = {
            ...termsOf(sent, world),
            loanNumber: sent.loanNumber ?? nextNumber(loans, 'loanNumber'),
            isSatisfied: former?.isSatisfied ?? false,
            repaidBefore: former ? taken401k(world, employee, former) : 0,
          };
          saveRecord(loans, 'loanNumber', { ...loan, recordChecksum });
        }
      };
      changeEmployee(call, employee, write, { kept: { retirementLoans: loans } });
      return { recordUpdateStatus: [`The 401(k) loan has been ${done[action]}.`] };
    },
  ),
};

function termsOf(sent: SentLoan, { today }: World) {
  const [originalLoanAmount, loanPaymentAmount, loanPaybackAmount] = [
    sent.originalLoanAmount,
    sent.loanPaymentAmount,
    sent.loanPaybackAmount,
  ].map(Number);
  const { loanDate, loanStartDate, overrideFromPayDate, overrideToPayDate } = sent;
  if (!loanDate || !(originalLoanAmount && loanPaymentAmount > 0 && loanPaybackAmount > 0)) {
    throw new Refusal('Please enter the date and the amounts of the loan.');
  }
  if (sent.overridePaymentAmount && !(overrideFromPayDate && overrideToPayDate)) {
    throw new Refusal('Please enter the first and the last pay date of the override.');
  }
  const start = readDay(loanStartDate || loanDate);
  return {
    loanDate,
    loanStartDate,
    originalLoanAmount,
    loanPaymentAmount,
    loanPaybackAmount,
    tpaLoanIdentifier: sent.tpaLoanIdentifier,
    overridePaymentAmount: sent.overridePaymentAmount ? Number(sent.overridePaymentAmount) : null,
    overrideFromPayDate,
    overrideToPayDate,
    retirementPlanId: sent.retirementPlanId,
    since: dayText(start < today ? today : start),
  };
}

function taken401k(world: World, employee: Employee, loan: RetirementLoan): number {
  return repaid(world, employee, { loanId: retirementLoanId(loan), loanDate: loan.loanDate });
}
