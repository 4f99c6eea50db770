import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { finalize, takeUntil, type Observable, type Subscription } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf, messageOf, type BodyOf, type ReplyMessage } from '../../core/back-office/reply';
import { Sending } from '../../core/back-office/sending';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import type { PendingBatchApproval } from '../../tasks/batch-approvals';
import { PayrollApprovalService } from '../payroll-approval-service';
import { approvalBatchesFrom } from '../run-state/approval-batches';
import { batchesFrom, type OpenBatchRow } from '../run-state/batches';
import { layoutPayCode } from '../run-state/layout-pay-codes';
import { PayrollService } from '../run-state/payroll-service';

const names = {
  open: 'open payrolls',
  inProgress: 'payrolls in progress',
  approval: 'payrolls to review',
  pendingApprovals: 'pending approvals',
  payCodes: 'pay codes',
};
type List = keyof typeof names;

/** Loads the lists of the batch list's screen into the run state. Ends with the screen. */
@Injectable()
export class BatchLists {
  private readonly authService = inject(AuthService);
  private readonly sending = inject(Sending);
  private readonly payrollService = inject(PayrollService);
  private readonly payrollApprovalService = inject(PayrollApprovalService);
  private readonly requests = new Map<List, Subscription>();
  private isStopped = false;
  private readingApprovals?: Promise<void>;

  /** Above the open batches: what became of a command. */
  readonly message = new DisplayAlertMessageService();
  readonly pendingBatchApprovals = signal<Sparse<PendingBatchApproval>[]>([]);
  /** The payrolls to review have been read. */
  readonly isReviewKnown = signal(false);
  /** Stands in place of a list that isn't there, which must not look like an empty one. */
  readonly messages = signal<Partial<Record<List, ReplyMessage>>>({});

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /** Resolves when the reply has been taken in, or there is none. */
  loadOpen(): Promise<void> {
    const reply = this.payrollService.requests.getPayrollBatchListData();
    return this.load('open', reply, ({ openTimesheetBatches: rows = [] }) => {
      this.payrollService.takeBatches(rows);
      if (rows.length) this.readingApprovals = this.loadPendingApprovals(rows);
    });
  }

  /** Resolves when what holds the batches up has been read too. */
  async loadWithApprovals(): Promise<void> {
    await this.loadOpen();
    await this.readingApprovals;
  }

  loadInProgress(): Promise<void> {
    const reply = this.payrollService.requests.getInprogressBatchListData();
    return this.load('inProgress', reply, (body) =>
      this.payrollService.availableInprogressBatches.set(
        batchesFrom(body.inprogressTimesheetBatches),
      ),
    );
  }

  loadApproval(): void {
    const { availablePayrollApprovalBatchs, availablePayrollApprovalBatchsCompleted } =
      this.payrollApprovalService;
    const reply = this.payrollApprovalService.getPayrollApprovalBatchesList();
    this.load('approval', reply, (body) => {
      availablePayrollApprovalBatchsCompleted.set(
        approvalBatchesFrom(body.initializedTimesheetBatches),
      );
      availablePayrollApprovalBatchs.set(approvalBatchesFrom(body.pendingApprovalBatches));
      this.isReviewKnown.set(true);
    });
  }

  loadPayCodes(): void {
    const reply = this.payrollService.requests.getPayrollClientAvailablePayCodes();
    this.load('payCodes', reply, ({ availablePayCodesDetail = [] }) =>
      this.payrollService.layOutPaycodes.set(availablePayCodesDetail.map(layoutPayCode)),
    );
  }

  /** No late reply may replace the batches once a roster has been opened. */
  stop(): void {
    this.isStopped = true;
    for (const request of this.requests.values()) request.unsubscribe();
  }

  private loadPendingApprovals(openTimesheetBatches: Sparse<OpenBatchRow>[]): Promise<void> {
    const reply = this.payrollService.requests.getPayrollApprovalListData(openTimesheetBatches);
    return this.load('pendingApprovals', reply, ({ pendingBatchApprovals = [] }) =>
      this.pendingBatchApprovals.set(pendingBatchApprovals),
    );
  }

  /** The latest request for a list wins. */
  private load<Reply>(
    list: List,
    reply: Observable<Reply>,
    take: (body: BodyOf<Reply>) => void,
  ): Promise<void> {
    if (this.isStopped) return Promise.resolve();
    this.requests.get(list)?.unsubscribe();
    const tell = (message?: ReplyMessage) =>
      this.messages.update((messages) => ({ ...messages, [list]: message }));
    tell();
    const missing = `The ${names[list]} could not be loaded.`;
    return new Promise((resolve) => {
      // A late reply would show the batches of the former company.
      const ownReply = this.sending
        .upToDate(reply)
        .pipe(takeUntil(this.authService.cachesDropped), finalize(resolve));
      const request = ownReply.subscribe({
        next: (reply) => {
          const body = bodyOf(reply);
          const message = messageOf(body);
          tell(
            message?.type === 'warning'
              ? { ...message, text: `${missing}\n${message.text}` }
              : // Of other lists it says that they are empty.
                list === 'open'
                ? message
                : undefined,
          );
          take(body);
          resolve();
        },
        error: () =>
          tell({ type: 'warning', text: missing, retry: () => this.load(list, reply, take) }),
      });
      this.requests.set(list, request);
    });
  }
}
