import type { Area } from '../operation.ts';
import { openEnrollmentOperations } from './open-enrollment.ts';
import { planOperations } from './plans.ts';
import { welcomeOperations } from './welcome.ts';

const page = '/client/benefits';

export const benefits: Area = {
  rights: {
    client: {
      BENEFITSHDR: {
        BENEFITSENROLLMENTSUB: [page, `${page}/druv-view-cost-sheets`],
        DRUVSSO: [],
        DOTNETGETACTIVEBENEFITPLANS: [page],
        DOTNETGETPLANEMPLOYEES: [],
        OPENENROLLMENTREPORTSUB: [`${page}/open-enrollment-report`],
      },
    },
    // Without the plans.
    few: ['BENEFITSENROLLMENTSUB'],
  },
  operations: [planOperations, welcomeOperations, openEnrollmentOperations],
};
