import { DatePipe } from '@angular/common';
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';

@Component({
  selector: 'app-edit-note',
  imports: [DatePipe, FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="'Edit Note – ' + (note().dateEntered | date)"
      [form]="form"
      [save]="save"
    >
      <app-text-field label="Note" [rows]="5" [formField]="form.text" />
    </app-form-dialog>
  `,
})
export class EditNote {
  private readonly payrollService = inject(PayrollService);

  readonly note = input.required<BatchNote>();

  protected readonly form = form(linkedSignal(() => ({ text: this.note().detailNoteText })));

  protected readonly save = () => {
    const note = this.note();
    return this.payrollService.requests.setPayrollSelectedBatchNotesData({
      batchNumber: note.batchId,
      recordChecksum: note.recordChecksum,
      detailNoteText: this.form.text().value(),
      noteNumber: note.noteNumber,
      batchCode: note.batchCode,
      payGroup: note.payGroup,
      batchBreak: note.batchBrk,
    });
  };
}
