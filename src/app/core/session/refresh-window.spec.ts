/*
 * Follows the lock of a refresh through its five minutes on fake timers.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from './auth-service';
import { RefreshWindow } from './refresh-window';

it('locks a refresh for five minutes, and again in the next company', () => {
  vi.useFakeTimers();
  const refresh = TestBed.runInInjectionContext(() => new RefreshWindow());
  refresh.start();
  // Of 300 seconds 239 have passed, which leaves 61: one minute and one second.
  vi.advanceTimersByTime(239_000);
  expect(refresh.timeLeft()).toBe('Remaining : 1 minutes 1 second(s). ');
  vi.advanceTimersByTime(61_000);
  expect(refresh.isLocked()).toBe(false);
  TestBed.inject(AuthService).cachesDropped.next();
  expect(refresh.isLocked()).toBe(true);
  vi.useRealTimers();
});
