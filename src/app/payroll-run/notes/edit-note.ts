import { DatePipe } from '@angular/common';
import { Component, inject, input, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { saver } from '../../core/back-office/save';
import { AlertBox } from '../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';

/** Changes the text of a note; stays open until the back office has stored it. */
@Component({
  selector: 'app-edit-note',
  imports: [AlertBox, DatePipe, DialogFrame, FormsModule],
  template: `
    <app-dialog-frame [title]="'Edit Note – ' + (note().dateEntered | date)">
      @if (saving.message(); as message) {
        <app-alert-box [type]="message.type" [text]="message.text" />
      }
      <label class="form-label" for="note-text">Note</label>
      <textarea
        id="note-text"
        class="form-control"
        rows="5"
        [readonly]="saving.isSaving()"
        [(ngModel)]="text"
      ></textarea>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Cancel
        </button>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="saving.isSaving()"
          (click)="save()"
        >
          Save
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class EditNote {
  private readonly payrollService = inject(PayrollService);
  protected readonly dialog = inject(DialogHandle);

  readonly note = input.required<BatchNote>();

  protected readonly text = linkedSignal(() => this.note().detailNoteText);
  protected readonly saving = saver();

  constructor() {
    askBeforeLeaving(() => this.text() !== this.note().detailNoteText);
  }

  protected async save(): Promise<void> {
    const note = this.note();
    const change = this.payrollService.requests.setPayrollSelectedBatchNotesData({
      batchNumber: note.batchId,
      recordChecksum: note.recordChecksum,
      detailNoteText: this.text(),
      noteNumber: note.noteNumber,
      batchCode: note.batchCode,
      payGroup: note.payGroup,
      batchBreak: note.batchBrk,
    });
    if (await this.saving.send(change)) this.dialog.close();
  }
}
