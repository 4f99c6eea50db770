import type { Area } from '../operation.ts';
import { batchOperations } from './batches.ts';
import { exportOperations } from './exports.ts';
import { invoiceOperations } from './invoices.ts';
import { manualCheckOperations } from './manual-checks.ts';
import { noteOperations } from './notes.ts';
import { ownPayOperations } from './own-pay.ts';
import { payStubOperations } from './pay-stubs.ts';
import { reviewOperations } from './review.ts';
import { timesheetOperations } from './timesheets.ts';

export const payroll: Area = {
  rights: {
    client: {
      PAYROLLHDR: {
        CUSTOMTIMEEXPORTSUB: [],
        DIRECTSUBMITSUB: ['/client/payroll', '/client/payroll/run'],
        INVOICESUMMARYRPTSUB: [
          '/client/payroll/analytics',
          '/client/payroll/analytics/invoice/:invoiceId',
        ],
        MANUALBATCHSUB: [],
        MANUALCHECKSUB: [],
        PAYROLLAPPROVALSUB: [
          '/client/payroll',
          '/client/payroll/run',
          '/client/payroll/run/payroll-approval',
        ],
        TIMEEXPORTDOWNLOADSUB: [],
      },
      /** What an approver may look into. */
      PAYROLLAPPROVALREPORTS: {
        BENEFITSBILLINGSUB: [],
        CHECKJOURNALRPTSUB: [],
        CLIENTALLOCATIONRPTSUB: [],
        DEDCODEDETAILSSUB: [],
        EARNINGSSUMMARYSUB: [],
        GROSSTONETLASTNAMESUB: [],
        GROSSTONETSORTOPTSUB: [],
        INVOICEREPRINTSUB: [],
        INVOICESUMMARYRPTSUB: [],
      },
    },
    employee: {
      PAYSTUBSSUB: ['/employee/compensation'],
      ANNUALPAYSUMMARYSUB: ['/employee/compensation'],
      GARNISHMENTSUB: ['/employee/compensation'],
    },
  },
  operations: [
    batchOperations,
    timesheetOperations,
    reviewOperations,
    manualCheckOperations,
    noteOperations,
    exportOperations,
    invoiceOperations,
    payStubOperations,
    ownPayOperations,
  ],
};
