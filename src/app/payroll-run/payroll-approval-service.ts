import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import { ofCompany } from '../core/session/memory';
import type {
  ApprovalBatchRow,
  ApprovalReplyRow,
  PayrollApprovalBatchRow,
} from './run-state/approval-batches';

/** The batch that the user approves or denies. */
export interface ApprovalBatch extends Pick<ApprovalReplyRow, 'batchNumber'> {
  batchDesc: string;
  batchStatus: string;
  periodStart: string;
  periodEnd: string;
  payDate: string;
  recordChecksum: string;
}

export interface ApprovalNote {
  dateSubmitted: string;
  timeSubmitted: string;
  denyComment: string;
}

export interface ApprovalDecision {
  batchNumber: string;
  approvePayroll: boolean;
  recordChecksum: string;
  denyComment?: string;
}

/** Payrolls that wait for the client's word; keeps the open one while the user looks into a report. */
@Service()
export class PayrollApprovalService {
  private readonly backOffice = inject(BackOffice);

  readonly availablePayrollApprovalBatchs = ofCompany<PayrollApprovalBatchRow[]>([]);
  readonly availablePayrollApprovalBatchsCompleted = ofCompany<PayrollApprovalBatchRow[]>([]);
  readonly selectedPayrollApprovalBatchObj = ofCompany<PayrollApprovalBatchRow | null>(null);
  readonly selectedPayrollApprovalBatchData = ofCompany<ApprovalBatch | null>(null);
  readonly selectedPayrollApprovalBatchNotesHistory = ofCompany<ApprovalNote[]>([]);
  /** Whether the user approves; null before the choice. */
  readonly selectedApprovalOptionValue = ofCompany<boolean | null>(null);
  readonly currentNote = ofCompany('');

  getPayrollApprovalBatchesList() {
    return this.backOffice.envelope<{
      pendingApprovalBatches?: ApprovalReplyRow[];
      initializedTimesheetBatches?: ApprovalReplyRow[];
    }>('clientPayrollApprovalBatches', {});
  }

  getPayrollApprovalBatch(batchNumber: string) {
    return this.backOffice.envelope<{
      pendingApprovalBatch?: ApprovalBatchRow[];
      /** An empty text when there is none */
      approvalBatchNotesHistory?: ApprovalNote[] | '';
    }>('clientGetPayrollApprovalBatch', { batchNumber });
  }

  updatePayrollApprovalBatch(decision: ApprovalDecision) {
    return this.backOffice.envelope('clientUpdPayrollApprovalBatch', decision);
  }
}
