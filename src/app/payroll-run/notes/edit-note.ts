import { DatePipe } from '@angular/common';
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { refusalOf, type ReplyMessage } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';

/** Changes the text of a note; stays open until the back office has stored it. */
@Component({
  selector: 'app-edit-note',
  imports: [AlertBox, DatePipe, DialogFrame, FormsModule],
  template: `
    <app-dialog-frame [title]="'Edit Note – ' + (note().dateEntered | date)">
      @if (refusal(); as refusal) {
        <app-alert-box [type]="refusal.type" [text]="refusal.text" />
      }
      <label class="form-label" for="note-text">Note</label>
      <textarea
        id="note-text"
        class="form-control"
        rows="5"
        [readonly]="isSending()"
        [(ngModel)]="text"
      ></textarea>
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Cancel
        </button>
        <button type="button" class="btn btn-primary" [disabled]="isSending()" (click)="save()">
          Save
        </button>
      </ng-container>
    </app-dialog-frame>
  `,
})
export class EditNote {
  private readonly authService = inject(AuthService);
  private readonly payrollService = inject(PayrollService);
  protected readonly dialog = inject(DialogHandle);

  readonly note = input.required<BatchNote>();

  protected readonly text = linkedSignal(() => this.note().detailNoteText);
  protected readonly isSending = signal(false);
  protected readonly refusal = signal<ReplyMessage | undefined>(undefined);

  protected async save(): Promise<void> {
    const note = this.note();
    this.isSending.set(true);
    this.refusal.set(
      await refusalOf(
        this.payrollService.setPayrollSelectedBatchNotesData({
          sessionToken: this.authService.getToken(),
          batchNumber: note.batchId,
          recordChecksum: note.recordChecksum,
          detailNoteText: this.text(),
          noteNumber: note.noteNumber,
          batchCode: note.batchCode,
          payGroup: note.payGroup,
          batchBreak: note.batchBrk,
        }),
      ),
    );
    this.isSending.set(false);
    if (!this.refusal()) this.dialog.close();
  }
}
