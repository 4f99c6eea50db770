/*
 * Picks the few employees who set money aside for health or dependent care, and gives their
 * choices as weekly standing deductions for the payroll.
 */
import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import type { StandingDeduction } from './voucher.ts';
import { isNewlyHired } from './waiting-period.ts';

/** What may be set aside from each pay; a partner keeps the accounts. */
export const spendingAccounts = [
  { deductionCode: 'FSA', benefitIndicator: 'HCFSA', perWeek: 25, employerPerWeek: 0 },
  { deductionCode: 'HSA', benefitIndicator: 'HSA', perWeek: 30, employerPerWeek: 10 },
  { deductionCode: 'DCA', benefitIndicator: 'DCFSA', perWeek: 40, employerPerWeek: 0 },
];

/** Chosen anew for each year, by few. */
export const spendingDeductions = keepEach((world: World, employee: Employee) => {
  const dice = world.dice(employee.employeeId, 'flexible spending');
  if (!dice.chance(0.15) || isNewlyHired(world, employee)) return [];
  // Vouchers with a pay date before this year don't have these deductions, since isDue compares it
  // with the start.
  const startDate = `01/01/${world.today.getFullYear()}`;
  // Each account is rolled for separately, so even a chooser may end up with none.
  return spendingAccounts
    .filter(() => dice.chance(0.6))
    .map(({ deductionCode, perWeek, employerPerWeek }): StandingDeduction => ({
      deductionCode,
      perWeek,
      employerPerWeek,
      startDate,
    }));
});
