import { DatePipe } from '@angular/common';
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../core/back-office/filled';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';

@Component({
  selector: 'app-edit-note',
  imports: [DatePipe, FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="'Edit Note' + (note().dateEntered ? ' – ' + (note().dateEntered | date) : '')"
      [form]="form"
      [save]="save"
    >
      <app-text-field label="Note" [rows]="5" [formField]="form.detailNoteText" />
    </app-form-dialog>
  `,
})
export class EditNote {
  private readonly payrollService = inject(PayrollService);

  readonly note = input.required<Sparse<BatchNote>>();

  protected readonly form = form(
    linkedSignal(() => ({ detailNoteText: this.note().detailNoteText ?? '' })),
  );

  protected readonly save = () => {
    const note = this.note();
    return this.payrollService.requests.setPayrollSelectedBatchNotesData({
      batchNumber: note.batchId,
      recordChecksum: note.recordChecksum,
      ...asRead(this.form().value(), note),
      noteNumber: note.noteNumber,
      batchCode: note.batchCode,
      payGroup: note.payGroup,
      batchBreak: note.batchBrk,
    });
  };
}
