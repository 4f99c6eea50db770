import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { BackOffice } from './back-office';

describe('BackOffice', () => {
  let backOffice: BackOffice;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    backOffice = TestBed.inject(BackOffice);
    http = TestBed.inject(HttpTestingController);
  });

  it('wraps the fields of a call as its shape asks', () => {
    backOffice.envelope('clientSetupGetDivision', { sessionToken: 't' }).subscribe();
    backOffice.dataIn('getProductAdvtData', { sessionToken: 't' }).subscribe();
    backOffice
      .formText('clientSOAPGetClientLogo', { sessionToken: 't', clientId: '7&8' })
      .subscribe();
    const bodies = http.match(() => true).map((call) => call.request.body);
    expect(bodies).toEqual([
      { JSONIN: { sessionToken: 't' } },
      { dataIn: { sessionToken: 't' } },
      'sessionToken=t&clientId=7%268',
    ]);
  });

  it('reads the JSON text inside an XML reply', () => {
    let reply: unknown;
    backOffice.form('clientSOAPGetClientLogo', { sessionToken: 't' }).subscribe((r) => (reply = r));
    http
      .expectOne(() => true)
      .flush('<string xmlns="http://tempuri.org/">{"Table":[{"logoType":"a &amp; b"}]}</string>');
    expect(reply).toEqual({ Table: [{ logoType: 'a & b' }] });
  });
});
