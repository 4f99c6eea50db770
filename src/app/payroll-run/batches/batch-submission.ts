import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { ClientReviewSubmitSummaryService } from '../review-submit/client-review-submit-summary-service';
import type { PayrollBatch } from '../run-state/batches';
import { BatchStatus, markOf } from './batch-status';
import { SubmissionIssues } from './submission-issues';

/** Without an answer nobody knows: the batches must be read again. */
export type SubmissionResult = 'submitted' | 'unanswered';

/**
 * Submits all timesheets of a batch at once; stays open when the back office refuses, and until it has
 * answered: open it without Escape.
 */
@Component({
  selector: 'app-batch-submission',
  imports: [BatchStatus, DialogFrame],
  template: `
    <app-dialog-frame title="BATCH SUBMISSION" [closable]="!isSending()">
      <h2 class="h3">{{ question() }}</h2>
      <ul class="list-group">
        @for (roster of batch().rosters; track roster.id) {
          <li class="list-group-item d-flex justify-content-between gap-3">
            {{ roster.location || roster.payGroup.name || roster.frequency }}
            <app-batch-status [text]="roster.status" [mark]="markOf(roster)" />
          </li>
        }
      </ul>
      <ng-container dialogFooter>
        <button
          type="button"
          class="btn btn-outline-primary"
          [disabled]="isSending()"
          (click)="handle.close()"
        >
          Close
        </button>
        <button type="button" class="btn btn-primary" [disabled]="isSending()" (click)="submit()">
          @if (isSending()) {
            <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
          }
          SUBMIT
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class BatchSubmission {
  private readonly dialog = inject(Dialog);
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);
  protected readonly handle = inject<DialogHandle<SubmissionResult>>(DialogHandle);

  readonly batch = input.required<PayrollBatch>();

  protected readonly isSending = signal(false);
  protected readonly question = computed(
    () => `Submit all timesheet breaks for batch ${this.batch().batchNumber}`,
  );
  protected readonly markOf = markOf;

  protected async submit(): Promise<void> {
    const answer = await this.dialog.confirm({
      title: 'BATCH SUBMISSION',
      message: `${this.question()}.`,
      buttons: ['SUBMIT', 'CANCEL'],
    });
    if (answer !== 'SUBMIT') return;
    this.isSending.set(true);
    try {
      const issues = await this.send();
      if (issues.length) this.showIssues(issues);
      else this.handle.close('submitted');
    } catch (error) {
      const { statusText } = error as HttpErrorResponse;
      await this.showIssues([statusText || defaultText]).result;
      this.handle.close('unanswered');
    } finally {
      this.isSending.set(false);
    }
  }

  /** Answers with the reasons of a refusal. */
  private async send(): Promise<string[]> {
    const reply = await firstValueFrom(
      this.clientReviewSubmitSummaryService.getTimeSheetSubmitBatchData(
        this.batch().batchNumber,
        'SUBMITALL',
        'SUBMITALL',
      ),
    );
    const { errorMessage, responseInfo } = reply.JSONOUT.responseBody;
    return errorMessage ?? (responseInfo ? [responseInfo] : []);
  }

  private showIssues(issues: string[]): DialogHandle {
    return this.dialog.open(SubmissionIssues, { size: 'lg', inputs: { issues } });
  }
}
