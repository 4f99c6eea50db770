import type { Area } from '../operation.ts';
import { importOperations } from './imports.ts';
import { layoutOperations } from './new-layout.ts';
import { singleImportOperations } from './single-import.ts';
import { vendorOperations } from './vendor.ts';

export const timesheetImport: Area = {
  rights: { client: { PAYROLLHDR: { TIMEIMPORTSUB: [] } } },
  operations: [importOperations, singleImportOperations, vendorOperations, layoutOperations],
};
