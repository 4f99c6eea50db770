import type { Page, Step } from '../definition';
import { benefitsEnrollment } from './benefits-information';
import { clientInformation } from './client-information';
import { employees } from './employee-information';
import { gettingStarted } from './getting-started';
import { payroll } from './payroll-information';

/** The steps of the wizard in their order; "Finalize & Submit" follows by itself. */
export const steps: readonly Step[] = [
  gettingStarted,
  clientInformation,
  employees,
  payroll,
  benefitsEnrollment,
];

export const wizardPath = '/onboarding/wizard/';
export const finalStep = { title: 'Finalize & Submit', path: 'finalize-and-submit' };

/** The pages in their order, each with the address that it has below the wizard. */
export const pages: readonly { step: Step; page: Page; url: string }[] = steps.flatMap((step) =>
  step.pages.map((page) => ({ step, page, url: `${step.path}/${page.path}` })),
);
