import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { askingSaver } from '../../core/back-office/asking-saver';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { PayrollBatch, Roster } from '../run-state/batches';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';
import { EditNote } from './edit-note';

/** The notes on a roster, or on the whole batch when no roster is given. */
@Component({
  selector: 'app-payroll-action-batch-notes',
  imports: [AlertBox, DatePipe, DialogFrame, TelvaroLoader, TextField],
  templateUrl: './batch-notes.html',
})
export class BatchNotes {
  private readonly payrollService = inject(PayrollService);
  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);

  readonly batch = input<PayrollBatch>();
  readonly roster = input<Roster>();

  private readonly place = computed(() => ({
    batchNumber: (this.roster() ?? this.batch())?.batchNumber ?? '',
    frequency: this.roster()?.frequency ?? '',
    breakTypeValueCode: this.roster()?.breakTypeValueCode ?? '',
  }));
  protected readonly title = computed(() => {
    const { batchNumber, frequency, breakTypeValueCode } = this.place();
    const part = breakTypeValueCode ? this.roster()!.location : frequency;
    return `Notes - Batch: ${batchNumber}${part && ` (${part.toUpperCase()})`}`;
  });

  protected readonly notes = replyTo(this.place, (place) =>
    this.payrollService.requests.getPayrollSelectedBatchNotesData(place),
  );

  protected readonly currentNote = signal<string | null>('');
  protected readonly saving = askingSaver(() => this.notes.reload());
  protected readonly message = computed(() => this.saving.message() ?? this.notes.message());

  constructor() {
    askBeforeLeaving(() => !!this.currentNote());
  }

  protected async addNote(): Promise<void> {
    const { batchNumber, frequency, breakTypeValueCode } = this.place();
    const change = this.payrollService.requests.setPayrollSelectedBatchNotesData({
      batchNumber,
      recordChecksum: 0,
      detailNoteText: this.currentNote()!,
      noteNumber: '',
      batchCode: breakTypeValueCode,
      payGroup: frequency,
      batchBreak: '',
    });
    if (!(await this.saving.send(change))) return;
    this.currentNote.set('');
    this.notes.reload();
  }

  protected async edit(note: Sparse<BatchNote>): Promise<void> {
    this.saving.clearMessage();
    await this.dialogs.open(EditNote, { inputs: { note } }).result;
    this.notes.reload();
  }

  protected delete({ noteNumber }: Sparse<BatchNote>): Promise<void> {
    const message = 'Are you sure you want to delete this note?';
    return this.saving.ask(
      { title: 'Confirm', message, buttons: ['Confirm', 'Cancel'], closable: true },
      this.payrollService.requests.deletePayrollSelectedBatchNotesData(noteNumber),
    );
  }
}
