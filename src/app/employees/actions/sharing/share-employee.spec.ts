import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { FieldTree } from '@angular/forms/signals';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../../core/back-office/endpoints';
import { AuthService } from '../../../core/session/auth-service';
import { endpointUrl } from '../../../core/settings';
import { DialogHandle } from '../../../core/ui/dialog/dialog';
import { WORDS } from '../../../core/ui/words';
import { PrintingReportService } from '../../../reporting/export/printing-report-service';
import type { PdfCaseReport } from '../../../reporting/export/report';
import type { ShareDetails } from './client-shared-employee-service';
import type { NewEmployment } from './fields';
import type { EmployeeAction } from './share-change';
import { ShareEmployee } from './share-employee';

const pdf = vi.fn((_: PdfCaseReport) => Promise.resolve(new Blob(['%PDF'])));
let http: HttpTestingController;

beforeEach(() => {
  pdf.mockClear();
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title', close: vi.fn() } },
      {
        provide: WORDS,
        useValue: () => ({ txt_look_again: 'Look again', txt_retry: 'Try again' }),
      },
      { provide: PrintingReportService, useValue: { printShareEmployeeCaseCreationPDF: pdf } },
    ],
  });
  http = TestBed.inject(HttpTestingController);
});

const call = (key: EndpointKey) => vi.waitFor(() => http.expectOne(endpointUrl(key)));
const body = (responseBody: object) => ({ JSONOUT: { responseBody } });
const readCases = async () =>
  (await call('clientSOAPSupportGetCasesList')).flush('<string>{"Table":[]}</string>');
/** Each as a company and a status. */
const readEmployments = async (...employments: string[]) => {
  const employeesList = employments.map((employment) => {
    const [clientId, statusCode] = employment.split(' ');
    return { clientId, statusCode };
  });
  (await call('clientEmployeeLstSearch')).flush(body({ employeesList }));
};

const none = { benefitsFlag: false, garnishmentsFlag: false, retirementPlanFlag: false };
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
async function open(details: ShareDetails, action: EmployeeAction = 'Share') {
  const fixture = TestBed.createComponent(ShareEmployee);
  const clientEmployee = { employeeId: 'E1', clientId: '1', firstName: 'Ann', lastName: 'Lee' };
  fixture.componentRef.setInput('clientEmployee', clientEmployee);
  fixture.componentRef.setInput('employeeAction', action);
  TestBed.tick();
  (await call('clientGetEmployeeShareDetail')).flush(body(today));
  await fixture.whenStable();
  const { form } = fixture.componentInstance as unknown as { form: FieldTree<NewEmployment> };
  const enter = async (changes: Partial<NewEmployment>) => {
    form().value.update((value) => ({ ...value, ...changes }));
    TestBed.tick();
  };
  await enter({ toClientId: '2', toEmployeeLastHireDate: { year: 2024, month: 7, day: 1 } });
  const button = (text: string) => {
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    return buttons.find((button) => button.textContent.trim() === text);
  };
  expect(button('Next')!.disabled).toBe(true);
  const read = async (more: ShareDetails = {}) =>
    (await call('clientGetEmployeeShareDetail')).flush(body({ ...today, ...details, ...more }));
  await read();
  await fixture.whenStable();
  const press = async (text: string, meanwhile?: ShareDetails) => {
    button(text)!.click();
    if (text === 'Submit') await read(meanwhile);
    await fixture.whenStable();
  };
  const text = () => (fixture.nativeElement as HTMLElement).textContent;
  return { fixture, enter, button, press, read, text };
}

const pay = { toPayRate: 20, toPayRateUnitOfMeasure: 'Hour' };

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
  for (const [member, value] of Object.entries(missing)) {
    expect(button('Next')!.disabled).toBe(true);
    await enter({ [member]: value });
  }
  expect(button('Next')!.disabled).toBe(false);
  await enter({ toPayRate: -20 });
  expect(button('Next')!.disabled).toBe(true);
});

it('goes no further where an information comes with the details of the second company', async () => {
  const { button, text } = await open({ responseInfo: 'Please ask us first.' } as ShareDetails);
  expect(text()).toContain('Please ask us first.');
  expect(document.querySelector('.alert-warning')).toBe(null);
  expect(button('Next')!.disabled).toBe(true);
});

const refusal = {
  supportCaseReport: [{ supportCaseFlag: true }],
  errorMessage: ['Invalid Request. X'],
};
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
  const answer = async () => {
    if (written) await readEmployments('1 A');
    if (written) (await call('clientUpdEmployeeShareDetail')).flush(body(written));
    if (isCase) await readCases();
  };
  await answer();
  if (isCase) {
    (await call('createClientSpaceSupportCase')).flush({ Errors: ['Closed today.'] });
    await vi.waitFor(() => expect(text()).toContain('Closed today.'));
    expect(text()).not.toContain('after some time');
    await press('Submit');
    await answer();
    const opened = await call('createClientSpaceSupportCase');
    expect(opened.request.body).toMatchObject({
      caseType: '611',
      category: 'WSE Support',
      subject: '1/2 SHARE EE - Ann Lee E1 - EFFECTIVE 07/01/2024',
    });
    opened.flush({ caseNumber: '7', rowGUID: 'guid', responseInfo: 'Opened.' });
    const lostDetails = await call('uploadFileClientSpaceSupportCase');
    TestBed.tick();
    expect(button('Send Details Again')).toBeUndefined();
    lostDetails.flush({ success: false, errors: ['Full.'] });
    await vi.waitFor(() => expect(text()).toContain('Support case 7 has been created, but'));
    await press('Send Details Again');
    const upload = await call('uploadFileClientSpaceSupportCase');
    expect(upload.request.body).toMatchObject({ entityRowGUID: 'guid', contentLength: 4 });
    upload.flush({ success: true });
  }
  await vi.waitFor(() => expect(text()).toContain(isCase ? 'Support case 7' : 'Shared.'));
  await fixture.whenStable();
  expect([button('Submit'), button('Back')]).toEqual([undefined, undefined]);
  expect(pdf).toHaveBeenCalledTimes(isCase ? 2 : 0);
  http.verify();
});

it.each<[string, EmployeeAction, string[], string[], RegExp]>([
  ['is done', 'Share', ['1 A'], ['1 A', '2 A'], /works for 2 now/],
  ['may be somebody else’s', 'Share', ['1 A', '2 A'], ['1 A', '2 A'], /There was no answer/],
  ['is done', 'Transfer', ['1 A', '2 TM'], ['1 TM', '2 A'], /works for 2 now/],
  ['may be half done', 'Transfer', ['1 A'], ['1 A', '2 A'], /There was no answer/],
])('tells that a change without an answer %s: %s', async (_, action, before, after, told) => {
  const { press, button, text } = await open(
    { deductionsCurrentDetails: [{ ...none, ptoFlag: false }] },
    action,
  );
  await press('Next');
  await press('Next');
  // A double click.
  button('Submit')!.click();
  await press('Submit');
  await readEmployments(...before);
  const status = { status: 504, statusText: 'Gateway Timeout' };
  (await call('clientUpdEmployeeShareDetail')).flush(null, status);
  await readEmployments(...after);
  await vi.waitFor(() => expect(text()).toMatch(told));
  TestBed.tick();
  expect(button('Submit')).toBeUndefined();
});

it('shows a raise that was given meanwhile before it is sent, where the pay stays the same', async () => {
  const { press, text, fixture, button, read } = await open({ availableBenefitGroups: groups });
  const screen = fixture.componentInstance as unknown as {
    answerPayroll(answer: string): void;
    form: FieldTree<NewEmployment>;
  };
  screen.answerPayroll('Yes');
  await press('Next');
  await press('Next');
  const employmentCurrentDetails = [{ ...today.employmentCurrentDetails![0], payRate: '22.00' }];
  // It came already as the user asked again for what had failed to load.
  button('Submit')!.click();
  (await call('clientGetEmployeeShareDetail')).flush(null, { status: 500, statusText: 'Failed' });
  await vi.waitFor(() => expect(button('Try again')).toBeDefined());
  button('Try again')!.click();
  await read({ employmentCurrentDetails });
  await fixture.whenStable();
  await press('Submit', { employmentCurrentDetails });
  await vi.waitFor(() => expect(text()).toContain('Pay Rate: 22.00 Hour'));
  expect(screen.form.toPayRate().value()).toBe(22);
  http.verify();
  await press('Next');
  await press('Submit', { employmentCurrentDetails });
  await readEmployments('1 A');
  const { JSONIN } = (await call('clientUpdEmployeeShareDetail')).request.body;
  expect(JSONIN.employmentSecondCompanyDetails[0]).toMatchObject({ toPayRate: '22.00' });
});

it('asks for the hours of a pay period anew where the pay group is another one', async () => {
  const work = { ...today.employmentCurrentDetails![0], payGroup: 'WK', standardHours: '40.00' };
  const { fixture } = await open({
    employmentCurrentDetails: [work],
    availableCompanyPayGroups: [{ payGroup: 'WK' }, { payGroup: 'BW' }],
  });
  const screen = fixture.componentInstance as unknown as {
    answerPayroll(answer: string): void;
    follow(member: string, code: string): void;
    form: FieldTree<NewEmployment>;
  };
  screen.answerPayroll('Yes');
  const hours = screen.form.toStandardHours().value;
  screen.follow('toPayGroup', 'BW');
  expect(hours()).toBe(null);
  hours.set(20);
  screen.follow('toPayGroup', 'WK');
  expect(hours()).toBe(20);
});

it('adds the details to a case that only a later look has found', async () => {
  const { press, text } = await open({ deductionsCurrentDetails: [{ ...none, ptoFlag: true }] });
  await press('Next');
  await press('Next');
  await press('Submit');
  await readCases();
  const created = await call('createClientSpaceSupportCase');
  created.flush(null, { status: 504, statusText: 'Gateway Timeout' });
  await readCases();
  await vi.waitFor(() => expect(text()).toContain('Look again'));
  await press('Look again');
  const { subject: Subject, priority: CasePriority } = created.request.body;
  const Table = [{ Subject, CasePriority, CaseNumber: 7, CaseGUID: 'guid' }];
  const cases = await call('clientSOAPSupportGetCasesList');
  cases.flush(`<string>${JSON.stringify({ Table })}</string>`);
  const upload = await call('uploadFileClientSpaceSupportCase');
  expect(upload.request.body).toMatchObject({ entityRowGUID: 'guid' });
  upload.flush({ success: true });
  await vi.waitFor(() => expect(text()).toContain('Support case 7 has been created and'));
});

it('tells our staff what was chosen, and nothing that nobody was asked', async () => {
  const { enter, press } = await open({
    deductionsCurrentDetails: [{ ...none, garnishmentsFlag: true }],
    deductionsSecondCompanyDetails: [{ toGarnishmentsFlag: false }],
    employmentCurrentDetails: [{ jobCode: 'COOK', jobDescription: 'Cook' }],
    availableCompanyJobCodes: [...jobs, { jobCode: 'COOK2', jobCodeDescription: 'Cook' }],
  });
  await press('Next');
  await enter({ toJobCode: 'COOK2' });
  await press('Next');
  await press('Submit');
  await readCases();
  (await call('createClientSpaceSupportCase')).flush({ caseNumber: '7', rowGUID: 'guid' });
  (await call('uploadFileClientSpaceSupportCase')).flush({ success: true });
  const [{ rows, isForAllPages }] = pdf.mock.calls[0];
  expect(isForAllPages).toBe(true);
  expect(rows).toContainEqual({
    fieldName: 'Garnishments',
    currentCompanyVal: 'Yes',
    secondCompanyVal: '',
  });
  expect(rows).toContainEqual({
    fieldName: 'Job Title',
    currentCompanyVal: 'Cook (COOK)',
    secondCompanyVal: 'Cook (COOK2)',
    valueChange: 'YES',
  });
});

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
  await readCases();
  const opened = await call('createClientSpaceSupportCase');
  fixture.destroy();
  if (isLeft) TestBed.inject(AuthService).cachesDropped.next();
  opened.flush({ caseNumber: '7', rowGUID: 'guid' });
  if (isLeft) await new Promise((resolve) => setTimeout(resolve));
  else (await call('uploadFileClientSpaceSupportCase')).flush({ success: true });
  expect(pdf).toHaveBeenCalledTimes(isLeft ? 0 : 1);
  http.verify();
});
