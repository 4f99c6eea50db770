/*
 * Lets the user look through a roster and submit it. `submit` asks first if the roster is a break,
 * then `send` runs the change through the shared `RosterSheet`, which holds the outcome. Success
 * goes on to `thank`, which sets the step to reopen at and leaves the page; failure shows the
 * message and may offer to look again, which goes through `send` once more.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { Observable } from 'rxjs';
import { Dialog } from '../../core/ui/dialog/dialog';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { BatchNotes } from '../notes/batch-notes';
import { ReviewPanels } from '../review-panels/review-panels';
import type { Roster } from '../run-state/batches';
import { PayrollService } from '../run-state/payroll-service';
import { RosterSheet } from '../sheet/roster-sheet';
import { showStatus } from '../sheet/status-list';
import { StepActions } from '../steps/step-actions';
import { makeBatchTitle, makeBatchTitlePostSubmission } from './batch-title';
import { TimesheetSubmission } from './timesheet-submission';

/** Step 3: the roster is looked through in six reports, then handed over to be processed. */
@Component({
  selector: 'app-payroll-run-review-submit',
  imports: [ReviewPanels, RouterLink, StepActions],
  templateUrl: './review-submit.html',
})
export class ReviewSubmit {
  private readonly payrollService = inject(PayrollService);
  private readonly timesheetSubmission = inject(TimesheetSubmission);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly sheet = inject(RosterSheet);

  protected readonly batchList = '/client/payroll/run';
  /**
   * The break code is called `breakTypeCode` here, but `breakTypeValueCode` in the submission.
   */
  protected readonly timesheets = computed(() => {
    const { batchNumber, breakTypeValueCode, payGroup } = this.sheet.roster();
    return { batchNumber, breakTypeCode: breakTypeValueCode, payGroupCode: payGroup.code };
  });

  /**
   * False only while the message about a submission that didn't succeed is open; `send` switches
   * it.
   */
  protected readonly isReviewing = signal(true);

  constructor() {
    // A save may have failed that was left on the way here.
    askBeforeLeaving(() => this.sheet.hasUnsent());
    // Drops the edits with the page, so the question above has to come before it.
    inject(DestroyRef).onDestroy(() => this.sheet.forgetEdits());
  }

  protected openActionBatchNotesModal(): void {
    const batch = this.payrollService.getBatch(this.sheet.roster().batchNumber);
    this.dialog.open(BatchNotes, { inputs: { batch } });
  }

  protected async submit(): Promise<void> {
    // Read once and handed on, so the thanks name the roster that was sent even if the sheet
    // changes meanwhile.
    const roster = this.sheet.roster();
    const { batchNumber, breakTypeValueCode } = roster;
    if (breakTypeValueCode && !(await this.confirm(roster))) return;
    // A roster of several pay groups, such as Weekly and Biweekly, gets the code SUBMITALL; one
    // with a single group keeps its own, such as WK.
    const { payGroup } = this.payrollService.ofSeveralPayGroups(roster, 'SUBMITALL');
    await this.send(
      roster,
      this.timesheetSubmission.submit({
        batchNumber,
        breakTypeValueCode,
        payGroupCode: payGroup.code,
      }),
    );
  }

  /**
   * Calls itself with `lookAgain` as the new change, for as long as the user chooses it. It ends
   * on success, when the dialog is closed otherwise, or when there is nothing to look at again.
   */
  private async send(roster: Roster, change: Observable<object>): Promise<void> {
    if (await this.sheet.submit(change)) {
      await this.thank(roster);
      return;
    }
    // Whoever has read why looks through newer figures.
    this.isReviewing.set(false);
    // There may be no message, hence the empty object; without `lookAgain` the dialog gets no
    // "Look again".
    const { text, lookAgain } = this.sheet.submission.message() ?? {};
    const isLooking = await showStatus(this.dialog, text, { next: lookAgain && 'Look again' });
    this.isReviewing.set(true);
    if (lookAgain && isLooking) await this.send(roster, lookAgain);
  }

  private async confirm(roster: Roster): Promise<boolean> {
    const answer = await this.dialog.confirm({
      title: 'Timesheet Submission',
      message: `Submit timesheet for ${makeBatchTitle(roster)}.`,
      buttons: ['SUBMIT', 'CANCEL'],
    });
    // Whatever else comes back counts as a no.
    return answer === 'SUBMIT';
  }

  /** "Back" must not lead to where it would be submitted again. */
  private leaveFor(url: string): void {
    this.router.navigateByUrl(url, { replaceUrl: true });
  }

  /** The other breaks of the batch may still be waiting in the list. */
  private async thank(roster: Roster): Promise<void> {
    const { batchNumber, id, breakTypeValueCode } = roster;
    this.payrollService.rosterInfo.set(null);
    if (breakTypeValueCode) {
      // Whoever opens it again shouldn't be a click away from submitting it twice.
      this.payrollService.setCurrentStep(batchNumber, id, 1);
      // Awaited, so the list appears only after the user has read the thanks.
      await this.dialog.confirm({
        title: 'THANK YOU',
        message: makeBatchTitlePostSubmission(roster),
        buttons: ['Back To Payroll'],
      });
      this.leaveFor(this.batchList);
      return;
    }
    // Has to come before `getCurrentStep`, which turns the stored step 4 into the address of the
    // confirmation.
    this.payrollService.setCurrentStep(batchNumber, id, 4);
    this.leaveFor(this.payrollService.getCurrentStep(batchNumber, id));
  }
}
