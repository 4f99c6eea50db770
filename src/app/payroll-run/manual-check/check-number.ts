import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { saver } from '../../core/back-office/save';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { ClientReviewSubmitSummaryService } from '../review-submit/client-review-submit-summary-service';
import { ManualCheckState } from '../run-state/manual-check-state';

export interface CheckNumberResult {
  isRecorded: boolean;
  text: string;
}

/** Asks for the number of the check that the user writes, and records it. Closes without a result by Cancel. */
@Component({
  selector: 'app-check-number',
  imports: [AlertBox, DialogFrame, ReplyBox, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); submitManualCheck()">
      <app-dialog-frame title="Confirm">
        <app-reply-box [of]="refusal()" />
        @if (unansweredText) {
          <app-alert-box type="warning" [text]="unansweredText" />
        }
        <p>{{ question() }}</p>
        <app-text-field
          label="Check Number"
          mask="digits"
          required
          [readonly]="isSending()"
          [value]="manualCheckNumber()"
          (valueChange)="change($event)"
        />
        <ng-container dialogFooter>
          <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
            Cancel
          </button>
          <button type="submit" class="btn btn-primary" [disabled]="!canConfirm()">
            @if (isSending()) {
              <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
            }
            Confirm
          </button>
        </ng-container>
      </app-dialog-frame>
    </form>
  `,
})
export class CheckNumber {
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);
  private readonly manualCheck = inject(ManualCheckState);
  protected readonly dialog = inject<DialogHandle<CheckNumberResult>>(DialogHandle);

  readonly employeeName = input.required<string>();
  readonly question = input.required<string>();

  protected readonly manualCheckNumber = this.manualCheck.manualCheckNumber;
  private readonly number = computed(() => this.manualCheckNumber().replace(/^0+/, ''));
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly recording = saver();
  protected readonly isSending = this.recording.isSaving;
  /** Any other answer ends the dialog. */
  protected readonly refusal = this.recording.message;
  protected readonly canConfirm = computed(
    () => !!this.number() && !this.isSending() && !this.refusal(),
  );
  protected readonly unansweredText = this.manualCheck.unansweredText();

  protected change(manualCheckNumber: string): void {
    this.manualCheckNumber.set(manualCheckNumber);
    this.recording.clearMessage();
  }

  protected async submitManualCheck(): Promise<void> {
    const check = this.manualCheck.manualCheckReviewSubmitData();
    if (!check || !this.canConfirm()) return;
    const manualCheckNumber = this.number();
    const { unansweredCheck } = this.manualCheck;
    const before = unansweredCheck();
    // Remains when the page is closed before the answer.
    unansweredCheck.set(`${manualCheckNumber} for ${this.employeeName()}`);
    const recorded = await this.recording.send(
      this.clientReviewSubmitSummaryService.setManualCheckSubmitData({
        ...check,
        manualCheckNumber,
      }),
    );
    // An information says why it isn't recorded.
    if (recorded && recorded.type !== 'info') {
      const text = recorded.text || `Check ${manualCheckNumber} has been recorded.`;
      this.dialog.close({ isRecorded: true, text });
      return;
    }
    const message = this.recording.message();
    if (!message) return;
    if (message.outcome !== 'unanswered') unansweredCheck.set(before);
    if (message.outcome === 'refused') return this.leadToNumber();
    const text =
      message.outcome === 'unanswered' ? this.manualCheck.unansweredText() : message.text;
    this.dialog.close({ isRecorded: false, text });
  }

  /** Another one takes the place of the one that was refused. */
  private leadToNumber(): void {
    const field = this.host.querySelector('input')!;
    field.focus();
    field.select();
  }
}
