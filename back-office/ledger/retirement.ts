/*
 * Works out which employees save in the 401(k) plan or have borrowed from it, and turns that into
 * standing deductions for the payroll. Rolls of the world's dice, labelled by employee and
 * purpose, choose savers, kinds and loans. Deferral lines and loan terms are dated, and each
 * becomes a deduction with a start day and, where something follows it, a stop day. Dates are
 * month/day/year text and must go through readDay before they are compared.
 */
import { addDays, dayText, readDay, yearsBetween } from '../dates.ts';
import type { Employee } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import { payPeriods, weeksPerPay } from './pay-periods.ts';
import type { StandingDeduction } from './voucher.ts';
import { isNewlyHired } from './waiting-period.ts';

/** What an employee may put into the 401(k) plan; each kind has a deduction code of its own. */
export const contributions = [
  { code: '401K', percent: 'electivePercent', amount: 'electiveAmount' },
  { code: '401C', percent: 'catchUpPercent', amount: 'catchUpAmount', isCatchUp: true },
  { code: 'ROTH', percent: 'rothPercent', amount: 'rothAmount' },
  { code: 'ROTC', percent: 'rothCatchUpPercent', amount: 'rothCatchUpAmount', isCatchUp: true },
  { code: '401P', percent: 'postTaxPercent', amount: 'postTaxAmount' },
] as const;
export const retirementLoanCode = '401L';

/**
 * Drawn from the table above, so a new row there also adds its two fields to Deferral and to the
 * empty line below.
 */
export type ContributionField = (typeof contributions)[number]['percent' | 'amount'];

/** Holds from its day until the next one starts. */
export type Deferral = { detailEffectiveDate: string } & Record<ContributionField, number | null>;

export interface RetirementPlan {
  clientPlan: string;
  allowNewDeferrals: boolean;
  eligibleForMatch: boolean;
  matchStartsOn: string;
  /**
   * When true, the catch-up kinds are left out of the deductions altogether.
   */
  catchUpStartsAtLimit: boolean;
}

export interface RetirementLoan {
  loanNumber: string;
  loanDate: string;
  originalLoanAmount: number;
  loanPaymentAmount: number;
  loanStartDate: string;
  loanPaybackAmount: number;
  tpaLoanIdentifier: string;
  /**
   * While this is null the two override dates aren't read and may stay empty; once it is set, both
   * must be readable days.
   */
  overridePaymentAmount: number | null;
  overrideFromPayDate: string;
  overrideToPayDate: string;
  retirementPlanId: string;
  /** Nothing more is taken, whatever was repaid. */
  isSatisfied: boolean;
  /** The terms hold since a day on which so much was repaid. */
  since: string;
  repaidBefore: number;
}

export const retirementPlan = keepEach((world: World, employee: Employee): RetirementPlan => ({
  clientPlan: '401K',
  allowNewDeferrals: employee.employment.statusCode !== 'TM',
  eligibleForMatch: true,
  matchStartsOn: employee.employment.lastHireDate,
  catchUpStartsAtLimit: !mayCatchUp(world, employee),
}));

/**
 * Spread first into each new deferral line, so that a kind not named there is null and not
 * undefined.
 */
const none = Object.fromEntries(
  contributions.flatMap(({ percent, amount }) => [
    [percent, null],
    [amount, null],
  ]),
) as Record<ContributionField, null>;

/**
 * The age counts on world.today, not on the day of a deferral line, so older lines get the
 * catch-up percentage too.
 */
function mayCatchUp({ today }: World, { personal }: Employee): boolean {
  return yearsBetween(readDay(personal.birthDate), today) >= 50;
}

/** Half of all people save; they began with less. Some put a little into another kind as well. */
export const deferrals = keepEach((world: World, employee: Employee): Deferral[] => {
  const { lastHireDate } = employee.employment;
  const isSaver = world.dice(employee.employeeId, 'savers').chance(0.5);
  if (!isSaver || isNewlyHired(world, employee)) return [];
  // The first of January of last year: with today in 2025 it is 01/01/2024.
  const raised = `01/01/${world.today.getFullYear() - 1}`;
  const dice = world.dice(employee.employeeId, 'kinds of savings');
  // Rolled once, outside of line, so that both lines of an employee carry the same other kinds.
  const others = {
    rothPercent: dice.chance(0.2) ? 2 : null,
    postTaxPercent: dice.chance(0.1) ? 1 : null,
  };
  const line = (detailEffectiveDate: string, electivePercent: number) => ({
    ...none,
    detailEffectiveDate,
    electivePercent,
    catchUpPercent: mayCatchUp(world, employee) ? 2 : null,
    ...others,
  });
  // Someone hired on 03/15/2019 has 3 percent from that day and 5 from 01/01/2024. Whoever was
  // hired on the day of the raise or later has one line at 5.
  return readDay(lastHireDate) < readDay(raised)
    ? [line(lastHireDate, 3), line(raised, 5)]
    : [line(lastHireDate, 5)];
});

/** A few savers have borrowed from their plan. */
export const retirementLoans = keepEach((world: World, employee: Employee): RetirementLoan[] => {
  const { statusCode, lastHireDate } = employee.employment;
  const dice = world.dice(employee.employeeId, 'retirement loans');
  const day = addDays(world.today, -dice.between(30, 500));
  const isSaver = deferrals(world, employee).length && statusCode !== 'TM';
  // A loan can't be older than the present employment, and someone without deferrals has none.
  if (!dice.chance(0.15) || !isSaver || day < readDay(lastHireDate)) return [];
  // A roll of 4 lends 2,000, to be paid back as 2,160 with the 8 percent on top.
  const amount = dice.between(2, 8) * 500;
  const start = dayText(addDays(day, 14));
  return [
    {
      loanNumber: '1',
      loanDate: dayText(day),
      originalLoanAmount: amount,
      loanPaymentAmount: 20 * weeksPerPay(employee.compensation.payGroup),
      loanStartDate: start,
      loanPaybackAmount: amount * 1.08,
      tpaLoanIdentifier: `L${dice.digits(6)}`,
      overridePaymentAmount: null,
      overrideFromPayDate: '',
      overrideToPayDate: '',
      retirementPlanId: '401K',
      isSatisfied: false,
      since: start,
      repaidBefore: 0,
    },
  ];
});

/** Tells the payments apart from those for other loans. */
export const retirementLoanId = ({ loanNumber }: RetirementLoan) => `401K-${loanNumber}`;

/**
 * Compares days, not text: as text, 12/31/2019 would come after 01/01/2024.
 */
export const newestFirst = (one: Deferral, other: Deferral) =>
  +readDay(other.detailEffectiveDate) - +readDay(one.detailEffectiveDate);

/**
 * The contributions stand before the loans, and withinPay in voucher.ts serves deductions in their
 * order when the pay is short.
 */
export function retirementDeductions(world: World, employee: Employee): StandingDeduction[] {
  return [
    ...contributionDeductions(world, employee),
    ...retirementLoans(world, employee).flatMap((loan) => paymentsFor(loan, employee)),
  ];
}

function contributionDeductions(world: World, employee: Employee): StandingDeduction[] {
  const plan = retirementPlan(world, employee);
  const isMatched = plan.eligibleForMatch && readDay(plan.matchStartsOn) <= world.today;
  const weeks = weeksPerPay(employee.compensation.payGroup);
  // Sorts a copy, so the list that deferrals returned keeps its own order.
  const lines = deferrals(world, employee).toSorted(newestFirst);
  // Newest first, the neighbour at index - 1 is the line that comes next in time: 5 percent from
  // 01/01/2024 ends the 3 percent on 12/31/2023. The newest has no stop day. A line without any
  // savings gives no deduction but still ends the older one. `place` counts after the filters, so
  // the match of 2 percent goes to the first kind left and isn't given twice.
  return lines.flatMap((line, index) =>
    contributions
      .filter(({ percent, amount }) => line[percent] || line[amount])
      // Nobody here saves as much as the limit.
      .filter((kind) => !('isCatchUp' in kind && plan.catchUpStartsAtLimit))
      .map(({ code, percent, amount }, place) => ({
        deductionCode: code,
        perWeek: (line[amount] ?? 0) / weeks,
        percent: line[percent] ?? 0,
        employerPerWeek: 0,
        employerPercent: isMatched && !place ? 2 : 0,
        startDate: line.detailEffectiveDate,
        stopDate: index ? dayBefore(lines[index - 1].detailEffectiveDate) : '',
      })),
  );
}

/** Before, during and after the time for which another payment was agreed. */
function paymentsFor(loan: RetirementLoan, { compensation }: Employee): StandingDeduction[] {
  const { overrideFromPayDate: from, overrideToPayDate: to, since } = loan;
  const usual = loan.loanPaymentAmount;
  // With payments changed from 03/01 to 03/31, the usual one runs up to the day before, and again
  // from 04/01. `later` keeps the second and third term from starting before `since`; a first term
  // that would stop before it starts is never due.
  const terms =
    loan.overridePaymentAmount === null
      ? [{ start: since, stop: '', payment: usual }]
      : [
          { start: since, stop: dayBefore(from), payment: usual },
          { start: later(since, from), stop: to, payment: loan.overridePaymentAmount },
          { start: later(since, dayText(addDays(readDay(to), 1))), stop: '', payment: usual },
        ];
  // Carried from term to term: each takes what the ones before it have left.
  let due = loan.isSatisfied ? 0 : loan.loanPaybackAmount - loan.repaidBefore;
  return terms.flatMap(({ start, stop, payment }) => {
    const total = due;
    // With 2,160 due and six pays of 40 in this term, the next one starts from 1,920. A term
    // without a stop day is the last, so nothing needs its count.
    if (stop) {
      const pays = payPeriods(compensation.payGroup, readDay(start), readDay(stop));
      due -= pays.length * payment;
    }
    // A repaid loan must drop out here, because `left` in voucher.ts takes a total of zero for no
    // limit.
    if (total <= 0) return [];
    return {
      deductionCode: retirementLoanCode,
      loanId: retirementLoanId(loan),
      perWeek: payment / weeksPerPay(compensation.payGroup),
      employerPerWeek: 0,
      startDate: start,
      stopDate: stop,
      total,
    };
  });
}

function dayBefore(day: string): string {
  return dayText(addDays(readDay(day), -1));
}

function later(one: string, other: string): string {
  return readDay(one) > readDay(other) ? one : other;
}
