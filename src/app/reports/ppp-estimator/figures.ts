import { cents, type Delivered, type Figures } from './calculation';
import type { CostGroup, EligibleCosts, EstimatorData } from './ppp-loan-estimator-service';

/** The back office's figures of a covered period; none when it knows none of the companies. */
export function figuresIn({ eligibleCosts, wageReduction, fteCount }: EstimatorData = {}):
  Figures | undefined {
  const costs = eligibleCosts?.[0];
  if (!costs?.clientIds?.length) return undefined;
  const { incurredWageReduction: incurred = 0, projectedWageReduction: projected = 0 } =
    wageReduction?.[0] ?? {};
  const fte = fteCount?.[0];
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
      under100K: fte?.fteUnder100 ?? 0,
      over100K: fte?.fteOver100 ?? 0,
      total: fte?.fteTotal ?? 0,
      // The borrower may choose the period with fewer people.
      comparison: Math.min(fte?.period1FTE ?? 0, fte?.period2FTE ?? 0),
      comparisonPeriod: fte && (fte.period1FTE < fte.period2FTE ? 'Period 1' : 'Period 2'),
    },
  };
}

function group(costs: EligibleCosts, name: CostGroup): Delivered {
  return {
    incurred: costs[`incurred${name}`] ?? 0,
    projected: costs[`projected${name}`] ?? 0,
    total: costs[`total${name}`] ?? 0,
  };
}
