import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { blankRoster } from '../run-state/batches';
import { BatchNotes } from './batch-notes';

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

describe('Notes of a roster', () => {
  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
    });
    const roster = {
      ...blankRoster(),
      ...{
        batchNumber: '512',
        frequency: 'Weekly',
        breakTypeValueCode: 'W1',
        location: 'W1 - Rye',
      },
    };
    TestBed.inject(Dialog).open(BatchNotes, { inputs: { roster } });
    await settle();
    await answer('clientPayrollGetBatchNotes', { timeSheetNotes: [stored] });
  });

  it.each([
    [{ errorMessage: ['The batch is closed.'] }, 'The batch is closed.'],
    [undefined, defaultText],
  ])('keep a note that was not stored, and say why: %j', async (reply, text) => {
    expect(find('.modal-title').textContent).toBe('Notes - Batch: 512 (W1 - RYE)');
    await type('textarea', 'Call Ann');
    await press('Add');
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
    expect(find('.alert').textContent).toContain(text);
    expect(find<HTMLTextAreaElement>('textarea').value).toBe('Call Ann');
  });

  it('show the old text again when a change was refused', async () => {
    await press('Edit');
    await type('app-edit-note textarea', 'New text');
    await press('Save');
    const sent = await answer('clientPayrollSetBatchNote', { errorMessage: ['Changed by Bob.'] });
    expect(sent).toMatchObject({ recordChecksum: 'c1', batchCode: 'W2', batchBreak: 'B' });
    expect(find('.alert').textContent).toContain('Changed by Bob.');
    expect(find<HTMLTextAreaElement>('app-edit-note textarea').value).toBe('New text');
    expect(find('li').textContent).toContain('Old text');
  });

  async function settle() {
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  }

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
    field.dispatchEvent(new Event('input'));
    await settle();
  }

  async function press(text: string) {
    const buttons = [...document.querySelectorAll('button')];
    buttons.find((button) => button.textContent.trim() === text)!.click();
    await settle();
  }
});
