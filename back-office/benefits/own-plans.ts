/*
 * Tells employees about the plans they are in, what the carriers offer beside them, and how far
 * their deductibles are used up. The summary joins two sources: the employee's own active plans,
 * and the catalogue in `plans.ts`, which adds type, carrier and site. Coverage and family come
 * from the employee's record and count for the LIFE plan; the other plans are shown as covering
 * the employee alone.
 */
import { codes } from '../codes.ts';
import { insuredAmounts, plansOf } from '../employees/benefits.ts';
import { employeeOf } from '../employees/find.ts';
import type { Employee } from '../model.ts';
import { envelope, plain, type Operations } from '../operation.ts';
import { plans } from './plans.ts';
import { wellnessOf } from './wellness.ts';

interface Asked {
  employeeId: string;
}

/** What employees read about the plans that they are in. */
export const ownPlanOperations: Operations = {
  benefitsGetEmpPlans: envelope<Asked>((call) => {
    const employee = employeeOf(call);
    // Plans with another status are dropped before numbering, so `sortSeq` runs from 1 without
    // gaps.
    const current = plansOf(call.world, employee).filter(
      ({ planStatus }) => planStatus === 'Active',
    );
    return {
      employeeBenefitsSummary: current.map((own, index) => {
        // A plan that the catalogue doesn't know gives undefined; the fallbacks below then leave
        // its type, carrier and site blank instead of failing.
        const plan = plans.find(({ planId }) => planId === own.planId);
        // `depCoverage` is taken out because the reply calls it `dependentCoverage`; the rest, the
        // employee's and the spouse's amounts, is spread in under its own names.
        const { depCoverage: dependentCoverage = '', ...coverage } =
          own.planId === 'LIFE' ? insuredAmounts(employee) : noCoverage;
        return {
          ...own,
          planType: coverageOf(employee, own.planId).coverageDescription,
          planYear: plan?.withoutYear ? '' : String(call.world.today.getFullYear()),
          solvaneCategory: plan?.planType ?? '',
          sortSeq: index + 1,
          payeeId: own.planId === 'MED' ? 'AETNA' : '',
          carrierUrl: plan?.hasSite ? `${call.origin}/partner/carriers/${own.planId}` : '',
          insuranceProvider: plan?.carrier ?? '',
          teleMedicineContent: plan?.carrier ?? '',
          ...coverage,
          dependentCoverage,
          employeeBenefitsDependents: own.planId === 'LIFE' ? familyOf(employee) : [],
        };
      }),
    };
  }),

  benefitsGetESWWellnessPlans: plain<{ tRef: string }>(
    ({ input, origin }) => wellnessOf([input.tRef], origin)[0]?.contents ?? {},
  ),

  hodgesMaceData: plain<Asked>((call) => {
    const dice = call.world.dice(employeeOf(call).employeeId, 'deductibles');
    // The ranges stay within the smaller limits below, 1500 and 4000. The same two figures go into
    // the individual and the family part, which differ in their limits.
    const [satisfied, paid] = [dice.between(0, 1500), dice.between(0, 2500)];
    return {
      Success: true,
      ...usage('Individual', satisfied, paid, 1500, 4000),
      ...usage('Family', satisfied, paid, 3000, 8000),
    };
  }),
};

/**
 * `coverageOf` picks by position, so the order is fixed: 0 nobody else, 1 spouse, 2 children, 3
 * both.
 */
const coverages = codes(
  'EE Employee Only',
  'ES Employee + Spouse',
  'EC Employee + Children',
  'EF Employee + Family',
);

/** Whom a plan is for besides the employee. */
export function coverageOf(employee: Employee, planId: string) {
  // An insured spouse adds 1 and insured children add 2: with both, 1 + 2 = 3 gives EF. Plans
  // other than LIFE have blank amounts, which makes 0, EE.
  const { spouseCoverage, depCoverage } = planId === 'LIFE' ? insuredAmounts(employee) : noCoverage;
  const { code, description } = coverages[(spouseCoverage ? 1 : 0) + (depCoverage ? 2 : 0)];
  return { coverageCode: code, coverageDescription: description };
}

const noCoverage = { employeeCoverage: '', spouseCoverage: '', depCoverage: '' };

/**
 * At most one spouse and one child, however many dependants the tax data state; the list is empty
 * for a single employee without dependants.
 */
function familyOf({ personal, tax }: Employee) {
  const relatives = [
    ...(personal.maritalStatus === 'Married' ? [['Alex', 'Spouse']] : []),
    ...(tax.federal.dependants ? [['Robin', 'Child']] : []),
  ];
  return relatives.map(([dependentFirstName, dependentRelation]) => ({
    dependentFirstName,
    dependentLastName: personal.lastName,
    dependentRelation,
  }));
}

/** How much of the deductible and of the most that one pays oneself has been reached. */
function usage(whose: string, satisfied: number, paid: number, deductible: number, most: number) {
  // The prefix goes into the keys, so both results can be spread into one reply without
  // overwriting each other. Limits outside the network are double: 1500 becomes 3000.
  return {
    [`${whose}DeductibleSatisfied`]: satisfied,
    [`${whose}OopSatisfied`]: paid,
    [`${whose}DeductibleSatisfiedOutOfNetwork`]: 0,
    [`${whose}OopSatisfiedOutOfNetwork`]: 0,
    [`${whose}Deductible`]: deductible,
    [`${whose}OopMax`]: most,
    [`${whose}DeductibleOutOfNetwork`]: deductible * 2,
    [`${whose}OopMaxOutOfNetwork`]: most * 2,
  };
}
