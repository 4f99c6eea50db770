import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { amountText, cents } from '../ledger/money.ts';
import { weeksPerPay } from '../ledger/pay-periods.ts';
import { benefitPlans } from '../ledger/deductions.ts';
import { payee } from '../ledger/payee.ts';
import type { Employee } from '../model.ts';
import { envelope, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { employeeOf } from './find.ts';

export const planNames: Record<string, string> = {
  MED: 'Valley Choice Medical with Prescription Drugs',
  DEN: 'Bright Smile Dental',
  VIS: 'Clear View Vision',
  LIFE: 'Steady Harbor Life Insurance',
};

export const benefitOperations: Operations = {
  clientEmployeeBenefitDetail: envelope<{ employeeId: string; clientId: string }>((call) => ({
    employeeBenefitsSummary: plansOf(call.world, employeeOf(call)),
  })),
};

/** The plans that each pay is charged for, with the shares of one pay. */
export function plansOf(world: World, employee: Employee) {
  const { lastHireDate, statusCode, statusDate } = employee.employment;
  const { deductionCodes } = world.client(employee.clientId);
  const weeks = weeksPerPay(employee.compensation.payGroup);
  const hasLeft = statusCode === 'TM';
  const lastYear = hasLeft ? readDay(statusDate).getFullYear() : world.today.getFullYear();
  return benefitsOf(world, employee).map(({ deductionCode, perWeek, employerPerWeek }) => ({
    planId: deductionCode,
    planName: planNames[deductionCode],
    planType: describe(deductionCodes, deductionCode),
    planStatus: hasLeft ? 'Ended' : 'Active',
    section125: employerPerWeek > 0,
    effectiveDate: lastHireDate,
    coverageStartDate: lastHireDate.endsWith(`${lastYear}`) ? lastHireDate : `01/01/${lastYear}`,
    coverageEndDate: hasLeft ? statusDate : `12/31/${lastYear}`,
    employeeContribution: amountText(cents(perWeek * weeks)),
    employerContribution: amountText(cents(employerPerWeek * weeks)),
    totalPremium: amountText(cents((perWeek + employerPerWeek) * weeks)),
    showEmployerContribution: employerPerWeek > 0,
  }));
}

/** Life insurance pays for the whole family. */
export function insuredAmounts({ personal, tax }: Employee) {
  return {
    employeeCoverage: amountText(25_000),
    spouseCoverage: personal.maritalStatus === 'Married' ? amountText(10_000) : '',
    depCoverage: tax.federal.dependants ? amountText(5_000) : '',
  };
}

/** The benefit plans that are taken from the employee's pay. */
export function benefitsOf(world: World, employee: Employee) {
  return payee(world, employee).deductions.filter(({ deductionCode }) =>
    benefitPlans.some((plan) => plan.deductionCode === deductionCode),
  );
}
