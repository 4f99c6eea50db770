/*
 * Sends calls through the real interceptor to a simulated back office and checks what it adds to a
 * request, when it refuses one, and how a reply that reports an ended session leads to the
 * log-off. Requests wait in the testing controller until a test answers them, which lets a session
 * change or a screen close in between. The log-off itself is replaced by a spy, so the tests see
 * how often and why it is called.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { outOfDateText } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { SessionTimeoutService } from '../session/session-timeout-service';
import { endpointUrl } from '../settings';
import { BackOffice } from './back-office';
import type { EndpointKey } from './endpoints';
import { sessionInterceptor } from './interceptor';
import { reasonOf } from './reply';

describe('sessionInterceptor', () => {
  let http: HttpTestingController;
  let auth: AuthService;
  let backOffice: BackOffice;
  let logoutSession: ReturnType<typeof vi.spyOn>;

  beforeEach(() => {
    // Set up anew for each test, as the count of ended replies decides whether a log-off follows:
    // one left over from another test would suppress it.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([sessionInterceptor])),
        provideHttpClientTesting(),
      ],
    });
    http = TestBed.inject(HttpTestingController);
    auth = TestBed.inject(AuthService);
    backOffice = TestBed.inject(BackOffice);
    logoutSession = vi
      .spyOn(TestBed.inject(SessionTimeoutService), 'logoutSession')
      .mockImplementation(() => undefined);
  });

  function envelope(activeSession: unknown, ...errorMessage: string[]) {
    return { JSONOUT: { responseProfile: { activeSession }, responseBody: { errorMessage } } };
  }

  // Also expects the caller to receive the reply unchanged, whether or not it ends the session.
  function call(key: EndpointKey, reply: object) {
    const received = vi.fn();
    backOffice.envelope(key, { sessionToken: 'x' }).subscribe(received);
    http.expectOne(endpointUrl(key)).flush(reply);
    expect(received).toHaveBeenCalledWith(reply);
  }

  // Only characters beyond \xff are encoded, as a header can't hold them: the curly apostrophe
  // becomes its three UTF-8 bytes, %E2%80%99, and the rest stays as typed.
  it.each([
    ['jane_Ab12Cd34', 'jane_Ab12Cd34'],
    // Typed on a phone, which writes its own apostrophe.
    ['o’neil_Ab12Cd34', 'o%E2%80%99neil_Ab12Cd34'],
  ])('stamps requests with the user %s', (token, sent) => {
    auth.setUserUniqueToken(token);
    backOffice.plain('clientSetupGetDivision', {}).subscribe();
    const { request } = http.expectOne(endpointUrl('clientSetupGetDivision'));
    expect(request.headers.get('o_cust_id')).toBe(sent);
  });

  it('ends the session once, keeping the first reason', () => {
    call('clientSetupGetDivision', envelope(false, 'Signed in elsewhere'));
    expect(logoutSession).toHaveBeenCalledExactlyOnceWith('sessionActiveFalse');
    // The second ended reply no longer sets a reason, but the third does, since one that names the
    // origination IP replaces what was kept. Neither logs off again.
    call('clientSetupGetDivision', envelope(false, 'Not active'));
    expect(auth.getLoginPageSessionExpireErrorMessage()).toBe('Signed in elsewhere');
    call('clientSetupGetDivision', envelope(false, 'Not the origination IP'));
    expect(auth.getLoginPageSessionExpireErrorMessage()).toBe('Not the origination IP');
    expect(logoutSession).toHaveBeenCalledOnce();
  });

  it('ends no session that has begun since the request', () => {
    const begin = (sessionToken: string) =>
      auth.storeSession({ responseProfile: { userType: 'C', sessionToken } }, 'switch');
    begin('former');
    backOffice.envelope('clientSetupGetDivision').subscribe();
    // The request remembers the token it was sent with. By the time of the reply the current token
    // is another one, so the reply says nothing about this session.
    begin('next');
    http.expectOne(endpointUrl('clientSetupGetDivision')).flush(envelope(false));
    expect(logoutSession).not.toHaveBeenCalled();
  });

  it('hears the reason also from a reply that a closing screen no longer waits for', () => {
    const left = backOffice.envelope('clientSetupGetDepartments', {}).subscribe();
    const dropped = backOffice.envelope('clientSetupGetDivision', {}).subscribe();
    dropped.unsubscribe();
    // No session has ended yet, so leaving cancels the request. Matching it here also takes it off
    // the controller's list; otherwise `call` would find two requests to the same address.
    expect(http.expectOne(endpointUrl('clientSetupGetDivision')).cancelled).toBe(true);
    // Stands for a screen that closes during the log-off. The reply has been counted before
    // `logoutSession` is called, so this request is kept alive although nobody listens; a
    // cancelled one couldn't be flushed below.
    logoutSession.mockImplementation(() => left.unsubscribe());
    call('clientSetupGetDivision', envelope(false, 'Signed in elsewhere'));
    const late = http.expectOne(endpointUrl('clientSetupGetDepartments'));
    late.flush(envelope(false, 'Not the origination IP'));
    expect(auth.getLoginPageSessionExpireErrorMessage()).toBe('Not the origination IP');
  });

  it('lets active sessions and exempt addresses pass', () => {
    // Only the value false ends a session; an empty or null `activeSession` doesn't.
    for (const active of [true, '', null]) call('clientSetupGetDivision', envelope(active));
    call('logoffSession', envelope(false));
    expect(logoutSession).not.toHaveBeenCalled();
  });

  it('reads the envelope inside a form reply', () => {
    const answer = (text: string) => {
      backOffice.formText('getCCAuthToken', { sessionToken: 'x' }).subscribe();
      http.expectOne(endpointUrl('getCCAuthToken')).flush(text);
    };
    // Gets past the check for the word and then fails to parse as a form reply, which must not end
    // the session. The next answer lacks the word and isn't parsed for an envelope at all.
    answer('a text that names rwsResponse');
    answer('<string xmlns="urn:x">{"authToken":"1"}</string>');
    expect(logoutSession).not.toHaveBeenCalled();
    // The envelope is JSON text inside a member of the reply, which is itself JSON text inside the
    // XML element, hence stringified twice.
    const inner = JSON.stringify({ rwsResponse: JSON.stringify(envelope(false)) });
    answer(`<string xmlns="urn:x">${inner}</string>`);
    expect(logoutSession).toHaveBeenCalledOnce();
  });

  it('names no token in a failure, which may be logged', () => {
    const failed = vi.fn();
    const fields = { sessionToken: 'secret' };
    backOffice.query('clientReportsDownloadGetReports', fields).subscribe({ error: failed });
    // Matches any address, because a query carries its fields there. Status and body must survive
    // when the error is rebuilt without them.
    http.expectOne(() => true).flush('busy', { status: 503, statusText: 'Busy' });
    const [error] = failed.mock.lastCall!;
    expect(error).toMatchObject({ status: 503, error: 'busy' });
    expect(`${error.url} ${error.message}`).not.toContain('secret');
  });

  it('sends no form without a session, and from a tab whose company changed the log-off alone', () => {
    const refused = vi.fn();
    // The missing token would be written into the body as `sessionToken=null`, which is refused at
    // once instead of being sent.
    backOffice.form('getCCAuthToken', { sessionToken: null }).subscribe({ error: refused });
    expect(refused).toHaveBeenCalledOnce();

    vi.spyOn(auth, 'askToReload').mockReturnValue(true);
    backOffice.envelope('clientSetupGetDivision', {}).subscribe({ error: refused });
    expect(reasonOf(refused.mock.lastCall![0])).toBe(outOfDateText);
    backOffice.envelope('logoffSession').subscribe();
    http.expectOne(endpointUrl('logoffSession'));
    // With the log-off matched above, no request may be left over, which shows that the two
    // refused calls never went out.
    http.verify();
  });
});
