/*
 * Shows the notes of one place in payroll and adds, edits and deletes them. The place is worked
 * out from the inputs and decides the title, what is read and where a new note is filed. Adding
 * and deleting go through one saver; editing opens a second dialog that works on the same list.
 * The list is read again after a note is added and after that dialog closes, so the rows carry
 * fresh checksums for the next change.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { askingSaver } from '../../core/back-office/asking-saver';
import type { ReplyMessages } from '../../core/back-office/back-office';
import { listIn } from '../../core/back-office/fate';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { offersLook } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { PayrollBatch, Roster } from '../run-state/batches';
import { PayrollRequests, type BatchNote } from '../run-state/payroll-requests';
import { EditNote } from './edit-note';

/** The notes on a roster, or on the whole batch when no roster is given. */
@Component({
  selector: 'app-payroll-action-batch-notes',
  imports: [DatePipe, DialogFrame, GlobalDisplayMessage, ReplyBox, TelvaroLoader, TextField],
  templateUrl: './batch-notes.html',
})
export class BatchNotes {
  private readonly requests = inject(PayrollRequests);
  private readonly sequences = inject(Sequences);
  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);

  readonly batch = input<PayrollBatch>();
  readonly roster = input<Roster>();

  /**
   * The roster goes before the batch when both are given. With a batch alone, frequency and break
   * code are empty texts, and the requests carry them so.
   */
  private readonly place = computed(() => ({
    batchNumber: (this.roster() ?? this.batch())?.batchNumber ?? '',
    frequency: this.roster()?.frequency ?? '',
    breakTypeValueCode: this.roster()?.breakTypeValueCode ?? '',
  }));
  protected readonly title = computed(() => {
    const { batchNumber, frequency, breakTypeValueCode } = this.place();
    // A break code can come from a roster alone, hence the assertion. Batch 12 with frequency
    // "Weekly" and no code gives "Notes - Batch: 12 (WEEKLY)"; an empty part adds no brackets.
    const part = breakTypeValueCode ? this.roster()!.location : frequency;
    return `Notes - Batch: ${batchNumber}${part && ` (${part.toUpperCase()})`}`;
  });

  protected readonly notes = replyTo(this.place, () => this.read());

  protected readonly currentNote = signal<string | null>('');
  protected readonly saving = askingSaver(() => this.notes.reload());
  /**
   * What became of a change goes before trouble with the list. A look runs through addNote, so
   * that its success clears the field too.
   */
  protected readonly message = computed(
    () => offersLook(this.saving.message(), (look) => this.addNote(look)) ?? this.notes.message(),
  );

  constructor() {
    inject(DisplayAlertMessageService).resetGlobalMessage();
    askBeforeLeaving(() => !!this.currentNote());
  }

  protected async addNote(change: Observable<object> = this.addition()): Promise<void> {
    // Without success the text stays in the field for another try.
    if (!(await this.saving.send(change))) return;
    this.currentNote.set('');
    this.notes.reload();
  }

  private addition() {
    const { batchNumber, frequency, breakTypeValueCode } = this.place();
    // Taken once, so that a stored note is compared with what was sent, not with what is typed
    // meanwhile.
    const detailNoteText = this.currentNote()!;
    // An empty number and a checksum of 0 go with a new note; EditNote sends the same request with
    // those of a stored one.
    const note = {
      batchNumber,
      recordChecksum: 0 as const,
      detailNoteText,
      noteNumber: '',
      batchCode: breakTypeValueCode,
      payGroup: frequency,
      batchBreak: '',
    };
    return this.sequences.proven(this.requests.setPayrollSelectedBatchNotesData(note), {
      entries: (answered) => listIn(answered(this.read()), 'timeSheetNotes'),
      key: ({ noteNumber }) => noteNumber,
      isIt: (stored) => stored.detailNoteText === detailNoteText,
      texts: { done: '', 'not done': 'The note was not added. Please try again.' },
    });
  }

  protected async edit({ noteNumber }: Sparse<BatchNote>): Promise<void> {
    this.saving.clearMessage();
    await this.dialogs.open(EditNote, { inputs: { notes: this.notes, noteNumber } }).result;
    this.notes.reload();
  }

  protected delete({ noteNumber, recordChecksum }: Sparse<BatchNote>): Promise<void> {
    const message = 'Are you sure you want to delete this note?';
    const deletion = this.sequences.of(async (answered): Promise<ReplyMessages> => {
      // The deletion itself goes by the number alone.
      const { timeSheetNotes } = await answered(this.read());
      const stored = timeSheetNotes?.find((note) => note.noteNumber === noteNumber);
      // A note that has gone from the list passes this check, and its deletion is still sent. One
      // shown with checksum "a" but now stored with "b" gives the message instead.
      return stored && stored.recordChecksum !== recordChecksum
        ? { errorMessage: ['Somebody else has changed this note. Please read it first.'] }
        : answered(this.requests.deletePayrollSelectedBatchNotesData(noteNumber));
    });
    return this.saving.ask(
      { title: 'Confirm', message, buttons: ['Confirm', 'Cancel'], closable: true },
      deletion,
    );
  }

  private read() {
    return this.requests.getPayrollSelectedBatchNotesData(this.place());
  }
}
