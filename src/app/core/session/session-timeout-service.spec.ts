/*
 * Drives the idle-time service on fake timers, through warning, countdown and log-off. Each test
 * starts the clock with a reset, moves time on and looks at `warning` and the spied `logout`.
 * Several tests try what puts the end off: a user who stays, activity in another tab and long
 * work.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEnglishTexts } from '../i18n/test-texts';
import { endpointUrl } from '../settings';
import { LocalStorageService } from '../storage/local-storage-service';
import { AuthService } from './auth-service';
import { SessionTimeoutService } from './session-timeout-service';

const minute = 60_000;

describe('SessionTimeoutService', () => {
  let timeout: SessionTimeoutService;
  let auth: AuthService;
  let logout: ReturnType<typeof vi.spyOn>;
  const close = vi.fn();

  beforeEach(() => {
    // Comes before the service is created, so that its timers and `Date.now()` both follow the
    // fake clock.
    vi.useFakeTimers();
    close.mockClear();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideEnglishTexts()],
    });
    auth = TestBed.inject(AuthService);
    // Only the call is of interest; the real log-off does not run.
    logout = vi.spyOn(auth, 'logout').mockImplementation(() => undefined);
    timeout = TestBed.inject(SessionTimeoutService);
    // Plays the part of whoever shows the warning and hands the service something to close.
    timeout.warned.subscribe(() => (timeout.warning = { close }));
    auth.setUserIdleTime(30 * minute);
  });

  afterEach(() => vi.useRealTimers());

  it('warns five minutes before the idle time runs out, counts down and logs out', () => {
    auth.resetTimerEvent.next();
    // Thirty minutes less five for the warning: one millisecond short of 25 nothing may show yet.
    vi.advanceTimersByTime(25 * minute - 1);
    expect(timeout.warning).toBeUndefined();
    vi.advanceTimersByTime(1);
    expect(timeout.warning).toBeDefined();
    // Now at 27:50, which leaves 2:10 of the thirty minutes.
    vi.advanceTimersByTime(3 * minute - 10_000);
    expect(timeout.countdown()).toBe('2 min 10 sec. ');
    vi.advanceTimersByTime(85_000);
    expect(timeout.countdown()).toBe('45 sec. ');
    expect(logout).not.toHaveBeenCalled();
    // With 45 seconds left, this goes one second past the end.
    vi.advanceTimersByTime(46_000);
    expect(logout).toHaveBeenCalledExactlyOnceWith('Timer - timed out', undefined);
    expect(TestBed.inject(LocalStorageService).getLocalStorage('isSessionExpired')).toBe('Yes');
  });

  it('starts afresh, and tells the back office, when the user stays', () => {
    timeout.resetTimer();
    vi.advanceTimersByTime(26 * minute);
    timeout.extendSession();
    TestBed.inject(HttpTestingController).expectOne(endpointUrl('getSessionTokenExtended'));
    expect(close).toHaveBeenCalled();
    // Fifty minutes in all, but only 24 since the user chose to stay: one short of the next
    // warning.
    vi.advanceTimersByTime(24 * minute);
    expect(timeout.warning).toBeUndefined();
    expect(logout).not.toHaveBeenCalled();
  });

  it('counts work in another tab as activity, before and during the warning', () => {
    const workElsewhere = () => auth.setLastActivity(Date.now());
    timeout.resetTimer();
    vi.advanceTimersByTime(20 * minute);
    workElsewhere();
    // Activity at minute 20 moves the warning to minute 45; this is minute 44.
    vi.advanceTimersByTime(24 * minute);
    expect(timeout.warning).toBeUndefined();
    vi.advanceTimersByTime(2 * minute);
    expect(timeout.warning).toBeDefined();
    workElsewhere();
    // Without the activity at minute 46, the session would have ended at minute 50.
    vi.advanceTimersByTime(10 * minute);
    expect(timeout.warning).toBeUndefined();
    expect(logout).not.toHaveBeenCalled();
  });

  it('takes long work for activity, but not in a tab whose company another one changed', () => {
    timeout.resetTimer();
    timeout.isWorking = true;
    vi.advanceTimersByTime(60 * minute);
    expect(timeout.warning).toBeUndefined();
    vi.spyOn(auth, 'isOutOfDate').mockReturnValue(true);
    // Work no longer counts, so a full idle time runs out, with a minute to spare.
    vi.advanceTimersByTime(31 * minute);
    expect(logout).toHaveBeenCalledWith('Timer - timed out', undefined);
  });

  it('ends with the session, also when the user stays on the page', () => {
    timeout.resetTimer();
    auth.clearLocalStorage(undefined, true);
    // Twice the idle time passes, so a timer left running would show.
    vi.advanceTimersByTime(60 * minute);
    expect(timeout.warning).toBeUndefined();
    expect(logout).not.toHaveBeenCalled();
  });

  it('leaves sessions alone whose idle time is no longer than the warning', () => {
    // Five minutes less five for the warning leaves no time before it.
    auth.setUserIdleTime(5 * minute);
    timeout.resetTimer();
    vi.advanceTimersByTime(60 * minute);
    expect(timeout.warning).toBeUndefined();
    expect(logout).not.toHaveBeenCalled();
  });
});
