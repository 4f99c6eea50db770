/*
 * Lists the reports through which an approver can look at a batch. A compact table holds name,
 * link, access code and query, and is turned into objects whose functions take the batch, so one
 * list serves whichever batch is open.
 */
import type { Params } from '@angular/router';
import { reportAddress } from '../../reporting/catalogue/client-reports';
import type { ApprovalBatch } from './payroll-approval-service';

/** A report in which an approver may look at the batch. */
export interface BatchReport {
  batchReports: string;
  batchReportRoute: (batch: ApprovalBatch) => string;
  /** Below the module `PAYROLLAPPROVALREPORTS` */
  batchReportMenuAccessCode: string;
  /**
   * The query parameters that open the report on this batch; the reports differ in which ones they
   * get.
   */
  query: (batch: ApprovalBatch) => Params;
}

/**
 * The reports know the batch number as batchId.
 */
const ofBatch = ({ batchNumber }: ApprovalBatch): Params => ({ batchId: batchNumber });
/**
 * Takes the year from the end of the pay date: "01/02/2026" gives "2026". A date written with the
 * year first would give a wrong one.
 */
const ofYear = (batch: ApprovalBatch): Params => ({
  ...ofBatch(batch),
  batchYear: batch.payDate.slice(-4),
});

// prettier-ignore
const table: [name: string, link: string, code: string, query: BatchReport['query']][] = [
  ['Benefits Billing', 'benefits-billing', 'BENEFITSBILLINGSUB',
    ({ payDate }) => ({ periodStart: payDate, periodEnd: payDate })],
  ['Client Allocation', 'client-allocation', 'CLIENTALLOCATIONRPTSUB', ofYear],
  ['Check Journal', 'check-journal', 'CHECKJOURNALRPTSUB',
    (batch) => ({ ...ofBatch(batch), payDate: batch.payDate, periodStart: batch.startDate, periodEnd: batch.endDate })],
  ['Deduction Code Details', 'deduction-code-detail', 'DEDCODEDETAILSSUB', ofYear],
  ['Earnings Summary', 'earnings-summary', 'EARNINGSSUMMARYSUB', ofYear],
  ['Gross To Net By Last Name', 'gross-net-lastname', 'GROSSTONETLASTNAMESUB', ofYear],
  ['Gross To Net With Sort Options', 'gross-net-sort-options', 'GROSSTONETSORTOPTSUB', ofYear],
  ['Invoice Summary', '', 'INVOICESUMMARYRPTSUB', ofBatch],
  ['Invoice', 'invoice-summary-rpt', 'INVOICEREPRINTSUB', ofYear],
];

/**
 * Keeps the order of the table. "Invoice Summary" has an empty link, so its route is built from
 * the batch number; the other rows ignore the batch here and carry it in their query.
 */
export const PAYROLL_APPROVAL_REPORTS: readonly BatchReport[] = table.map(
  ([batchReports, link, batchReportMenuAccessCode, query]) => ({
    batchReports,
    // The analytics of the batch are no report of the list.
    batchReportRoute: ({ batchNumber }) =>
      link ? reportAddress(link) : `/client/payroll/analytics/invoice/${batchNumber}`,
    batchReportMenuAccessCode,
    query,
  }),
);
