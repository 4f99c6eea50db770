import type { Operations } from '../operation.ts';
import { batchOperations } from './batches.ts';
import { exportOperations } from './exports.ts';
import { invoiceOperations } from './invoices.ts';
import { noteOperations } from './notes.ts';
import { payStubOperations } from './pay-stubs.ts';
import { timesheetOperations } from './timesheets.ts';

export const payrollOperations: Operations = {
  ...batchOperations,
  ...timesheetOperations,
  ...noteOperations,
  ...exportOperations,
  ...invoiceOperations,
  ...payStubOperations,
};
