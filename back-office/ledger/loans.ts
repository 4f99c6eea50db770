import { addDays, dayText, readDay } from '../dates.ts';
import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import { cents } from './money.ts';
import { weeksPerPay } from './pay-periods.ts';
import type { StandingDeduction } from './voucher.ts';

export interface Loan {
  loanId: string;
  loanDate: string;
  /** When there is none, payments start with the loan. */
  loanStartDate: string;
  loanStopDate: string;
  loanAmount: number;
  loanPaymentAmount: number;
  loanPaybackAmount: number;
  loanReason: string;
  /** "1" for every pay, "2" for the first of a month. */
  loanPaymentFrequencyCode: string;
  /** The terms hold since a day on which so much was repaid. */
  since: string;
  repaidBefore: number;
}

/** Some have borrowed money of late; a few of them have repaid it. */
export const loans = keepEach((world: World, employee: Employee): Loan[] => {
  const { statusCode, lastHireDate } = employee.employment;
  const dice = world.dice(employee.employeeId, 'loans');
  const day = addDays(world.today, -dice.between(30, 500));
  if (!dice.chance(0.08) || statusCode === 'TM' || day < readDay(lastHireDate)) return [];
  const amount = dice.between(4, 15) * 100;
  const start = dayText(addDays(day, 14));
  return [
    {
      loanId: '1',
      loanDate: dayText(day),
      loanStartDate: start,
      loanStopDate: '',
      loanAmount: amount,
      loanPaymentAmount: 25 * weeksPerPay(employee.compensation.payGroup),
      loanPaybackAmount: cents(amount * 1.05),
      loanReason: dice.pick(['Car Repair', 'Moving Costs', 'Advance']),
      loanPaymentFrequencyCode: '1',
      since: start,
      repaidBefore: 0,
    },
  ];
});

export function loanDeductions(world: World, employee: Employee): StandingDeduction[] {
  const weeks = weeksPerPay(employee.compensation.payGroup);
  return loans(world, employee).map((loan) => ({
    deductionCode: 'LOAN',
    loanId: loan.loanId,
    perWeek: loan.loanPaymentAmount / weeks,
    employerPerWeek: 0,
    isCredited: true,
    periods: loan.loanPaymentFrequencyCode === '2' ? '1' : '',
    startDate: loan.since,
    stopDate: loan.loanStopDate,
    total: loan.loanPaybackAmount - loan.repaidBefore,
  }));
}
