/*
 * Checks the benefit pages by routing to them, and the functions behind them by direct calls.
 * `open` hands a `Situation` to `configure`, which puts in a `BackOffice` that answers from
 * `replies` by endpoint and sets rights, status and controls by spies; then it goes to an address
 * below `/employee/benefits`. A page test looks at the drawn result, so it covers the path from
 * reply to card. A test that needs `configure` has to call it before it injects a service, since
 * injection closes the testing module.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { firstValueFrom, of } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { I18 } from '../../core/i18n/i18';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { AuthService } from '../../core/session/auth-service';
import type { SsoControl } from '../../core/session/sign-in-profile';
import { SvSessionService } from '../../core/session/sv-session-service';
import routes from './benefits.routes';
import { EmployeeBenefitsPlanService, type OwnPlan } from './employee-benefits-plan-service';
import { planKinds } from './plan-kinds';
import { planTable } from './plan-table';
import { accountOf, getTotalContribution, type AccountEntry } from './spending-accounts';

// The rights decide both the tabs and where a visit ends. In the second row `/group-benefit-plans`
// isn't granted, so the visit lands on `/flex-spending`, the first tab there is. An address that
// is granted keeps its query, and without rights the bare address stays, with no tabs.
it.each([
  {
    granted: ['CURRENTBENEFITELECTIONSSUB', 'SLAVICSUB'],
    from: '',
    to: '/group-benefit-plans',
    tabs: 'Group Benefit Plans, Retirement Plan',
  },
  {
    granted: ['COMMUTERSUB', 'FLEX401KSUB'],
    from: '/group-benefit-plans',
    to: '/flex-spending',
    tabs: 'Flexible Spending, Retirement Plan',
  },
  {
    granted: ['FSASUB', 'HSASUB', 'COLLEGEBOUNDFUNDSUB'],
    from: '/college-savings?navigateTo=x',
    to: '/college-savings?navigateTo=x',
    tabs: 'Flexible Spending, College Savings',
  },
  { granted: [], from: '', to: '', tabs: '' },
])('$granted open "$to"', async ({ granted, from, to, tabs }) => {
  const page = await open(from, { granted });
  expect(TestBed.inject(Router).url).toBe(`/employee/benefits${to}`);
  const links = [...page.querySelectorAll('nav ul a')];
  expect(links.map((link) => link.textContent.trim()).join(', ')).toBe(tabs);
});

it.each([
  ['opens', null, 1, ''],
  ['is closed for a while', 'Back on <b>Monday</b>.', 0, 'Back on Monday.'],
])('the site for choosing benefits %s', async (_, ssoDisableMsg, opened, notice) => {
  const browse = vi.spyOn(window, 'open').mockReturnValue({ location: {} } as Window);
  const page = await open('', {
    granted: ['BENENROLLSSOSUB'],
    controls: ssoDisableMsg ? [{ ssoDisableMenuCode: 'BENENROLLSSOSUB', ssoDisableMsg }] : null,
  });
  page.querySelector<HTMLElement>('app-benefits-buttons button')!.click();
  // Waits for the whole application, because the notice is a dialog that need not lie within the
  // page's element; for the same reason it is sought in `document`. Without a dialog the text
  // falls back to empty, as the first row expects.
  await TestBed.inject(ApplicationRef).whenStable();
  expect(browse).toHaveBeenCalledTimes(opened);
  expect(document.querySelector('.modal-body')?.textContent.trim() ?? '').toBe(notice);
});

describe('an account', () => {
  const [flexible, later, next, savings, reimbursement, care] = [
    entry('HCFSA', '01/01/2024'),
    entry('LPFSA', '01/01/2025'),
    entry('HCFSA MAX', '01/01/2026'),
    entry('HSA', '01/01/2025'),
    entry('HRA', '01/01/2025'),
    entry('DCFSA', '01/01/2026'),
  ];
  // The order counts: `savings` and `reimbursement` begin on the same day, and the one further
  // down the list is expected for `HSASUB`.
  const entries = [flexible, later, next, savings, reimbursement, care];

  it.each([
    ['is the latest that has begun', 'FSASUB', later],
    ['is the second of two that began together', 'HSASUB', reimbursement],
    ['waits for its first day', 'DEPCARESUB', undefined],
    ['has no figures for commuters', 'COMMUTERSUB', undefined],
  ] as const)('%s', (_, kind, account) => {
    // Months count from 0, so the day is 31 December 2025: `later` has begun, while `next` and
    // `care` begin one day after it.
    expect(accountOf(kind, entries, new Date(2025, 11, 31))).toBe(account);
  });

  it('waits for a first day that is written the other way, west of Greenwich too', () => {
    vi.stubEnv('TZ', 'America/New_York');
    // `Date` reads a text such as `2026-01-01` as midnight UTC, which is 19:00 on 31 December in
    // New York. At 20:00 that evening such a reading would let the account begin too soon; this
    // zone and hour tell it from a reading by the local day.
    const account = entry('DCFSA', '2026-01-01');
    expect(accountOf('DEPCARESUB', [account], new Date(2025, 11, 31, 20))).toBeUndefined();
    expect(accountOf('DEPCARESUB', [account], new Date(2026, 0, 1))).toBe(account);
    vi.unstubAllEnvs();
  });

  it('sums up what was paid in', () => {
    // The amount is a text with a sign and a comma, and a `null` part counts as nothing, so the
    // sum is the number 1200.5.
    const paid = { YtdEEContribution: '$1,200.50', YtdERContribution: null };
    expect(getTotalContribution({ ...flexible, ...paid })).toBe(1200.5);
  });

  it('is missing with the reason of the partner', async () => {
    // A code other than `0` makes the service return the message in place of accounts. The card
    // for the one right must still be drawn below the alert.
    const replies = { wageWorksData: { ErrorCode: '7', ErrorMesssage: 'Closed.', Content: [] } };
    const page = await open('/flex-spending', { granted: ['FSASUB'], replies });
    expect(page.querySelector('[role=alert]')!.textContent.trim()).toBe('Closed.');
    expect(page.querySelectorAll('article').length).toBe(1);
  });
});

describe('a plan', () => {
  const plan = { planName: 'Dental', solvaneCategory: 'Ancillary', totalPremium: '9' } as OwnPlan;
  const open = { ...plan, planName: 'Life', showEmployerContribution: true };

  it('has a link for its kind, and wellness for the first medical one', () => {
    const medical = (teleMedicineContent?: string) => ({
      ...plan,
      solvaneCategory: 'medical',
      teleMedicineContent,
    });
    // The first medical plan alone counts for wellness: its carrier is empty here, so `Valley` in
    // the next one adds no link. The kinds have an order of their own, with `MEDICAL` first though
    // the ancillary plan leads the list.
    expect(planKinds([plan, medical(''), medical('Valley')])).toEqual(['MEDICAL', 'ANCILLARY']);
    expect(planKinds([medical('Valley')])).toEqual(['MEDICAL', 'WELLNESS']);
  });

  // With `showEmployerContribution` on one of two plans the column stays and the other plan's cell
  // is empty; with it on none, the column is hidden.
  it.each([
    [[plan, open], false, ['', '9']],
    [[plan], true, ['']],
  ])('is exported with the premium that may be shown', (plans, hideColumn, premiums) => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideEnglishTexts()],
    });
    const { rows, columns } = planTable(plans, TestBed.inject(I18).comp_benefits());
    expect(columns.find(({ dataKey }) => dataKey === 'totalPremium')!.hideColumn).toBe(hideColumn);
    expect((rows as OwnPlan[]).map(({ totalPremium }) => totalPremium)).toEqual(premiums);
  });

  it('asks once who the employee is, and then for the deductibles', async () => {
    const person = { birthDate: '03/07/1990', firstName: 'Ana', middleName: '', lastName: 'Ruiz' };
    const asked = configure({
      replies: { profileGetEEPersonalDetails: { employeePersonalDetails: [person] } },
    });
    const service = TestBed.inject(EmployeeBenefitsPlanService);
    const medical = { ...plan, coverageStartDate: '01/31/2026', insuranceProvider: 'Valley' };
    // The first call finds no identity in `AuthService`, asks for the profile and stores it there;
    // the second finds it. Two calls thus make three requests, not four.
    await firstValueFrom(service.onClickHodgesMaceData(medical));
    await firstValueFrom(service.onClickHodgesMaceData(medical));
    expect(asked.map(([key]) => key)).toEqual([
      'profileGetEEPersonalDetails',
      'hodgesMaceData',
      'hodgesMaceData',
    ]);
    expect(asked[1][1]).toMatchObject({
      benefitStartDate: '2026-01-31',
      dob: '1990-03-07',
      tref: 'Valley',
    });
  });
});

// Each card has a badge, empty unless the employee is enrolled, so the lists also fix the number
// and order of the cards. In the first case the wellness card comes last and stays empty, because
// the one medical plan is only on offer. In the second, the end in 2024 has passed, a `null` end
// counts as still running, and two rights have no entry.
it.each<Situation & { page: string; at: string; badges: string[] }>([
  {
    page: 'a plan that is only offered, and what comes with it',
    at: '/group-benefit-plans',
    granted: ['CURRENTBENEFITELECTIONSSUB'],
    replies: {
      benefitsGetEmpPlans: {
        employeeBenefitsSummary: [
          { planStatus: 'AVAILABLE', solvaneCategory: 'MEDICAL', teleMedicineContent: 'Valley' },
          { planStatus: 'Active', solvaneCategory: 'ANCILLARY' },
        ],
      },
      benefitsGetESWWellnessPlans: { DiscountPrograms: { DiscountPrograms: [{ link: '' }] } },
    },
    badges: ['', 'ENROLLED', ''],
  },
  {
    page: 'an account that has ended, or that there is none of',
    at: '/flex-spending',
    granted: ['FSASUB', 'HSASUB', 'DEPCARESUB', 'COMMUTERSUB'],
    replies: {
      wageWorksData: {
        ErrorCode: '0',
        Content: [
          { ...entry('HCFSA', '01/01/2024'), CoverageEndDate: '12/31/2024' },
          { ...entry('HSA', '01/01/2024'), CoverageEndDate: null },
        ],
      },
    },
    badges: ['', 'ENROLLED', '', ''],
  },
])('calls nobody enrolled in $page', async ({ at, granted, replies, badges }) => {
  const page = await open(at, { granted, replies });
  const shown = [...page.querySelectorAll('article .badge')];
  expect(shown.map(({ textContent }) => textContent)).toEqual(badges);
});

it('says about section 125 what the back office says, if anything', async () => {
  const plan = { planName: 'Dental', solvaneCategory: 'ANCILLARY' };
  // An explicit `false` is an answer and gets its line on the card; a missing field is none and
  // gets nothing. A mere test for truth would treat both alike.
  const employeeBenefitsSummary = [{ ...plan, section125: false }, plan];
  const page = await open('/group-benefit-plans', {
    granted: ['CURRENTBENEFITELECTIONSSUB'],
    replies: { benefitsGetEmpPlans: { employeeBenefitsSummary } },
  });
  const cards = [...page.querySelectorAll('article')];
  expect(cards.map((card) => card.textContent.includes('Section 125'))).toEqual([true, false]);
});

describe('the retirement page', () => {
  const years = { available401kEmployeeYears: [{ employee401kYear: '2026' }] };
  const balance = { responseBody: { accountBalance: '1234.5', rateReturn: 5.25 } };
  const refused = { errorMessage: ['Not now.'] };
  const nothing = 'There is no 401(k) information for you at the moment.';

  // After the right and the status come the replies on years and balance, then the texts that must
  // and must not appear. A refusal of one reply leaves the other's part standing. With status `A`,
  // an empty balance reply shows `$0.00` as long as there are years; without years as well, the
  // page says that there is nothing.
  it.each([
    ['SLAVICSUB', 'A', years, balance, ['Payroll Summary', '$1,234.50', '5.25%'], [nothing]],
    ['SLAVICSUB', 'A', refused, balance, ['Not now.', '$1,234.50'], [nothing]],
    ['SLAVICSUB', 'A', years, { responseBody: refused }, ['Payroll Summary', 'Not now.'], ['$']],
    ['SLAVICSUB', 'A', years, {}, ['Account Balance', '$0.00'], [nothing]],
    ['SLAVICSUB', 'TM', years, {}, ['Payroll Summary'], ['Account Balance', 'Go to']],
    ['SLAVICSUB', 'A', {}, {}, [nothing, 'Go to Slavic401k'], ['Payroll Summary', '$']],
    ['FLEX401KSUB', 'TM', {}, balance, [nothing], ['Payroll Summary', '$', 'Go to']],
  ])('%s, %s, %o, %o', async (code, status, yearsReply, balanceReply, shown, hidden) => {
    const page = await open('/retirement-plan', {
      granted: [code],
      status,
      replies: {
        compensationPaySummaryYears: yearsReply,
        benefitsSlavic401kBalance: balanceReply,
      },
    });
    for (const text of shown) expect(page.textContent).toContain(text);
    for (const text of hidden) expect(page.textContent).not.toContain(text);
  });

  it('has no columns out of sight on a tablet', async () => {
    // Spied on the prototype, because `open` sets up the module later and the service doesn't
    // exist yet.
    vi.spyOn(SvSessionService.prototype, 'isMobileOrTablet').mockReturnValue(true);
    const page = await open('/retirement-plan', {
      granted: ['FLEX401KSUB'],
      replies: {
        compensationPaySummaryYears: years,
        benefits401KSummary: { employee401kSummary: [{ baseEarnings: '48,396.63' }] },
      },
    });
    expect(page.querySelector('app-record-fields')!.textContent).toContain('$48,396.63');
    expect(page.querySelector('table')).toBeNull();
  });
});

interface Situation {
  granted?: string[];
  status?: string;
  controls?: SsoControl[] | null;
  /** By endpoint; every other call is answered by an empty body. */
  replies?: Record<string, object>;
}

/**
 * Returns the array to which every call to the back office is added as it is made, so a test reads
 * it after its calls to see their order and requests.
 */
function configure({ granted = [], status = 'A', controls = null, replies = {} }: Situation) {
  const asked: [key: string, request: object][] = [];
  const answer = (key: string, request: object) => {
    asked.push([key, request]);
    return replies[key] ?? {};
  };
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      provideRouter([{ path: 'employee/benefits', children: routes }], withComponentInputBinding()),
      {
        provide: BackOffice,
        useValue: {
          // The two methods differ in form: `envelope` wraps the body in `JSONOUT.responseBody`,
          // `plain` hands it over bare.
          envelope: (key: string, request: object) =>
            of({ JSONOUT: { responseBody: answer(key, request) } }),
          plain: (key: string, request: object) => of(answer(key, request)),
        },
      },
    ],
  });
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  // Builds the injector, after which `TestBed` refuses more configuration; further providers
  // belong above this line.
  const authService = TestBed.inject(AuthService);
  vi.spyOn(authService, 'getEmployeeCurrentStatusCode').mockReturnValue(status);
  vi.spyOn(authService, 'getControlObjectsForSSO_Arr').mockReturnValue(controls);
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation((code) =>
    granted.includes(code),
  );
  return asked;
}

/**
 * The address is appended as it stands, so it is empty or begins with a slash. Waiting until the
 * fixture is stable lets the replies be drawn before a test looks.
 */
async function open(address: string, situation: Situation): Promise<HTMLElement> {
  configure(situation);
  const harness = await RouterTestingHarness.create(`/employee/benefits${address}`);
  await harness.fixture.whenStable();
  return harness.routeNativeElement!;
}

/**
 * Sets no amounts and no end; a test that needs them spreads the entry and adds them.
 */
function entry(BenefitIndicator: string, CoverageEffectiveDate: string): AccountEntry {
  return { BenefitIndicator, CoverageEffectiveDate };
}
