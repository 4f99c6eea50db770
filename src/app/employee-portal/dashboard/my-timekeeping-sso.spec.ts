import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { PartnerSite, type PartnerAnswer } from '../../core/partners/partner-site';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { SAY } from '../../core/ui/words';
import { MyTimekeepingSso } from './my-timekeeping-sso';

const inSpanish = (text: string) => `¡${text}!`;

/** The card of an employee with these rights. */
async function card(...granted: string[]) {
  localStorage.clear();
  const open = vi.fn<(answer: Observable<PartnerAnswer>) => void>();
  const browse = vi.fn<(address: string) => Promise<void>>();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      { provide: SAY, useValue: inSpanish },
      { provide: PartnerSite, useValue: { open } },
      { provide: Helpers, useValue: { browse, isIos: () => false } },
    ],
  });
  const authService = TestBed.inject(AuthService);
  authService.setUserType('E');
  authService.setTAVendorUrlShortName('bakery');
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation((code) =>
    granted.includes(code),
  );
  const fixture = TestBed.createComponent(MyTimekeepingSso);
  await fixture.whenStable();
  fixture.nativeElement.querySelector('button').click();
  return { fixture, open, browse, http: TestBed.inject(HttpTestingController) };
}

describe('the timekeeping card', () => {
  const vendor = 'https://time.example/a';
  const aod = (reply: object) => JSON.stringify({ d: JSON.stringify(reply) });

  it.each<[code: string, key: EndpointKey, reply: string, answer: PartnerAnswer]>([
    ['TAVENDORSSOSUB', 'a1timeAttendanceSSO', vendor, { address: vendor }],
    ['TAVENDORSSOSUB', 'a1timeAttendanceSSO', '{"message":"Closed"}', { message: 'Closed' }],
    ['TAVENDORSSOSUB', 'a1timeAttendanceSSO', 'No luck', {}],
    [
      'AODSSOSUB',
      'employeeAoDSSO',
      aod({ IsSuccessful: true, RedirectUrl: vendor }),
      { address: vendor },
    ],
    [
      'AODSSOSUB',
      'employeeAoDSSO',
      aod({ IsSuccessful: false, RedirectUrl: `${vendor}?x=1&errorCode=E42` }),
      { message: `${inSpanish(defaultText)} (E42)` },
    ],
    ['AODSSOSUB', 'employeeAoDSSO', aod({ IsSuccessful: false }), { message: defaultText }],
    ['AODSSOSUB', 'employeeAoDSSO', '{"d":"?"}', { message: defaultText }],
  ])('with %s reads the reply of %s: %s', async (code, key, reply, answer) => {
    const { open, http } = await card(code, 'AODSSOSUBV3');
    const answered = firstValueFrom(open.mock.lastCall![0]);
    const request = http.expectOne(endpointUrl(key));
    request.flush(request.request.responseType === 'text' ? reply : JSON.parse(reply));
    expect(await answered).toEqual(answer);
  });

  it('lends the session to the vendor’s pages until the employee leaves', async () => {
    const set = vi.spyOn(document, 'cookie', 'set');
    const { fixture, browse } = await card('AODSSOSUBV3');
    expect(browse).toHaveBeenCalledWith(
      expect.stringMatching(/^https:\/\/bakery\..*\/mobile\/ess3\.aew\/default$/),
    );
    expect(set).toHaveBeenLastCalledWith(expect.stringContaining('SVSessionID='));
    set.mockClear();
    fixture.destroy();
    expect(set).toHaveBeenLastCalledWith(expect.stringMatching(/SVSessionID=;/));
  });
});
