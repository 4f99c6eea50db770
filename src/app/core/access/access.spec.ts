import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { Sparse } from '../back-office/filled';
import { AuthService } from '../session/auth-service';
import { sessionFields } from '../session/session-fields';
import { SessionRecord } from '../session/session-record';
import { SessionTimeoutService } from '../session/session-timeout-service';
import type { MenuAccessProfile, UserType } from '../session/sign-in-profile';
import { LocalStorageService } from '../storage/local-storage-service';
import { MenuAccess } from './menu-access';
import { routeAccessGuard } from './route-access-guard';

@Component({ template: '' })
class Page {}

function signIn(userType: UserType, menuAccessProfile: Sparse<MenuAccessProfile> | null = null) {
  const auth = TestBed.inject(AuthService);
  const responseProfile = { userType, sessionToken: 'token' };
  auth.storeProfile({ responseProfile, menuAccessProfile }, 'sign-in');
  auth.completeSignIn();
}

/** Beside rights that open nothing. */
function routes(...serviceRoutes: string[]): Sparse<MenuAccessProfile> {
  return {
    menuAccessServices: [
      { menuAccessCode: 'NONE', services: null },
      { menuAccessCode: 'SUB', services: [{ serviceRoutes: null }, { serviceRoutes }] },
    ],
  };
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([
        { path: '', pathMatch: 'full', component: Page },
        ...['client', 'onboarding', 'Iemployee', 'sv-admin-portal'].map((path) => ({
          path,
          canActivateChild: [routeAccessGuard],
          children: [{ path: '**', component: Page }],
        })),
        { path: '**', component: Page },
      ]),
    ],
  });
});

describe('MenuAccess', () => {
  it.each([
    ['/client/reports/reports-favorites', '/client/reports'],
    ['/client/benefits/medical', '/client/benefits'],
    ['/client/discounts?discountType=other', '/client/discounts'],
    ['/client/employees/employee/123/details/taxWithholding?x=1', '/details/taxWithholding'],
    ['/client/employees/employee/123/details;client=1002/personal', '/details/personal'],
    [
      '/client/reports/reports-listing/check-journal/x?y',
      '/client/reports/reports-listing/check-journal',
    ],
    [
      '/client/payroll/analytics?requestSource=payrollAnalytics',
      '/client/reports/reports-listing/invoice-reprint',
    ],
    ['/client/payroll/analytics?requestSource=other', '/client/payroll/analytics'],
    ['/client/payroll/run/payroll-approval/7', '/client/payroll/run/payroll-approval'],
    ['/client/payroll/run/pending', '/client/payroll/run'],
    ['/client/payroll/run/batch/7/roster/9/hours-earnings', ''],
    ['/client/setup?back=/client/payroll/run', '/client/setup'],
    ['/employee/dashboard', '/employee/'],
  ])('opens %s with the right to "%s"', (url, route) => {
    signIn('C');
    expect(TestBed.inject(MenuAccess).isRouteURLContains(url)).toBe(route);
  });

  it('opens the pages of a batch to those who enter time', () => {
    const profile = routes('/client/payroll/run');
    signIn('C', profile);
    const url = '/client/payroll/run/batch/7/roster/9/hours-earnings';
    expect(TestBed.inject(MenuAccess).isRouteAccess(url)).toBe(false);
    const entersTime = { moduleCode: 'PAYROLLHDR', moduleMenuAccessCodes: ['DIRECTSUBMITSUB'] };
    signIn('C', { ...profile, menuModuleLayout: [entersTime] });
    expect(TestBed.inject(MenuAccess).isRouteAccess(url)).toBe(true);
  });

  it.each<[string, UserType, boolean]>([
    ['/client/payroll/analytics/invoice/77', 'C', true],
    ['/client/payroll/analytics/invoice', 'C', false],
    ['/client/payroll/analytics/invoice/77/lines', 'C', false],
    ['/client/setup?from=onboarding', 'C', false],
    ['/onboarding/wizard', 'C', true],
    ['/Iemployee', 'C', false],
    ['/Iemployee', 'I', true],
    ['/sv-admin-portal', 'I', false],
  ])('%s, asked for by "%s": %s', (url, userType, allowed) => {
    signIn(userType, routes('/client/payroll/analytics/invoice/:invoiceId'));
    expect(TestBed.inject(MenuAccess).isRouteAccess(url)).toBe(allowed);
  });

  it('opens routes that come as one text', () => {
    signIn(
      'C',
      routes('/client/setup /client/payroll,/client/tasks; /client/support|/client/benefits'),
    );
    const pages = ['setup', 'payroll', 'tasks', 'support', 'benefits'];
    expect(TestBed.inject(MenuAccess).pagesOf('/client')).toEqual(
      pages.map((page) => `/client/${page}`),
    );
  });

  it('opens a single page of a section to an employee', () => {
    signIn('E', routes('/employee/compensation/paidTimeOff'));
    const access = TestBed.inject(MenuAccess);
    expect(access.isRouteAccess('/employee/compensation/paidTimeOff?x=1')).toBe(true);
    expect(access.isRouteAccess('/employee/compensation/payStubs')).toBe(false);
    expect(access.pagesOf('/employee/compensation')).toEqual([
      '/employee/compensation/paidTimeOff',
    ]);
  });

  it('opens the admin portal with its codes', () => {
    signIn('I');
    TestBed.inject(AuthService).setInternalAdminUserMenuCodesObj(['ADMIN']);
    expect(TestBed.inject(MenuAccess).isRouteAccess('/sv-admin-portal/x')).toBe(true);
  });

  it('keeps the menu entries that the profile lists', () => {
    signIn('C', {
      menuModuleLayout: [
        { moduleCode: 'TRAININGSUB', moduleMenuAccessCodes: ['COURSES', 'EMPLOYEEREPORTS'] },
        { moduleCode: 'EMPLOYEEREPORTS', moduleMenuAccessCodes: null },
      ],
      menuAccessSections: ['Perks & Discounts'],
    });
    const access = TestBed.inject(MenuAccess);
    expect(access.isAllowAccessSecondary('EMPLOYEEREPORTS', 'WAGES')).toBe(false);
    const courses = { menuSubName: 'COURSES' };
    const items = [courses, { menuSubName: '' }, { menuSubName: 'OTHER' }];
    expect(access.compareSecondaryMenuData('TRAININGSUB', items)).toEqual([courses]);
    expect(access.compareSecondaryMenuData('TRAININGSUB', items, true)).toEqual(items.slice(0, 2));
    expect(
      access.compareMenuDataForParent([
        { menuCode: 'EMPLOYEEREPORTS' },
        { menuCode: 'NONE' },
        { menuCode: 'TRAININGSUB' },
      ]),
    ).toEqual([{ menuCode: 'TRAININGSUB' }, { menuCode: 'EMPLOYEEREPORTS' }]);
    expect(access.compareESWTopNavigationItems([{ name: 'Discounts' }, { name: 'Pay' }])).toEqual([
      { name: 'Discounts' },
    ]);
  });
});

describe('the route guard', () => {
  async function landingOf(url: string) {
    const router = TestBed.inject(Router);
    await router.navigateByUrl(url);
    return router.url;
  }

  it('leads to the sign-in page and remembers the wanted one', async () => {
    expect(await landingOf('/client/payroll/run?x=1')).toBe('/');
    expect(TestBed.inject(AuthService).redirectUrl).toBe('/client/payroll/run?x=1');
    TestBed.inject(AuthService).setInternalLogin('i');
    expect(await landingOf('/Iemployee')).toBe('/login?loginType=i');
  });

  it('asks to reload a page of the portal that another tab has left', async () => {
    signIn('C', routes('/client/dashboard'));
    TestBed.inject(SessionRecord).write(sessionFields.UserType, 'E');
    expect(await landingOf('/client/dashboard')).toBe('/');
    expect(TestBed.inject(AuthService).changedElsewhere()).toBe(true);
  });

  it('holds a client in onboarding there, except for support', async () => {
    signIn('C', routes('/client/dashboard', '/client/support'));
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', '');
    expect(await landingOf('/client/dashboard')).toBe('/onboarding');
    expect(await landingOf('/client/support')).toBe('/client/support');
  });

  it('leads staff who went back to a page of their other role to the start page', async () => {
    signIn('I');
    expect(await landingOf('/client/payroll/run')).toBe('/Iemployee');
    signIn('C', routes('/client/dashboard'));
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', 'done');
    expect(await landingOf('/sv-admin-portal')).toBe('/**');
    TestBed.inject(AuthService).setLoggedInName('stan ^ Doe, Jane');
    expect(await landingOf('/Iemployee')).toBe('/client/dashboard');
  });

  it.each<[string, UserType, string, string]>([
    ['a live client', 'C', 'done', '/client/dashboard'],
    ['an employee', 'E', '', '/employee/dashboard'],
  ])('keeps %s out of the onboarding', async (_, userType, isOnboardingDone, startPage) => {
    signIn(userType, routes('/client/dashboard', '/employee/'));
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', isOnboardingDone);
    expect(await landingOf('/onboarding/wizard')).toBe(startPage);
  });

  it.each([
    ['/client/dashboard', '/client/setup/profile'],
    ['/client/payroll', '/client/payroll/analytics'],
    ['/client/benefits', '/**'],
  ])('leads who may not see %s to %s', async (url, landing) => {
    const analytics = '/client/payroll/analytics';
    const invoice = `${analytics}/invoice/:invoiceId`;
    signIn('C', routes('/details/personal', '/client/setup/profile', invoice, analytics));
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', 'done');
    expect(await landingOf(url)).toBe(landing);
  });

  it('leads nobody in circles whose first page only leads back', async () => {
    const [download, other] = ['/client/reports/download', '/client/support'];
    const router = TestBed.inject(Router);
    const guarded = { path: 'client', canActivateChild: [routeAccessGuard] };
    const back = { path: 'reports/download', redirectTo: '/client/reports?open=download' };
    router.resetConfig([
      { ...guarded, children: [back, { path: '**', component: Page }] },
      { path: '**', component: Page },
    ]);
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', 'done');
    signIn('C', routes(download));
    expect(await landingOf('/client/reports')).toBe('/**');
    expect(await landingOf('/client/dashboard')).toBe('/**');
    signIn('C', routes(download, other));
    expect(await landingOf('/client/dashboard')).toBe(other);
  });

  it('opens what the profile lists and restarts the idle timer', async () => {
    signIn('C', routes('/client/dashboard'));
    TestBed.inject(LocalStorageService).setLocalStorage('isOnboardingDone', 'done');
    const resetTimer = vi.spyOn(TestBed.inject(SessionTimeoutService), 'resetTimer');
    expect(await landingOf('/client/setup')).toBe('/**');
    expect(resetTimer).not.toHaveBeenCalled();
    expect(await landingOf('/client/dashboard')).toBe('/client/dashboard');
    expect(resetTimer).toHaveBeenCalled();
  });
});
