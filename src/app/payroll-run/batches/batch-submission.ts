import { Component, computed, inject, input } from '@angular/core';
import { saver } from '../../core/back-office/save';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { ClientReviewSubmitSummaryService } from '../review-submit/client-review-submit-summary-service';
import { ReviewPanels } from '../review-panels/review-panels';
import type { PayrollBatch } from '../run-state/batches';
import { StatusList } from '../steps/status-list';

/** Unless it is submitted, only the list of batches can tell what became of it. */
export type SubmissionResult = 'submitted' | 'failed' | 'unanswered';

/**
 * Submits all timesheets of a batch at once, after a look through them; stays open when the back office
 * refuses, and until it has answered: open it without Escape.
 */
@Component({
  selector: 'app-batch-submission',
  imports: [DialogFrame, ReviewPanels],
  template: `
    <app-dialog-frame title="BATCH SUBMISSION" [closable]="!saving.isSaving()">
      <h2 class="h3">{{ question() }}</h2>
      @defer (on immediate) {
        <app-review-panels [timesheets]="{ batchNumber: batch().batchNumber }" />
      }
      <ng-container dialogFooter>
        <button
          type="button"
          class="btn btn-outline-primary"
          [disabled]="saving.isSaving()"
          (click)="handle.close()"
        >
          Close
        </button>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="saving.isSaving()"
          (click)="submit()"
        >
          @if (saving.isSaving()) {
            <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
          }
          SUBMIT
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    /* All of a report is in view between the head and the foot of the dialog. */
    @media (min-width: 768px) {
      app-review-panels {
        --report-surroundings: 31rem;
      }
    }
  `,
})
export class BatchSubmission {
  private readonly dialog = inject(Dialog);
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);
  protected readonly handle = inject<DialogHandle<SubmissionResult>>(DialogHandle);

  readonly batch = input.required<PayrollBatch>();

  protected readonly saving = saver();
  protected readonly question = computed(
    () => `Submit all timesheet breaks for batch ${this.batch().batchNumber}`,
  );

  protected async submit(): Promise<void> {
    const answer = await this.dialog.confirm({
      title: 'BATCH SUBMISSION',
      message: `${this.question()}.`,
      buttons: ['SUBMIT', 'CANCEL'],
    });
    if (answer !== 'SUBMIT') return;
    const { batchNumber } = this.batch();
    const submission = this.clientReviewSubmitSummaryService.getTimeSheetSubmitBatchData(
      batchNumber,
      'SUBMITALL',
      'SUBMITALL',
    );
    if (await this.saving.send(submission)) {
      this.handle.close('submitted');
      return;
    }
    const { text, outcome } = this.saving.message()!;
    if (outcome === 'failed' || outcome === 'unanswered') {
      this.handle.close(outcome);
      return;
    }
    const issues = text.split('\n');
    await this.dialog.open(StatusList, {
      size: 'lg',
      inputs: { title: 'Batch Submit', buttonText: 'Close', issues },
    }).result;
  }
}
