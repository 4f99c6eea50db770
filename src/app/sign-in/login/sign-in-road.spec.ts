/*
 * Drives the road from a typed password to a page, a dialog or a refusal, with the real router and
 * dialogs but with HTTP answered by hand. A test calls `doLogin` without awaiting it, because that
 * promise settles only once the replies have come, and then answers the requests in the order in
 * which the road sends them. What counts is the outcome: the address, the message, the stored
 * session, or the body of the next request. The controller and the road are fetched anew before
 * each test, since the road remembers whether it is asking and has joined.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import type { MockInstance } from 'vitest';
import texts from '../../../texts/en.json';
import { AuthService } from '../../core/session/auth-service';
import { LOAD_PAGE } from '../../core/session/load-page';
import type { DeepLinkTarget } from '../../core/session/sign-in-profile';
import { LoginService } from './login-service';
import { SignInRoad } from './sign-in-road';

/**
 * The one link code that the road follows to a page of its own. The same text is also the menu
 * right to approve, so it stands in `mayApprove` too.
 */
const code = 'PAYROLLAPPROVALSUB';
const mayApprove = { moduleCode: 'PAYROLLHDR', moduleMenuAccessCodes: [code] };

/**
 * As it stands, this client user passes `nextStep` straight to 'enter'; tests add flags to halt at
 * a step. The token carries the client's number, `token-1` for '1', so a later request shows which
 * session it belongs to.
 */
function reply(clientId: string, deepLink: DeepLinkTarget, rights: object[]) {
  return {
    telvaroresponse: {
      responseProfile: {
        userType: 'C',
        sessionToken: `token-${clientId}`,
        sessionTimeOutSeconds: 1800,
        deepLink,
      },
      userProfile: { userId: 'mona', firstName: 'Mona', lastName: 'Many' },
      clientProfile: { clientId },
      menuAccessProfile: { menuModuleLayout: rights },
    },
  };
}

const refusal = { telvaroresponse: { errorMessage: 'Closed today.' } };

let http: HttpTestingController;
let road: SignInRoad;
/**
 * `leave` loads '/' anew, which must not happen to the document that the tests run in.
 */
const loadPage = vi.fn();
let getBrowserFingerPrint: MockInstance<LoginService['getBrowserFingerPrint']>;

beforeEach(() => {
  // The catch-all route lets the router accept whatever address the road picks, so `Router.url`
  // can be compared without the portal's pages.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([{ path: '**', children: [] }]),
      provideTranslateService(),
      { provide: LOAD_PAGE, useValue: loadPage },
    ],
  });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', texts);
  translate.use('en');
  // Resolves at once, so `knowBrowser` does not hold up the sign-in for its full second. The test
  // of that wait puts in a slow version.
  getBrowserFingerPrint = vi
    .spyOn(TestBed.inject(LoginService), 'getBrowserFingerPrint')
    .mockResolvedValue();
  http = TestBed.inject(HttpTestingController);
  road = TestBed.inject(SignInRoad);
});

/**
 * Waits until exactly one open request ends with the path, for the road may still be loading a
 * dialog or awaiting a promise. Returns the body that was sent, so that a test can check it.
 */
const answer = async (path: string, body: object) => {
  const request = await vi.waitFor(() => http.expectOne((sent) => sent.url.endsWith(path)));
  request.flush(body);
  // The road goes on in promise callbacks after the reply; a turn of the timer queue lets those
  // run before the test looks at the result.
  await new Promise((done) => setTimeout(done));
  return request.request.body;
};

// The browser gets one second to be known. At 100 ms it wins the race and its details go along as
// `bDet`; at 60,000 ms the limit wins and the request goes without them.
it.each([
  ['once the browser is known', 100, btoa('{"userAgent":"slow","touchSupport":[]}')],
  ['after a second all the same', 60_000, undefined],
])('signs in %s', async (_, delay, bDet) => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  getBrowserFingerPrint.mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, delay));
    TestBed.inject(AuthService).setUserBrowserFingerPrint({ userAgent: 'slow', touchSupport: [] });
  });
  road.doLogin('mona', 'secret');
  // After 99 ms neither the 100 ms answer nor the limit is due, so nothing may have been sent. The
  // next 901 ms make exactly 1000, where the limit falls.
  await vi.advanceTimersByTimeAsync(99);
  http.expectNone((sent) => sent.url.endsWith('userLogin'));
  await vi.advanceTimersByTimeAsync(901);
  // `answer` itself waits on `setTimeout` and would hang on the faked one.
  vi.useRealTimers();
  expect((await answer('userLogin', refusal)).bDet).toBe(bDet);
});

describe('a link from outside', () => {
  // Without a code in the login service, `arrival` ignores the link in the reply.
  beforeEach(() => (TestBed.inject(LoginService).dlnk = code));

  // The session is that of client '1'. The number 1 must match it as well, and without the right
  // the page opens but no batch is named. Client '2' comes without a `dlUserId`, so there is no
  // user to switch to and the dashboard is left.
  it.each<[string, DeepLinkTarget, object[], string]>([
    [
      'the batch to approve',
      { deepLink: code, clientId: '1', batchNumber: '47' },
      [mayApprove],
      '/client/payroll/run?dlnkAction=PAYROLLREVIEW&dlnkBatchNumber=47',
    ],
    ['payroll without the right', { deepLink: code, clientId: 1 }, [], '/client/payroll/run'],
    ['a company of others', { deepLink: code, clientId: '2' }, [mayApprove], '/client/dashboard'],
    ['an unknown code', { deepLink: 'OTHER', clientId: '1' }, [mayApprove], '/client/dashboard'],
  ])('leads to %s', async (_, target, rights, address) => {
    road.doLogin('mona', 'secret');
    await answer('userLogin', reply('1', target, rights));
    expect(TestBed.inject(Router).url).toBe(address);
  });

  // Only the second reply holds the right to approve, so the batch number in the address shows
  // that the rights of the joined company count. The switch itself is still asked for with the
  // first session's token.
  it('enters the company that it belongs to', async () => {
    const target = { deepLink: code, clientId: '2', batchNumber: '47', dlUserId: 'mona.2' };
    road.doLogin('mona', 'secret');
    await answer('userLogin', reply('1', target, []));
    expect(await answer('portalToggle', reply('2', target, [mayApprove]))).toMatchObject({
      userId: 'mona.2',
      sessionToken: 'token-1',
      requestType: 'JOIN',
      dlnk: code,
    });
    expect(TestBed.inject(Router).url).toContain('dlnkBatchNumber=47');
  });

  // The second answer points on to client '3' with a user there. `hasJoined` is set by then, so
  // the road takes the start page; otherwise such answers could send it from company to company.
  it('enters one company only, though the answer from there names another', async () => {
    const target = (clientId: string) => ({
      deepLink: code,
      clientId,
      dlUserId: `mona.${clientId}`,
    });
    road.doLogin('mona', 'secret');
    await answer('userLogin', reply('1', target('2'), []));
    await answer('portalToggle', reply('2', target('3'), []));
    http.expectNone((sent) => sent.url.endsWith('portalToggle'));
    expect(TestBed.inject(Router).url).toBe('/client/dashboard');
  });

  it('ends the session when that company refuses, and keeps the reason', async () => {
    const target = { deepLink: code, clientId: '2', dlUserId: 'mona.2' };
    road.doLogin('mona', 'secret');
    await answer('userLogin', reply('1', target, []));
    await answer('portalToggle', { errorMsg: 'true', errorMessage: 'Closed today.' });
    expect(TestBed.inject(LoginService).message()).toBe('Closed today.');
    expect(localStorage.getItem('ID_TOKEN')).toBeNull();
  });
});

/**
 * A button with an `aria-label` is found by that alone, others by their trimmed text. Dialogs are
 * loaded on demand, hence the wait.
 */
const press = async (label: string) => {
  const button = await vi.waitUntil(() =>
    [...document.querySelectorAll<HTMLButtonElement>('ngb-modal-window button')].find(
      (candidate) => (candidate.ariaLabel ?? candidate.textContent.trim()) === label,
    ),
  );
  button.click();
  await new Promise((done) => setTimeout(done));
};
const type = async (selector: string, text: string) => {
  const field = await vi.waitUntil(() => document.querySelector<HTMLInputElement>(selector));
  field.value = text;
  // Setting `value` from code fires no event, so the form would not notice the text without this
  // one.
  field.dispatchEvent(new Event('input'));
  TestBed.tick();
};

// Mona's finished sign-in makes the road ask before Emma's begins. The first call sets `isAsking`
// before it first waits, so the second returns at once and one window and one request remain.
it('asks once who presses twice while another window is signed in', async () => {
  TestBed.inject(LoginService).dlnk = code;
  road.doLogin('mona', 'secret');
  await answer('userLogin', reply('1', { deepLink: '' }, []));
  road.doLogin('emma', 'secret');
  road.doLogin('emma', 'secret');
  await press(texts.Shared.Login.otherWindow.txt_go_on);
  await answer('userLogin', {});
  expect(document.querySelectorAll('ngb-modal-window')).toHaveLength(0);
});

// `validateEmail` comes before `proveIdentity`, and the same reply is used for both, so no second
// `userLogin` is answered here. With the address proven, a refusing ping answer leads to pairing
// instead of an end.
it('pairs a device after the e-mail address is proven, whatever the provider has answered', async () => {
  const user = reply('1', { deepLink: '' }, []);
  Object.assign(user.telvaroresponse.userProfile, { mfaUser: true });
  Object.assign(user.telvaroresponse.responseProfile, { verifyAccount: true });
  road.doLogin('mona', 'secret');
  await answer('userLogin', { ...user, pingresponse: { status: 'UNKNOWN' } });
  const success = { JSONOUT: { responseBody: { success: true } } };
  await press(texts.Shared.MultiFactorAuth.EmailValidationSecurity.txt_send_otp);
  await answer('UserEmailValidationGetToken', success);
  await type('#email-passcode', '123456');
  await press('Submit');
  await answer('UserEmailValidationSubmitToken', success);
  await vi.waitUntil(() => document.querySelector('#device-mobile'));
});

it('says that a device was not paired, also when the provider does not say why', async () => {
  const user = reply('1', { deepLink: '' }, []);
  Object.assign(user.telvaroresponse.userProfile, { mfaUser: true });
  const pingresponse = { status: 'PENDING_ACTIVATION', responseInfo: 'No devices paired.' };
  road.doLogin('mona', 'secret');
  await answer('userLogin', { ...user, pingresponse });
  await type('#device-mobile', '6025550100');
  await press('Confirm');
  await answer('mfaDeviceEmailPairing', { authenticationStatus: 'Pending' });
  await type('#passcode', '000000');
  await press('Submit');
  // With neither a status nor a reason, the dialog stays open and falls back on the general text.
  await answer('mfaFinalizePairingOTP', { status: null, pingerrorMsg: null });
  const { txt_wrong } = texts.Shared.Login.localizationStrings;
  await vi.waitFor(() =>
    expect(document.querySelector('ngb-modal-window [role=alert]')?.textContent).toBe(txt_wrong),
  );
});

// Each row adds just what halts `nextStep` at another step. Two clients are listed throughout, yet
// only user type 'E' is asked to choose. The session has to be logged off on the server too, with
// the reason after 'Login - '.
it.each<[string, string, { userProfile?: object; responseProfile?: object }]>([
  ['a passcode', 'MFA Process Stopped', { userProfile: { mfaUser: true } }],
  ['a new password', 'Password Modal Closed', { responseProfile: { resetPassword: true } }],
  ['a choice of company', 'Client Choice Closed', { responseProfile: { userType: 'E' } }],
])('ends the session of %s that is given up', async (_, reason, more) => {
  const { telvaroresponse } = reply('1', { deepLink: '' }, []);
  const { responseProfile, userProfile } = telvaroresponse;
  const [first, second] = ['1', '2'].map((clientId) => ({ clientId, clientDbaName: clientId }));
  road.doLogin('mona', 'secret');
  await answer('userLogin', {
    telvaroresponse: {
      responseProfile: { ...responseProfile, ...more.responseProfile },
      userProfile: { ...userProfile, ...more.userProfile },
      availableClients: [first, second],
    },
    pingresponse: { status: 'ACTIVE' },
  });
  await press('Close');
  expect(await answer('NsShGenLogOffSession', {})).toEqual({
    JSONIN: { sessionToken: 'token-1', source: `Login - ${reason}` },
  });
  expect(localStorage.getItem('ID_TOKEN')).toBeNull();
});

describe('an employee of several clients', () => {
  // Listed in reverse, so that sorting shows.
  const clients = ['2', '1'].map((clientId) => ({ clientId, clientDbaName: `Client ${clientId}` }));
  const employee = (more: object = {}) => ({
    telvaroresponse: {
      responseProfile: { userType: 'E', sessionToken: 'token-e', sessionTimeOutSeconds: 1800 },
      userProfile: { userId: 'sergio', userType: 'E', ...more },
      availableClients: clients,
    },
    pingresponse: { status: 'ACTIVE', sessionId: 'ping' },
  });
  // With a passcode still to come the list keeps the order of the reply; without one it is sorted.
  it.each([
    ['as they are listed', { mfaUser: true }, ['2', '1']],
    ['by their names', {}, ['1', '2']],
  ])('finds them %s when the sign-in holds %o', async (_, more, shown) => {
    road.doLogin('sergio', 'secret');
    await answer('userLogin', employee(more));
    const cells = () => [...document.querySelectorAll('ngb-modal-window td:first-child')];
    await vi.waitUntil(() => cells().length);
    expect(cells().map((cell) => cell.textContent)).toEqual(shown);
  });

  it('gets a new passcode for the client that was chosen', async () => {
    road.doLogin('sergio', 'secret');
    await answer('userLogin', employee({ mfaUser: true }));
    await press('Open Client 2');
    // This reply lists both clients again, but the request now carries a `clientId`, which counts
    // as chosen, so the passcode follows and not a second choice.
    await answer('userLogin', employee({ mfaUser: true }));
    await type('#passcode', '000000');
    await press('Submit');
    await answer('mfaAuthenticateOTP', { errorMessage: 'Authorization is failed.' });
    await press('Send New Code');
    // A new code means a whole new sign-in, which must repeat the password and the chosen client,
    // or the user would have to choose again.
    expect(await answer('userLogin', refusal)).toMatchObject({
      password: 'secret',
      clientId: '2',
    });
  });

  it('comes from the client portal to the phone app without another password', async () => {
    const clientUser = reply('1', { deepLink: '' }, []);
    Object.assign(clientUser.telvaroresponse.responseProfile, { mobileRequest: true });
    Object.assign(clientUser.telvaroresponse.userProfile, {
      employeeProfile: { eswUserId: 'sergio' },
    });
    road.doLogin('mona', 'secret');
    await answer('userLogin', clientUser);
    // The switch vouches for e-mail address and identity but not for the client, so an employee
    // with two of them still chooses.
    await answer('portalToggle', employee());
    await press('Open Client 2');
    // The token of the switched session takes the place of the password, which must not appear in
    // this body.
    expect(await answer('userLogin', refusal)).toEqual({
      userId: 'sergio',
      clientId: '2',
      mblRequest: false,
      sessionToken: 'token-e',
    });
  });
});
