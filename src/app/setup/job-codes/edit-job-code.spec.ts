/*
 * Drives the job code dialog through its DOM and answers its HTTP calls by hand, to check what is
 * written directly and what goes into a support case. `open` creates the component, answers the
 * first reading and returns helpers that fill in and send the form. Calls have to be answered in
 * the order in which the component makes them, since later ones wait for earlier answers.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { EditJobCode } from './edit-job-code';
import { jobCodeList } from './jobs-service';

const jobClass = (name: string, group: string) => ({
  jobClass: name,
  jobClassDescription: `${name} staff`,
  jobClassEeoJobGroup: group,
  jobClassEeoJobClass: `Class ${group}`,
  jobClassFlsaExempt: false,
});
/**
 * One flag is set and the others are absent, so that a flag taken back (false) can be told from
 * one never set (null).
 */
const clerk = {
  jobCode: 'A1',
  jobTitle: 'Clerk',
  ...jobClass('OFFICE', '5'),
  supervisory: true,
  // No longer on offer
  payGradeCode: 'G0',
  probationDays: '12.5',
  recordChecksum: 'old',
};
const stored = {
  companyJobs: [clerk],
  availableJobClasses: [jobClass('OFFICE', '5'), jobClass('SALES', '4')],
  availablePayGrades: [
    { payGradeCode: 'G1', payGradeDescription: 'Entry' },
    { payGradeCode: 'G2', payGradeDescription: 'Senior' },
  ],
};

/**
 * Its `close` does nothing, so the component outlives a save and can be sent a second time.
 */
const handle = { titleId: 'title', close: vi.fn() };
let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: handle },
    ],
  });
  http = TestBed.inject(HttpTestingController);
});

/**
 * `expectOne` throws while the request isn't there yet, and `waitFor` tries again until it is. A
 * request found is no longer open, so the next call with the same key gets the next request.
 */
const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));

/** The case that is opened once the list of them has been read. */
async function openedCase() {
  (await call('clientSOAPSupportGetCasesList')).flush('<string>{"Table":[]}</string>');
  // The creation stays unanswered: the tests need no more than its body.
  return (await call('createClientSpaceSupportCase')).request.body;
}

async function open(code?: string) {
  // The list is made outside any component, so the test lends it an injection context.
  const jobs = TestBed.runInInjectionContext(jobCodeList);
  // Answers one reading of the job codes. `fixture` is declared further down, which works because
  // the first call comes after it.
  const answer = async (body: object) => {
    (await call('clientSetupGetJobCode')).flush({ JSONOUT: { responseBody: body } });
    await fixture.whenStable();
  };
  const fixture = TestBed.createComponent(EditJobCode);
  // `jobs` is a required input and has to be set before the first change detection.
  fixture.componentRef.setInput('jobs', jobs);
  fixture.componentRef.setInput('code', code);
  fixture.detectChanges();
  await answer(stored);
  const element = fixture.nativeElement as HTMLElement;
  // Takes the first label that contains the text, so the text must not be part of an earlier label
  // as well.
  const field = (label: string) =>
    [...element.querySelectorAll('label')].find((one) => one.textContent.includes(label))!
      .control as HTMLInputElement;
  return {
    answer,
    field,
    send: element.querySelector<HTMLButtonElement>('[type=submit]')!,
    // Setting `value` by script fires no event; the form learns of it by the `input` event.
    type: (label: string, value: string) => {
      field(label).value = value;
      field(label).dispatchEvent(new Event('input'));
      return fixture.whenStable();
    },
    tick: (label: string) => {
      field(label).click();
      return fixture.whenStable();
    },
    choose: async (label: string, option: string) => {
      field(label).click();
      await fixture.whenStable();
      // Searched in the whole document, so it doesn't matter whether the list opens inside the
      // component.
      const options = [...document.querySelectorAll<HTMLElement>('[role=option]')];
      options.find((one) => one.textContent.includes(option))!.click();
      await fixture.whenStable();
    },
  };
}

it('tells the staff every field of a changed job, a new pay grade by its name', async () => {
  const { choose, field, tick, send } = await open('A1');
  expect(send.disabled).toBe(true);
  // G0 isn't among the grades on offer, but the job's own grade has to stay visible.
  expect(field('Pay Grade').value).toBe('G0');
  await choose('Job Class', 'SALES');
  await choose('Pay Grade', 'Senior');
  await tick('Is Supervisory?');
  await tick('Is Tipped Position?');
  expect(send.textContent).toContain('Request Change');
  send.click();
  const body = await openedCase();
  expect(body).toMatchObject({ caseType: 384, category: 'Client Data', priority: 'Medium' });
  // The click takes Supervisory from true to false, while Special Requirements was neither set nor
  // touched and stays null. The empty last entry comes from the line break after the last field.
  expect(body.caseInfo.split('\n')).toEqual([
    'Code = A1',
    'Title = Clerk',
    'Description = SALES staff',
    'Exempt = false',
    'JobClass = SALES 4',
    'EEOJobGroup = 4',
    'EEOJobClass = Class 4',
    'Supervisory = false',
    'PayGrade = Senior',
    'SpecialRequirements = null',
    'ProbationDays = 12.5',
    'PerDiemPercent = ',
    'IsSalesPosition = null',
    'IsTippedPosition = true',
    'IsDOT = null',
    'JobObsolete = null',
    '',
  ]);
});

it('asks for no code without a class, or with signs that codes never have', async () => {
  const { choose, type, send } = await open();
  // The blank breaks the pattern. The first click fails for want of a class too, the second for
  // the blank alone; only "B/2" gets through.
  await type('Job Code Name', 'B 2');
  await type('Job Title', 'Baker');
  send.click();
  await choose('Job Class', 'OFFICE');
  send.click();
  await type('Job Code Name', 'B/2');
  send.click();
  const { caseInfo } = await openedCase();
  expect(caseInfo).toContain('Code = B/2\nTitle = Baker\n');
});

it('retires a code that somebody else has changed at the second try', async () => {
  vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Yes');
  const { tick, send, answer } = await open('A1');
  await tick('Obsolete');
  send.click();
  // Each attempt reads the list before it writes, and the refusal is followed by another reading.
  await answer(stored);
  const refusal = { errorMessage: ['Changed by someone else.'] };
  (await call('clientSetupSetJobCode')).flush({ JSONOUT: { responseBody: refusal } });
  // The empty title would break a rule, yet the code can be retired, as nothing but the mark has
  // changed. The second write has to carry this new checksum.
  await answer({ ...stored, companyJobs: [{ ...clerk, jobTitle: '', recordChecksum: 'new' }] });
  await vi.waitFor(() => expect(send.disabled).toBe(false));
  send.click();
  await answer(stored);
  const { request } = await call('clientSetupSetJobCode');
  expect(request.body.JSONIN).toMatchObject({
    jobCode: 'A1',
    jobObsolete: true,
    recordChecksum: 'new',
  });
});

it('asks for the other changes of a retired code also after an information', async () => {
  vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Yes');
  const { answer, type, tick, send } = await open('A1');
  await type('Job Title', 'Former Clerk');
  await tick('Obsolete');
  send.click();
  await answer(stored);
  // An information is no refusal, so the case for the new title has to follow.
  const saved = { responseInfo: 'Two employees still have this job.' };
  (await call('clientSetupSetJobCode')).flush({ JSONOUT: { responseBody: saved } });
  const { caseInfo } = await openedCase();
  expect(caseInfo).toContain('Title = Former Clerk\n');
});
