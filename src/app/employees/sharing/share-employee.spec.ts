/*
 * Drives the dialog for sharing an employee from the choice of a second company to the last
 * message, with HTTP and the PDF service faked. The tables cover which fields block Next, when a
 * change is written directly or becomes a support case, what is told when an answer is lost, and
 * what happens after the dialog has closed. A test must flush the requests in the order in which
 * the dialog sends them, since a later one goes out only after the earlier reply. Closing with
 * http.verify() proves that nothing more was sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { FieldTree } from '@angular/forms/signals';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { ShareDetails } from './client-shared-employee-service';
import type { NewEmployment } from './fields';
import { ShareEmployee } from './share-employee';

/**
 * The blob holds four bytes, which is the contentLength that the upload is expected to state.
 */
const pdf = vi.fn(() => Promise.resolve(new Blob(['%PDF'])));
let http: HttpTestingController;

beforeEach(() => {
  // The mock is shared by the whole file, so its calls must be cleared for the counts at the end
  // of a test to hold.
  pdf.mockClear();
  // A failed upload is logged with console.error, which would otherwise fill the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
      { provide: PrintingReportService, useValue: { printShareEmployeeCaseCreationPDF: pdf } },
    ],
  });
  http = TestBed.inject(HttpTestingController);
});

/**
 * Requests go out after promises have settled, so the lookup is repeated until one appears. A
 * request that was found is no longer open, so a second call with the same key waits for the next
 * one.
 */
const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));
const body = (responseBody: object) => ({ JSONOUT: { responseBody } });

const none = { benefitsFlag: false, garnishmentsFlag: false, retirementPlanFlag: false };
/**
 * The flags are known and false and the group is FT, so nothing here calls for a support case. A
 * test overrides just what should make the difference.
 */
const today: ShareDetails = {
  availableClientJoins: [{ clientJoinClientId: '2', clientJoinClientName: 'Cafés' }],
  employmentCurrentDetails: [{ jobCode: 'COOK', payRate: '20.50', payRateUnitOfMeasure: 'Hour' }],
  deductionsCurrentDetails: [{ ...none, ptoFlag: false, benefitGroup: 'FT' }],
};
const groups = [
  { benefitGroup: 'FT', benefitGroupDescription: 'Full' },
  { benefitGroup: 'PT', benefitGroupDescription: 'Part' },
];
const jobs = [{ jobCode: 'COOK', jobCodeDescription: 'Cook' }];

/** Chooses the second company, which offers and asks for something. */
async function open(details: ShareDetails) {
  // The inputs must be set before the tick, which starts the first request for the details.
  const fixture = TestBed.createComponent(ShareEmployee);
  const clientEmployee = { employeeId: 'E1', clientId: '1', firstName: 'Ann', lastName: 'Lee' };
  fixture.componentRef.setInput('clientEmployee', clientEmployee);
  fixture.componentRef.setInput('employeeAction', 'Share');
  TestBed.tick();
  (await call('clientGetEmployeeShareDetail')).flush(body(today));
  await fixture.whenStable();
  const { form } = fixture.componentInstance as unknown as { form: FieldTree<NewEmployment> };
  // Writes to the form's model directly, and the tick lets the validation and the requests that
  // depend on it follow.
  const enter = async (changes: Partial<NewEmployment>) => {
    form().value.update((value) => ({ ...value, ...changes }));
    TestBed.tick();
  };
  await enter({ toClientId: '2', toEmployeeLastHireDate: { year: 2024, month: 7, day: 1 } });
  // Compares the whole trimmed text and gives undefined for a button that is not drawn, which the
  // tests use to check that it has gone.
  const button = (text: string) => {
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    return buttons.find((button) => button.textContent.trim() === text);
  };
  // Next has to wait for the details of the second company, because they decide which fields are
  // required.
  expect(button('Next')!.disabled).toBe(true);
  // The second reply is today's details with the test's own members on top, so a list given by a
  // test replaces the whole list of that name.
  (await call('clientGetEmployeeShareDetail')).flush(body({ ...today, ...details }));
  await fixture.whenStable();
  const press = async (text: string) => {
    button(text)!.click();
    await fixture.whenStable();
  };
  const text = () => (fixture.nativeElement as HTMLElement).textContent;
  return { fixture, enter, button, press, text };
}

const pay = { toPayRate: 20, toPayRateUnitOfMeasure: 'Hour' };

// The columns are the name, the fields that the second company requires, the lists it offers, and
// the values that are then missing. A job code that is required but not offered must not block the
// user, so that row has nothing missing.
it.each<[string, object, ShareDetails, Partial<NewEmployment>]>([
  ['nothing', {}, {}, {}],
  [
    'a code',
    { toJobCodeRequired: true },
    { availableCompanyJobCodes: jobs },
    { toJobCode: 'COOK' },
  ],
  ['no code that there is none of', { toJobCodeRequired: true }, {}, {}],
  ['a benefit group', {}, { availableBenefitGroups: groups }, { toBenefitGroup: 'PT' }],
  ['pay', { toPayGroupRequired: true }, {}, { ...pay, toStandardHours: 40 }],
])('asks for %s', async (_, asked, offered, missing) => {
  const { enter, button, press } = await open({
    employmentSecondCompanyDetails: [asked as Record<string, boolean>],
    ...offered,
  });
  await press('Next');
  // Values are entered one at a time and Next must stay disabled before each, so the pay row
  // proves that rate, unit and hours are all needed.
  for (const [member, value] of Object.entries(missing)) {
    expect(button('Next')!.disabled).toBe(true);
    await enter({ [member]: value });
  }
  expect(button('Next')!.disabled).toBe(false);
  // A negative rate blocks Next even in the rows where no pay was asked for.
  await enter({ toPayRate: -20 });
  expect(button('Next')!.disabled).toBe(true);
});

/**
 * The flag turns the refused write into a support case.
 */
const refusal = {
  supportCaseReport: [{ supportCaseFlag: true }],
  errorMessage: ['Invalid Request. X'],
};
// The fourth column is the reply to the direct write; undefined means that no write may be sent at
// all. A benefitsFlag of null is not taken as a no: it leads to a case, just as true does.
it.each<[string, object, string, object | undefined, boolean]>([
  ['is made at once', {}, 'FT', { recordUpdateStatus: ['Shared.'] }, false],
  ['needs our staff for benefits', { benefitsFlag: true }, 'FT', undefined, true],
  ['needs our staff when nobody knows of benefits', { benefitsFlag: null }, 'FT', undefined, true],
  ['needs our staff for another benefit group', {}, 'PT', undefined, true],
  ['needs our staff when the back office says so', {}, 'FT', refusal, true],
])('a change %s', async (_, flags, toBenefitGroup, written, isCase) => {
  const { enter, press, text, button, fixture } = await open({
    availableBenefitGroups: groups,
    deductionsCurrentDetails: [{ ...today.deductionsCurrentDetails![0], ...flags }],
  });
  await press('Next');
  await enter({ toBenefitGroup });
  await press('Next');
  await press('Submit');
  if (written) (await call('clientUpdEmployeeShareDetail')).flush(body(written));
  if (isCase) {
    // The first case is refused, so submitting again repeats the whole path. Where the back office
    // had refused the write, that write is sent a second time too.
    (await call('createClientSpaceSupportCase')).flush({ Errors: ['Closed today.'] });
    await vi.waitFor(() => expect(text()).toContain('Closed today.'));
    expect(text()).not.toContain('after some time');
    await press('Submit');
    if (written) (await call('clientUpdEmployeeShareDetail')).flush(body(written));
    const opened = await call('createClientSpaceSupportCase');
    expect(opened.request.body).toMatchObject({
      ...{ caseType: '611', category: 'WSE Support' },
      subject: '1/2 SHARE EE - Ann Lee E1 - EFFECTIVE 07/01/2024',
    });
    opened.flush({ caseNumber: '7', rowGUID: 'guid', responseInfo: 'Opened.' });
    const lostDetails = await call('uploadFileClientSpaceSupportCase');
    // While the upload is still running, nothing may be offered to be sent again.
    TestBed.tick();
    expect(button('Send Details Again')).toBeUndefined();
    lostDetails.flush({ success: false, errors: ['Full.'] });
    await vi.waitFor(() => expect(text()).toContain('Support case 7 has been created, but'));
    // Repeats the upload alone: the guid comes from the case already opened, and a second case
    // would be left over for http.verify() to find.
    await press('Send Details Again');
    const upload = await call('uploadFileClientSpaceSupportCase');
    expect(upload.request.body).toMatchObject({ entityRowGUID: 'guid', contentLength: 4 });
    upload.flush({ success: true });
  }
  await vi.waitFor(() => expect(text()).toContain(isCase ? 'Support case 7' : 'Shared.'));
  await fixture.whenStable();
  expect([button('Submit'), button('Back')]).toEqual([undefined, undefined]);
  // The PDF is made anew for each upload, here one that failed and one that succeeded; a direct
  // change needs none.
  expect(pdf).toHaveBeenCalledTimes(isCase ? 2 : 0);
  http.verify();
});

const search = 'clientEmployeeLstSearch';
// The columns are the name, the request that gets no answer, the reply to the lookup that follows,
// the text and whether Submit stays. One row without a status counts as working there, an empty
// list as not, and a reply without a list as unknown. A lost case has no lookup, and Submit goes
// away because a second try could open a second case.
it.each<[string, EndpointKey, object | undefined, RegExp, boolean]>([
  ['is done', 'clientUpdEmployeeShareDetail', { employeesList: [{}] }, /works for 2 now/, false],
  ['is not done', 'clientUpdEmployeeShareDetail', { employeesList: [] }, /Nothing was/, true],
  ['may be done', 'clientUpdEmployeeShareDetail', {}, /There was no answer/, true],
  ['may be a case', 'createClientSpaceSupportCase', undefined, /Support page/, false],
])('tells that a change without an answer %s', async (_, key, found, told, isOffered) => {
  const { press, button, text } = await open({
    deductionsCurrentDetails: [{ ...none, ptoFlag: !found }],
  });
  await press('Next');
  await press('Next');
  // A double click.
  button('Submit')!.click();
  // The second click must send nothing, or the next lookup would find two equal requests and fail.
  await press('Submit');
  (await call(key)).flush(null, { status: 504, statusText: 'Gateway Timeout' });
  if (found) (await call(search)).flush(body(found));
  await vi.waitFor(() => expect(text()).toMatch(told));
  TestBed.tick();
  expect(!!button('Submit')).toBe(isOffered);
});

// In both rows the dialog is destroyed while the case is being opened. Closing alone must not stop
// the upload, but a change of company must.
it.each([
  ['goes on for its own employee once the dialog has closed', false],
  ['sends nothing under the company that was chosen meanwhile', true],
])('%s', async (_, isLeft) => {
  const { press, fixture } = await open({
    deductionsCurrentDetails: [{ ...none, ptoFlag: true }],
  });
  await press('Next');
  await press('Next');
  await press('Submit');
  const opened = await call('createClientSpaceSupportCase');
  fixture.destroy();
  if (isLeft) TestBed.inject(AuthService).cachesDropped.next();
  opened.flush({ caseNumber: '7', rowGUID: 'guid' });
  // One turn of the timer lets waiting promises run, so a wrongly sent upload would be there for
  // the checks below.
  if (isLeft) await new Promise((resolve) => setTimeout(resolve));
  else (await call('uploadFileClientSpaceSupportCase')).flush({ success: true });
  expect(pdf).toHaveBeenCalledTimes(isLeft ? 0 : 1);
  http.verify();
});
