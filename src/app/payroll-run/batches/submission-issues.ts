import { Component, inject, input } from '@angular/core';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';

/** Why a batch was not submitted. */
@Component({
  selector: 'app-submission-issues',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame title="Batch Submit">
      <h2 class="h3">Issues / Warnings</h2>
      <ul class="mb-0">
        @for (issue of issues(); track $index) {
          <li>{{ issue }}</li>
        }
      </ul>
      <button dialogFooter type="button" class="btn btn-primary" (click)="handle.close()">
        Close
      </button>
    </app-dialog-frame>
  `,
})
export class SubmissionIssues {
  protected readonly handle = inject(DialogHandle);

  readonly issues = input.required<readonly string[]>();
}
