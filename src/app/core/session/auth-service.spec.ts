/*
 * Drives the real session service over the browser's own storage, with only HTTP and the loading
 * of a page replaced by fakes. A test stores a profile or starts a sign-in, then checks the stored
 * record, the log-off requests and the page asked for. Other tabs are played by writing through
 * `SessionRecord` or `LocalStorageService`: this bypasses the service's own `write`, so the stored
 * session moves on while the page still shows the former one. Reloads are played by building the
 * service anew over the same storage.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ONBOARDING_MENU_TEMPLATE } from '../access/onboarding';
import { endpointUrl } from '../settings';
import { LocalStorageService } from '../storage/local-storage-service';
import { AuthService } from './auth-service';
import { LOAD_PAGE } from './load-page';
import { ownFields, sessionFields } from './session-fields';
import { SessionRecord } from './session-record';
import type { SignInProfile, UserType } from './sign-in-profile';

describe('AuthService', () => {
  let auth: AuthService;
  let http: HttpTestingController;
  const loadPage = vi.fn();

  /** The page opened anew, or another tab: the storage stays. */
  function openPage() {
    // The reset must come first: Angular refuses to configure a testing module that has already
    // handed out a service. It also makes the next `inject` run the constructor of `AuthService`
    // again.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: LOAD_PAGE, useValue: loadPage },
      ],
    });
    // Each module has its own controller, so the variable must follow the newest page, or that
    // page's requests would go unseen.
    http = TestBed.inject(HttpTestingController);
    return TestBed.inject(AuthService);
  }

  beforeEach(() => {
    // One mock serves the whole suite. Without this, page loads of an earlier test would count in
    // `toHaveBeenCalledExactlyOnceWith` and `not.toHaveBeenCalled`.
    loadPage.mockClear();
    auth = openPage();
  });

  it('keeps the fields of the session record, encrypted', () => {
    expect([auth.getUserType(), auth.getMenuData(), auth.getToken()]).toEqual([null, null, null]);
    auth.setUserType('C');
    auth.setUserIdleTime(1_800_000);
    auth.setMenuData({ menuAccessSections: ['Perks & Discounts'] });
    auth.setShowPayRate('false');
    auth.setRestrictedUser('true');
    expect(auth.getUserType()).toBe('C');
    expect(auth.getUserIdleTime()).toBe(1_800_000);
    expect(auth.getMenuData()?.menuAccessSections).toEqual(['Perks & Discounts']);
    expect(auth.getShowPayRate()).toBe(false);
    expect(auth.getRestrictedUser()).toBe(true);
    expect(localStorage.getItem('USER_TYPE')).toMatch(/^U2FsdGVkX1/);
  });

  it('sorts the clients by name, then id, and keeps ids as texts', () => {
    const clients = (...list: [string, string | number][]) =>
      JSON.stringify(list.map(([clientDbaName, clientId]) => ({ clientDbaName, clientId })));
    // The expected order puts "Gamma" before "beta", so capitals come before small letters. The
    // two clients named "Alpha" are told apart by id, 3 before 9, and the numbers 1 and 3 come
    // back as texts.
    auth.setAvailableClients(clients(['beta', '2'], ['Alpha', '9'], ['Gamma', 1], ['Alpha', 3]));
    expect(auth.getAvailableClients()).toBe(
      clients(['Alpha', '3'], ['Alpha', '9'], ['Gamma', '1'], ['beta', '2']),
    );
  });

  it('falls back to the signed-in client for the client of an employee, whomever other tabs show', () => {
    const openElsewhere = (clientId: string) =>
      TestBed.inject(LocalStorageService).setLocalStorage('EMP_CLIENT_ID', clientId);
    auth.setClientId('100');
    openElsewhere('300');
    expect(auth.getEmployeeClientId()).toBe('100');
    auth.setEmployeeClientId('200');
    openElsewhere('300');
    expect(auth.getEmployeeClientId()).toBe('200');
    // Without `SESSION_OWNER` the constructor calls `beginTab`, so the page opened next counts as
    // a new tab. It has no choice of its own yet and takes the shared 300.
    sessionStorage.clear();
    expect(openPage().getEmployeeClientId()).toBe('300');
  });

  describe('storing a profile', () => {
    it('leaves nothing of the former user and company', () => {
      // No `beginSignIn` came before, so the stored mark and the awaited one are both null; they
      // match, and `isAwaited` accepts the profile.
      auth.storeProfile(employee, 'sign-in');
      auth.setEmployeeClientId('900');
      auth.setSelectedPayrollApprovalBatchNum('17');
      sessionStorage.setItem('rosterInfo', 'of the former company');
      const dropped = vi.fn();
      auth.cachesDropped.subscribe(dropped);

      auth.storeProfile(clientUser(), 'switch');
      expect(auth.getEmployeeID()).toBeNull();
      expect(auth.getEmployeeClientId()).toBe('100');
      expect(auth.getSelectedPayrollApprovalBatchNum()).toBeNull();
      expect(sessionStorage.getItem('rosterInfo')).toBeNull();
      expect(dropped).toHaveBeenCalledOnce();
    });

    it('gives each kind of user their own values', () => {
      const stored = (key: string) => TestBed.inject(LocalStorageService).getLocalStorage(key);

      auth.storeProfile(clientUser({ clientShowPayRates: true }), 'sign-in');
      expect([auth.getUserEmailAddress(), auth.getLoggedInName()]).toEqual(['c@b.co', 'Doe, Jane']);
      // The client and the user must both allow pay rates. This user profile says nothing of them,
      // so `true && undefined` is stored and reads as false.
      expect(auth.getShowPayRate()).toBe(false);
      expect([auth.getIsGswClient(), stored('isOnboardingDone')]).toEqual(['No', 'done']);

      auth.storeProfile(clientUser({ menuTemplate: ONBOARDING_MENU_TEMPLATE }), 'sign-in');
      expect([auth.getIsGswClient(), stored('isOnboardingDone')]).toEqual(['Yes', '']);

      auth.storeProfile(employee, 'sign-in');
      expect([auth.getUserEmailAddress(), auth.getEmployeeID()]).toEqual(['e@b.co', '7']);
      expect(JSON.parse(auth.getUserFirstNameLastNameObjStr())).toEqual({
        firstName: 'Jane',
        lastName: 'Doe',
      });
    });

    it('keeps naming the staff member who acts for a user, until the next sign-in', () => {
      auth.storeProfile(staff, 'sign-in');
      // `storeProfile` reads the staff name before it clears the profile. "admin1" has no second
      // part, but the stored type is still "I", so it counts as the name of acting staff.
      auth.storeProfile(clientUser(), 'switch');
      expect(auth.getLoggedInName()).toBe('admin1 ^ Doe, Jane');
      expect(auth.getLoggedInUser()).toBe('admin1 ^ jdoe');
      expect(auth.getExternalLoggedInUser()).toBe('jdoe');
      expect(auth.getInternalAdminUserMenuCodesObj()).toEqual(['ADS']);

      // The name now splits at " ^ " into "admin1" and "Doe, Jane", and the first part is carried
      // over. The user id gets the staff prefix only for type "C", hence the plain "jdoe" below.
      auth.storeProfile(employee, 'switch');
      expect(auth.getLoggedInName()).toBe('admin1 ^ Doe, Jane');
      expect(auth.getLoggedInUser()).toBe('jdoe');

      auth.storeProfile({ ...employee, userProfile: { userId: 'jdoe' } }, 'switch');
      expect(auth.getLoggedInName()).toBe('admin1 ^ jdoe');

      // A sign-in sets the staff name aside and stores the menu codes anew, here from a profile
      // without `svAdmin`. The other occasions leave those codes untouched.
      auth.storeProfile(clientUser(), 'sign-in');
      expect(auth.getLoggedInName()).toBe('Doe, Jane');
      expect(auth.getInternalAdminUserMenuCodesObj()).toBeNull();
    });

    it('keeps what the user has put off, until the log-off', () => {
      auth.storeProfile(employee, 'sign-in');
      auth.setESW_paperlessW2Prompt_DoNotShowForSession(true);
      auth.storeProfile(clientUser(), 'switch');
      expect(auth.getESW_paperlessW2Prompt_DoNotShowForSession()).toBe(true);
      // `storeProfile` removes only the fields of scope "profile"; `forgetSession` goes on to
      // those of scope "sign-in".
      auth.forgetSession();
      expect(auth.getESW_paperlessW2Prompt_DoNotShowForSession()).toBe(false);
    });

    it('leaves nothing of the user whom staff come back from', () => {
      auth.storeProfile(staff, 'sign-in');
      auth.storeProfile(clientUser({ taTelvaroVendorId: 'ccmr1' }), 'acting');
      // Shows that the cookie was there at all; otherwise its absence after the return would prove
      // nothing.
      expect(document.cookie).toContain('SVSessionID=');
      // Token, expiry and idle time are read before the profile is cleared and written back after
      // it, so the session goes on without the client.
      auth.returnToStaff();
      expect([auth.getLoggedInName(), auth.getUserType(), auth.getClientID()]).toEqual([
        'admin1',
        'I',
        null,
      ]);
      expect(document.cookie).not.toContain('SVSessionID');
    });
  });

  describe('logging out', () => {
    // `clearLocalStorage` loads the sign-in page from a timer of 100 ms, which the tests run by
    // hand.
    beforeEach(() => vi.useFakeTimers());
    afterEach(() => vi.useRealTimers());

    it('ends the session at the back office and forgets it here, but for what lasts', async () => {
      auth.storeProfile(clientUser(), 'sign-in');
      auth.setLoginPageSessionExpireErrorMessage('Signed in elsewhere');
      sessionStorage.setItem('paycodes', 'x');
      // The user must be away from the sign-in page, since there a log-off without a waiting
      // notice loads no page.
      await TestBed.inject(Router).navigateByUrl('/client/dashboard');
      const header = computed(() => auth.getClientDbaName());
      // A `computed` runs only when read. This first read ties it to the record before the
      // log-off, so that a later change would show.
      expect(header()).toBe('Acme');

      auth.logout('navbar - logout');
      const { request } = http.expectOne(endpointUrl('logoffSession'));
      // The body still carries the token because `logout` sends the request before it clears the
      // storage.
      expect(request.body).toEqual({
        JSONIN: { sessionToken: 'token C', source: 'navbar - logout' },
      });
      expect(Object.keys(localStorage)).toEqual(['LOGIN_PAGE_SESSION_EXPIRE_ERROR_MESSAGE']);
      expect(sessionStorage).toHaveLength(0);
      // The page stays as it is until the sign-in page has come.
      expect(header()).toBe('Acme');
      vi.runAllTimers();
      expect(loadPage).toHaveBeenCalledExactlyOnceWith('/');
    });

    it('leads back to where the user came in', async () => {
      const router = TestBed.inject(Router);
      // Without `keepDeepLink` the link is forgotten. The cases pass undefined and not false,
      // because false would put the stored link back, though not into the address. A login type of
      // "i" takes precedence over the link.
      for (const [internalLogin, keepDeepLink, page, linkLeft] of [
        ['No', true, '/login?dlnk=abc', 'abc'],
        ['No', undefined, '/', null],
        ['i', undefined, '/login?loginType=i', null],
      ] as const) {
        auth.setInternalLogin(internalLogin);
        auth.setDeepLinkValue('abc');
        await router.navigateByUrl('/employee/dashboard');
        auth.clearLocalStorage(keepDeepLink);
        vi.runAllTimers();
        expect(loadPage).toHaveBeenLastCalledWith(page);
        expect(auth.getDeepLinkValue()).toBe(linkLeft);
      }
    });

    it('stays on the sign-in page when already there, with empty caches', async () => {
      const dropped = vi.fn();
      auth.cachesDropped.subscribe(dropped);
      auth.clearLocalStorage(true);
      vi.runAllTimers();
      expect(loadPage).not.toHaveBeenCalled();
      expect(dropped).toHaveBeenCalled();
    });
  });

  it('ends the session whatever company another tab changed to, but not that of another sign-in', () => {
    auth.storeProfile(clientUser(), 'sign-in');
    expect(auth.askToReload()).toBe(false);
    const otherTab = TestBed.inject(SessionRecord);
    otherTab.write(ownFields.clientId, '200');
    expect(auth.askToReload()).toBe(true);

    // With a token stored, the foreign mark differs from this page's null, and the page is out of
    // date, so `logout` returns before it sends or clears anything.
    otherTab.write(sessionFields.UserUniqueToken, 'jroe_Ab12Cd34');
    auth.logout('Timer - timed out');
    http.expectNone(endpointUrl('logoffSession'));
    // Both marks are null again. The company is still 200 and not 100, but that alone doesn't keep
    // a page from ending its session.
    otherTab.remove(sessionFields.UserUniqueToken);
    auth.logout('Timer - timed out');
    http.expectOne(endpointUrl('logoffSession'));
    expect(auth.getToken()).toBeNull();
  });

  // Each way fails `isAwaited` differently: the mark is gone, the page is left though the storage
  // is unchanged, the mark is another one, or only the company differs.
  it.each<[string, (otherTab: SessionRecord) => void]>([
    ['signed out', () => auth.logout('navbar - logout')],
    ['gave way', () => auth.giveUp()],
    ['was followed', (otherTab) => otherTab.write(sessionFields.UserUniqueToken, 'jroe_Ab12Cd34')],
    ['changed company since', (otherTab) => otherTab.write(ownFields.clientId, '200')],
  ])('stores no answer for a user who %s, and ends its session', (_, leave) => {
    auth.beginSignIn('jdoe_Ab12Cd34');
    auth.storeProfile(clientUser(), 'sign-in');
    leave(TestBed.inject(SessionRecord));
    // Takes away the request that `logout` has sent in the first case, so that `expectOne` below
    // finds just the one for the late answer.
    http.match(endpointUrl('logoffSession'));
    // A copy, since `localStorage` itself would change along with what it is compared to.
    const before = { ...localStorage };
    expect(auth.storeProfile(employee, 'switch')).toBe(false);
    expect({ ...localStorage }).toEqual(before);
    const { request } = http.expectOne(endpointUrl('logoffSession'));
    expect(request.body.JSONIN.sessionToken).toBe('token E');
  });

  it('signs in where another tab has left a sign-in half-way, which ends', () => {
    const otherTab = TestBed.inject(SessionRecord);
    otherTab.write(sessionFields.UserUniqueToken, 'jroe_Ab12Cd34');
    otherTab.write(ownFields.token, 'half-way');
    auth.beginSignIn('jdoe_Ab12Cd34');
    // The other tab's session is ended with its own token before the storage is cleared and the
    // new mark written.
    const { request } = http.expectOne(endpointUrl('logoffSession'));
    expect(request.body.JSONIN.sessionToken).toBe('half-way');
    expect(auth.storeProfile(clientUser(), 'sign-in')).toBe(true);
  });

  it('drops the caches of a tab that is reloaded after such a change', () => {
    auth.storeProfile(clientUser(), 'sign-in');
    sessionStorage.setItem('rosterInfo', 'of company 100');
    // User and company are the same, so the text kept in `SESSION_OWNER` still equals the stored
    // session, and the caches stay.
    openPage();
    expect(sessionStorage.getItem('rosterInfo')).not.toBeNull();

    // `auth` still belongs to the first page, so the current service is injected. Client 200 makes
    // the stored session differ from the one that the caches were kept for.
    TestBed.inject(AuthService).setClientId('200');
    openPage();
    expect(sessionStorage.getItem('rosterInfo')).toBeNull();
  });
});

function responseProfile(userType: UserType) {
  // The token names the user type, so a test can tell whose session a log-off request ends: "token
  // C" or "token E". The 1800 seconds are stored as 1,800,000 ms.
  return { userType, sessionToken: `token ${userType}`, sessionTimeOutSeconds: 1800 };
}

/**
 * This constant and those below are set only after the body of `describe` has run. Hooks and tests
 * may read them, but a table of `it.each` that named `employee` outside a function would throw.
 */
const userProfile = { userId: 'jdoe', firstName: 'Jane', lastName: 'Doe' };

function clientUser(client: Partial<SignInProfile['clientProfile']> = {}): SignInProfile {
  return {
    responseProfile: responseProfile('C'),
    userProfile: { ...userProfile, emailAddress: 'c@b.co' },
    clientProfile: {
      clientId: '100',
      clientDbaName: 'Acme',
      clientLegalName: 'Acme Inc',
      ...client,
    },
  };
}

/**
 * The later `userProfile` replaces the client user's as a whole, so `emailAddress` is gone and
 * only the personal one is left. Client 100 stays.
 */
const employee: SignInProfile = {
  ...clientUser(),
  responseProfile: { ...responseProfile('E'), employeeId: '7' },
  userProfile: { ...userProfile, personalEmailAddress: 'e@b.co' },
};

const staff: SignInProfile = {
  responseProfile: { ...responseProfile('I'), internalUserId: 'admin1', svAdmin: ['ADS'] },
};
