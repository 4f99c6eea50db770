import { inject, linkedSignal, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import { ofCompany } from '../core/session/memory';
import type {
  ApprovalBatchRow,
  ApprovalReplyRow,
  PayrollApprovalBatchRow,
} from './run-state/approval-batches';

/** The batch that the user approves or denies. */
export interface ApprovalBatch extends Omit<ApprovalBatchRow, 'approvedBy' | 'recordChecksum'> {
  /** Goes back as it came */
  recordChecksum: string | null;
}

export const noApprovalBatch: ApprovalBatch = {
  batchNumber: '',
  batchDescription: '',
  status: '',
  startDate: '',
  endDate: '',
  payDate: '',
  recordChecksum: null,
};

export interface ApprovalNote {
  dateSubmitted: string;
  timeSubmitted: string;
  denyComment: string;
}

export interface ApprovalDecision {
  batchNumber: string;
  /** Null before the choice: then it comes back with its note, as if denied. */
  approvePayroll: boolean | null;
  recordChecksum: string | null;
  denyComment?: string;
}

/** Payrolls that wait for the client's word; keeps the open one while the user looks into a report. */
@Service()
export class PayrollApprovalService {
  private readonly backOffice = inject(BackOffice);

  readonly availablePayrollApprovalBatchs = ofCompany<PayrollApprovalBatchRow[]>([]);
  readonly availablePayrollApprovalBatchsCompleted = ofCompany<PayrollApprovalBatchRow[]>([]);
  /** The batch that was opened last. Only another one drops what the user has begun to decide. */
  readonly selectedPayrollApprovalBatchNum = ofCompany('');
  /** Whether the user approves; null before the choice. */
  readonly selectedApprovalOptionValue = linkedSignal<string, boolean | null>({
    source: this.selectedPayrollApprovalBatchNum,
    computation: () => null,
  });
  readonly currentNote = linkedSignal({
    source: this.selectedPayrollApprovalBatchNum,
    computation: () => '',
  });

  getPayrollApprovalBatchesList() {
    return this.backOffice.envelope<{
      pendingApprovalBatches: ApprovalReplyRow[];
      initializedTimesheetBatches: ApprovalReplyRow[];
    }>('clientPayrollApprovalBatches', {});
  }

  getPayrollApprovalBatch(batchNumber: string) {
    return this.backOffice.envelope<{
      pendingApprovalBatch: ApprovalBatch[];
      /** An empty text when there is none */
      approvalBatchNotesHistory: ApprovalNote[] | '';
    }>('clientGetPayrollApprovalBatch', { batchNumber });
  }

  updatePayrollApprovalBatch(decision: ApprovalDecision) {
    return this.backOffice.envelope('clientUpdPayrollApprovalBatch', decision);
  }
}
