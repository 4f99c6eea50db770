/*
 * Runs the approval page against simulated HTTP and checks what it tells the user when a decision
 * is lost, refused, answered without a word or overtaken by somebody else. Payroll 7 is opened, a
 * choice is made and sent, and the requests that follow are answered one by one in the order in
 * which the page sends them. The helpers share the page that was shown last. Begun decisions live
 * in a service, so they outlast a page within one test.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PayrollApproval } from './payroll-approval';

type Reply = (request: TestRequest) => void;

const answer =
  (responseBody: object): Reply =>
  (request) =>
    request.flush({ JSONOUT: { responseBody } });
/**
 * The connection breaks, so nobody knows whether the decision arrived. With the failure below, the
 * server did answer, with status 500.
 */
const lose: Reply = (request) => request.error(new ProgressEvent('error'));
const fail: Reply = (request) => request.flush('', { status: 500, statusText: 'Failed' });
/**
 * Called without numbers, it answers with an empty list: it is then known that no payroll waits.
 */
const waiting = (...batchNumbers: string[]) =>
  answer({ pendingApprovalBatches: batchNumbers.map((batchNumber) => ({ batchNumber })) });
/**
 * The same payroll each time; another checksum makes it one that has changed.
 */
const payroll = (recordChecksum: string) =>
  answer({
    pendingApprovalBatch: [
      { batchNumber: '7', status: 'Waiting', payDate: '01/02/2026', recordChecksum },
    ],
  });

let page: HTMLElement;

async function open() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  // The number has to be set before the page is created, since the page loads the payroll chosen
  // here.
  TestBed.inject(AuthService).setSelectedPayrollApprovalBatchNum('7');
  await show('first');
}

/**
 * Called a second time, it shows a new page with the same services, as if the user had gone away
 * and come back.
 */
async function show(recordChecksum: string) {
  const fixture = TestBed.createComponent(PayrollApproval);
  page = fixture.nativeElement;
  TestBed.tick();
  await reply('clientGetPayrollApprovalBatch', payroll(recordChecksum));
}

/**
 * Waits until the request has gone out, answers it, lets the pending promises finish and then
 * renders. Without the pause, the page would be checked before it has dealt with the answer.
 */
async function reply(key: EndpointKey, reply: Reply) {
  const http = TestBed.inject(HttpTestingController);
  reply(await vi.waitFor(() => http.expectOne(endpointUrl(key))));
  await new Promise((done) => setTimeout(done));
  TestBed.tick();
}

/**
 * Approving is the first choice, denying the second.
 */
const choices = () => [...page.querySelectorAll<HTMLInputElement>('input[type=radio]')];
const note = () => page.querySelector('textarea')!;

function deny(text: string) {
  choices()[1].click();
  // The page takes up the choice before the note is typed.
  TestBed.tick();
  note().value = text;
  note().dispatchEvent(new Event('input'));
  TestBed.tick();
}

function submit() {
  page.querySelector<HTMLButtonElement>('button.btn-primary')!.click();
}

// Each row gives the answer to the decision, the answer to the list that is read next, and what
// the user must be told. A payroll missing from a readable list is known to wait no more; a list
// that is refused, lost or without payrolls proves nothing.
it.each<[string, Reply, Reply, RegExp]>([
  ['lost, and the payroll waits no more', lose, waiting('8'), /somebody else may have decided/],
  ['a failure, and the payroll waits no more', fail, waiting(), /somebody else may have decided/],
  ['a failure, and the payroll still waits', fail, waiting('7', '8'), /did not arrive/],
  ['lost, and the payroll still waits', lose, waiting('7'), /do not know whether.*Look again/],
  ['lost, and the list is refused', lose, answer({ errorMessage: ['No.'] }), /do not know whether/],
  ['lost, and the list has no payrolls', lose, answer({}), /do not know whether/],
  ['lost, and so is the list', lose, lose, /do not know whether/],
])('tells no more than is known when the answer is %s', async (_, decided, list, told) => {
  vi.spyOn(console, 'error').mockReturnValue();
  await open();
  const leave = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
  deny('No bonus');
  submit();
  TestBed.tick();
  // To approve it now would empty the note.
  choices()[0].click();
  await reply('clientUpdPayrollApprovalBatch', decided);
  // The list comes before the payroll itself: it shows whether number 7 still waits.
  await reply('clientPayrollApprovalBatches', list);
  await reply('clientGetPayrollApprovalBatch', answer({ errorMessage: ['It does not wait.'] }));
  expect(page.textContent).toMatch(told);
  expect(note().value).toBe('No bonus');
  expect(leave).not.toHaveBeenCalled();
  // Nobody is held up for a note that can't be sent any more.
  const end = new Event('beforeunload', { cancelable: true });
  window.dispatchEvent(end);
  // In the first two rows the payroll is known to wait no more, so leaving isn't held up. In the
  // others the note may still be needed, and the event is prevented.
  expect(end.defaultPrevented).toBe(!told.test('somebody else may have decided'));
});

// Once the payroll is gone from the waiting ones, its status comes from the other list if it is
// there; otherwise a dash replaces "Waiting".
it.each([
  ['approved', [{ batchNumber: '7', status: 'Client approval complete' }], 'Payroll Completed'],
  ['sent back', [], '–'],
])('no longer says that a payroll waits that somebody else has %s', async (_, list, status) => {
  await open();
  // Looks the field up anew at each call, so it gives what is shown at that moment.
  const shown = () => page.querySelectorAll('app-record-fields dd')[2].textContent;
  expect(shown()).toBe('Waiting');
  choices()[0].click();
  submit();
  await reply('clientUpdPayrollApprovalBatch', answer({ errorMessage: ['It does not wait.'] }));
  await reply('clientGetPayrollApprovalBatch', answer({ errorMessage: ['It does not wait.'] }));
  const lists = { pendingApprovalBatches: [], initializedTimesheetBatches: list };
  await reply('clientPayrollApprovalBatches', answer(lists));
  expect(shown()).toBe(status);
});

it('says what became of a decision that is answered without a word', async () => {
  await open();
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Close');
  deny('No bonus');
  submit();
  // The reply has neither an error nor a message, so the page has to word the result itself.
  await reply('clientUpdPayrollApprovalBatch', answer({}));
  const message = 'Batch 7 has not been approved.';
  expect(confirm).toHaveBeenCalledWith(expect.objectContaining({ message }));
});

it('says nothing once the user has left the company', async () => {
  await open();
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm');
  deny('No bonus');
  submit();
  // Stands for leaving the company while the decision is still under way. The answer below arrives
  // afterwards and must not open a dialog.
  TestBed.inject(AuthService).cachesDropped.next();
  await reply('clientUpdPayrollApprovalBatch', answer({ recordUpdateStatus: ['Denied.'] }));
  expect(confirm).not.toHaveBeenCalled();
});

it('lets nobody approve a payroll that has changed since they saw it, and keeps what was typed', async () => {
  await open();
  choices()[0].click();
  submit();
  await reply('clientUpdPayrollApprovalBatch', answer({ errorMessage: ['Changed.'] }));
  // The checksum goes from "first" to "changed", so the approval is withdrawn and has to be given
  // again for the new figures.
  await reply('clientGetPayrollApprovalBatch', payroll('changed'));
  expect(page.textContent).toContain('has changed since you looked at it');
  expect(choices().map(({ checked }) => checked)).toEqual([false, false]);

  deny('No bonus');
  // Choosing anew takes the notice away.
  expect(page.textContent).not.toContain('has changed');
  await show('changed once more');
  expect(page.textContent).toContain('has changed since you looked at it');
  // A denial outlasts the next change, unlike an approval: it lets no unseen figures through, and
  // the note belongs to it.
  expect(choices().map(({ checked }) => checked)).toEqual([false, true]);
  expect(note().value).toBe('No bonus');
});
