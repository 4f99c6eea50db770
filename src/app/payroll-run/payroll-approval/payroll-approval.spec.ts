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
import { PayrollApprovalService } from '../payroll-approval-service';
import { PayrollApproval } from './payroll-approval';

const answer = (responseBody: object) => (request: TestRequest) =>
  request.flush({ JSONOUT: { responseBody } });
const lose = (request: TestRequest) => request.error(new ProgressEvent('error'));
const waiting = (...batchNumbers: string[]) =>
  answer({ pendingApprovalBatches: batchNumbers.map((batchNumber) => ({ batchNumber })) });

it.each([
  ['the payroll waits no more', waiting('8'), /no longer waiting/, true],
  ['the payroll still waits', waiting('7', '8'), /did not arrive/, false],
  ['the payrolls are refused', answer({ errorMessage: ['Closed.'] }), /do not know whether/, false],
  ['an information comes', answer({ responseInfo: 'Try later.' }), /do not know whether/, false],
  ['the reply is empty', answer({}), /do not know whether/, false],
  ['there is no answer either', lose, /do not know whether/, false],
  ['the company has changed', undefined, undefined, false],
])('tells what became of a decision without an answer when %s', async (_, list, told, isDone) => {
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  TestBed.inject(AuthService).setSelectedPayrollApprovalBatchNum('7');
  const confirm = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Close');
  const leave = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const http = TestBed.inject(HttpTestingController);
  const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));
  const fixture = TestBed.createComponent(PayrollApproval);
  TestBed.tick();
  const pendingApprovalBatch = [{ batchNumber: '7', payDate: '01/02/2026' }];
  answer({ pendingApprovalBatch })(await call('clientGetPayrollApprovalBatch'));
  await fixture.whenStable();
  TestBed.inject(PayrollApprovalService).selectedApprovalOptionValue.set(true);
  const page = fixture.nativeElement as HTMLElement;
  page.querySelector<HTMLButtonElement>('button.btn-primary')!.click();

  const decision = await call('clientUpdPayrollApprovalBatch');
  if (list) {
    lose(decision);
    list(await call('clientPayrollApprovalBatches'));
  } else {
    TestBed.inject(AuthService).cachesDropped.next();
    answer({ recordUpdateStatus: ['Approved.'] })(decision);
  }
  await fixture.whenStable();
  if (isDone) await vi.waitFor(() => expect(confirm.mock.calls[0][0].message).toMatch(told!));
  else if (told) await vi.waitFor(() => expect(page.textContent).toMatch(told));
  expect(leave).toHaveBeenCalledTimes(isDone ? 1 : 0);
  http.verify();
});
