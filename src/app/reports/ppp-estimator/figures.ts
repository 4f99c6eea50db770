/*
 * Turns the back office's reply, whose amounts may be numbers, texts or missing, into the Figures
 * that the calculation works with. Costs, wage reductions and headcounts come from the first
 * record of their lists, and each amount goes through one reader that puts a fallback in place of
 * what is missing.
 */
import type { Sparse } from '../../core/back-office/filled';
import { readMoney } from '../../core/money/money';
import { cents, peopleIn, type Delivered, type Figures } from './calculation';
import type { CostGroup, EligibleCosts, EstimatorData } from './ppp-loan-estimator-service';

/** The back office's figures of a covered period; none when it knows none of the companies. */
export function figuresIn(data: Sparse<EstimatorData> | undefined): Figures | undefined {
  const costs = data?.eligibleCosts?.[0];
  if (!costs?.clientIds?.length) return undefined;
  const wages = data?.wageReduction?.[0];
  const incurred = amount(wages?.incurredWageReduction);
  const projected = amount(wages?.projectedWageReduction);
  const fte = data?.fteCount?.[0];
  const [under100K, over100K] = [amount(fte?.fteUnder100), amount(fte?.fteOver100)];
  // The borrower may choose the period with fewer people; one that is missing has no say.
  const [period1, period2] = [fte?.period1FTE, fte?.period2FTE].map((fte) => amount(fte, Infinity));
  // A missing period has become Infinity, so it loses to one that is there: '10' and nothing give
  // 10 and Period 1. With neither, the comparison is 0; then, as with equal counts, the label is
  // Period 2.
  const comparison = Math.min(period1, period2);
  return {
    costs: {
      cashCompensation: group(costs, 'EEEarningCostsUnder100'),
      cashCompensationAbove: group(costs, 'EEEarningCostsOver100'),
      emplyrPaidStateLocalTaxes: group(costs, 'StateAndLocal'),
      emplyrPaidHealthBenefitsCosts: group(costs, 'MedicalCosts'),
      emplyrPaidRetirement: group(costs, 'FourKCosts'),
      wageReductions: { incurred, projected, total: cents(incurred + projected) },
    },
    fte: {
      under100K,
      over100K,
      total: amount(fte?.fteTotal, peopleIn(under100K, over100K)),
      comparison: comparison === Infinity ? 0 : comparison,
      comparisonPeriod: fte && (period1 < period2 ? 'Period 1' : 'Period 2'),
    },
  };
}

function group(costs: Sparse<EligibleCosts>, name: CostGroup): Delivered {
  const incurred = amount(costs[`incurred${name}`]);
  const projected = amount(costs[`projected${name}`]);
  // A total that was sent wins over the sum. Only a missing one is added up, as 1,000.50 and 2 to
  // 1002.5.
  return { incurred, projected, total: amount(costs[`total${name}`], cents(incurred + projected)) };
}

function amount(sent: string | number | null | undefined, whenMissing = 0): number {
  return readMoney(sent) ?? whenMissing;
}
