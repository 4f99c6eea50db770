/*
 * Makes up the garnishments of a world's employees and hands them to payroll as standing
 * deductions. One list is built for the whole world from a few template orders, and the lookups
 * for a single employee filter it. Templates count by the week but an order holds dollars of a
 * pay, so the weeks in a pay are multiplied in when it is made and divided out when it becomes a
 * deduction.
 */
import { addDays, dayText, readDay } from '../dates.ts';
import type { Employee } from '../model.ts';
import { keep, type World } from '../world.ts';
import { weeksPerPay } from './pay-periods.ts';
import type { StandingDeduction } from './voucher.ts';

/** An order to take part of somebody's pay for somebody else. */
export interface Garnishment {
  employee: Employee;
  docketNumber: string;
  receiptDate: string;
  issuingAuthority: string;
  category: string;
  payeeId: string;
  /** Dollars of every pay. */
  amount: number;
  /** It ends when this much was taken. */
  limit?: number;
  startDate: string;
  stopDate: string;
}

export const garnishmentCode = 'GARN';

const orders = [
  {
    issuingAuthority: 'Maricopa County Superior Court',
    category: 'Child Support',
    payeeId: 'AZDCSS',
    perWeek: 45,
  },
  {
    issuingAuthority: 'U.S. Department of Education',
    category: 'Student Loan',
    payeeId: 'USDOE',
    perWeek: 25,
    limit: 6000,
  },
  {
    issuingAuthority: 'Internal Revenue Service',
    category: 'Tax Levy',
    payeeId: 'IRS',
    perWeek: 40,
    limit: 4000,
  },
];

/** A few people of each company have one: the first of them a second, the last one that only starts. */
export const garnishments = keep((world): Garnishment[] => {
  // Hired more than a year ago, so that an order received 300 days back does not come before the
  // job.
  const yearAgo = addDays(world.today, -365);
  const owing = world.employees.filter(
    (employee) =>
      employee.employment.statusCode === 'A' &&
      readDay(employee.employment.lastHireDate) < yearAgo &&
      !isUserWithTwo(world, employee) &&
      world.dice(employee.employeeId, 'garnishments').chance(0.05),
  );
  const others = [...Map.groupBy(owing, ({ clientId }) => clientId).values()].flatMap((people) =>
    people.flatMap((employee, index) => {
      // Somebody alone in the group is both first and last, and gets one order received today and
      // a second from 200 days ago.
      const isLast = index === people.length - 1;
      const dockets = [order(world, employee, index, isLast ? 0 : 300)];
      return index ? dockets : [...dockets, order(world, employee, index + 1, 200)];
    }),
  );
  // The draw above leaves these employees out, so nobody gets two sets; neither status nor hire
  // date is checked for them.
  const users = world.employees
    .filter((employee) => isUserWithTwo(world, employee))
    .flatMap((employee) => [order(world, employee, 0, 300), order(world, employee, 1, 200)]);
  return [...others, ...users];
});

function isUserWithTwo({ accounts }: World, { clientId, employeeId }: Employee): boolean {
  return accounts.some(
    ({ isGarnished, employeeIds }) => isGarnished && employeeIds[clientId] === employeeId,
  );
}

function order(world: World, employee: Employee, kind: number, daysAgo: number): Garnishment {
  // The kind wraps around the templates, so the person at index 3 gets the same one as index 0.
  const { perWeek, ...about } = orders[kind % orders.length];
  const received = addDays(world.today, -daysAgo);
  return {
    employee,
    docketNumber: `D-${world.dice(employee.employeeId, 'docket', about.category).digits(6)}`,
    receiptDate: dayText(received),
    ...about,
    amount: perWeek * weeksPerPay(employee.compensation.payGroup),
    startDate: dayText(addDays(received, 14)),
    stopDate: '',
  };
}

export function garnishmentsOf(world: World, employee: Employee): Garnishment[] {
  // Matches the very object that the list was built from; a copy of an employee would find
  // nothing.
  return garnishments(world).filter((garnishment) => garnishment.employee === employee);
}

export function garnishmentDeductions(world: World, employee: Employee): StandingDeduction[] {
  // With two weeks to a pay, 45 a week is stored as 90 and comes back here as 45.
  const weeks = weeksPerPay(employee.compensation.payGroup);
  return garnishmentsOf(world, employee).map(
    ({ docketNumber, payeeId, amount, limit, startDate, stopDate }) => ({
      deductionCode: garnishmentCode,
      docket: { docketNumber, payeeId },
      perWeek: amount / weeks,
      employerPerWeek: 0,
      startDate,
      stopDate,
      total: limit,
    }),
  );
}
