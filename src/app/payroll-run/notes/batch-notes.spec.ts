/*
 * Drives the notes dialog of a roster through its real buttons and text areas, against a mocked
 * HTTP backend. Before each test the dialog is opened and its first request for the list is
 * answered. The tests then answer each further request in the order in which the dialog must send
 * it, so they fix the sequence of reading and writing as well as the contents. The helpers at the
 * end press, type and reply, and let the page catch up each time.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { blankRoster } from '../run-state/batches';
import { BatchNotes } from './batch-notes';

/**
 * Its batch code and break differ from the roster's, so a test can tell whether a request was
 * filled from the note or from the roster.
 */
const stored = {
  noteNumber: '7',
  detailNoteText: 'Old text',
  dateEntered: '01/05/2026',
  recordChecksum: 'c1',
  batchId: '512',
  batchCode: 'W2',
  payGroup: 'Weekly',
  batchBrk: 'B',
};

/**
 * Has the same text as the one typed in the test, which is how a note that was stored despite a
 * failed reply shows up in the list.
 */
const added = { noteNumber: '8', detailNoteText: 'Call Ann' };

describe('Notes of a roster', () => {
  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
    });
    const roster = {
      ...blankRoster(),
      batchNumber: '512',
      frequency: 'Weekly',
      breakTypeValueCode: 'W1',
      location: 'W1 - Rye',
    };
    TestBed.inject(Dialog).open(BatchNotes, { inputs: { roster } });
    await settle();
    await answer('clientPayrollGetBatchNotes', { timeSheetNotes: [stored] });
  });

  // Each case gives the reply to the add request, the list read afterwards, the expected message
  // and what is left in the text area. An undefined reply stands for a failed request.
  it.each<[string, object | undefined, object[], string, string]>([
    ['refused', { errorMessage: ['It is closed.'] }, [stored], 'It is closed.', 'Call Ann'],
    ['not made', undefined, [stored], 'was not added', 'Call Ann'],
    ['made without an answer', undefined, [stored, added], '', ''],
  ])('keep what was typed until it is stored: %s', async (_, reply, list, text, left) => {
    expect(find('.modal-title').textContent).toBe('Notes - Batch: 512 (W1 - RYE)');
    await type('textarea', 'Call Ann');
    await press('Add');
    await answer('clientPayrollGetBatchNotes', { timeSheetNotes: [stored] });
    // A new note goes out without a number and with checksum 0, and takes its batch code and pay
    // group from the roster.
    expect(await answer('clientPayrollSetBatchNote', reply)).toEqual({
      sessionToken: null,
      batchNumber: '512',
      recordChecksum: 0,
      detailNoteText: 'Call Ann',
      noteNumber: '',
      batchCode: 'W1',
      payGroup: 'Weekly',
      batchBreak: '',
    });
    // Only a failed request leaves it open whether the note was stored, so the list is read once
    // more. In the third case it holds the new note, and the text area is emptied.
    if (!reply) await answer('clientPayrollGetBatchNotes', { timeSheetNotes: list });
    expect(document.querySelector('.alert')?.textContent ?? '').toContain(text);
    expect(find<HTMLTextAreaElement>('textarea').value).toBe(left);
  });

  it('take in what somebody else has stored before their text is replaced', async () => {
    await press('Edit');
    await type('app-edit-note textarea', 'New text');
    await press('Save');
    const sent = await answer('clientPayrollSetBatchNote', { errorMessage: ['Changed by Bob.'] });
    // The checksum is that of the note as it was read, and code and break are the note's own: W2
    // and B, not the roster's W1 and an empty break.
    expect(sent).toMatchObject({ recordChecksum: 'c1', batchCode: 'W2', batchBreak: 'B' });
    const timeSheetNotes = [{ ...stored, detailNoteText: 'Text of Bob', recordChecksum: 'c2' }];
    await answer('clientPayrollGetBatchNotes', { timeSheetNotes });
    // The s flag lets the pattern span line breaks between the refusal and the other text.
    await vi.waitFor(() =>
      expect(find('app-edit-note').textContent).toMatch(/Changed by Bob.*Note: Text of Bob/s),
    );
    expect(find<HTMLTextAreaElement>('app-edit-note textarea').value).toBe('New text');
    await press('Save');
    // The second attempt carries c2, the checksum just read, along with the text typed before the
    // refusal.
    expect(await answer('clientPayrollSetBatchNote', {})).toMatchObject({
      recordChecksum: 'c2',
      detailNoteText: 'New text',
    });
  });

  it('are not deleted when somebody else has changed them', async () => {
    vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Confirm');
    await press('Delete');
    // The list is read again after the confirmation. Its c2 no longer matches the c1 on screen, so
    // no delete request may follow.
    const timeSheetNotes = [{ ...stored, recordChecksum: 'c2' }];
    await answer('clientPayrollGetBatchNotes', { timeSheetNotes });
    expect(find('.alert').textContent).toContain('Somebody else has changed this note');
    TestBed.inject(HttpTestingController).expectNone(endpointUrl('clientPayrollDeleteBatchNote'));
  });

  async function settle() {
    // A timer fires after the promise callbacks already queued, so their results are in place when
    // the tick renders them.
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  }

  // Fails unless exactly one such request is pending. Without a body it replies with status 500,
  // while an empty object still counts as success. Returns what the dialog had sent.
  async function answer(key: EndpointKey, responseBody?: object): Promise<object> {
    const request = TestBed.inject(HttpTestingController).expectOne(endpointUrl(key));
    if (responseBody) request.flush({ JSONOUT: { responseBody } });
    else request.flush('', { status: 500, statusText: 'Failed' });
    await settle();
    return request.request.body.JSONIN;
  }

  function find<E extends Element>(selector: string): E {
    return document.querySelector<E>(selector)!;
  }

  async function type(selector: string, text: string) {
    const field = find<HTMLTextAreaElement>(selector);
    field.value = text;
    // Setting the value from a script fires no event, so the dialog would not notice the text
    // without this.
    field.dispatchEvent(new Event('input'));
    await settle();
  }

  async function press(text: string) {
    const buttons = [...document.querySelectorAll('button')];
    // The whole trimmed label must match, and the first such button in the document is pressed.
    buttons.find((button) => button.textContent.trim() === text)!.click();
    await settle();
  }
});
