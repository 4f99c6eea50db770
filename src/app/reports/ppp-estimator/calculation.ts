import { costLines, linesFor, type Line, type LineName, type Section } from './cost-lines';
import { typedCells, type Amount, type FormType, type Loan, type Mode } from './loan';

export interface Delivered {
  incurred: number;
  projected: number;
  total: number;
}

/** What the back office knows of a covered period. */
export interface Figures {
  costs: Partial<Record<LineName, Delivered>>;
  fte: {
    under100K: number;
    over100K: number;
    total: number;
    comparison: number;
    /** Of the two periods of the program, the one that is compared with. */
    comparisonPeriod?: 'Period 1' | 'Period 2';
  };
}

interface LineAmounts {
  incurred: number | null;
  projected: number | null;
  adjustment: number | null;
  total: number;
}

export interface Forgiveness {
  lines: Record<LineName, LineAmounts>;
  sums: Record<Section, number>;
  /** Full-time equivalents of the covered period, and of the period that they are compared with. */
  fte: {
    under100K: number | null;
    over100K: number | null;
    total: number;
    comparison: number | null;
  };
  percentOfFTEWorking: string;
  amountEligibleBeforeFTEReduction: number;
  /** The most that payroll costs allow. */
  amount2Total: number;
  /** What was spent, less reductions of wages and of people. */
  amount3Total: number;
  smallestOfAll3Amounts: number;
  loanForgiven: number;
  loanPayBack: number;
}

export const payrollCostsPercent = 60;
export const largestAmount = 99_999_999_999.99;
export const largestFte = 100_000_000;

/** How much of a loan may be forgiven, with all amounts that lead there. */
export function forgivenessOf(loan: Loan, formType: FormType, figures?: Figures): Forgiveness {
  const lines = Object.fromEntries(
    (costLines as readonly Line[]).map(({ name }) => [name, lineOf(loan, name, figures)]),
  ) as Record<LineName, LineAmounts>;
  const counted = linesFor(formType, loan.mode);
  const sumOf = (section: Section) =>
    cents(
      counted
        .filter((line) => line.section === section)
        .reduce((sum, { name }) => sum + lines[name].total, 0),
    );
  const sums = {
    payroll: sumOf('payroll'),
    nonPayroll: sumOf('nonPayroll'),
    wageReduction: sumOf('wageReduction'),
  };

  const fte = fteOf(loan, figures);
  // Before there is anything to count, the screen shows two decimals.
  const percentOfFTEWorking =
    figures || fte.total ? `${fteShare(fte.total, fte.comparison ?? 0)}%` : '0.00%';

  const loanAmount = loan.amount ?? 0;
  const eligible = cents(sums.payroll + sums.nonPayroll - sums.wageReduction);
  const amount2Total = cents(sums.payroll / (payrollCostsPercent / 100));
  const amount3Total = cents((eligible * parseFloat(percentOfFTEWorking)) / 100);
  const smallest = Math.min(loanAmount, amount2Total, amount3Total);
  const advance = formType === 'NEW' ? 0 : (loan.eidlAdvance ?? 0);
  const isWrong =
    loanAmount > largestAmount ||
    advance > largestAmount ||
    advance < 0 ||
    Math.max(fte.total, fte.comparison ?? 0) > largestFte ||
    counted.some(({ name }) => cellsOf(loan.mode, lines[name]).some(isTooLarge));
  const loanForgiven = isWrong ? 0 : Math.max(cents(smallest - advance), 0);
  return {
    lines,
    sums,
    fte,
    percentOfFTEWorking,
    amountEligibleBeforeFTEReduction: eligible,
    amount2Total,
    amount3Total,
    smallestOfAll3Amounts: smallest,
    loanForgiven,
    loanPayBack: cents(loanAmount - loanForgiven),
  };
}

export function isTooLarge(amount: Amount): boolean {
  return (amount ?? 0) > largestAmount;
}

/** Rounded to cents, an exact half away from zero. */
export function cents(amount: number): number {
  return Number(amount.toFixed(2));
}

/** Full-time equivalents together: 4.1 and 3.2 are 7.3, without what binary fractions add. */
export function peopleIn(under100K: number | null, over100K: number | null): number {
  return Number(((under100K ?? 0) + (over100K ?? 0)).toFixed(4));
}

function cellsOf(mode: Mode, { incurred, projected, adjustment }: LineAmounts) {
  return [incurred, mode === 'ESTIMATOR' ? projected : adjustment];
}

/** An application's reduction of wages includes what the estimate has projected. */
function lineOf(loan: Loan, name: LineName, figures?: Figures): LineAmounts {
  const typed = typedCells(loan, name);
  const delivered = figures?.costs[name];
  const incurred = shown(typed.incurred, delivered?.incurred);
  const projected = shown(typed.projected, delivered?.projected);
  const adjustment = shown(typed.adjustment);
  if (loan.mode === 'ESTIMATOR') {
    const isAsDelivered = typed.incurred === undefined && typed.projected === undefined;
    const total = delivered && isAsDelivered ? delivered.total : added(incurred, projected);
    return { incurred, projected, adjustment, total };
  }
  const all =
    name === 'wageReductions' && incurred !== null ? cents(incurred + (projected ?? 0)) : incurred;
  return { incurred: all, projected, adjustment, total: added(all, adjustment) };
}

function shown(typed: Amount, delivered = 0): number | null {
  return typed === undefined ? delivered : typed;
}

function added(incurred: number | null, second: number | null): number {
  return Math.max(cents((incurred ?? 0) + (second ?? 0)), 0);
}

function fteOf({ fte }: Loan, figures?: Figures): Forgiveness['fte'] {
  const under100K = shown(fte.under100K, figures?.fte.under100K);
  const over100K = shown(fte.over100K, figures?.fte.over100K);
  const isAsDelivered = fte.under100K === undefined && fte.over100K === undefined;
  return {
    under100K,
    over100K,
    total: figures && isAsDelivered ? figures.fte.total : peopleIn(under100K, over100K),
    comparison: shown(fte.comparison, figures?.fte.comparison),
  };
}

/** Percent of the people of the comparison period who still work. */
function fteShare(total: number, comparison: number): string {
  if (!(total > 0)) return '0';
  return comparison > total ? ((total / comparison) * 100).toFixed(2) : '100.00';
}
