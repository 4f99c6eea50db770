import { HttpErrorResponse } from '@angular/common/http';
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { map, NEVER, of, throwError, timer, type Observable } from 'rxjs';
import sample from '../../../back-office/onboarding/sample-sections.json';
import { BackOffice } from '../core/back-office/back-office';
import { ONBOARDING_MENU_TEMPLATE } from '../core/access/onboarding';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../core/messages/display-alert-message-service';
import { AuthService } from '../core/session/auth-service';
import { controlsOf } from './definition';
import { Prefill } from './prefill';
import { benefits } from './sections/benefits';
import { businessStructure } from './sections/business-structure';
import { authorizedContacts } from './sections/authorized-contacts';
import { clientDetails } from './sections/client-details';
import { employeeInformation } from './sections/employee-information';
import { payrollCycle } from './sections/payroll-cycle';
import { payrollStructure } from './sections/payroll-structure';
import type { Control } from './sections/section';
import { sicNaics } from './sections/sic-naics';
import { worksiteLocations } from './sections/worksite-locations';
import { pages, steps } from './steps/steps';
import { begin, enter } from './steps/test-wizard';

it.each([
  ['everything', sample],
  ['nothing', {}],
])('leaves nothing for the next company when one has stored %s', async (_, stored) => {
  const onboarding = await begin(stored);
  const controls = pages.flatMap(({ page }) => page.rows).flatMap(controlsOf);
  const values = () => controls.map(({ control }) => onboarding.field(control)().value());
  const blank = controls.map(({ control: { section, name } }) => section.blank[name]);
  const [{ page }] = pages;
  const [{ control }] = page.rows.flatMap(controlsOf);
  onboarding.field(control)().value.set('typed');
  onboarding.field(control)().markAsDirty();
  const send = vi.fn((_key: string, _sent?: object): Observable<object> => NEVER);
  Object.assign(TestBed.inject(BackOffice), { envelope: send });
  onboarding.save(page);

  TestBed.inject(AuthService).cachesDropped.next();
  const nothing = { responseInfo: 'Nothing has been entered yet.' };
  send.mockImplementation((key) =>
    of(
      key === 'onboardingOrientationService' ? { orientation: [{ status: 'INPROCESS' }] } : nothing,
    ),
  );
  onboarding.begin();
  await TestBed.inject(ApplicationRef).whenStable();
  expect(values()).toEqual(blank);
  expect(onboarding.isUnsaved()).toBe(false);

  send.mockReset().mockReturnValue(of(nothing));
  expect(await onboarding.save(page)).toBe(true);
  expect(JSON.stringify(send.mock.calls)).not.toContain('typed');
});

it('claims no progress for a step that could not be read', async () => {
  const key = 'gswStep3NsClImpGetEmployeeInformation';
  const onboarding = await begin({ ...sample, [key]: { errorMessage: ['Not today.'] } });
  expect(steps.map((step) => onboarding.percent(step))).toEqual([100, 100, undefined, 100, 100]);
});

it('shows what is stored beside an information, and keeps it when it can not be read again', async () => {
  const { section } = sicNaics.sicCode;
  const stored = { ...section.write({ sicCode: '0181' }), responseInfo: 'Codes change on Monday.' };
  const onboarding = await begin({ [section.get]: stored });
  const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
  const shown = () => [
    onboarding.isRead(page),
    onboarding.field(sicNaics.sicCode)().value(),
    onboarding.statesOf(page).flatMap((state) => state.readingMessage()?.text ?? [])[0],
  ];
  expect(shown()).toEqual([true, '0181', 'Codes change on Monday.']);
  Object.assign(TestBed.inject(BackOffice), { envelope: () => of({ errorMessage: ['Not now.'] }) });
  onboarding.renew(page);
  await TestBed.inject(ApplicationRef).whenStable();
  expect(shown()).toEqual([true, '0181', 'Not now.']);
});

it('sends only the sections that a page has changed', async () => {
  const onboarding = await begin(sample);
  const send = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
  for (const { page } of pages) expect(await onboarding.save(page)).toBe(true);
  expect(send).not.toHaveBeenCalled();
  onboarding.field(sicNaics.sicCode)().value.set('0182');
  await onboarding.save(pages.find(({ url }) => url.includes('business-structure'))!.page);
  const saved = send.mock.calls.filter(([, sent]) => sent).map(([key]) => key);
  expect(saved).toEqual(['gswStep2aNsClImpUpdSicNaics']);
});

it('loses no row that came incomplete when another page is saved, and sends no page unchanged', async () => {
  const { section } = businessStructure.businessType;
  const entity = { busStructureEntityFein: '86-0700100', busStructureEntityName: null };
  const stored = { ...section.write({}), busStructureEntities: [entity] };
  const onboarding = await begin({ [section.get]: stored });
  const send = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
  const { page } = pages.find(({ url }) => url.includes('job-costing'))!;
  expect(await onboarding.save(page)).toBe(true);
  expect(send).not.toHaveBeenCalled();
  onboarding.field(businessStructure.jobCostingGroup)().value.set('Y');
  expect(await onboarding.save(page)).toBe(true);
  expect(send.mock.lastCall).toMatchObject([
    section.set,
    { busStructureEntities: [{ busStructureEntityFein: '86-0700100' }] },
  ]);
});

it('goes on when an information comes with what was saved, and shows it', async () => {
  const onboarding = await begin(sample);
  const reply = { responseInfo: 'We will call you.' };
  const { get } = sicNaics.sicCode.section;
  const envelope = (_: string, sent?: object) =>
    of(sent ? reply : sample[get as keyof typeof sample]);
  Object.assign(TestBed.inject(BackOffice), { envelope });
  onboarding.field(sicNaics.sicCode)().value.set('0182');
  const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
  const alert = TestBed.inject(DisplayAlertMessageService);
  alert.addDisplay(() => true);
  expect(await onboarding.save(page)).toBe(true);
  expect(alert.displayMessage()).toBe('We will call you.');
});

const begins = { orientation: '' };

it.each<[string, string, object, number]>([
  ['fills in what we know of a client that begins', ONBOARDING_MENU_TEMPLATE, begins, 1],
  [
    'fills it in also beside an information',
    ONBOARDING_MENU_TEMPLATE,
    { ...begins, responseInfo: 'Welcome.' },
    1,
  ],
  ['writes nothing for a live client that opens an old address', 'STANDARD', begins, 0],
  [
    'writes over nothing while the status is unknown',
    ONBOARDING_MENU_TEMPLATE,
    { orientation: [{}] },
    0,
  ],
])('%s', async (_, menuTemplate, status, runs) => {
  const onboarding = await begin();
  TestBed.inject(AuthService).cachesDropped.next();
  const envelope = vi.fn(() => of<object>({ errorMessage: ['Not now.'] }));
  Object.assign(TestBed.inject(BackOffice), { envelope });
  const run = vi.spyOn(TestBed.inject(Prefill), 'run').mockReturnValue(of(undefined));
  TestBed.inject(AuthService).setIsGswClient(menuTemplate);
  onboarding.begin();
  await TestBed.inject(ApplicationRef).whenStable();
  expect(run).not.toHaveBeenCalled();
  envelope.mockReturnValue(of(status));
  onboarding.statusMessage()!.retry!();
  await TestBed.inject(ApplicationRef).whenStable();
  expect(run).toHaveBeenCalledTimes(runs);
  expect(onboarding.status.data()).toBeDefined();

  // By the next visit the client may have emptied what was filled in.
  onboarding.end();
  envelope.mockReturnValue(of({ orientation: [{}] }));
  onboarding.begin();
  await TestBed.inject(ApplicationRef).whenStable();
  expect(run).toHaveBeenCalledTimes(runs);
});

it('fills in each section by itself, and tells why one was refused', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const onboarding = await begin();
  TestBed.inject(AuthService).cachesDropped.next();
  const saved: string[] = [];
  const save = (key: string) => {
    if (key === businessStructure.businessType.section.set) return of({ errorMessage: ['No.'] });
    return timer(1).pipe(map(() => ({ saved: saved.push(key) })));
  };
  Object.assign(TestBed.inject(BackOffice), {
    envelope: (key: string, sent?: object) => (sent ? save(key) : of({ orientation: '' })),
    form: () => of({ Table: [] }),
    plain: () => throwError(() => 'lost'),
  });
  TestBed.inject(AuthService).setIsGswClient(ONBOARDING_MENU_TEMPLATE);
  onboarding.begin();
  await vi.waitFor(() => expect(onboarding.status.data()).toBeDefined());
  const others = [clientDetails, sicNaics, worksiteLocations, employeeInformation, payrollCycle];
  const keys = others.map((controls) => Object.values(controls)[0].section.set);
  expect(saved).toEqual(expect.arrayContaining(keys));
  expect(onboarding.prefillFailure()?.text.split('\n')).toEqual([
    expect.stringContaining('Please enter it yourself.'),
    defaultText,
    'Client Information: No.',
  ]);
});

it('lets a client begin though a call for what we know is never answered', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const onboarding = await begin();
  TestBed.inject(AuthService).cachesDropped.next();
  Object.assign(TestBed.inject(BackOffice), {
    envelope: (_: string, sent?: object) => (sent ? NEVER : of({ orientation: '' })),
    form: () => of({ Table: [] }),
    plain: () => NEVER,
  });
  TestBed.inject(AuthService).setIsGswClient(ONBOARDING_MENU_TEMPLATE);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  onboarding.begin();
  TestBed.tick();
  await vi.advanceTimersByTimeAsync(60_000);
  await vi.waitFor(() => expect(onboarding.status.data()).toBeDefined());
  expect(onboarding.prefillFailure()?.text).toContain(`Client Information: ${defaultText}`);
});

it('reads again what a page shows, since others may have gone on with it', async () => {
  const { get } = sicNaics.sicCode.section;
  const stored = (clientSicCode: string) => ({ clientSicNaics: [{ clientSicCode }] });
  const onboarding = await begin({ [get]: stored('0181') });
  const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
  const code = onboarding.field(sicNaics.sicCode)();
  const renew = async () => {
    onboarding.renew(page);
    await TestBed.inject(ApplicationRef).whenStable();
    return code.value();
  };
  code.value.set('0182');
  await onboarding.save(page);
  // Also what stood there at first, and others have put back.
  for (const other of ['0181', '0183']) {
    Object.assign(TestBed.inject(BackOffice), { envelope: () => of(stored(other)) });
    expect(await renew()).toBe(other);
  }
  code.value.set('0184');
  code.markAsDirty();
  expect(await renew()).toBe('0184');
});

it.each([
  ['was lost', throwError(() => new HttpErrorResponse({ status: 504 }))],
  ['does not come', NEVER],
  ['lacks the section', of({ clientSicNaics: null })],
  ['only informs', of({ responseInfo: 'Not today.' }), 'Not today.'],
])(
  'says that nothing was saved when the answer to the reading before it %s',
  async (_, answer, text = defaultText) => {
    const onboarding = await begin(sample);
    const send = vi.fn((_key: string) => answer);
    Object.assign(TestBed.inject(BackOffice), { envelope: send });
    onboarding.field(sicNaics.sicCode)().value.set('0184');
    const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
    onTestFinished(() => void vi.useRealTimers());
    const saved = onboarding.save(page);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await saved).toBe(false);
    const { get, set } = sicNaics.sicCode.section;
    expect(send).toHaveBeenCalledWith(get);
    expect(send.mock.calls.map(([key]) => key)).not.toContain(set);
    const failures = onboarding.statesOf(page).flatMap((state) => state.savingFailure() ?? []);
    expect(failures).toMatchObject([{ type: 'warning', text }]);
  },
);

it.each(['renew', 'save'] as const)(
  'locks the pages once all was submitted at another device, at the next "%s", and takes nothing back',
  async (step) => {
    const onboarding = await begin(sample);
    const code = onboarding.field(sicNaics.sicCode)();
    code.value.set('0184');
    code.markAsDirty();
    const submitted = { orientation: [{ status: 'COMPLETE' }] };
    const envelope = (_: string, sent?: object) => of(sent ? { errorMessage: 'No.' } : submitted);
    Object.assign(TestBed.inject(BackOffice), { envelope });
    const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
    await onboarding[step](page);
    await TestBed.inject(ApplicationRef).whenStable();
    expect([code.readonly(), code.value()]).toEqual([true, '0184']);
    const failures = onboarding.statesOf(page).flatMap((state) => state.savingFailure() ?? []);
    expect(failures).toMatchObject([{ text: expect.stringContaining('has been submitted') }]);
  },
);

it('keeps what the client has changed at another device, and undoes none of its own changes', async () => {
  const { section } = clientDetails.city;
  let stored = section.write({ ...section.blank, city: 'Tempe', clientDbaName: 'Fern' });
  const onboarding = await begin({ [section.get]: stored });
  const [{ page }] = pages;
  const enter = (city: string) => {
    onboarding.field(clientDetails.city)().value.set(city);
    return onboarding.save(page);
  };
  const answer = vi.fn((): Observable<object> => throwError(() => 'lost'));
  const envelope = (_: string, sent?: object) => {
    if (!sent) return of(stored);
    stored = sent;
    return answer();
  };
  Object.assign(TestBed.inject(BackOffice), { envelope });

  stored = section.write({ ...section.read(stored), clientDbaName: 'Fernhill' });
  expect(await enter('Tucson')).toBe(false);
  expect(section.read(stored)).toMatchObject({ city: 'Tucson', clientDbaName: 'Fernhill' });
  answer.mockReturnValue(of({}));
  expect(await enter('Tempe')).toBe(true);
  expect(section.read(stored)).toMatchObject({ city: 'Tempe', clientDbaName: 'Fernhill' });
  expect(onboarding.field(clientDetails.clientDbaName)().value()).toBe('Fernhill');

  // Where both have changed the same, the client hears of it once before its own replaces it.
  stored = section.write({ ...section.read(stored), city: 'Yuma' });
  expect(await enter('Mesa')).toBe(false);
  expect(section.read(stored)).toMatchObject({ city: 'Yuma' });
  expect(onboarding.statesOf(page)[0].savingFailure()?.text).toContain('has changed');
  expect(await onboarding.save(page)).toBe(true);
  expect(section.read(stored)).toMatchObject({ city: 'Mesa' });
  expect(onboarding.statesOf(page)[0].savingFailure()).toBeUndefined();
});

it('stores no answers of pages on which nothing was entered', async () => {
  const onboarding = await begin();
  let stored = {};
  const send = vi.fn((_key: string, sent?: object) => of((stored = sent ?? stored)));
  Object.assign(TestBed.inject(BackOffice), { envelope: send });
  for (const { page } of pages) expect(await onboarding.save(page)).toBe(true);
  expect(send).not.toHaveBeenCalled();

  const [structure, orientation] = steps.at(-1)!.pages;
  onboarding.field(benefits.CSAGroup)().value.set('Y');
  await onboarding.save(structure);
  expect(send.mock.lastCall?.[1]).toMatchObject({
    clientBenefitsInfo: { areYouCSA: 'Y', ownPlans: 'N', telvaroI9: '' },
  });
  onboarding.field(benefits.biLingualGroup)().value.set('Y');
  await onboarding.save(orientation);
  expect(send.mock.lastCall?.[1]).toMatchObject({
    clientBenefitsInfo: { biLingualNeeds: 'Y', telvaroI9: 'N' },
  });
});

it.each<[string, Control, object]>([
  ['Benefits Orientation', benefits.biLingualGroup, { clientBenefitsInfo: { ownPlans: '' } }],
  [
    'Payroll Reports',
    payrollStructure.generalLedgerGroup,
    { clientPayrollTaxesS5: { prStructurePcRegular: '' }, schedDedMisc: [] },
  ],
  [
    'Payroll Processing',
    payrollCycle.payOutTipsGroup,
    {
      clientPayrollTaxesS4PayCycle: Array(2).fill({
        prInfo1CheckDay1: '',
        prInfo1FirstCheckDate: '',
      }),
    },
  ],
])('sends the whole section with the first save of %s', async (title, control, others) => {
  const onboarding = await begin();
  const send = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
  enter(onboarding, control, 'Y');
  expect(await onboarding.save(pages.find(({ page }) => page.title === title)!.page)).toBe(true);
  expect(send.mock.lastCall).toMatchObject([control.section.set, others]);
});

it.each<[string, Control]>([
  ['a record', benefits.benefitClass1],
  ['one of two records', payrollCycle.preferredProcessingDay],
  ['the other of them', payrollCycle.payFrequencyDD],
  ['the contacts', authorizedContacts.list],
  ['a list', worksiteLocations.addresses],
])(
  'lets the client fill in %s that was never stored, and loses nothing once a reply lacks it',
  async (_, control) => {
    const { section, name } = control;
    const { [section.get as keyof typeof sample]: stored } = sample;
    const repliesWith = (content: unknown) =>
      Object.fromEntries(Object.keys(stored).map((member) => [member, content]));
    const onboarding = await begin({ [section.get]: repliesWith(null) });
    const { page } = pages.find(({ page }) =>
      page.rows.flatMap(controlsOf).some((row) => row.control === control),
    )!;
    const state = onboarding.statesOf(page).find((state) => state.section === section)!;
    expect([onboarding.isRead(page), state.readingMessage()]).toEqual([true, undefined]);
    const value = section.read(stored)[name]!;
    enter(onboarding, control, value);
    expect(await onboarding.save(page)).toBe(true);

    const others = Object.entries(stored).filter(
      ([member, content]) => !(name in section.read({ [member]: content })),
    );
    const emptied = repliesWith(control === worksiteLocations.addresses ? null : []);
    for (const reply of [Object.fromEntries(others), { responseInfo: 'Not today.' }, emptied]) {
      const send = vi.fn((_key: string, _sent?: object) => of(reply));
      Object.assign(TestBed.inject(BackOffice), { envelope: send });
      onboarding.renew(page);
      await TestBed.inject(ApplicationRef).whenStable();
      expect(onboarding.field(control)().value()).toEqual(value);
      expect(state.readingMessage()).toMatchObject({ type: 'warning' });
      enter(onboarding, control, section.blank[name]);
      expect(await onboarding.save(page)).toBe(false);
      expect(send.mock.calls.filter(([, sent]) => sent)).toEqual([]);
      enter(onboarding, control, value);
    }
  },
);

it('goes on when the list is left out that the client has emptied', async () => {
  const { addresses } = worksiteLocations;
  const { section } = addresses;
  const { [section.get as keyof typeof sample]: filled } = sample;
  const onboarding = await begin({ [section.get]: filled });
  const { page } = pages.find(({ url }) => url.includes('business-structure'))!;
  const answer = vi.fn((): Observable<object> => throwError(() => 'lost'));
  const envelope = (_: string, sent?: object) =>
    sent ? answer() : of(answer.mock.calls.length ? {} : filled);
  Object.assign(TestBed.inject(BackOffice), { envelope });
  enter(onboarding, addresses, []);
  // It is stored all the same.
  expect(await onboarding.save(page)).toBe(false);
  enter(onboarding, addresses, section.read(filled)['addresses']!);
  answer.mockReturnValue(of({}));
  expect(await onboarding.save(page)).toBe(true);
  expect(answer).toHaveBeenCalledTimes(2);
});

it.each([
  {},
  { responseInfo: 'Welcome.' },
  { orientation: [{ status: null }] },
  { orientation: '' },
  { orientation: [{ status: '' }] },
])(
  'keeps the pages of a submitted onboarding locked when its status comes as %j',
  async (reply) => {
    const orientation = [{ status: 'COMPLETE' }];
    const onboarding = await begin({ onboardingOrientationService: { orientation } });
    Object.assign(TestBed.inject(BackOffice), { envelope: () => of(reply) });
    const isSubmitted = async () => {
      await TestBed.inject(ApplicationRef).whenStable();
      return onboarding.status.data() && onboarding.isSubmitted();
    };
    onboarding.renew();
    expect(await isSubmitted()).toBe(true);
    onboarding.end();
    onboarding.begin();
    expect(await isSubmitted()).toBe(true);
    TestBed.inject(AuthService).cachesDropped.next();
    onboarding.begin();
    expect(await isSubmitted()).toBe(false);
  },
);

it('waits for a contact for E-Verify in whatever form, and for none where it is in use', async () => {
  const onboarding = await begin();
  const { eVerifyContactEmail, eVerifySetupGroup, eVerifyUsingGroup } = employeeInformation;
  const { page } = pages.find(({ url }) => url.includes('employee-status'))!;
  const lacksEmail = (control: Control, value: string) => {
    enter(onboarding, control, value);
    return onboarding.missing(page).includes('E-mail');
  };
  expect(lacksEmail(eVerifySetupGroup, 'Y')).toBe(true);
  expect(lacksEmail(eVerifyContactEmail, 'ask Ann')).toBe(false);
  expect(onboarding.field(eVerifyContactEmail)().invalid()).toBe(true);
  expect(lacksEmail(eVerifyContactEmail, '')).toBe(true);
  expect(lacksEmail(eVerifyUsingGroup, 'Y')).toBe(false);
});

it.each<[string, Control, Control, object, object]>([
  [
    'employee-status',
    employeeInformation.numFTEmployees,
    employeeInformation.eVerifySetupGroup,
    { empInfoSetupEverify: null, empInfoEverifyContactName: 'Ann Reed' },
    { empInfoSetupEverify: 'N', empInfoEverifyContactName: '' },
  ],
  [
    'benefits-structure',
    benefits.benefitClass1,
    benefits.ownPlanGroup,
    { ownPlans: null, ownPlansOther: 'Y', ownPlansDetails: 'Legal aid' },
    { ownPlans: 'N', ownPlansOther: 'N', ownPlansDetails: '' },
  ],
])(
  'keeps on "%s" what depends on an answer that did not come, until the client gives one',
  async (path, other, question, stored, closed) => {
    const { section } = question;
    const [member] = Object.keys(section.write({}));
    const onboarding = await begin({ [section.get]: { [member]: [stored] } });
    const send = vi.spyOn(TestBed.inject(BackOffice), 'envelope');
    const { page } = pages.find(({ url }) => url.includes(path))!;
    enter(onboarding, other, '12');
    expect(await onboarding.save(page)).toBe(true);
    expect(send.mock.lastCall).toMatchObject([section.set, { [member]: stored }]);
    enter(onboarding, question, 'N');
    expect(await onboarding.save(page)).toBe(true);
    expect(send.mock.lastCall).toMatchObject([section.set, { [member]: closed }]);
  },
);
