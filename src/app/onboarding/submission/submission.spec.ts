import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import sample from '../../../../back-office/onboarding/sample-sections.json';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import { begin } from '../steps/wizard-stand-in';
import { Submission } from './submission';

it('ends a submission with its company', async () => {
  await begin(sample);
  const reply = new Subject<object>();
  const send = vi.fn(() => reply);
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  const isSubmitted = submission.submit();
  expect(send).toHaveBeenCalledTimes(2);
  TestBed.inject(AuthService).cachesDropped.next();
  reply.next({ orientation: [{ reportData: ['New client'] }] });
  expect(await isSubmitted).toBe(false);
  expect(send).toHaveBeenCalledTimes(2);
});
