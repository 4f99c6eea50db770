/*
 * Runs the review step with its real routes and services against a mocked HTTP backend, from the
 * press of SUBMIT to the page the user ends on. `review` sets up a roster and opens the step,
 * `look` plays a user reading the totals, and `submit` presses the button and answers the requests
 * in turn. Because the replies go by position, a test must list them in the order the code asks.
 * Once totals have been seen, a request for fresh ones comes between the list and the submission,
 * and `answerTotals` has to answer it.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { firstValueFrom } from 'rxjs';
import { endpointUrl } from '../../core/settings';
import { Dialog, type DialogHandle } from '../../core/ui/dialog/dialog';
import routes from '../payroll-run.routes';
import { ReviewPanels } from '../review-panels/review-panels';
import { blankRoster, type Roster } from '../run-state/batches';
import { PayrollService } from '../run-state/payroll-service';
import { sampleRow } from '../run-state/test-sheet';
import { withDeduction } from '../run-state/timesheet';
import { RosterSheet } from '../sheet/roster-sheet';
import { RosterSteps } from '../steps/roster-steps';
import { TimesheetSubmission } from './timesheet-submission';

const start = '/client/payroll/run/batch/7/roster/0010';
const own = { code: 'WK', name: 'Weekly', id: 1 };
/**
 * Returns a function, so that a reply can stand in a table before its request exists.
 */
const answer = (responseBody: object) => (request: TestRequest) =>
  request.flush({ JSONOUT: { responseBody } });
/**
 * No status comes back at all, unlike `fail` with its 500. When the timesheet is still open
 * afterwards, the first is reported as unknown and the second as failed.
 */
const lose = (request: TestRequest) => request.error(new ProgressEvent('error'));
const fail = (request: TestRequest) => request.flush('', { status: 500, statusText: 'Failed' });
const codes = { breakTypeValueCode: '', payGroupCode: 'WK' };
/**
 * One open row for batch 7. The submission counts as in when the matching rows have the status
 * TS.READY, so TS.NEW means still open.
 */
const openBatch = (payrollStatusCode: string, breakTypeValueCode: string | null = null) => {
  const row = { ...codes, breakTypeValueCode, batchNumber: '7', payrollStatusCode };
  return answer({ openTimesheetBatches: [row] });
};
const isNew = openBatch('TS.NEW');
const noneOpen = answer({ openTimesheetBatches: [], responseInfo: 'There are no open payrolls.' });
const refuse = answer({ errorMessage: ['Closed.'] });
/**
 * The order of requests around a submission: the open list before it, the submission, then the
 * open list again and, if the batch isn't in that, the payrolls in progress. The last two are
 * needed only when the answer is lost or fails.
 */
const calls = [
  'clientPayrollGetOpenBatches',
  'clientPayrollGetTimeSheetSubmitBatch',
  'clientPayrollGetOpenBatches',
  'clientPayrollGetBatchesInProgress',
] as const;

let harness: RouterTestingHarness;
let confirm: ReturnType<typeof vi.spyOn>;
let open: ReturnType<typeof vi.spyOn>;

async function review(roster: Partial<Roster>) {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([{ path: 'client/payroll', children: routes }]),
    ],
  });
  // Emptied, so that the panels send no requests of their own and only `look` reads totals.
  TestBed.overrideComponent(ReviewPanels, { set: { template: '', imports: [] } });
  const dialog = TestBed.inject(Dialog);
  // Agrees to the question about a break; the thanks after it uses `confirm` too, but ignores the
  // answer.
  confirm = vi.spyOn(dialog, 'confirm').mockResolvedValue('SUBMIT');
  open = vi.spyOn(dialog, 'open').mockReturnValue({} as DialogHandle);
  const shown = { ...blankRoster(), id: '0010', batchNumber: '7', payRateShow: true, ...roster };
  TestBed.inject(PayrollService).batches.set([{ batchNumber: '7', rosters: [shown] }]);
  harness = await RouterTestingHarness.create(`${start}/review-submit`);
}

/** Compared at the press, and read when the user looks through them. */
async function answerTotals(reply: (request: TestRequest) => void) {
  // `expectOne` throws until the request is there, so `waitFor` keeps trying. A matched request is
  // taken off the list, which lets the next one to the same address be found later.
  const key = endpointUrl('clientPayrollGetTimeSheetQuickSummaryReport');
  reply(await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(key)));
}

/**
 * Two calls with the same hours still differ in `addedUp`, so totals pass as unchanged only if the
 * comparison skips what the user can't see.
 */
function totals(hours: string) {
  // No screen shows when they were added up.
  const earningsSummary = [{ payCodeDescription: 'Regular', hours, addedUp: performance.now() }];
  return answer({ earningsSummary, deductionsSummary: '' });
}

async function look(reply: (request: TestRequest) => void) {
  // The call alone already records a review; the totals are requested only when `firstValueFrom`
  // subscribes. Its error is swallowed because some tests lose this very reply.
  const reading = TestBed.inject(TimesheetSubmission).review({ batchNumber: '7', ...codes });
  const looking = firstValueFrom(reading).catch(() => undefined);
  await answerTotals(reply);
  await looking;
}

/** Presses SUBMIT and lets the back office answer; then tells what was sent. */
async function submit(...replies: ((request: TestRequest) => void)[]) {
  // Without replies this is just a press. It returns after the last reply, not after the outcome,
  // so callers still have to wait for the page or the dialog.
  const buttons = [...harness.routeNativeElement!.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes('SUBMIT'))!.click();
  const http = TestBed.inject(HttpTestingController);
  const sent: object[] = [];
  for (const reply of replies) {
    // The number of requests sent so far picks the next one: none sent gives the open list, one
    // sent gives the submission.
    const key = calls[sent.length];
    const request = await vi.waitFor(() => http.expectOne(endpointUrl(key)));
    sent.push(request.request.body.JSONIN);
    reply(request);
  }
  // The body of the submission; undefined when fewer than two replies were passed.
  return sent[1];
}

// Name, roster, the codes expected in the request, and the end of the final address. An empty end
// marks the break, which leads back to the list of payrolls instead.
it.each<[string, Partial<Roster>, typeof codes, string]>([
  ['a roster', { payGroup: own }, { breakTypeValueCode: '', payGroupCode: 'WK' }, '/confirmation'],
  [
    'a roster of several pay groups',
    { multiplePayGroups: ['Weekly', 'Biweekly'] },
    { breakTypeValueCode: '', payGroupCode: 'SUBMITALL' },
    '/confirmation',
  ],
  [
    'a break, which it asks about,',
    { payGroup: own, breakTypeValueCode: 'W01', location: 'W01 - Reno' },
    { breakTypeValueCode: 'W01', payGroupCode: 'WK' },
    '',
  ],
])('submits %s under its codes', async (_, roster, codes, end) => {
  await review(roster);
  // The row must match what is submitted, or the payrolls in progress would be asked before the
  // submission. Its pay group is WK throughout, which SUBMITALL matches as well.
  const timesheet = openBatch('TS.NEW', codes.breakTypeValueCode);
  expect(await submit(timesheet, answer({}))).toMatchObject({ batchNumber: '7', ...codes });
  await vi.waitFor(() =>
    expect(TestBed.inject(Router).url).toBe(end ? start + end : '/client/payroll/run'),
  );
  // A break asks before it is sent and thanks in a dialog afterwards, hence 2; the others go to
  // the confirmation page without a dialog.
  expect(confirm).toHaveBeenCalledTimes(end ? 0 : 2);
  // "Back" leads to no step of what is submitted.
  if (end) await harness.navigateByUrl(`${start}/review-submit`);
  else {
    // Step 1, so that reopening the break doesn't land on the submit button.
    const opensAt = TestBed.inject(PayrollService).getCurrentStep('7', '0010');
    expect(opensAt).toBe(`${start}/hours-earnings`);
  }
  expect(TestBed.inject(Router).url).toBe('/client/payroll/run');
});

it('lets nobody type into a timesheet that is being submitted, and thanks whoever went back', async () => {
  await review({ payGroup: own });
  // Pressed twice in a hurry
  submit();
  // `expectOne` also throws on two matches, so a second list request from the double press would
  // fail here.
  await submit(isNew);
  // Only the open list has been answered, so the submission is still under way while the user goes
  // back.
  await harness.navigateByUrl(`${start}/deductions`);
  const router = TestBed.inject(Router);
  expect(router.url).toBe(`${start}/deductions`);
  expect(harness.routeNativeElement!.querySelector('[role=group]')).toHaveProperty('inert', true);
  const key = endpointUrl('clientPayrollGetTimeSheetSubmitBatch');
  answer({})(await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(key)));
  await vi.waitFor(() => expect(router.url).toBe(`${start}/confirmation`));
});

const running = answer({ inprogressTimesheetBatches: [{ ...codes, batchNumber: '7' }] });
// Replies follow the order of `calls`; an undefined issue means that the confirmation must be
// reached. For "the payroll gone on", the open list has no row for the batch, so the list in
// progress is asked, and batch 7 there proves it. A batch that was ready beforehand proves
// nothing.
it.each([
  ['refused', [isNew, answer({ errorMessage: ['No hours.', 'No date.'] })], /^No hours\.$/],
  ['lost, and the timesheet in', [isNew, lose, openBatch('TS.READY')], undefined],
  ['lost, and the payroll gone on', [isNew, lose, answer({}), running], undefined],
  ['lost, and no list but the payroll running', [isNew, lose, noneOpen, running], undefined],
  [
    'lost, and the timesheet in as before',
    [openBatch('TS.READY'), lose, openBatch('TS.READY')],
    /do not know whether/,
  ],
  ['lost, and the timesheet still open', [isNew, lose, isNew], /do not know whether/],
  ['a failure, and the timesheet still open', [isNew, fail, isNew], /submission .* failed/],
  ['lost, and the lists refused', [isNew, lose, refuse, refuse], /do not know whether/],
  ['lost, and the lists empty', [isNew, fail, answer({}), answer({})], /do not know whether/],
])('stays when the submission is %s, unless it is in', async (_, replies, issue) => {
  vi.spyOn(console, 'error').mockReturnValue();
  await review({ payGroup: own });
  await submit(...replies);
  const router = TestBed.inject(Router);
  if (!issue) {
    await vi.waitFor(() => expect(router.url).toBe(`${start}/confirmation`));
    return;
  }
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  // The second argument of `open` holds the inputs of the dialog, with the messages in `issues`.
  const [, { inputs }] = open.mock.calls[0] as [unknown, { inputs: { issues: string[] } }];
  expect(inputs.issues[0]).toMatch(issue);
  expect(router.url).toBe(`${start}/review-submit`);
});

it('submits no timesheets that have changed since the user looked through them', async () => {
  await review({ payGroup: own });
  await look(totals('80.00'));
  const changed = /have changed .*: Regular\. They were not submitted/;
  const isClosed = answer({ errorMessage: ['Batch 7 is not open.'] });
  // The seen 80.00 meets 800.00 three times: neither a lost nor a refused reading replaces it, nor
  // one that is still on its way. The last two rounds can't read the current totals and object for
  // that reason.
  for (const [reply, issue, next] of [
    [totals('800.00'), changed, lose],
    [totals('800.00'), changed, isClosed],
    [totals('800.00'), changed, undefined],
    [lose, /could not be loaded again/, undefined],
    [isClosed, /not submitted: Batch 7 is not open\.$/, undefined],
  ] as const) {
    // One reply only, since the totals are asked next and the objection keeps the submission from
    // being sent.
    await submit(isNew);
    await answerTotals(reply);
    await vi.waitFor(() => expect(open).toHaveBeenCalled());
    const [, { inputs }] = open.mock.calls[0] as [unknown, { inputs: { issues: string[] } }];
    expect(inputs.issues).toEqual([expect.stringMatching(issue)]);
    // Otherwise `calls[0]` would still be the dialog of the first round.
    open.mockClear();
    // Until the new totals are seen, the former ones count: on their way, and when they don't come.
    if (next) await look(next);
    else TestBed.inject(TimesheetSubmission).review({ batchNumber: '7', ...codes });
  }
  // Now 800.00 has really been seen and matches the fresh totals, so the submission goes out.
  await look(totals('800.00'));
  await submit(isNew);
  await answerTotals(totals('800.00'));
  const http = TestBed.inject(HttpTestingController);
  answer({})(await vi.waitFor(() => http.expectOne(endpointUrl(calls[1]))));
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(`${start}/confirmation`));
});

it('submits timesheets at the second press when their totals can no longer be loaded', async () => {
  await review({ payGroup: own });
  await look(totals('80.00'));
  await submit(isNew);
  await answerTotals(lose);
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  // After an objection that the totals couldn't be read, another failed reading drops the old
  // ones. The next press has nothing to compare and goes from the list straight to the submission.
  await look(lose);
  expect(await submit(isNew, answer({}))).toMatchObject({ batchNumber: '7' });
});

it('compares timesheets with totals of their own alone', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await review({ payGroup: own });
  const submission = TestBed.inject(TimesheetSubmission);
  const http = TestBed.inject(HttpTestingController);
  const others = { batchNumber: '6', ...codes };
  submission.review(others).subscribe();
  await answerTotals(totals('80.00'));
  const refused = firstValueFrom(submission.submit(others));
  // Both lists are lost before the submission, yet the totals are still compared: 80.00 against
  // 90.00 is refused.
  lose(await vi.waitFor(() => http.expectOne(endpointUrl(calls[0]))));
  lose(await vi.waitFor(() => http.expectOne(endpointUrl(calls[3]))));
  await answerTotals(totals('90.00'));
  expect(await refused).toHaveProperty('errorMessage');

  // Its own totals are still on their way.
  submission.review({ batchNumber: '7', ...codes });
  // The objection belongs to batch 6, and batch 7 has no totals yet, so no totals are requested
  // between these two replies.
  expect(await submit(isNew, answer({}))).toMatchObject({ batchNumber: '7' });
});

it('asks before hours are left behind that a save has left unsaved', async () => {
  await review({ payGroup: own, employees: [sampleRow([]).row] });
  const steps = harness.fixture.debugElement.query(By.directive(RosterSteps));
  // Taken from the injector of `RosterSteps`, to edit the very sheet that the page works with.
  const sheet = steps.injector.get(RosterSheet);
  sheet.edit('100', (row) => withDeduction(row, { columnMapping: 'dc_UNI' }, 5));
  // Replaces the SUBMIT of `review`, so the question about unsaved work is answered with staying.
  confirm.mockResolvedValue('Cancel');
  await TestBed.inject(Router).navigateByUrl('/client/payroll/run');
  expect(TestBed.inject(Router).url).toBe(`${start}/review-submit`);
});

it('thanks for nothing that was not submitted', async () => {
  await review({ payGroup: own });
  await harness.navigateByUrl(`${start}/confirmation`);
  expect(TestBed.inject(Router).url).toBe('/client/payroll/run');
});
