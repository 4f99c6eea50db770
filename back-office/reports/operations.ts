import type { Operations } from '../operation.ts';
import { hoursReports } from './hours.ts';
import { reportListOperations } from './lists.ts';
import { payrollReports } from './payroll.ts';
import { peopleReports } from './people.ts';
import { publishedFileOperations } from './published-files.ts';

export const reportOperations: Operations = {
  ...payrollReports,
  ...hoursReports,
  ...peopleReports,
  ...reportListOperations,
  ...publishedFileOperations,
};
