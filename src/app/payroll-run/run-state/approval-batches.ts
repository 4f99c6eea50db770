/*
 * Folds the approval rows of a reply, one a pay group, into one row a batch. `allFilled` takes the
 * reply together with the blank row, then a map keyed by batch number collects the batches: the
 * first row of a number creates the entry, and later ones only add their pay group's name.
 */
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { joined } from '../../core/ui/text/texts';
import { readDay } from '../../core/dates/calendar-day';

const noApprovalRow = {
  batchNumber: '',
  batchDescription: '',
  status: '',
  payFrequency: '',
  payGroupDescription: '',
  startDate: '',
  endDate: '',
  payDate: '',
  approvedBy: '',
};

/** One pay group of a batch that waits for the client's approval, or has it. */
export type ApprovalReplyRow = typeof noApprovalRow;

export interface PayrollApprovalBatchRow {
  batchNumber: string;
  batchDescription: string;
  /**
   * Like the other two days, an empty text when `readDay` finds none.
   */
  startDate: Date | string;
  endDate: Date | string;
  payDate: Date | string;
  status: string;
  frequency: string;
  /** All pay groups of the batch, joined by " , " */
  payGroupName: string;
  approvedBy: string;
}

/** One row a batch. */
export function approvalBatchesFrom(
  rows: Sparse<ApprovalReplyRow>[] | undefined,
): PayrollApprovalBatchRow[] {
  const batches = new Map<string, PayrollApprovalBatchRow>();
  for (const row of allFilled(rows, noApprovalRow)) {
    const batch = batches.get(row.batchNumber);
    // Changes the object that the map already holds. The status, days and approver stay those of
    // the batch's first row, even if a later row differs.
    if (batch) batch.payGroupName = joined(' , ', batch.payGroupName, row.payGroupDescription);
    else batches.set(row.batchNumber, approvalBatch(row));
  }
  return [...batches.values()];
}

function approvalBatch(row: ApprovalReplyRow): PayrollApprovalBatchRow {
  return {
    batchNumber: row.batchNumber,
    batchDescription: row.batchDescription,
    startDate: readDay(row.startDate) ?? '',
    endDate: readDay(row.endDate) ?? '',
    payDate: readDay(row.payDate) ?? '',
    status: row.status === 'Client approval complete' ? 'Payroll Completed' : row.status,
    frequency: row.payFrequency,
    payGroupName: row.payGroupDescription,
    approvedBy: row.approvedBy,
  };
}
