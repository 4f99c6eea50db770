import { Component, inject, signal } from '@angular/core';
import { AlertBox } from '../../core/messages/alert-box';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ManualCheckState } from '../run-state/manual-check-state';
import { showStatus } from '../sheet/status-list';
import { StepActions } from '../steps/step-actions';
import { CheckNumber, type CheckNumberResult } from './check-number';
import { ManualCheckSheet } from './manual-check-sheet';
import { ManualCheckSummary } from './manual-check-summary';

/** Step 3 of a manual check: its figures are looked through, then it is recorded under the number of the paper. */
@Component({
  selector: 'app-manual-check-review',
  imports: [AlertBox, ManualCheckSummary, StepActions],
  template: `
    <ng-template appStepActions>
      <button type="button" class="btn btn-outline-primary" (click)="sheet.goTo(2)">BACK</button>
      <button
        type="button"
        class="btn btn-primary"
        [disabled]="sheet.isReopening() || !manualCheck.manualCheckReviewSubmitData()"
        (click)="submit()"
      >
        SUBMIT
      </button>
    </ng-template>
    @if (!isSubmitting() && manualCheck.unansweredText(); as text) {
      <app-alert-box type="warning" [text]="text" />
    }
    @if (manualCheck.manualCheckReviewSubmitData()) {
      <app-payroll-run-manual-review-submit-summary [tabTitle]="sheet.title()" />
    } @else {
      <app-alert-box
        type="info"
        text="The check has changed since it was calculated. Go BACK, then press NEXT STEP to have it calculated again."
      />
    }
  `,
})
export class ManualCheckReview {
  private readonly dialog = inject(Dialog);
  protected readonly sheet = inject(ManualCheckSheet);
  protected readonly manualCheck = inject(ManualCheckState);
  protected readonly isSubmitting = signal(false);

  protected async submit(): Promise<void> {
    this.isSubmitting.set(true);
    const netPay = this.manualCheck.netPay();
    const message = `Do you intend to write a check ${netPay && `for $ ${netPay} `}?`;
    const sentBefore = this.manualCheck.unansweredCheck();
    let result: CheckNumberResult | undefined;
    while (
      !result &&
      // Who has left a check that is being recorded must not write it again.
      this.manualCheck.unansweredCheck() === sentBefore &&
      (await this.dialog.confirm({ title: 'Confirm', message, closable: true })) === 'Yes'
    ) {
      const inputs = { question: message, employeeName: this.sheet.rows()[0].employeeName };
      result = await this.dialog.open<CheckNumberResult>(CheckNumber, { size: 'sm', inputs })
        .closed;
    }
    this.isSubmitting.set(false);
    if (result?.isRecorded) this.sheet.thank(result.text);
    else showStatus(this.dialog, result?.text);
  }
}
