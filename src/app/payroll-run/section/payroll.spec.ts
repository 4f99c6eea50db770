/*
 * Opens the payroll section in a router harness, with faked rights and a back office that answers
 * only by hand, and checks where the user lands, how long the session lasts, when the tabs show
 * and how a time vendor is opened. Each test goes through openSection, which has to configure the
 * TestBed before anything is injected from it. The vendor tests continue in askVendor, which stops
 * while the request is still unanswered, so that each test decides when the reply arrives and what
 * it says.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';
import { endpointUrl } from '../../core/settings';
import { Payroll } from './payroll';
import { firstAllowedPage } from './payroll-rights';

@Component({ template: '' })
class Page {}

const page = { component: Page };

/**
 * Rights are written as module/code, the form in which the mock below looks them up; routes become
 * the serviceRoutes of the only menu.
 */
async function openSection(rights: string[], routes: string[] = []) {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      provideRouter([
        {
          path: 'client/payroll',
          component: Payroll,
          children: [
            { path: '', pathMatch: 'full', canActivate: [firstAllowedPage], children: [] },
            { path: '**', ...page },
          ],
        },
        { path: '**', ...page },
      ]),
    ],
  });
  // The spies have to stand before the harness navigates: the guard and the fields of Payroll ask
  // for the rights during that first navigation.
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockImplementation(
    (module, code) => rights.includes(`${module}/${code}`),
  );
  const authService = TestBed.inject(AuthService);
  vi.spyOn(authService, 'getUserType').mockReturnValue('C');
  vi.spyOn(authService, 'getMenuData').mockReturnValue({
    menuAccessServices: [{ menuAccessCode: 'SUB', services: [{ serviceRoutes: routes }] }],
  });
  return RouterTestingHarness.create('/client/payroll');
}

const mayRun = 'PAYROLLHDR/PAYROLLAPPROVALSUB';
const mayAnalyse = 'REPORTSHDR/INVOICEREPRINTSUB';

/**
 * With this route in the menu, instead of the one for analytics, the third case below ends at the
 * address with the query.
 */
const invoices = '/client/reports/reports-listing/invoice-reprint';

it.each([
  [[mayRun, mayAnalyse], [], '/client/payroll/run'],
  [[mayAnalyse], ['/client/payroll/analytics'], '/client/payroll/analytics'],
  [[mayAnalyse], [invoices], '/client/payroll/analytics?requestSource=payrollAnalytics'],
  [[], [], '/client/payroll'],
])('opens the first page that %j with the routes %j allow', async (rights, routes, url) => {
  const harness = await openSection(rights, routes);
  expect(TestBed.inject(Router).url).toBe(url);
  await harness.fixture.whenStable();
  const current = harness.fixture.nativeElement.querySelector('[aria-current="page"]');
  // Without rights the guard returns true and the bar has no pages, so no link is current, and the
  // optional call yields undefined rather than null.
  expect(current?.getAttribute('href')).toBe(rights.length ? url : undefined);
});

it('keeps the session alive on the pages of a run, and not beyond', async () => {
  const harness = await openSection([mayRun]);
  // The clock is replaced before resetTimer, so that the timers of the session run on it.
  vi.useFakeTimers();
  const auth = TestBed.inject(AuthService);
  auth.setUserIdleTime(30 * 60_000);
  const timeout = TestBed.inject(SessionTimeoutService);
  timeout.resetTimer();
  const warned = vi.fn();
  timeout.warned.subscribe(warned);
  const extended = vi.spyOn(auth, 'getSessionTokenExtended').mockReturnValue(NEVER);
  // The count is a running total, not one per page: a 3 that stays 3 means that nothing was
  // extended in between.
  const stay = async (url: string, minutes: number) => {
    await harness.navigateByUrl(url);
    vi.advanceTimersByTime(minutes * 60_000);
    return extended.mock.calls.length;
  };
  expect(await stay('/client/payroll/run/batch/7/roster/0010/hours-earnings', 6)).toBe(0);
  // With the 6 minutes before, this makes 31 on the pages of a run, more than the idle time of 30,
  // and still no warning may come.
  expect(await stay('/client/payroll/run/batch/7/roster/0010/deductions', 25)).toBe(3);
  expect(warned).not.toHaveBeenCalled();
  expect(await stay('/client/employees', 26)).toBe(3);
  expect(warned).toHaveBeenCalled();
  // A later test pauses with setTimeout and needs the real clock.
  vi.useRealTimers();
});

it('shows its tabs on the landing pages, with a query too, and not beside a run', async () => {
  const harness = await openSection([mayRun]);
  const tabs = async (url: string) => {
    await harness.navigateByUrl(url);
    await harness.fixture.whenStable();
    return !!harness.routeNativeElement?.parentElement?.querySelector('[aria-label="Payroll"]');
  };
  expect(await tabs('/client/payroll/analytics?requestSource=payrollAnalytics')).toBe(true);
  expect(await tabs('/client/payroll/analytics/invoice/7')).toBe(true);
  expect(await tabs('/client/payroll/run/payroll-approval')).toBe(false);
  // The same address had its tabs two steps earlier. It is neither a landing page nor part of a
  // run, so it keeps what the page before had set, and that was a run this time.
  expect(await tabs('/client/payroll/analytics/invoice/7')).toBe(false);
  expect(await tabs('/client/payroll/run?dlnkAction=none')).toBe(true);
});

// The second and third replies contain "http" without being an address, so merely searching for it
// would open them.
it.each([
  ['https://vendor.example/time', 'https://vendor.example/time', undefined],
  ['{"message":"See http://help.example."}', undefined, 'See http://help.example.'],
  ['javascript:alert("http")', undefined, defaultText],
  ['', undefined, defaultText],
])('signs on with the time vendor’s reply %j', async (reply, opened, warning) => {
  const { browse, request } = await askVendor();
  request.flush(reply);
  if (warning) {
    const notice = await vi.waitFor(() => inDialog('.btn-primary'));
    expect(notice.closest('[role]')!.textContent).toContain(warning);
    notice.click();
  }
  // Flattening the calls puts all their arguments in one list, so the comparison also shows that
  // the site was opened once and with nothing but its address.
  await vi.waitFor(() => expect(browse.mock.calls.flat()).toEqual(opened ? [opened] : []));
});

it('opens no vendor’s site once the user has given it up', async () => {
  const { browse, request } = await askVendor();
  (await vi.waitFor(() => inDialog('.btn-outline-primary'))).click();
  // That something does not happen cannot be waited for, so a fixed 50 ms gives late work its
  // chance.
  const pause = () => new Promise((done) => setTimeout(done, 50));
  await pause();
  // Flushing a cancelled request throws, so this step also needs the request to outlive the closed
  // dialog.
  request.flush('https://vendor.example/time');
  await pause();
  expect(browse).not.toHaveBeenCalled();
});

async function askVendor() {
  const harness = await openSection([mayRun, 'PAYROLLHDR/TAVENDORSSOSUB']);
  await harness.fixture.whenStable();
  const browse = vi.spyOn(TestBed.inject(Helpers), 'tryToBrowse').mockResolvedValue(true);
  harness.fixture.nativeElement.querySelector('app-timekeeping button').click();
  const backOffice = TestBed.inject(HttpTestingController);
  const url = endpointUrl('a1timeAttendanceSSO');
  // The request may follow the click with a delay; expectOne throws until it is there, and waitFor
  // tries again.
  const request = await vi.waitFor(() => backOffice.expectOne(url));
  return { browse, request };
}

/**
 * Throws where the element is missing, because waitFor repeats only after an error and would
 * accept a null at once.
 */
function inDialog(selector: string): HTMLElement {
  return document.querySelector<HTMLElement>(`ngb-modal-window ${selector}`) ?? expect.fail();
}
