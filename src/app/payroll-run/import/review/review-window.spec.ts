import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { MenuAccess } from '../../../core/access/menu-access';
import type { EndpointKey } from '../../../core/back-office/endpoints';
import { endpointUrl } from '../../../core/settings';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { blankRoster } from '../../run-state/batches';
import { VendorImport } from '../vendor-import/vendor-import';
import { FixLists } from './fix-lists';
import { ReviewWindow } from './review-window';

const status = { batchNumber: '7 8', importDefinition: 'STD', recordCount: '2', errorCount: '0' };
const hours = [{ employee: 'E1', employeeName: 'Lee, Ann', hoursUnits: '37.25' }];

describe('ReviewWindow', () => {
  /** A file without exceptions is reviewed at once. */
  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
    });
    const responseBody = {
      timeSheetImportStatus: [{ ...status, totalPayAmount: '9.00' }],
      responseInfo: 'The clocks were changed.',
    };
    TestBed.inject(Dialog).open(ReviewWindow, {
      inputs: {
        firstStep: () => of({ JSONOUT: { responseBody } }),
        lists: new FixLists(TestBed.inject(MenuAccess)),
      },
    });
    await settle();
    await answer('clientPayrollTimesheetImportReview', { timeSheetImportReview: hours });
  });

  it('offers no second submission before it has read what became of the first', async () => {
    await send();
    const sent = await answer('clientPayrollTimesheetImportSubmit');
    expect(sent).toMatchObject({ batchNumber: '7 8', totalPayAmount: '9.00' });
    expect(sendButton().disabled).toBe(true);
    await answer('clientPayrollTimesheetImportReview');
    expect(sendButton().disabled).toBe(true);

    button('Try again').click();
    await settle();
    await answer('clientPayrollTimesheetImportReview', { timeSheetImportReview: hours });
    expect(sendButton().disabled).toBe(false);
    expect(document.body.textContent).toContain('37.25');
  });

  it('asks before the tab is left, until the hours are in; then it closes without a question', async () => {
    const isHeldBack = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
    expect(isHeldBack()).toBe(true);
    await send();
    await answer('clientPayrollTimesheetImportSubmit');
    await answer('clientPayrollTimesheetImportReview', { errorMessage: ['Already sent.'] });
    expect(document.querySelector('[role=alert]')?.textContent).toContain('Already sent.');
    expect(isHeldBack()).toBe(false);
    button('Close').click();
    await vi.waitFor(() => expect(document.querySelector('.modal')).toBeNull());
  });

  it('can be left while the hours are on their way, after a question', async () => {
    await send();
    button('Cancel').click();
    await settle();
    expect(document.body.textContent).toContain('Your changes are being saved');
    button('Leave').click();
    await vi.waitFor(() => expect(sendButton()).toBeUndefined());
  });

  it.each([
    ['keeps the lines', { errorMessage: ['Locked.', 'Call us.'] }, 'Locked.\nCall us.'],
    ['sends no second time', { responseInfo: 'Sent to be checked.' }, 'Sent to be checked.'],
    ['sends no second time', {}, 'Please reach out'],
  ])('%s after a submission that is answered with %j', async (what, reply, told) => {
    await send();
    await answer('clientPayrollTimesheetImportSubmit', reply);
    expect(document.querySelector('[role=alert]')?.textContent).toContain(told);
    expect(sendButton()?.disabled).toBe(what === 'keeps the lines' ? false : undefined);
  });

  it('sends with one press what differs only in what nobody has seen', async () => {
    await send([{ ...hours[0], recordChecksum: 'another' }]);
    await answer('clientPayrollTimesheetImportSubmit', { recordUpdateStatus: ['Ok'] });
  });

  it('gives the hours back when a look at them never ends', async () => {
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
    sendButton().click();
    await settle();
    expect(sendButton().disabled).toBe(true);
    vi.advanceTimersByTime(150_000);
    vi.useRealTimers();
    await settle();
    expect(sendButton().disabled).toBe(false);
    expect(document.querySelector('[role=alert]')?.textContent).toContain('went wrong');
  });

  it('keeps the step when it may not look at the review again, until the hours may be in', async () => {
    const refuse = async () => {
      sendButton().click();
      await settle();
      const errorMessage = ['Please try again in a minute.'];
      await answer('clientPayrollTimesheetImportReview', { errorMessage });
      expect(document.querySelector('[role=alert]')?.textContent).toContain('in a minute');
    };
    await refuse();
    expect(sendButton().disabled).toBe(false);
    await send();
    await answer('clientPayrollTimesheetImportSubmit');
    await answer('clientPayrollTimesheetImportReview', { timeSheetImportReview: hours });
    await refuse();
    expect(sendButton()).toBeUndefined();
  });

  it('shows what has changed since the review, and sends nothing', async () => {
    const now = [{ ...hours[0], hoursUnits: '12.5' }];
    await send(now);
    const corrected = await answer('clientPayrollTimesheetImportErrorFix', {
      timeSheetImportStatus: [{ ...status, batchNumber: '8', totalPayAmount: '3.00' }],
    });
    expect(corrected).toMatchObject({ batchNumber: '7 8', totalPayAmount: '9.00' });
    await answer('clientPayrollTimesheetImportReview', { timeSheetImportReview: now });
    expect(document.querySelector('[role=alert]')?.textContent).toContain('lines of Lee, Ann.');
    expect(document.body.textContent).toContain('12.50');

    await send(now);
    const sent = await answer('clientPayrollTimesheetImportSubmit', { recordUpdateStatus: ['Ok'] });
    expect(sent).toMatchObject({ batchNumber: '8', totalPayAmount: '3.00' });
  });

  /** The review is read once more before anything is sent. */
  async function send(timeSheetImportReview: object[] = hours) {
    sendButton().click();
    await settle();
    await answer('clientPayrollTimesheetImportReview', { timeSheetImportReview });
  }

  /** Without a body the connection breaks. */
  async function answer(key: EndpointKey, responseBody?: object) {
    const found = TestBed.inject(HttpTestingController).expectOne(endpointUrl(key));
    if (responseBody) found.flush({ JSONOUT: { responseBody } });
    else found.flush('', { status: 504, statusText: 'Timeout' });
    await settle();
    return found.request.body.JSONIN;
  }
});

describe('the hours of a time vendor', () => {
  const body = (responseBody: object) => ({ JSONOUT: { responseBody } });
  const listed = (vendorImportedFlag: boolean) => ({
    openTimesheetBatches: [{ batchNumber: '7', vendorImportedFlag }],
  });

  async function reply(key: EndpointKey, body: object) {
    const http = TestBed.inject(HttpTestingController);
    http.expectOne(endpointUrl(key)).flush(body);
    await settle();
  }

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
    });
    const inputs = { selectedRoster: { ...blankRoster(), batchNumber: '7' } };
    TestBed.inject(Dialog).open(VendorImport, { inputs });
    await settle();
    await reply('clientPayrollGetOpenBatches', body(listed(false)));
  });

  it('are none where the vendor says so, in his words', async () => {
    await reply('timeAttendanceGetPayrollData', { message: 'The clocks are closed.' });
    expect(document.querySelector('.modal-title')?.textContent).toContain('Timesheet Import');
    expect(document.body.textContent).toContain('The clocks are closed.');
    expect(document.body.textContent).not.toContain('Exception Report');
    button('Back').click();
    await vi.waitFor(() => expect(document.querySelector('.modal')).toBeNull());
  });

  async function fetchHours(isMarkedAtOnce: boolean) {
    await reply('timeAttendanceGetPayrollData', body({ timeSheetImportStatus: [status] }));
    await reply('clientPayrollGetOpenBatches', body(listed(isMarkedAtOnce)));
    await reply('clientPayrollTimesheetImportReview', body({ timeSheetImportReview: hours }));
  }

  it('are not sent once somebody else has imported them, nor before that can be seen', async () => {
    await fetchHours(false);
    for (const [list, told] of [
      [{ errorMessage: ['Please try again in a minute.'] }, 'in a minute'],
      [listed(true), 'Somebody else has'],
    ] as const) {
      sendButton().click();
      await settle();
      await reply('clientPayrollGetOpenBatches', body(list));
      expect(document.querySelector('[role=alert]')?.textContent).toContain(told);
    }
    expect(sendButton()).toBeUndefined();
  });

  async function tryAgain() {
    const http = TestBed.inject(HttpTestingController);
    const failure = { status: 500, statusText: 'Failed' };
    http.expectOne(endpointUrl('timeAttendanceGetPayrollData')).flush(null, failure);
    await settle();
    button('Try again').click();
    await settle();
  }

  it.each([
    ['No', true],
    ['Yes', false],
  ])(
    'replace what may have come in before a second try only if the user wants it: %s, imported: %s',
    async (answer, isMarked) => {
      const http = TestBed.inject(HttpTestingController);
      const fetching = endpointUrl('timeAttendanceGetPayrollData');
      await tryAgain();
      await reply('clientPayrollGetOpenBatches', body(listed(isMarked)));
      expect(http.match(fetching)).toHaveLength(0);
      button(answer).click();
      await settle();
      if (answer === 'Yes') return fetchHours(true);
      expect(http.match(fetching)).toHaveLength(0);
      await vi.waitFor(() => expect(document.querySelector('.modal')).toBeNull());
    },
  );

  it('are asked about no more once a second try was given up', async () => {
    await tryAgain();
    button('Cancel').click();
    await settle();
    button('Yes').click();
    await settle();
    await reply('clientPayrollGetOpenBatches', body(listed(true)));
    await vi.waitFor(() => expect(document.querySelector('.modal')).toBeNull());
  });

  it('are sent where they count as imported as soon as they were fetched', async () => {
    await fetchHours(true);
    sendButton().click();
    await settle();
    await reply('clientPayrollGetOpenBatches', body(listed(true)));
    await reply('clientPayrollTimesheetImportReview', body({ timeSheetImportReview: hours }));
    await reply('clientPayrollTimesheetImportSubmit', body({}));
  });
});

async function settle() {
  for (let turn = 0; turn < 3; turn++) {
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  }
}

function button(text: string): HTMLButtonElement {
  return [...document.querySelectorAll('button')].find(
    ({ textContent }) => textContent.trim() === text,
  )!;
}

function sendButton(): HTMLButtonElement {
  return button('SEND DATA TO TIMESHEETS');
}
