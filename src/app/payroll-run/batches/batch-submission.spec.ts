import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { endpointUrl } from '../../core/settings';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { BatchSubmission } from './batch-submission';
import { StatusList } from '../steps/status-list';

const submitBatch = endpointUrl('clientPayrollGetTimeSheetSubmitBatch');
const answer = (responseBody: object) => (request: TestRequest) =>
  request.flush({ JSONOUT: { responseBody } });

it.each<[string, (request: TestRequest) => void, string[], string[]]>([
  ['accepts', answer({ recordUpdateStatus: ['Done.'] }), [], ['submitted']],
  ['refuses', answer({ errorMessage: ['No hours.', 'No date.'] }), ['No hours.', 'No date.'], []],
  ['explains', answer({ responseInfo: 'Too late.' }), ['Too late.'], []],
  ['fails', (request) => request.flush('', { status: 503, statusText: 'Busy' }), [], ['failed']],
  ['does not answer', (request) => request.error(new ProgressEvent('error')), [], ['unanswered']],
])('submits all timesheets; the back office %s', async (_name, reply, issues, closedWith) => {
  const handle = { titleId: '', close: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: handle },
    ],
  });
  const dialog = TestBed.inject(Dialog);
  const confirm = vi.spyOn(dialog, 'confirm').mockResolvedValueOnce('CANCEL');
  const open = vi
    .spyOn(dialog, 'open')
    .mockReturnValue({ result: Promise.resolve() } as unknown as DialogHandle);
  const fixture = TestBed.createComponent(BatchSubmission);
  fixture.componentRef.setInput('batch', { batchNumber: '7', rosters: [] });
  await fixture.whenStable();
  const submit = fixture.nativeElement.querySelector('.btn-primary') as HTMLButtonElement;
  const http = TestBed.inject(HttpTestingController);

  submit.click();
  await fixture.whenStable();
  http.expectNone(submitBatch);

  confirm.mockResolvedValueOnce('SUBMIT');
  submit.click();
  await fixture.whenStable();
  // Nobody leaves before it is known what became of the payroll.
  expect(fixture.nativeElement.querySelectorAll('button:enabled')).toHaveLength(0);
  const request = http.expectOne(submitBatch);
  expect(request.request.body.JSONIN).toMatchObject({
    batchNumber: '7',
    breakTypeValueCode: 'SUBMITALL',
    payGroupCode: 'SUBMITALL',
  });
  reply(request);
  await vi.waitFor(() => expect(submit.disabled).toBe(false));
  expect(open.mock.calls).toEqual(
    issues.length
      ? [
          [
            StatusList,
            { size: 'lg', inputs: { title: 'Batch Submit', buttonText: 'Close', issues } },
          ],
        ]
      : [],
  );
  expect(handle.close.mock.calls.flat()).toEqual(closedWith);
});
