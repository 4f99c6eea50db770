/*
 * Checks the requests that `BackOffice` builds and how it reads replies, against a test backend
 * that holds each request until the test answers it. Most tests write a token to the session
 * record, start some calls and compare what was sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { ownFields } from '../session/session-fields';
import { SessionRecord } from '../session/session-record';
import { BackOffice } from './back-office';

describe('BackOffice', () => {
  let backOffice: BackOffice;
  let http: HttpTestingController;

  beforeEach(() => {
    // The order counts: the testing provider replaces the backend that the first one sets up.
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    backOffice = TestBed.inject(BackOffice);
    http = TestBed.inject(HttpTestingController);
  });

  /** What the calls send: the body, or the query. */
  function sent(...calls: Observable<unknown>[]) {
    // A request starts only when its observable is subscribed to. `match` then hands over all open
    // requests and removes them from the list; a GET has no body, so its query is taken instead.
    for (const call of calls) call.subscribe();
    return http.match(() => true).map(({ request }) => request.body ?? request.params.toString());
  }

  it('gives up after half a minute on what covers the page', () => {
    vi.useFakeTimers();
    const failed = vi.fn();
    // Only the first of the two is among the covering calls, so one error is expected.
    for (const key of ['svUserLoginService', 'employeeAoDSSO'] as const) {
      backOffice.plain(key, {}).subscribe({ error: failed });
    }
    vi.advanceTimersByTime(30_000);
    vi.useRealTimers();
    expect(failed).toHaveBeenCalledOnce();
    // The timeout unsubscribes, which cancels the first request; the second stays open for as long
    // as it takes.
    expect(http.match(() => true).map(({ cancelled }) => cancelled)).toEqual([true, false]);
  });

  it("adds the session's token in each request shape", () => {
    // The token has to be there before the calls are made: each method reads it when it is called,
    // not on subscription.
    TestBed.inject(SessionRecord).write(ownFields.token, 't');
    expect(
      sent(
        backOffice.envelope('clientSetupGetDivision', {}),
        backOffice.dataIn('getProductAdvtData', { portal: 'C' }),
        backOffice.plain('employeeAoDSSO', { clientId: '7' }),
        backOffice.plainFile('svYeDownloadCopies', {}),
        backOffice.formText('clientSOAPGetClientLogo', { clientId: '7&8' }),
        backOffice.query('clientReportsDownloadGetReports', { clientId: '7' }),
      ),
    ).toEqual([
      { JSONIN: { sessionToken: 't' } },
      { dataIn: { sessionToken: 't', portal: 'C' } },
      { sessionToken: 't', clientId: '7' },
      { sessionToken: 't' },
      'sessionToken=t&clientId=7%268',
      'sessionToken=t&clientId=7',
    ]);
  });

  it('leaves no report in the cache of the browser', () => {
    backOffice.query('clientReportsDownloadGetReports', {}).subscribe();
    expect(http.expectOne(() => true).request.cache).toBe('no-store');
  });

  // The call's own fields are spread after the stored token and so win over it. A call that needs
  // no session gets nothing added, but a token it names itself is still sent.
  it('sends the token that a call names, and none with a call that needs no session', () => {
    TestBed.inject(SessionRecord).write(ownFields.token, 'stored');
    expect(
      sent(
        backOffice.envelope('clientSetupGetDivision', { sessionToken: 'named' }),
        backOffice.plain('svUserLoginService', { userId: 'jdoe', sessionToken: 'named' }),
        backOffice.plain('svUserLoginService', { userId: 'jdoe' }),
        backOffice.plain('forgotPasswordNoSession', { JSONIN: { userId: 'jdoe' } }),
      ),
    ).toEqual([
      { JSONIN: { sessionToken: 'named' } },
      { userId: 'jdoe', sessionToken: 'named' },
      { userId: 'jdoe' },
      { JSONIN: { userId: 'jdoe' } },
    ]);
  });

  // The entity belongs to the XML around the text, so `&amp;` is a plain `&` by the time the JSON
  // is parsed. A reply of `null` becomes an empty object, from which callers can read fields.
  it.each([
    ['{"Table":[{"logoType":"a &amp; b"}]}', { Table: [{ logoType: 'a & b' }] }],
    ['null', {}],
  ])('reads the JSON text inside an XML reply: %s', (text, expected) => {
    let reply: unknown;
    backOffice.form('clientSOAPGetClientLogo', {}).subscribe((r) => (reply = r));
    // Flushing delivers the reply synchronously, so `reply` is set when the next line compares it.
    http.expectOne(() => true).flush(`<string xmlns="http://tempuri.org/">${text}</string>`);
    expect(reply).toEqual(expected);
  });
});
