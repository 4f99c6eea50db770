/*
 * Shows a list of messages in a dialog with one button that closes it; the caller may replace the
 * title and the button's text.
 */
import { Component, inject, input } from '@angular/core';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';

/** What the back office says about the employees of a timesheet that it didn't take. */
@Component({
  selector: 'app-status-list',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="title()">
      <h2 class="h3">Issues / Warnings</h2>
      <ul class="mb-0">
        @for (issue of issues(); track $index) {
          <li>{{ issue }}</li>
        }
      </ul>
      <button dialogFooter type="button" class="btn btn-primary" (click)="handle.close()">
        {{ buttonText() }}
      </button>
    </app-dialog-frame>
  `,
})
export class StatusList {
  protected readonly handle = inject(DialogHandle);

  /**
   * The template tracks them by index, so two equal texts may stand in the list and both are
   * shown.
   */
  readonly issues = input.required<readonly string[]>();
  readonly title = input('Employee Status List');
  readonly buttonText = input('Fix Issues');
}
