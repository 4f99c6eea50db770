import { dashboardOperations } from './dashboard/operations.ts';
import { documentOperations } from './documents/operations.ts';
import { employeeOperations } from './employees/operations.ts';
import { lookupOperations } from './lookups/operations.ts';
import type { Operations } from './operation.ts';
import { partnerOperations } from './partners/operations.ts';
import { payrollOperations } from './payroll/operations.ts';
import { reportOperations } from './reports/operations.ts';
import { signInOperations } from './sign-in/operations.ts';
import { supportOperations } from './support/operations.ts';

/** Every area's table of operations; a new area adds its line here. */
export const operations: Operations = {
  ...signInOperations,
  ...lookupOperations,
  ...employeeOperations,
  ...partnerOperations,
  ...dashboardOperations,
  ...reportOperations,
  ...payrollOperations,
  ...supportOperations,
  ...documentOperations,
};
