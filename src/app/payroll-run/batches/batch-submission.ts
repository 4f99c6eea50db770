import { Component, computed, inject, input, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { saver } from '../../core/back-office/save';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Unread } from '../../core/ui/unread';
import { HoursImport } from '../import/hours-import';
import { ReviewPanels } from '../review-panels/review-panels';
import { TimesheetSubmission } from '../review-submit/timesheet-submission';
import type { PayrollBatch } from '../run-state/batches';
import { StatusList } from '../sheet/status-list';

/**
 * Submits all timesheets of a batch at once, after a look through them; stays open when they weren't
 * submitted. Closes with `true` once they are in, with `false` when nobody knows.
 */
@Component({
  selector: 'app-batch-submission',
  hostDirectives: [Unread],
  imports: [DialogFrame, ReviewPanels],
  template: `
    <app-dialog-frame title="BATCH SUBMISSION">
      <h2 class="h3">{{ question() }}</h2>
      @defer (on immediate) {
        @if (isReviewing()) {
          <app-review-panels [timesheets]="{ batchNumber: batch().batchNumber }" />
        }
      }
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="handle.dismiss()">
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
  private readonly timesheetSubmission = inject(TimesheetSubmission);
  private readonly hoursImport = inject(HoursImport);
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);

  readonly batch = input.required<PayrollBatch>();

  protected readonly saving = saver(undefined, { isTyped: false });
  protected readonly isReviewing = signal(true);
  protected readonly question = computed(
    () => `Submit all timesheet breaks for batch ${this.batch().batchNumber}`,
  );

  protected async submit(): Promise<void> {
    // Only who opens a timesheet is offered their import, and nobody once it is late.
    const isWaiting = this.batch().rosters.some(
      (roster) => roster.statusCode !== 'TS.READY' && this.hoursImport.hasVendorHours(roster),
    );
    const notice = isWaiting
      ? '\nThere are hours of your time clocks that are not imported yet. What stands in the timesheets now will be paid.'
      : '';
    const answer = await this.dialog.confirm({
      title: 'BATCH SUBMISSION',
      message: `${this.question()}.${notice}`,
      buttons: ['SUBMIT', 'CANCEL'],
    });
    if (answer !== 'SUBMIT') return;
    await this.send(
      this.timesheetSubmission.submit({
        batchNumber: this.batch().batchNumber,
        breakTypeValueCode: 'SUBMITALL',
        payGroupCode: 'SUBMITALL',
      }),
    );
  }

  private async send(change: Observable<object>): Promise<void> {
    if (await this.saving.send(change)) {
      this.handle.close(true);
      return;
    }
    const told = this.saving.message();
    // The session may have ended meanwhile.
    if (!told) return;
    const issues = told.text.split('\n');
    const { lookAgain } = told;
    // Whoever has read why looks through newer figures.
    this.isReviewing.set(false);
    const next = lookAgain && 'Look again';
    const isLooking = await this.dialog.open<boolean>(StatusList, {
      size: 'lg',
      inputs: { title: 'Batch Submit', buttonText: 'Close', issues, next },
    }).result;
    if (lookAgain && isLooking) await this.send(lookAgain);
    else if (told.outcome === 'unanswered') this.handle.close(false);
    else this.isReviewing.set(true);
  }
}
