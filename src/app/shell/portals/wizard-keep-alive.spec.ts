import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NEVER, throwError } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { WizardKeepAlive } from './wizard-keep-alive';

@Component({ template: '' })
class Page {}

it('extends the session every ten minutes, from one long page to the next', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideRouter([{ path: '**', component: Page }])],
  });
  const extended = vi
    .spyOn(TestBed.inject(AuthService), 'getSessionTokenExtended')
    .mockReturnValue(NEVER);
  TestBed.inject(WizardKeepAlive);
  const stay = async (url: string, minutes: number) => {
    await TestBed.inject(Router).navigateByUrl(`/onboarding/wizard/${url}`);
    vi.advanceTimersByTime(minutes * 60_000);
    return extended.mock.calls.length;
  };
  expect(await stay('setup-client/business-structure', 6)).toBe(0);
  expect(await stay('setup-client/job-costing', 5)).toBe(1);
  expect(await stay('employee-information/employee-status', 30)).toBe(1);
  expect(await stay('payroll-information/payroll-structure', 25)).toBe(3);

  // The computer slept, and has no connection at first.
  extended.mockReturnValueOnce(throwError(() => new Error('offline')));
  vi.setSystemTime(Date.now() + 27 * 60_000);
  vi.advanceTimersByTime(1000);
  expect(extended).toHaveBeenCalledTimes(4);
  vi.advanceTimersByTime(10_000);
  expect(extended).toHaveBeenCalledTimes(5);
  vi.useRealTimers();
});
