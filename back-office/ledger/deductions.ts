import { addDays, dayText } from '../dates.ts';
import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import { cents } from './money.ts';
import { comingPeriods, weeksPerPay } from './pay-periods.ts';
import type { StandingDeduction } from './voucher.ts';
import { isNewlyHired } from './waiting-period.ts';

/** What employees may have taken from their pay, and how many of them do. */
export const benefitPlans: (StandingDeduction & { chance: number })[] = [
  { deductionCode: 'MED', perWeek: 42.5, employerPerWeek: 95, chance: 0.7 },
  { deductionCode: 'DEN', perWeek: 6.25, employerPerWeek: 6.25, chance: 0.6 },
  { deductionCode: 'VIS', perWeek: 2.1, employerPerWeek: 0, chance: 0.4 },
  { deductionCode: 'LIFE', perWeek: 1.5, employerPerWeek: 1, chance: 0.5 },
];

/** What the client has taken from an employee's pays. The details hold only while they are switched on. */
export interface RecurringDeduction {
  deductionCode: string;
  deductionAmount: number;
  /** The pays of a month, "24" for the second and the fourth; none when it is taken once. */
  deductionPeriods: string;
  oneTimeDeductionType: boolean;
  deductionDetailFlag: boolean;
  limit: number | null;
  maximum: number | null;
  basisCode: string;
  trackArrears: boolean;
  startDate: string;
  stopDate: string;
  glOverrideAccount: string;
}

export const recurringDeductions = keepEach((world, employee: Employee): RecurringDeduction[] => {
  if (isNewlyHired(world, employee)) return [];
  const dice = world.dice(employee.employeeId, 'deductions');
  return benefitPlans
    .filter(({ chance }) => dice.chance(chance))
    .map(({ deductionCode, perWeek }) => ({
      deductionCode,
      deductionAmount: cents(perWeek * weeksPerPay(employee.compensation.payGroup)),
      deductionPeriods: '12345',
      oneTimeDeductionType: false,
      deductionDetailFlag: false,
      limit: null,
      maximum: null,
      basisCode: '',
      trackArrears: false,
      startDate: '',
      stopDate: '',
      glOverrideAccount: '',
    }));
});

/** What a line of these takes from each pay. */
export function standing(
  { today }: World,
  { compensation }: Employee,
  line: RecurringDeduction,
): StandingDeduction {
  const { deductionCode, deductionAmount, deductionPeriods, startDate, stopDate } = line;
  const weeks = weeksPerPay(compensation.payGroup);
  const plan = benefitPlans.find((plan) => plan.deductionCode === deductionCode);
  return {
    deductionCode,
    perWeek: deductionAmount / weeks,
    employerPerWeek: plan?.employerPerWeek ?? 0,
    ...(line.deductionDetailFlag && { startDate, stopDate }),
    ...(line.oneTimeDeductionType
      ? inOpenPayroll(compensation.payGroup, today)
      : { periods: deductionPeriods }),
  };
}

function inOpenPayroll(payGroup: string, today: Date) {
  const [handedIn, open] = comingPeriods(payGroup, today);
  return { startDate: dayText(addDays(handedIn.payDate, 1)), stopDate: dayText(open.payDate) };
}
