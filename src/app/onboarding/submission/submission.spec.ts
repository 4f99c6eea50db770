/*
 * Runs whole submissions against a back office whose three ways of sending share one mock, so that
 * a test can count the calls and find them by key. Each test first lets begin() fill the form from
 * its own replies and only then swaps in the mock, which therefore sees nothing but the calls of
 * the submission. The cases cover a dropped company, contacts, odd reports, and support cases
 * whose creation got no answer.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError, type Observable } from 'rxjs';
import sample from '../../../../back-office/onboarding/sample-sections.json';
import { BackOffice } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { clientDetails } from '../sections/client-details';
import { begin, enter } from '../steps/test-wizard';
import { Submission } from './submission';

it('ends a submission with its company', async () => {
  await begin(sample);
  // A subject keeps the first call open, so that the company can be dropped between the call and
  // its reply.
  const reply = new Subject<object>();
  const send = vi.fn(() => reply);
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  const isSubmitted = submission.submit();
  expect(send).toHaveBeenCalledTimes(1);
  TestBed.inject(AuthService).cachesDropped.next();
  reply.next({ orientation: [{ reportData: ['New client'] }] });
  expect(await isSubmitted).toBe(false);
  // Still one call: the late reply must not lead to a case for a company that has been left.
  expect(send).toHaveBeenCalledTimes(1);
});

it('tells our staff the contacts as they are stored by then', async () => {
  const onboarding = await begin(sample);
  // Stands only in this form; the replies below still hold the stored name, which is the one that
  // has to be sent.
  enter(onboarding, clientDetails.firstName, 'Old');
  vi.spyOn(TestBed.inject(PrintingReportService), 'printGSWCaseCreationPDF').mockResolvedValue(
    new Blob(),
  );
  const replies: Partial<Record<EndpointKey, object>> = {
    ...sample,
    createClientSpaceSupportCase: { caseNumber: '7001', rowGUID: 'G1' },
  };
  // The unused second parameter gives the recorded calls a type with fields, which the search
  // below reads.
  const send = vi.fn((key: EndpointKey, _fields?: object) =>
    of({ success: true, ...replies[key] }),
  );
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  expect(await submission.submit()).toBe(true);
  const [, sent] = send.mock.calls.find(([key]) => key === 'updClientSpaceClientContacts')!;
  const names = (sent as { contacts: { firstName: string }[] }).contacts.map(
    ({ firstName }) => firstName,
  );
  expect(names).toContain(
    sample.gswStep1NsClImpGetClientDetails.clientDetailsSection[0].clientPriFirstName,
  );
  expect(submission.lacksContacts()).toBe(false);
});

it('goes on to the case when the back office adds an information', async () => {
  await begin(sample);
  // Each reply of this test carries a responseInfo beside its success, and none of them may be
  // taken for a refusal.
  const opened = { caseNumber: '7001', rowGUID: 'G1', responseInfo: 'Welcome.' };
  const printing = TestBed.inject(PrintingReportService);
  vi.spyOn(printing, 'printGSWCaseCreationPDF').mockResolvedValue(new Blob());
  const send = vi.fn((key: EndpointKey) =>
    of({
      success: true,
      ...(key === 'createClientSpaceSupportCase' ? opened : { responseInfo: '!' }),
    }),
  );
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  expect(await submission.submit()).toBe(true);
  expect(submission.caseNumber()).toBe('7001');
});

// In the second row 'R&D' becomes 'R and D' and null an empty line, each with its line break. The
// empty text of the first row counts as no lines at all, so the case gets an empty text.
it.each([
  ['an empty text in place of its lines', '', '', ''],
  ['null in place of one', ['R&D', null, 'End'], [null], 'R and D\n\nEnd\n'],
])('opens the case when the report has %s', async (_, reportData, reportDataFormat, caseInfo) => {
  await begin(sample);
  const printing = TestBed.inject(PrintingReportService);
  const print = vi.spyOn(printing, 'printGSWCaseCreationPDF').mockResolvedValue(new Blob());
  const replies: Partial<Record<EndpointKey, object>> = {
    ...sample,
    onboardingFinalizeAndSubmitService: { orientation: [{ reportData }], reportDataFormat },
    createClientSpaceSupportCase: { caseNumber: '7001', rowGUID: 'G1' },
  };
  const send = vi.fn((key: EndpointKey, _fields?: object) =>
    of({ success: true, ...replies[key] }),
  );
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  expect(await TestBed.inject(Submission).submit()).toBe(true);
  expect(send).toHaveBeenCalledWith(
    'createClientSpaceSupportCase',
    expect.objectContaining({ caseInfo }),
  );
  // Both formats come down to no rows: the empty text is replaced by a list, and null is filtered
  // out.
  expect(print).toHaveBeenCalledWith(expect.objectContaining({ rows: [] }));
});

const listed = { CaseNumber: 7001, CaseGUID: 'G1', Subject: 'New Client', CasePriority: 'Medium' };
const noCase = 'Error while creating a case.';
// The first two rows get a list without a new case, so the creation counts as failed. The last two
// get no list, so nobody can tell whether there is a case, and the message has to say so.
it.each([
  ['is missing from the cases', of({ Table: [] }), noCase],
  ['follows an older one', of({ Table: [{ ...listed, CaseNumber: 7000 }] }), noCase],
  ['is sought in vain: no list', of({}), 'whether your support case was created'],
  ['is sought in vain: no answer', throwError(() => 'lost'), 'do not know'],
])('opens the onboarding again when a case without an answer %s', async (_, cases, reason) => {
  vi.spyOn(console, 'error').mockReturnValue();
  await begin(sample);
  // The list is the same at each look; a case 7000 that was there before must not pass for the new
  // one.
  const send = vi.fn((key: EndpointKey, _fields: object) => {
    if (key === 'createClientSpaceSupportCase') return throwError(() => 'lost');
    return key === 'clientSOAPSupportGetCasesList' ? cases : of({ orientation: [] });
  });
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  expect(await submission.submit()).toBe(false);
  expect(submission.failure()?.text).toContain(reason);
  // The last call gives the client access again, whatever became of the case.
  expect(send.mock.lastCall?.[1]).toMatchObject({ orientation: { status: 'INPROCESS' } });
});

it('goes on with a case that only a later look finds', async () => {
  await begin(sample);
  const printing = TestBed.inject(PrintingReportService);
  vi.spyOn(printing, 'printGSWCaseCreationPDF').mockResolvedValue(new Blob());
  // The first submission uses up both empty lists; the third one answers the later look.
  const lists = [[], [], [listed]];
  const send = vi.fn((key: EndpointKey, _fields: object): Observable<object> => {
    if (key === 'createClientSpaceSupportCase')
      return throwError(() => new HttpErrorResponse({ status: 504 }));
    const isList = key === 'clientSOAPSupportGetCasesList';
    const read = (sample as Partial<Record<EndpointKey, object>>)[key];
    return of(isList ? { Table: lists.shift() } : { success: true, ...read });
  });
  Object.assign(TestBed.inject(BackOffice), { envelope: send, plain: send, form: send });
  const submission = TestBed.inject(Submission);
  expect(await submission.submit()).toBe(false);
  // From here on the record starts with the look itself, which the destructuring below skips.
  send.mockClear();
  expect(await submission.submit(submission.failure()?.lookAgain)).toBe(true);
  expect(submission.caseNumber()).toBe('7001');
  const [, [key, status], ...others] = send.mock.calls;
  // The failed attempt has set the status back to INPROCESS, so the look that finds the case must
  // complete it again before the remaining steps.
  expect([key, status]).toEqual([
    'onboardingFinalizeAndSubmitService',
    expect.objectContaining({ orientation: { status: 'COMPLETE' } }),
  ]);
  expect(others.map(([key]) => key)).toContain('gswJavaDataTransferFromClientSpace');
});
