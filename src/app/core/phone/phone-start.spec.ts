/*
 * Runs `PhoneStart` with a stubbed alert service and phone but a real router and storage. The
 * tests show which starts ask for the app details, and which answers lead to the alert page.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { LocalStorageService } from '../storage/local-storage-service';
import { AlertService } from './alert-service';
import { Phone } from './phone';
import { PhoneStart } from './phone-start';

describe('PhoneStart', () => {
  const employeeGetAppDetails = vi.fn();

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideRouter([{ path: '**', children: [] }]),
        { provide: AlertService, useValue: { employeeGetAppDetails } },
        { provide: Phone, useValue: { platform: 'ios', appVersion: async () => '2.9.5' } },
      ],
    });
    // The mock is shared by all tests, so calls left from an earlier one would break the last
    // expectation below.
    employeeGetAppDetails.mockReset();
  });

  // The phone runs 2.9.5. Parts compare as numbers: 2.10.0 is later because 10 - 9 = 1, though as
  // text it would sort first. With "M" the versions don't matter.
  it.each([
    ['2.10.0', '', true],
    ['2.9.5', '', false],
    ['2.9.4', '', false],
    ['2.9.5', 'M', true],
  ])('published %s, alert type "%s": alerts %s', async (version, alertType, alerts) => {
    employeeGetAppDetails.mockReturnValue(
      of({
        d: {
          __type: 'SVServices.AppDetailsRes',
          isEnabled: true,
          alertType,
          details: [{ version }],
        },
      }),
    );
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate');
    TestBed.inject(PhoneStart).start('/');
    // `start` doesn't hand out the promise of its check, so a timer lets the pending steps finish
    // first.
    await new Promise((done) => setTimeout(done));
    expect(employeeGetAppDetails).toHaveBeenCalledWith('IOS');
    expect(navigate.mock.calls.map(([commands]) => commands)).toEqual(
      alerts ? [['mobile/system-alert']] : [],
    );
  });

  it('goes without the check once after a remembered route, and away from the root', async () => {
    const start = TestBed.inject(PhoneStart);
    start.start('/client/dashboard');
    const router = TestBed.inject(Router);
    // The first navigation after a start is skipped, so it takes a second one to store a route.
    await router.navigateByUrl('/client/dashboard');
    await router.navigateByUrl('/time-off-planned/123');
    const storage = TestBed.inject(LocalStorageService);
    expect(storage.getLocalStorage('MOBILE:VISITED_URL')).toBe('/time-off-planned/123');
    // The stored route wins over the check that "/" would otherwise bring, and is used up by it.
    start.start('/');
    expect(storage.getLocalStorage('MOBILE:VISITED_URL')).toBeNull();
    expect(employeeGetAppDetails).not.toHaveBeenCalled();
  });
});
