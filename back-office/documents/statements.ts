import { coverageOf } from '../benefits/own-plans.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { benefitsOf, plansOf } from '../employees/benefits.ts';
import { amountText, sum } from '../ledger/money.ts';
import { weeksPerPay } from '../ledger/pay-periods.ts';
import type { Employee } from '../model.ts';
import type { World } from '../world.ts';

/** What an employee confirmed in the last two open enrollments: the plans that they are in. */
export function benefitStatements(world: World, employee: Employee) {
  const plans = plansOf(world, employee);
  if (!plans.length) return [];
  const { firstName, lastName } = employee.personal;
  const { address1, city, stateCode, zip } = employee.homeAddress;
  const weeks = weeksPerPay(employee.compensation.payGroup);
  const perPay = sum(benefitsOf(world, employee), ({ perWeek }) => perWeek * weeks);
  return [0, 1]
    .map((yearsAgo) => world.today.getFullYear() - yearsAgo)
    .map((year) => ({ year, confirmed: addDays(new Date(year, 0, 1), -40) }))
    .filter(({ confirmed }) => readDay(employee.employment.lastHireDate) < confirmed)
    .map(({ year, confirmed }) => {
      const confirmationId = `${employee.employeeId}-${year}`;
      return {
        entry: { confirmationId, selectDescription: `Benefit Confirmation ${year}` },
        statement: {
          employeeName: `${firstName} ${lastName}`,
          confirmNumberText: `Confirmation Number: ${confirmationId}`,
          employeeAddress: address1,
          employeeIdText: `Employee ID: ${employee.employeeId}`,
          employeeCityStateZip: `${city}, ${stateCode} ${zip}`,
          confirmedDateTimeText: `Confirmed: ${dayText(confirmed)} 10:15 AM`,
          summaryText: `These are your choices for ${year}.`,
          totalCostText: `Total cost per pay period: $${amountText(perPay)}`,
          confirmationTitle: '**Please keep this statement.**',
          confirmationText:
            'I confirm these choices.\\r**Changes:** I can change them at the next open enrollment.',
        },
        offers: plans.map(({ planId, planName, planType, totalPremium, employeeContribution }) =>
          offer([
            planType,
            planName,
            coverageOf(employee, planId).coverageDescription,
            `$${totalPremium}`,
            `$${employeeContribution}`,
          ]),
        ),
      };
    });
}

function offer(data: string[]) {
  const titles = ['Benefit', 'Plan', 'Coverage', 'Price', 'You Pay'];
  return Object.fromEntries([
    ...titles.map((title, index) => [`header${index + 1}`, title]),
    ...data.map((text, index) => [`data${index + 1}`, text]),
    ['giOverLimitMessage', ''],
  ]);
}
