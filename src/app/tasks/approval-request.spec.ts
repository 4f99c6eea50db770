/*
 * Tests how a request in the grid of tasks is opened, approved or denied, and what happens when
 * the answer is a refusal, a failure or slow to come. The grid is rendered with real services over
 * a fake HTTP backend, and `open` brings it to the point where the details of task 1 have been
 * answered. From there `deny` and `submit` act as the user and `answer` as the back office. The
 * tasks and `reload` are shared by the tests and stand for the list that the grid is given.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { DisplayAlertMessageService } from '../core/messages/display-alert-message-service';
import { settings } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { UnsavedWork } from '../core/unsaved-work/unsaved-work';
import { approvalTask, type ApprovalTask } from './approval-task';
import { ApprovalTasksGrid } from './approval-tasks-grid';
import { pendingColumns } from './task-columns';
import { TasksService } from './tasks-service';

/**
 * The description "Type 1" appears in the grid as "TYPE 1", which is how the tests find the button
 * that opens the request.
 */
const task = (approvalsId: string, approvalsType: string) =>
  approvalTask(
    {
      approvalsId,
      approvalsType,
      approvalsTypeDescription: `Type ${approvalsId}`,
      approvalsEmployeeId: 'E1',
      approvalsReference: 'Doe, Jane',
      approvalStatus: 'Pending',
      approvalsDate: '01/02/2026',
      approvalsTime: '09:00 AM',
      pendingApproverStep: 'HR',
      approvalCompletedBy: '',
    },
    'HR',
  );

let fixture: ComponentFixture<ApprovalTasksGrid>;
let http: HttpTestingController;
const tasks = signal<ApprovalTask[]>([]);
/**
 * By default it resolves and leaves `tasks` alone, so the request is still in the list after a
 * reading. A test that wants it gone replaces this once.
 */
const reload = vi.fn(() => Promise.resolve());

const page = () => fixture.nativeElement as HTMLElement;
/**
 * Undefined where no button has exactly this text, so a test can also check that one is missing.
 */
const button = (text: string) =>
  [...page().querySelectorAll('button')].find((button) => button.textContent?.trim() === text);

/** A request is often under way, so the page isn't stable. */
async function settle() {
  // Three rounds of timers let promises and what follows from them run. Waiting for a stable
  // fixture would hang on the open HTTP request.
  for (let turn = 0; turn < 3; turn++) await new Promise((done) => setTimeout(done));
  fixture.detectChanges();
}

/**
 * The least that the tests use as details on which a decision is possible.
 */
const readable = { approvalChangeRequestDetails: [{ approvalEmployeeId: 'E1' }] };

/**
 * Null details make the request for them fail. The default doesn't step in there, as it replaces
 * undefined only.
 */
async function open(type = 'PR', details: object | null = readable) {
  tasks.set([task('1', type), task('2', 'LR')]);
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  http = TestBed.inject(HttpTestingController);
  fixture = TestBed.createComponent(ApprovalTasksGrid);
  fixture.componentRef.setInput('list', { tasks, reload });
  fixture.componentRef.setInput('columns', pendingColumns);
  fixture.componentRef.setInput('canDecide', true);
  await settle();
  button('TYPE 1')!.click();
  await settle();
  // There must be no way to decide before the details have been read.
  expect(button('Submit')).toBeUndefined();
  await answer('Details', details);
}

/**
 * Answers the one open request whose URL contains the key and returns what was sent with it.
 * `expectOne` throws on none and on several, so each call also proves that the request went out
 * exactly once.
 */
async function answer(key: string, responseBody?: object | null) {
  const request = http.expectOne(({ url }) => url.includes(key));
  // An empty object is truthy and counts as a reply without a word; undefined and null turn into a
  // failure with status 500.
  if (responseBody) request.flush({ JSONOUT: { responseBody } });
  else request.flush('', { status: 500, statusText: 'Failed' });
  await settle();
  return request.request.body.JSONIN;
}

/**
 * The second radio button is the one for denying. Submit has to be blocked until notes are there,
 * which is checked on the way.
 */
async function deny(notes: string) {
  page().querySelectorAll<HTMLInputElement>('input[type=radio]')[1].click();
  await settle();
  expect(button('Submit')!.disabled).toBe(true);
  const field = page().querySelector<HTMLInputElement>('form input[placeholder]')!;
  await type(field, notes);
}

async function type(field: HTMLInputElement, text: string) {
  // Setting the value from code fires no event, so the form would not notice without the next
  // line.
  field.value = text;
  field.dispatchEvent(new Event('input'));
  await settle();
}

async function submit() {
  button('Submit')!.click();
  await settle();
}

const search = () => page().querySelector<HTMLInputElement>('input[type=search]')!;
/**
 * Looks at the element around the search, which is made inert while a decision is being sent.
 */
const isHeld = () => search().closest<HTMLElement>('.search')!.inert;

// Clears the recorded calls but keeps the default implementation, which the tests rely on.
beforeEach(() => reload.mockClear());

it.each([
  ['refused', { errorMessage: ['Not your turn.'] }, 'Not your turn.'],
  ['without an answer', undefined, 'Something went wrong'],
])('keeps choice and notes when a decision is %s', async (_, reply, text) => {
  await open();
  await deny('Too early');
  await submit();
  const sent = await answer('UpdateApprovalRequest', reply);
  expect(sent).toMatchObject({ approvalsId: '1', approveTask: false, denyComment: 'Too early' });
  expect(page().textContent).toContain(text);
  expect(page().querySelector<HTMLInputElement>('form input[placeholder]')!.value).toBe(
    'Too early',
  );
  // Even a failed decision reads the list, since the request may have been decided elsewhere. It
  // is still listed here, so the user can try again with the same notes.
  expect(reload).toHaveBeenCalledOnce();
  expect(button('Submit')!.disabled).toBe(false);
});

it('rests no longer when the list that is read after a refusal never comes', async () => {
  await open();
  // This reading never settles, so only a time limit can free the form.
  reload.mockReturnValueOnce(new Promise(() => undefined));
  await submit();
  // Fakes the interval alone, because `settle` depends on real timeouts. It has to happen before
  // the answer, as the wait for the list starts with it.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await answer('UpdateApprovalRequest', { errorMessage: ['Not your turn.'] });
  expect(button('Submit')!.disabled).toBe(true);
  // Ten seconds of interval time pass at once and must be enough to end the waiting.
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  await settle();
  expect(button('Submit')!.disabled).toBe(false);
});

it('denies what was about to be denied before a search, which rests while that is sent', async () => {
  await open();
  await deny('Too early');
  // The search leaves task 2 only, so the open request and its form go out of sight. Once the
  // search is emptied they have to come back with choice and notes intact, as the request sent at
  // the end shows.
  await type(search(), 'type 2');
  expect(button('Submit')).toBeUndefined();
  await type(search(), '');
  expect(isHeld()).toBe(false);
  await submit();
  expect(isHeld()).toBe(true);
  const sent = await answer('UpdateApprovalRequest', { errorMessage: ['Not your turn.'] });
  expect(sent).toMatchObject({ approveTask: false, denyComment: 'Too early' });
});

it('doesn’t send what the back office can’t take', async () => {
  await open();
  // Keeps the real dialog from opening and records that the user was warned.
  const warn = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(undefined as never);
  // The semicolon is what makes these notes unfit to be sent.
  await deny('a;b');
  await submit();
  expect(warn).toHaveBeenCalled();
  http.expectNone(({ url }) => url.includes('UpdateApprovalRequest'));
});

it('asks before a decision on its way is left, and reads the list once it is answered', async () => {
  await open();
  // By the time the answer comes the request is closed and has no place for a message, so it must
  // be told through this service.
  const told = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showLate').mockReturnValue();
  vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Leave');
  button('Submit')!.click();
  await settle();
  // A second click on the same task closes it, and the question about leaving is answered with
  // "Leave".
  button('TYPE 1')!.click();
  await settle();
  expect(button('Submit')).toBeUndefined();
  // The decision is still on its way, and a list read now could show the state before it.
  expect(reload).not.toHaveBeenCalled();
  await answer('UpdateApprovalRequest', { errorMessage: ['Not your turn.'] });
  expect(reload).toHaveBeenCalledOnce();
  expect(told).toHaveBeenCalledWith(expect.objectContaining({ text: 'Not your turn.' }));
});

it.each([
  ['refused', { errorMessage: ['Not for you.'] }, 'Not for you.'],
  ['without an answer', null, 'Something went wrong'],
])('lets nobody decide on a request whose details are %s', async (_, details, text) => {
  await open('PR', details);
  expect(page().textContent).toContain(text);
  expect(button('Submit')).toBeUndefined();
});

it('rests until the decision of a double click has its outcome', async () => {
  await open();
  // Held on to, so that both clicks hit the same button before the page is drawn again.
  const submit = button('Submit')!;
  submit.click();
  submit.click();
  await settle();
  // The list must wait for the outcome, and the flag in the service must tell other parts that a
  // decision is under way. `answer` then fails if the second click sent a request of its own.
  expect(reload).not.toHaveBeenCalled();
  expect(submit.disabled).toBe(true);
  expect(TestBed.inject(TasksService).inProgressApproval()).toBe(true);
  await answer('UpdateApprovalRequest', { errorMessage: ['Not your turn.'] });
  expect(submit.disabled).toBe(false);
});

it.each([
  ['is refused', { errorMessage: ['Already approved.'] }, 'Already approved.'],
  ['gets no answer', undefined, 'somebody else may have decided'],
])('lets nobody decide on what has left the list when a decision %s', async (_, reply, text) => {
  await open();
  // The reading after the decision no longer has task 1, as if somebody else had settled it.
  reload.mockImplementationOnce(async () => tasks.set([task('2', 'LR')]));
  await deny('Too early');
  await submit();
  await answer('UpdateApprovalRequest', reply);
  expect(page().textContent).toContain(text);
  expect(button('Submit')).toBeUndefined();
  // The notes stay to be read but can't be changed, and they no longer count as unsaved work, so
  // leaving needs no question.
  expect(page().querySelector<HTMLInputElement>('input[readonly]')!.value).toBe('Too early');
  expect(await TestBed.inject(UnsavedWork).canLeave()).toBe(true);
});

it.each([
  [{ recordUpdateStatus: ['Approved!'] }, 'Approved!'],
  [{}, 'Your approval has been saved.'],
])('shows the outcome for a while, then closes the request', async (reply, text) => {
  // A decision that succeeds is confirmed with the back office's words, or with a sentence of the
  // page's own where the reply is empty.
  await open('ST');
  // `settle` waits on timeouts too, so the fake clock has to run along with real time or it would
  // never return.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  reload.mockImplementationOnce(async () => tasks.set([task('2', 'LR')]));
  button('Submit')!.click();
  await settle();
  await answer('UpdateApprovalRequest', reply);
  expect(page().textContent).toContain(text);
  // The list has already lost task 1, yet its row stays while the message is shown, and the flag
  // stays up with it.
  expect(button('TYPE 1')).toBeDefined();
  const { inProgressApproval } = TestBed.inject(TasksService);
  expect(inProgressApproval()).toBe(true);
  // Jumps over the time for which a success message is shown; after it the row goes and the next
  // decision is free to start.
  vi.advanceTimersByTime(settings.setTimeSuccessMsg);
  await settle();
  expect(button('TYPE 1')).toBeUndefined();
  expect(inProgressApproval()).toBe(false);
  vi.useRealTimers();
});
