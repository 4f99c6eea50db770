import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { blankRoster } from '../run-state/batches';
import { StatusList } from '../sheet/status-list';
import { BatchSubmission } from './batch-submission';

const submitBatch = endpointUrl('clientPayrollGetTimeSheetSubmitBatch');
const lists = ['clientPayrollGetOpenBatches', 'clientPayrollGetBatchesInProgress'] as const;
const look = (list: (typeof lists)[number], reply: (request: TestRequest) => void) =>
  vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(endpointUrl(list))).then(reply);
const answer = (responseBody: object) => (request: TestRequest) =>
  request.flush({ JSONOUT: { responseBody } });

const fail = (status: number) => (request: TestRequest) =>
  request.flush('', { status, statusText: 'Sorry' });
const open = answer({
  openTimesheetBatches: [
    { batchNumber: '7', payrollStatusCode: 'TS.READY' },
    { batchNumber: '7', payrollStatusCode: 'TS.REMOTE' },
  ],
});
const leave = () => TestBed.inject(AuthService).cachesDropped.next();

it.each<[string, ((request: TestRequest) => void)[], (string | RegExp)[], boolean[]]>([
  ['accepts', [answer({ recordUpdateStatus: ['Done.'] })], [], [true]],
  ['refuses', [answer({ errorMessage: ['No hours.', 'No date.'] })], ['No hours.', 'No date.'], []],
  ['explains', [answer({ responseInfo: 'Too late.' })], ['Too late.'], []],
  ['fails, and has them still open', [fail(503), open], [/submission of batch 7 failed/], []],
  ['does not answer at all', [fail(504), fail(504), fail(504)], [/do not know whether/], [false]],
  ['answers after the session has ended', [leave], [], []],
])('submits all timesheets; the back office %s', async (_name, replies, issues, closedWith) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const handle = { titleId: '', close: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: handle },
    ],
  });
  vi.spyOn(TestBed.inject(AuthService), 'getTAVendorDetails').mockReturnValue([
    { taVendorId: 'Nowsta' },
  ] as never);
  const dialog = TestBed.inject(Dialog);
  const confirm = vi.spyOn(dialog, 'confirm').mockResolvedValueOnce('CANCEL');
  const openDialog = vi
    .spyOn(dialog, 'open')
    .mockReturnValue({ result: Promise.resolve() } as unknown as DialogHandle);
  const fixture = TestBed.createComponent(BatchSubmission);
  // Late as it is, the hours of its time clocks are not in yet.
  const rosters = [{ ...blankRoster(), status: 'Past Due', vendorImportedFlag: false }];
  fixture.componentRef.setInput('batch', { batchNumber: '7', rosters });
  await fixture.whenStable();
  const submit = fixture.nativeElement.querySelector('.btn-primary') as HTMLButtonElement;
  const http = TestBed.inject(HttpTestingController);

  submit.click();
  await fixture.whenStable();
  const message = expect.stringContaining('hours of your time clocks that are not imported yet');
  expect(confirm).toHaveBeenCalledWith(expect.objectContaining({ message }));
  http.expectNone(submitBatch);

  confirm.mockResolvedValueOnce('SUBMIT');
  submit.click();
  await fixture.whenStable();
  // The back office may never answer: the dialog asks whoever leaves, but holds nobody.
  const enabled = fixture.nativeElement.querySelectorAll('button:enabled');
  expect([...enabled].map((button) => button.textContent.trim())).toEqual(['Close', '']);
  await look(lists[0], open);
  const request = await vi.waitFor(() => http.expectOne(submitBatch));
  expect(request.request.body.JSONIN).toMatchObject({
    batchNumber: '7',
    breakTypeValueCode: 'SUBMITALL',
    payGroupCode: 'SUBMITALL',
  });
  replies[0](request);
  for (const [index, reply] of replies.slice(1).entries()) {
    await look(lists[index], reply);
  }
  await vi.waitFor(() => expect(submit.disabled).toBe(false));
  expect(openDialog.mock.calls).toEqual(
    issues.length
      ? [
          [
            StatusList,
            {
              size: 'lg',
              inputs: {
                title: 'Batch Submit',
                buttonText: 'Close',
                next: closedWith.includes(false) ? 'Look again' : undefined,
                issues: issues.map((text) => expect.stringMatching(text)),
              },
            },
          ],
        ]
      : [],
  );
  await fixture.whenStable();
  expect(handle.close.mock.calls.flat()).toEqual(closedWith);
});
