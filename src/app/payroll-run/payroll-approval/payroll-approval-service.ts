import { inject, Service } from '@angular/core';
import { map, tap } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { bodyOf, dataOf, informationRefuses, messageOf } from '../../core/back-office/reply';
import { ofCompany } from '../../core/session/memory';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import type { ApprovalReplyRow, PayrollApprovalBatchRow } from '../run-state/approval-batches';

export const noApprovalBatch = {
  batchNumber: '',
  batchDescription: '',
  status: '',
  startDate: '',
  endDate: '',
  payDate: '',
  /** Goes back as it came */
  recordChecksum: null as string | null,
};

/** The batch that the user approves or denies. */
export type ApprovalBatch = typeof noApprovalBatch;

export interface ApprovalNote {
  dateSubmitted: string;
  timeSubmitted: string;
  denyComment: string;
}

export interface ApprovalDecision {
  batchNumber: string;
  /** Null before the choice: then it comes back with its note, as if denied. */
  approvePayroll: boolean;
  recordChecksum: string | null;
  denyComment?: string;
}

/** What the user has begun to decide about a payroll. */
export interface BegunDecision {
  /** Whether they approve; null before the choice. */
  selectedApprovalOptionValue: boolean | null;
  currentNote: string;
  /** That of the payroll as they know it; absent until they have seen it. */
  recordChecksum?: string | null;
  /** It is another payroll than the one that they saw first. */
  hasChanged: boolean;
}

const nothingBegun: BegunDecision = {
  selectedApprovalOptionValue: null,
  currentNote: '',
  hasChanged: false,
};

/** Payrolls that wait for the client's word. */
@Service()
export class PayrollApprovalService {
  private readonly backOffice = inject(BackOffice);
  private readonly unsavedWork = inject(UnsavedWork);

  readonly availablePayrollApprovalBatchs = ofCompany<PayrollApprovalBatchRow[]>([]);
  readonly availablePayrollApprovalBatchsCompleted = ofCompany<PayrollApprovalBatchRow[]>([]);
  /** By batch number: it stays while the user looks into a report, or at another payroll. */
  private readonly begun = ofCompany<Partial<Record<string, BegunDecision>>>({});
  /** The batch numbers of the latest list; none until there is one. */
  private readonly waiting = ofCompany<string[] | undefined>(undefined);
  /**
   * Notes stay wherever the user looks; only the end of the session, or of the company, would lose them. On a
   * payroll that waits no more, there is nothing to say.
   */
  private readonly notes = {
    places: [],
    isUnsaved: () =>
      Object.entries(this.begun()).some(
        ([batchNumber, decision]) =>
          decision?.currentNote && (this.waiting()?.includes(batchNumber) ?? true),
      ),
  };

  begunFor(batchNumber: string): BegunDecision {
    return this.begun()[batchNumber] ?? nothingBegun;
  }

  begin(batchNumber: string, changes: Partial<BegunDecision>): void {
    const decision = { ...this.begunFor(batchNumber), ...changes };
    this.begun.update((begun) => ({ ...begun, [batchNumber]: decision }));
    // Another company ends all that is held.
    this.unsavedWork.hold(this.notes);
  }

  /** Somebody else may have sent it back and handed it in anew: nobody approves figures that they never saw. */
  takeRead({ batchNumber, recordChecksum }: ApprovalBatch): void {
    const { recordChecksum: known, selectedApprovalOptionValue: approves } =
      this.begunFor(batchNumber);
    if (known === recordChecksum) return;
    this.begin(batchNumber, {
      recordChecksum,
      hasChanged: known !== undefined,
      selectedApprovalOptionValue: approves ? null : approves,
    });
  }

  forget(batchNumber: string): void {
    this.begun.update((begun) => ({ ...begun, [batchNumber]: undefined }));
  }

  getPayrollApprovalBatchesList() {
    return this.backOffice
      .envelope<{
        pendingApprovalBatches: ApprovalReplyRow[];
        initializedTimesheetBatches: ApprovalReplyRow[];
      }>('clientPayrollApprovalBatches', {})
      .pipe(
        tap((reply) => {
          const rows = dataOf(bodyOf(reply))?.pendingApprovalBatches;
          const waiting = rows && allFilled(rows, noApprovalBatch);
          this.waiting.set(waiting?.map(({ batchNumber }) => `${batchNumber}`));
        }),
      );
  }

  getPayrollApprovalBatch(batchNumber: string) {
    return this.backOffice
      .envelope<{
        pendingApprovalBatch: ApprovalBatch[];
        /** An empty text when there is none */
        approvalBatchNotesHistory: ApprovalNote[] | '';
      }>('clientGetPayrollApprovalBatch', { batchNumber })
      .pipe(
        map(bodyOf),
        map((body) => {
          const message = messageOf(body);
          if (body.pendingApprovalBatch?.length || message?.type === 'warning') return body;
          const text = message?.text ?? 'This payroll is no longer waiting for your approval.';
          return { responseInfo: text };
        }),
      );
  }

  updatePayrollApprovalBatch(decision: ApprovalDecision) {
    return this.backOffice
      .envelope('clientUpdPayrollApprovalBatch', decision)
      .pipe(map(informationRefuses));
  }
}
