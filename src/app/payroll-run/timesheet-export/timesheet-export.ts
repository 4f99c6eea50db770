/*
 * Fetches a batch's timesheets for a dialog and offers them as one CSV file. The template shows a
 * loader while the request runs, then either its message or the button that saves. Any message
 * takes the button's place, so a file can be saved only when the reply came without one. Saving
 * builds the text from the data already fetched.
 */
import { Component, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { FileService } from '../../core/files/file-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import type { Roster } from '../run-state/batches';
import { PayrollTimesheetExportPaygroupService } from './export-services';
import { timesheetCsv } from './timesheet-csv';

/** Offers the timesheets of a batch as a file. */
@Component({
  selector: 'app-payroll-action-download',
  imports: [AlertBox, DialogFrame, Icon, TelvaroLoader],
  template: `
    <app-dialog-frame title="Timesheet Export">
      @if (timesheets.isLoading()) {
        <app-telvaro-loader [isLoading]="true" />
      } @else if (timesheets.message(); as message) {
        <app-alert-box [type]="message.type" [text]="message.text" [retry]="message.retry" />
      } @else {
        <button
          type="button"
          class="btn btn-outline-primary d-flex align-items-center gap-2 w-100"
          (click)="save()"
        >
          <app-icon name="file-earmark" />
          <span class="flex-grow-1 text-start text-break">{{ fileName() }}</span>
          <app-icon name="download" />
        </button>
      }
      <button
        dialogFooter
        type="button"
        class="btn btn-outline-primary"
        (click)="dialog.dismiss('Cross click')"
      >
        Cancel
      </button>
    </app-dialog-frame>
  `,
})
export class TimesheetExport {
  private readonly files = inject(FileService);
  private readonly payrollTimesheetExportPaygroupService = inject(
    PayrollTimesheetExportPaygroupService,
  );
  protected readonly dialog = inject(DialogHandle);

  readonly roster = input.required<Roster>();

  /**
   * The batch number is both the parameter of the request and the start of the file's name.
   */
  protected readonly timesheets = replyTo(
    () => this.roster().batchNumber,
    (batchNumber) =>
      this.payrollTimesheetExportPaygroupService.getTimeseetExportByPayGroup(batchNumber),
  );

  /**
   * Serves as the button's label and, with the ending added, as the name of the file: batch 7
   * gives "7-EXPORT" and "7-EXPORT.csv".
   */
  protected fileName(): string {
    return `${this.roster().batchNumber}-export`.toUpperCase();
  }

  protected save(): void {
    // Without data both members are undefined, and timesheetCsv then falls back to its empty lists
    // instead of failing here.
    const { timeSheetExportByPayGroup, columnNameList } = this.timesheets.data() ?? {};
    const text = timesheetCsv(timeSheetExportByPayGroup, columnNameList);
    // The reply stays in place, so a second click writes the same rows again without another
    // request.
    this.files.save(`${this.fileName()}.csv`, () => new Blob([text], { type: 'text/csv' }));
  }
}
