import type { Area } from '../operation.ts';
import { depositOperations } from './deposits.ts';
import { employeeDetailOperations } from './details.ts';
import { employmentOperations } from './employment.ts';
import { payRateOperations } from './pay-rate.ts';
import { employeeSearchOperations } from './search.ts';
import { taxFormOperations } from './tax-forms.ts';
import { taxOperations } from './tax.ts';

export const employees: Area = {
  rights: {
    client: {
      EMPLOYEESHDR: {
        EMPLOYEEDETAILSUB: ['/client/employees/employeeSearch'],
      },
    },
  },
  operations: [
    employeeSearchOperations,
    employeeDetailOperations,
    employmentOperations,
    taxOperations,
    depositOperations,
    payRateOperations,
    taxFormOperations,
  ],
};
