import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { change, withChecksum } from '../records.ts';

/** A note on a whole batch, or on one of its timesheets: then it names the worksite and the frequency. */
export interface BatchNote {
  clientId: string;
  batchId: string;
  noteNumber: string;
  batchCode: string;
  payGroup: string;
  batchBrk: string;
  detailNoteText: string;
  dateEntered: string;
  timeEntered: string;
}

export const noteOperations: Operations = {
  clientPayrollGetBatchNotes: clientEnvelope<{
    batchNumber: string;
    frequency: string;
    breakTypeValueCode: string;
  }>((call) => ({
    timeSheetNotes: notesOf(call)
      .filter(
        ({ batchId, payGroup, batchCode }) =>
          batchId === call.input.batchNumber &&
          payGroup === (call.input.frequency ?? '') &&
          batchCode === (call.input.breakTypeValueCode ?? ''),
      )
      .map((note) => ({ ...withChecksum(note), NoteText: note.detailNoteText })),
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
  }>((call) => {
    const { input, world, client } = call;
    const { detailNoteText } = input;
    if (!detailNoteText.trim()) throw new Refusal('Please enter a note.');
    if (input.noteNumber) {
      change(noteOf(call), { detailNoteText, recordChecksum: String(input.recordChecksum) });
    } else {
      const now = new Date(world.now());
      world.batchNotes.unshift({
        clientId: client.clientId,
        batchId: input.batchNumber,
        noteNumber: String(Math.max(0, ...world.batchNotes.map((n) => Number(n.noteNumber))) + 1),
        batchCode: input.batchCode,
        payGroup: input.payGroup,
        batchBrk: input.batchBreak,
        detailNoteText,
        dateEntered: dayText(now),
        timeEntered: now.toLocaleTimeString('en-US', { timeStyle: 'short' }),
      });
    }
    return { recordUpdateStatus: ['The note has been saved.'] };
  }),

  clientPayrollDeleteBatchNote: clientEnvelope<{ noteNumber: string }>((call) => {
    const deleted = noteOf(call);
    call.world.batchNotes = call.world.batchNotes.filter((note) => note !== deleted);
    return { recordUpdateStatus: ['The note has been deleted.'] };
  }),
};

function notesOf({ world, client }: Call<unknown>): BatchNote[] {
  return world.batchNotes.filter(({ clientId }) => clientId === client.clientId);
}

function noteOf(call: Call<{ noteNumber: string }>): BatchNote {
  const note = notesOf(call).find(({ noteNumber }) => noteNumber === call.input.noteNumber);
  if (!note) throw new Refusal('This note was deleted by someone else.');
  return note;
}
