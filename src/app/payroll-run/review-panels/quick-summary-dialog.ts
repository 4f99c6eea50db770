/*
 * Shows the quick summary of one roster in a dialog, by passing the roster's batch number, break
 * code and pay group code to the inputs of QuickSummary, which does the asking and the showing
 * itself.
 */
import { Component, input } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import type { Roster } from '../run-state/batches';
import { QuickSummary } from './quick-summary';

/** What the timesheets of a roster amount to, while they are being entered. */
@Component({
  selector: 'app-quick-summary-dialog',
  imports: [DialogFrame, QuickSummary],
  template: `
    @let roster = this.roster();
    <app-dialog-frame title="Quick Summary">
      <app-payroll-run-review-submit-quick-summary
        [batchNumber]="roster.batchNumber"
        [breakTypeCode]="roster.breakTypeValueCode"
        [payGroupCode]="roster.payGroup.code"
      />
    </app-dialog-frame>
  `,
})
export class QuickSummaryDialog {
  readonly roster = input.required<Roster>();
}
