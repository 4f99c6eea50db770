/*
 * Edits the text of one note out of a list that the opener hands in. The note is looked up in that
 * list by number, the draft is made from it, and saving sends the draft's text together with the
 * note's own keys and checksum. It reads nothing from the back office itself.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import type { Envelope } from '../../core/back-office/back-office';
import { draftOf } from '../../core/back-office/draft';
import { asRead, type Sparse } from '../../core/back-office/filled';
import type { replyTo } from '../../core/back-office/reply';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import { PayrollRequests, type BatchNote } from '../run-state/payroll-requests';

@Component({
  selector: 'app-edit-note',
  imports: [DatePipe, FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="'Edit Note' + (note()?.dateEntered ? ' – ' + (note()?.dateEntered | date) : '')"
      [form]="form"
      [record]="notes()"
      [save]="save"
    >
      <app-text-field label="Note" [rows]="5" [formField]="form.detailNoteText" />
    </app-form-dialog>
  `,
})
export class EditNote {
  private readonly requests = inject(PayrollRequests);

  /** The list that it stands in */
  readonly notes =
    input.required<
      ReturnType<typeof replyTo<unknown, Envelope<{ timeSheetNotes: BatchNote[] }>>>
    >();
  readonly noteNumber = input.required<Sparse<BatchNote>['noteNumber']>();

  /**
   * Undefined while the list isn't known or has no such number; the title then has no date and the
   * draft is empty. It follows the list, so a reload there gives a new checksum here.
   */
  protected readonly note = computed(() =>
    this.notes()
      .known()
      ?.timeSheetNotes?.find(({ noteNumber }) => noteNumber === this.noteNumber()),
  );

  protected readonly form = form(
    draftOf(this.note, (note) => ({ detailNoteText: note?.detailNoteText ?? '' })),
  );

  /**
   * An arrow function, because the form dialog gets it as a value and calls it without this
   * component. It relies on the note having been found.
   */
  protected readonly save = () => {
    const note = this.note()!;
    // The stored note names some fields differently: batchId goes out as batchNumber and batchBrk
    // as batchBreak. The form supplies the text alone.
    return this.requests.setPayrollSelectedBatchNotesData({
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
