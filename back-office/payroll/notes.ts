import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import type { Client } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { nextNumber, saveRecord, withChecksum } from '../records.ts';
import { keepEach } from '../world.ts';

/** A note on a whole batch, or on one of its timesheets: then it names the worksite and the frequency. */
interface BatchNote {
  batchId: string;
  noteNumber: string;
  batchCode: string;
  payGroup: string;
  batchBrk: string;
  detailNoteText: string;
  dateEntered: string;
  timeEntered: string;
}

const notes = keepEach<Client, BatchNote[]>(() => []);

export const noteOperations: Operations = {
  /** Newest first */
  clientPayrollGetBatchNotes: clientEnvelope<{
    batchNumber: string;
    frequency: string;
    breakTypeValueCode: string;
  }>(({ input, world, client }) => ({
    timeSheetNotes: notes(world, client)
      .filter(
        ({ batchId, payGroup, batchCode }) =>
          batchId === input.batchNumber &&
          payGroup === (input.frequency ?? '') &&
          batchCode === (input.breakTypeValueCode ?? ''),
      )
      .map((note) => ({ ...withChecksum(note), NoteText: note.detailNoteText }))
      .reverse(),
  })),

  /** A note without a number is a new one. */
  clientPayrollSetBatchNote: clientEnvelope<{
    batchNumber: string;
    recordChecksum: string | 0;
    detailNoteText: string;
    noteNumber: string;
    batchCode: string;
    payGroup: string;
    batchBreak: string;
  }>(({ input, world, client }) => {
    const { noteNumber, detailNoteText, recordChecksum } = input;
    if (!detailNoteText.trim()) throw new Refusal('Please enter a note.');
    const list = notes(world, client);
    const now = new Date(world.now());
    saveRecord(
      list,
      'noteNumber',
      noteNumber
        ? { noteNumber, detailNoteText, recordChecksum }
        : {
            batchId: input.batchNumber,
            noteNumber: nextNumber(list, 'noteNumber'),
            batchCode: input.batchCode,
            payGroup: input.payGroup,
            batchBrk: input.batchBreak,
            detailNoteText,
            dateEntered: dayText(now),
            timeEntered: now.toLocaleTimeString('en-US', { timeStyle: 'short' }),
            recordChecksum: 0,
          },
    );
    return { recordUpdateStatus: ['The note has been saved.'] };
  }),

  clientPayrollDeleteBatchNote: clientEnvelope<{ noteNumber: string }>(
    ({ input, world, client }) => {
      const list = notes(world, client);
      const index = list.findIndex(({ noteNumber }) => noteNumber === input.noteNumber);
      if (index < 0) throw new Refusal('This note was deleted by someone else.');
      list.splice(index, 1);
      return { recordUpdateStatus: ['The note has been deleted.'] };
    },
  ),
};
