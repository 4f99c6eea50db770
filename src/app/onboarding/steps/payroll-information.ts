/*
 * Gathers the four payroll pages into one onboarding step; their order in the array is the order
 * in which the step lists them.
 */
import type { Step } from '../definition';
import { payrollCyclePage } from './payroll-cycle';
import { payrollProcessingPage } from './payroll-processing';
import { payrollReportsPage } from './payroll-reports';
import { payrollStructurePage } from './payroll-structure';

export const payroll: Step = {
  title: 'Payroll Information',
  path: 'payroll-information',
  pages: [payrollCyclePage, payrollProcessingPage, payrollStructurePage, payrollReportsPage],
};
