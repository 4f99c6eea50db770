import { addDays, readDay } from '../dates.ts';
import { benefitsOf } from '../employees/benefits.ts';
import { peopleOf } from '../employees/find.ts';
import { cents, sum } from '../ledger/money.ts';
import { annualPay, weeksPerPay } from '../ledger/pay-periods.ts';
import type { Client, Employee } from '../model.ts';
import type { World } from '../world.ts';

/** What somebody cost between two days, as the Paycheck Protection Program counts it. */
export interface Costs {
  employee: Employee;
  /** Of each year's pay, 100,000 dollars count. */
  counted: number;
  excess: number;
  stateAndLocal: number;
  health: number;
  retirement: number;
  hoursPerWeek: number;
  fte: number;
  over100K: boolean;
  /** What pay fell by more than a quarter. */
  wageReduction: number;
  livesAbroad: boolean;
}

/** The most that counts of a year's pay. */
const limit = 100_000;

/**
 * Everybody who worked for a company between two days. The program's time lies before the ledger begins,
 * so costs follow from who was employed, at today's pay. Estimator, worksheet and report all use them.
 */
export function costsBetween(world: World, client: Client, from: Date, to: Date): Costs[] {
  return peopleOf(world, client).flatMap((employee) => {
    const { employment, compensation } = employee;
    const hired = readDay(employment.originalHireDate);
    const left = employment.statusCode === 'TM' ? readDay(employment.statusDate) : to;
    const days = daysIn(hired > from ? hired : from, left < to ? left : to);
    if (days <= 0) return [];

    const dice = world.dice(employee.employeeId, 'pandemic');
    const hadPayCut = dice.chance(0.1);
    // Whoever leads a company shares its profit.
    const usualPay = annualPay(compensation) * (employment.supervisorId ? 1 : 2);
    const pay = hadPayCut ? usualPay * 0.7 : usualPay;
    const during = (perYear: number) => cents((perYear / 365) * days);
    const hoursPerWeek = compensation.standardHours / weeksPerPay(compensation.payGroup);
    const counted = during(Math.min(pay, limit));
    return [
      {
        employee,
        counted,
        excess: during(Math.max(pay - limit, 0)),
        stateAndLocal: cents(counted * 0.012),
        health: during(sum(benefitsOf(world, employee), (plan) => plan.employerPerWeek) * 52),
        retirement: employment.typeCode === 'FT' ? cents(counted * 0.03) : 0,
        hoursPerWeek,
        fte: (Math.min(hoursPerWeek / 40, 1) * days) / daysIn(from, to),
        over100K: usualPay > limit,
        wageReduction: hadPayCut ? during(usualPay * 0.05) : 0,
        livesAbroad: dice.chance(0.02),
      },
    ];
  });
}

/** The first and the last day belong to it. */
function daysIn(from: Date, to: Date): number {
  return Math.round((addDays(to, 1).getTime() - from.getTime()) / 86_400_000);
}
