import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { amountText, cents } from '../ledger/money.ts';
import { weeksPerPay } from '../ledger/pay-periods.ts';
import { benefitPlans, payee } from '../ledger/sample-ledger.ts';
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
  /** The plans that each pay is charged for, with the shares of one pay. */
  clientEmployeeBenefitDetail: envelope<{ employeeId: string; clientId: string }>((call) => {
    const employee = employeeOf(call);
    const { lastHireDate, statusCode, statusDate } = employee.employment;
    const { deductionCodes } = call.world.client(employee.clientId);
    const weeks = weeksPerPay(employee.compensation.payGroup);
    const year = call.world.today.getFullYear();
    const hasLeft = statusCode === 'TM';
    const lastYear = hasLeft ? readDay(statusDate).getFullYear() : year;
    return {
      employeeBenefitsSummary: benefitsOf(call.world, employee).map(
        ({ deductionCode, perWeek, employerPerWeek }) => ({
          planName: planNames[deductionCode],
          planType: describe(deductionCodes, deductionCode),
          planStatus: hasLeft ? 'Ended' : 'Active',
          section125: employerPerWeek > 0,
          effectiveDate: lastHireDate,
          coverageStartDate: lastHireDate.endsWith(`${lastYear}`)
            ? lastHireDate
            : `01/01/${lastYear}`,
          coverageEndDate: hasLeft ? statusDate : `12/31/${lastYear}`,
          employeeContribution: amountText(cents(perWeek * weeks)),
          employerContribution: amountText(cents(employerPerWeek * weeks)),
          totalPremium: amountText(cents((perWeek + employerPerWeek) * weeks)),
          showEmployerContribution: employerPerWeek > 0,
        }),
      ),
    };
  }),
};

/** The benefit plans that are taken from the employee's pay. */
export function benefitsOf(world: World, employee: Employee) {
  return payee(world, employee).deductions.filter(({ deductionCode }) =>
    benefitPlans.some((plan) => plan.deductionCode === deductionCode),
  );
}
