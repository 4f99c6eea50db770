import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { refusalOf, replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { PayrollBatch, Roster } from '../run-state/batches';
import type { BatchNote } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';
import { EditNote } from './edit-note';

/** The notes on a roster, or on the whole batch when no roster is given. */
@Component({
  selector: 'app-payroll-action-batch-notes',
  imports: [AlertBox, DatePipe, DialogFrame, FormsModule, TelvaroLoader],
  templateUrl: './batch-notes.html',
})
export class BatchNotes {
  private readonly authService = inject(AuthService);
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
    this.payrollService.getPayrollSelectedBatchNotesData(
      this.authService.getToken(),
      place.batchNumber,
      place.frequency,
      place.breakTypeValueCode,
    ),
  );

  protected readonly currentNote = signal('');
  protected readonly isSending = signal(false);
  private readonly refusal = signal<ReplyMessage | undefined>(undefined);
  protected readonly message = computed(() => this.refusal() ?? this.notes.message());

  constructor() {
    askBeforeLeaving(() => !!this.currentNote());
  }

  protected async addNote(): Promise<void> {
    const { batchNumber, frequency, breakTypeValueCode } = this.place();
    const isAdded = await this.change(
      this.payrollService.setPayrollSelectedBatchNotesData({
        sessionToken: this.authService.getToken(),
        batchNumber,
        recordChecksum: 0,
        detailNoteText: this.currentNote(),
        noteNumber: '',
        batchCode: breakTypeValueCode,
        payGroup: frequency,
        batchBreak: '',
      }),
    );
    if (isAdded) this.currentNote.set('');
  }

  protected async edit(note: BatchNote): Promise<void> {
    this.refusal.set(undefined);
    await this.dialogs.open(EditNote, { inputs: { note } }).result;
    this.notes.reload();
  }

  protected async delete({ noteNumber }: BatchNote): Promise<void> {
    const answer = await this.dialogs.confirm({
      title: 'Confirm',
      message: 'Are you sure you want to delete this note?',
      buttons: ['Confirm', 'Cancel'],
      closable: true,
    });
    if (answer !== 'Confirm') return;
    const sessionToken = this.authService.getToken();
    await this.change(
      this.payrollService.deletePayrollSelectedBatchNotesData({ sessionToken, noteNumber }),
    );
  }

  /** Reads the notes again in any case: a change may be stored although its reply was lost. */
  private async change(request: Parameters<typeof refusalOf>[0]): Promise<boolean> {
    this.isSending.set(true);
    this.refusal.set(await refusalOf(request));
    this.isSending.set(false);
    this.notes.reload();
    return !this.refusal();
  }
}
