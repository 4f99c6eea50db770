import type { Area } from '../operation.ts';
import { taxCopyOperations } from './tax-copies.ts';

export const yearEnd: Area = {
  rights: {
    client: {
      EMPLOYEESHDR: { DOTNETGETW21095FILE: ['/details/empW2'] },
      YECONSIDERATIONS: { DYNAMICW2SUB: [] },
      YECONSIDERATIONSLOCKDOWN: { W2EMPLOYERSLINKSUB: [] },
    },
    employee: { 'W2-1095CSERVICESSUB': ['/employee/compensation/tax-statements'] },
    employeeSections: ['Compensation'],
  },
  operations: [taxCopyOperations],
};
