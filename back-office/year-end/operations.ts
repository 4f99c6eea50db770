/*
 * Joins the year-end operations of the three sibling modules into one area, next to the rights of
 * clients and employees. A new group of operations has to be added to the `operations` list to
 * become part of it.
 */
import type { Area } from '../operation.ts';
import { considerationOperations } from './considerations.ts';
import { copyOrderOperations } from './copy-orders.ts';
import { taxCopyOperations } from './tax-copies.ts';

export const yearEnd: Area = {
  rights: {
    client: {
      EMPLOYEESHDR: { DOTNETGETW21095FILE: ['/details/empW2'] },
      YECONSIDERATIONS: {
        DYNAMICW2SUB: [],
        W2CONSIDERATIONSSUB: ['/client/order-w2s'],
        W2HEALTHCOVERAGESUB: ['/client/order-w2s'],
      },
      YECONSIDERATIONSLOCKDOWN: { W2EMPLOYERSLINKSUB: [] },
    },
    employee: { 'W2-1095CSERVICESSUB': ['/employee/compensation'] },
    employeeSections: ['Compensation'],
  },
  operations: [taxCopyOperations, considerationOperations, copyOrderOperations],
};
