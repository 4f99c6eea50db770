import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { finalize, takeUntil, type Observable, type Subscription } from 'rxjs';
import type { Envelope, ReplyMessages } from '../../core/back-office/back-office';
import { messageOf } from '../../core/back-office/reply';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { PayrollApprovalService } from '../payroll-approval-service';
import { approvalBatchesFrom } from '../run-state/approval-batches';
import {
  batchesFrom,
  collapsedPayGroups,
  type OpenBatchRow,
  type PendingBatchApproval,
} from '../run-state/batches';
import { layoutPayCode } from '../run-state/layout-pay-codes';
import { PayrollService } from '../run-state/payroll-service';

type List = 'open' | 'in progress' | 'approval' | 'pending approvals' | 'pay codes';

/** Loads the lists of the batch list's screen into the run state. Ends with the screen. */
@Injectable()
export class BatchLists {
  private readonly authService = inject(AuthService);
  private readonly payrollService = inject(PayrollService);
  private readonly payrollApprovalService = inject(PayrollApprovalService);
  private readonly requests = new Map<List, Subscription>();
  private isStopped = false;

  /** Stands in place of the open batches, or above them when a roster could not be opened. */
  readonly message = new DisplayAlertMessageService();
  readonly approvalError = signal('');
  readonly pendingBatchApprovals = signal<PendingBatchApproval[]>([]);
  /** Lists that could not be asked for, which must not look like empty ones. */
  readonly failed = signal<readonly List[]>([]);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /** Resolves when the reply has been taken in, or there is none. */
  loadOpen(): Promise<void> {
    const reply = this.payrollService.requests.getPayrollBatchListData();
    return this.load('open', reply, (body) => {
      const refusal = messageOf(body);
      if (refusal) {
        this.payrollService.batches.set([]);
        this.message.setGlobalMessage(true, refusal.type, refusal.text);
        return;
      }
      this.message.resetGlobalMessage();
      const rows = body.openTimesheetBatches ?? [];
      const batches = batchesFrom(rows);
      this.payrollService.batches.set(batches);
      const payGroups = JSON.stringify(collapsedPayGroups(batches));
      this.authService.setPayrollCollapsePayGroups(payGroups);
      this.loadPendingApprovals(rows);
    });
  }

  loadInProgress(): void {
    const reply = this.payrollService.requests.getInprogressBatchListData();
    this.load('in progress', reply, (body) => {
      const rows = body.errorMessage ? [] : body.inprogressTimesheetBatches;
      this.payrollService.availableInprogressBatches.set(batchesFrom(rows));
    });
  }

  loadApproval(): void {
    const { availablePayrollApprovalBatchs, availablePayrollApprovalBatchsCompleted } =
      this.payrollApprovalService;
    const reply = this.payrollApprovalService.getPayrollApprovalBatchesList();
    this.load('approval', reply, (body) => {
      this.approvalError.set(body.errorMessage?.[0] ?? '');
      availablePayrollApprovalBatchsCompleted.set(
        approvalBatchesFrom(body.initializedTimesheetBatches),
      );
      availablePayrollApprovalBatchs.set(approvalBatchesFrom(body.pendingApprovalBatches));
    });
  }

  loadPayCodes(): void {
    const reply = this.payrollService.requests.getPayrollClientAvailablePayCodes();
    this.load('pay codes', reply, ({ availablePayCodesDetail = [] }) =>
      this.payrollService.layOutPaycodes.set(availablePayCodesDetail.map(layoutPayCode)),
    );
  }

  /** No late reply may replace the batches once a roster has been opened. */
  stop(): void {
    this.isStopped = true;
    for (const request of this.requests.values()) request.unsubscribe();
  }

  private loadPendingApprovals(openTimesheetBatches: OpenBatchRow[]): void {
    const reply = this.payrollService.requests.getPayrollApprovalListData(openTimesheetBatches);
    this.load('pending approvals', reply, ({ pendingBatchApprovals = [] }) =>
      this.pendingBatchApprovals.set(pendingBatchApprovals),
    );
  }

  /** The latest request for a list wins. */
  private load<T>(
    list: List,
    reply: Observable<Envelope<T>>,
    take: (body: ReplyMessages & T) => void,
  ): Promise<void> {
    if (this.isStopped) return Promise.resolve();
    this.requests.get(list)?.unsubscribe();
    this.failed.update((failed) => failed.filter((other) => other !== list));
    return new Promise((resolve) => {
      // A late reply would show the batches of the former company.
      const ownReply = reply.pipe(takeUntil(this.authService.cachesDropped), finalize(resolve));
      const request = ownReply.subscribe({
        next: ({ JSONOUT }) => take(JSONOUT.responseBody),
        error: () => this.failed.update((failed) => [...failed, list]),
      });
      this.requests.set(list, request);
    });
  }
}
