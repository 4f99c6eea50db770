import type { Step } from '../definition';
import { payrollStructurePage } from './payroll-structure';

export const payroll: Step = {
  title: 'Payroll Information',
  path: 'payroll-information',
  pages: [payrollStructurePage],
};
