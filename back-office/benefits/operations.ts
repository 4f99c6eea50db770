/*
 * Puts the benefits area together from its rights and the operation tables of its neighbours. The
 * rights tie access codes to the pages they open, for client users and employees separately. The
 * tables stay apart here; `served` in `areas.ts` joins them with those of the other areas and
 * throws if a name stands in two.
 */
import type { Area } from '../operation.ts';
import { openEnrollmentOperations } from './open-enrollment.ts';
import { ownAccountOperations } from './own-accounts.ts';
import { ownPlanOperations } from './own-plans.ts';
import { planOperations } from './plans.ts';
import { welcomeOperations } from './welcome.ts';

/**
 * The report and cost sheet pages are built from this path, so a change here moves them too.
 */
const page = '/client/benefits';
/**
 * One page serves nearly all the employee codes below; those with an empty list name no page.
 */
const ownPage = '/employee/benefits';

/**
 * `few` leaves out the code for the active plans.
 */
export const benefits: Area = {
  rights: {
    client: {
      BENEFITSHDR: {
        // With the pages that the welcome texts lead to.
        BENEFITSENROLLMENTSUB: [
          page,
          `${page}/druv-view-cost-sheets`,
          `${page}/open-enrollment-report`,
        ],
        DRUVSSO: [],
        DOTNETGETACTIVEBENEFITPLANS: [page],
        DOTNETGETPLANEMPLOYEES: [],
        OPENENROLLMENTREPORTSUB: [`${page}/open-enrollment-report`],
      },
    },
    employee: {
      CURRENTBENEFITELECTIONSSUB: [ownPage],
      FSASUB: [ownPage],
      HSASUB: [ownPage],
      DEPCARESUB: [ownPage],
      COMMUTERSUB: [ownPage],
      SLAVICSUB: [ownPage],
      '401KSUB': [],
      FLEX401KSUB: [ownPage],
      BENENROLLSSOSUB: [],
      VUMSSOBENSUB: [],
      COLLEGEBOUNDFUNDSUB: [ownPage],
    },
    employeeSites: { COLLEGEBOUNDFUNDSUB: 'https://college-savings.example' },
    employeeSections: ['Benefits'],
    // Without the plans.
    few: ['BENEFITSENROLLMENTSUB'],
  },
  operations: [
    planOperations,
    welcomeOperations,
    openEnrollmentOperations,
    ownPlanOperations,
    ownAccountOperations,
  ],
};
