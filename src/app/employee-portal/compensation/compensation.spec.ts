/*
 * Opens the pages of the section through their real routes, with rights and replies of the back
 * office made up by each test. The helper open sets up the spies, navigates and returns ways to
 * read and press, while choose works the drop-down lists. Tests may change their replies after
 * opening, since these are looked up at each request.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { isObservable, NEVER, of } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import routes from './compensation.routes';

// The rights are listed out of order on purpose of the check: tabs follow the order of the routes.
// An address without its right, or one that doesn't exist, leads to the first granted tab, and
// without any rights the address stays bare.
it.each([
  {
    granted: ['ANNUALPAYSUMMARYSUB', 'GARNISHMENTSUB', 'PAYSTUBSSUB'],
    from: '',
    to: '/payStubs',
    tabs: 'Pay Stubs, Annual Pay Summary, Garnishments',
  },
  {
    granted: ['ANNUALPAYSUMMARYSUB', 'PAIDTIMEOFFSUB'],
    from: '/garnishments',
    to: '/annualPaySummary',
    tabs: 'Annual Pay Summary, Time Off',
  },
  { granted: ['PAYSTUBSSUB'], from: '/payStubs/2025', to: '/payStubs', tabs: 'Pay Stubs' },
  { granted: [], from: '', to: '', tabs: '' },
])('$granted open "$to"', async ({ granted, from, to, tabs }) => {
  const { page } = await open(from, {}, granted);
  expect(TestBed.inject(Router).url).toBe(`/employee/compensation${to}`);
  const links = [...page.querySelectorAll('nav ul a')];
  expect(links.map((link) => link.textContent.trim()).join(', ')).toBe(tabs);
});

// The reply about the years carries a message as well, yet its years can still be chosen.
it('shows each list of a year under its tab, and what the back office says in their place', async () => {
  const replies: Replies = {
    compensationPaySummaryYears: {
      responseInfo: 'Not about the years.',
      availableEmployeeYears: [{ employeeYear: '2026' }, { employeeYear: '2025' }],
    },
    compensationPaySummaryDetails: {
      employeeEarningsSummary: [
        { employeeEarningsDescription: 'Regular', employeeEarningsAmount: '1,234.5' },
      ],
    },
  };
  const { page, press, text } = await open('/annualPaySummary', replies);
  // The first tab reads employeeAnnualPaySummary, which this reply lacks.
  expect(text()).toContain('There is nothing here for this year.');
  await press('Earnings Detail');
  expect(page.querySelector('tbody tr')!.textContent).toMatch(/Regular\s+\$1,234\.50/);

  // The next request finds this reply in place of the earlier one. The old amount must go, or it
  // would pass for the pay of 2025.
  replies['compensationPaySummaryDetails'] = { responseInfo: 'The year is on paper.' };
  await choose(page, '2025');
  await press('View Report');
  expect(text()).toContain('The year is on paper.');
  expect(text()).not.toContain('$1,234.50');

  // Who has picked the wrong year needn't wait for it.
  replies['compensationPaySummaryDetails'] = NEVER;
  await choose(page, '2026');
  // Not awaited here: press waits until the page is stable, which can't happen while the reply
  // never comes.
  const wrongYear = press('View Report');
  await vi.waitUntil(() => !text().includes('The year is on paper.'));
  replies['compensationPaySummaryDetails'] = { responseInfo: 'That year is here.' };
  await choose(page, '2025');
  await press('View Report');
  // Settles now because the later request has taken the place of the one without an answer.
  await wrongYear;
  expect(text()).toContain('That year is here.');
});

// An amount of money is shown as currency, a percentage as the bare number. A type that isn't
// known keeps its number but has an empty label.
it.each([
  ['FLAT AMOUNT', 'Flat Amount', '$12.50'],
  ['PERCENT OF NET %', 'Percent of Net', '12.5'],
  ['BY LETTER', '', '12.5'],
])('a docket of the type "%s" shows "%s %s"', async (garnishmentType, label, shown) => {
  const docket = (number: string, employeeName: string) => ({
    docket: number,
    employeeName,
    employeeId: 'E1',
  });
  // These terms come second in the reply, so the page must find them by docket number and not take
  // the first.
  const terms = { docketNumber: 'B', garnishmentType, garnishmentTypeAmount: '12.5' };
  const { page, press } = await open('/garnishments', {
    compensationGarnishmentDropdown: {
      availableDockets: [docket('A', 'adams'), docket('C', 'Carter'), docket('B', 'Baker')],
    },
    compensationGarnishmentInformation: { DocketInformation: [{ docketNumber: 'A' }, terms] },
    compensationGarnishmentHistory: { errorMessage: ['Archived.'] },
  });
  // Sorted by name with capitals before small letters: Baker, Carter, adams. Neither the order of
  // the reply, A, C, B, nor that of the dockets would pass.
  expect(await choose(page, 'B - Baker')).toEqual(['B - Baker', 'C - Carter', 'A - adams']);
  await press('View Report');
  // Skips five fields to reach the sixth, so a field added before it breaks the test.
  const [, , , , , amount] = page.querySelectorAll('#contentToRender dl > div');
  expect(amount.querySelector('dt')!.textContent).toBe(label);
  expect(amount.querySelector('dd')!.textContent).toBe(shown);

  const print = vi.spyOn(TestBed.inject(PrintingReportService), 'printAsImage').mockResolvedValue();
  // Adams is chosen but not yet run. The print must still name Baker, whose report is on the page.
  await choose(page, 'A - adams');
  await press('PRINT');
  expect(print.mock.lastCall![0].filterText).toBe('Employee: Baker - E1\n');
  await press('History');
  expect(page.querySelector('[role=alert]')!.textContent).toContain('Archived.');
});

type Replies = Record<string, object>;

/**
 * Everything has to be in place before the harness is created, because creating it navigates at
 * once and the routes then ask for rights and data.
 */
async function open(
  address: string,
  replies: Replies,
  granted = ['ANNUALPAYSUMMARYSUB', 'GARNISHMENTSUB'],
) {
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      provideRouter([{ path: 'employee/compensation', children: routes }]),
    ],
  });
  TestBed.inject(AuthService).setUserType('E');
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation((code) =>
    granted.includes(code),
  );
  // A key without a reply gets an empty body. Any observable given as a reply stands for a request
  // that never ends; other objects are wrapped the way the back office does it.
  vi.spyOn(TestBed.inject(BackOffice), 'envelope').mockImplementation((key) => {
    const reply = replies[key] ?? {};
    return isObservable(reply) ? NEVER : of({ JSONOUT: { responseBody: reply } });
  });
  const harness = await RouterTestingHarness.create(`/employee/compensation${address}`);
  await harness.fixture.whenStable();
  const page = harness.routeNativeElement!;
  return {
    page,
    text: () => page.textContent,
    async press(name: string) {
      // The whole trimmed text has to match. If no button has it, the click throws and the test
      // fails there.
      const buttons = [...page.querySelectorAll('button')];
      buttons.find((button) => button.textContent.trim() === name)!.click();
      await harness.fixture.whenStable();
    },
  };
}

/** Returns all that is on offer. */
async function choose(page: HTMLElement, text: string): Promise<string[]> {
  // Works with the first drop-down list on the page.
  page.querySelector<HTMLElement>('[role=combobox]')!.click();
  // The options are sought in the whole document, so they are found even when drawn outside the
  // page. A length of 0 is falsy and keeps the wait going.
  const options = await vi.waitUntil(() => {
    const found = [...document.querySelectorAll<HTMLElement>('[role=option]')];
    return found.length && found;
  });
  const texts = options.map((option) => option.textContent.trim());
  // A text that isn't on offer gives the index -1 and throws, which is what a test should do then.
  options[texts.indexOf(text)].click();
  // Waits for the list to close, or the next call could find the old options.
  await vi.waitUntil(() => !document.querySelector('[role=option]'));
  return texts;
}
