import type { Operations } from '../operation.ts';
import { hoursReports } from './hours.ts';
import { payrollReports } from './payroll.ts';
import { peopleReports } from './people.ts';

export const reportOperations: Operations = {
  ...payrollReports,
  ...hoursReports,
  ...peopleReports,
};
