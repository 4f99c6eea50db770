import { computed, inject, Injectable, signal } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { reader } from '../../core/back-office/reader';
import { lackOf } from '../../core/back-office/reply';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import type { PendingBatchApproval } from '../../tasks/batch-approvals';
import { PayrollApprovalService } from '../payroll-approval/payroll-approval-service';
import { approvalBatchesFrom } from '../run-state/approval-batches';
import { batchesFrom, type OpenBatchRow } from '../run-state/batches';
import { layoutPayCode } from '../run-state/layout-pay-codes';
import { PayrollRequests } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';

/** Loads the lists of the batch list's screen into the run state. Ends with the screen. */
@Injectable()
export class BatchLists {
  private readonly payrollService = inject(PayrollService);
  private readonly requests = inject(PayrollRequests);
  private readonly payrollApprovalService = inject(PayrollApprovalService);
  private isStopped = false;
  private readingApprovals?: Promise<unknown>;

  /** Above the open batches: what became of a command. */
  readonly message = new DisplayAlertMessageService();
  readonly pendingBatchApprovals = signal<Sparse<PendingBatchApproval>[]>([]);

  readonly open = reader(
    () => this.requests.getPayrollBatchListData(),
    ({ openTimesheetBatches: rows = [] }) => {
      this.payrollService.takeBatches(rows);
      if (rows.length) this.readingApprovals = this.pendingApprovals.read(rows);
    },
  );
  readonly inProgress = reader(
    () => this.requests.getInprogressBatchListData(),
    ({ inprogressTimesheetBatches }) =>
      this.payrollService.availableInprogressBatches.set(batchesFrom(inprogressTimesheetBatches)),
  );
  readonly approval = reader(
    () => this.payrollApprovalService.getPayrollApprovalBatchesList(),
    ({ pendingApprovalBatches, initializedTimesheetBatches }) => {
      const { availablePayrollApprovalBatchs, availablePayrollApprovalBatchsCompleted } =
        this.payrollApprovalService;
      availablePayrollApprovalBatchs.set(approvalBatchesFrom(pendingApprovalBatches));
      availablePayrollApprovalBatchsCompleted.set(approvalBatchesFrom(initializedTimesheetBatches));
    },
  );
  private readonly pendingApprovals = reader(
    (rows: Sparse<OpenBatchRow>[]) => this.requests.getPayrollApprovalListData(rows),
    ({ pendingBatchApprovals = [] }) =>
      this.pendingBatchApprovals.set(
        pendingBatchApprovals.map((batch) => ({
          ...batch,
          // It may come as a text.
          batchPendingApprovalCount: Number(batch.batchPendingApprovalCount ?? 0),
        })),
      ),
  );
  readonly payCodes = reader(
    () => this.requests.getPayrollClientAvailablePayCodes(),
    ({ availablePayCodesDetail = [] }) =>
      this.payrollService.layOutPaycodes.set(availablePayCodesDetail.map(layoutPayCode)),
  );

  /** Stands in place of a list that isn't there, which must not look like an empty one. */
  readonly messages = computed(() => ({
    open: lackOf('open payrolls', this.open.message()) ?? this.open.message(),
    inProgress: lackOf('payrolls in progress', this.inProgress.message()),
    approval: lackOf('payrolls to review', this.approval.message()),
    pendingApprovals: lackOf('pending approvals', this.pendingApprovals.message()),
    payCodes: lackOf('pay codes', this.payCodes.message()),
  }));

  async loadOpen(): Promise<void> {
    if (!this.isStopped) await this.open.read();
  }

  /** Resolves when what holds the batches up has been read too. */
  async loadWithApprovals(): Promise<void> {
    await this.loadOpen();
    await this.readingApprovals;
  }

  /** No late reply may replace the batches once a roster has been opened. */
  stop(): void {
    this.isStopped = true;
    this.open.stop();
  }
}
