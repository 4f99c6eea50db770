/*
 * Renders the navbar with the real session service and clicks its dropdown entries. Only the outer
 * effects are replaced: navigation, the question about unsaved work and the logout. `show`
 * prepares a session and returns the entries for the tests to click.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { SessionTimeoutService } from '../../core/session/session-timeout-service';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { HeaderState } from '../header/header-state';
import { Navbar } from './navbar';

/**
 * Type, name and rights are set before the component is created, so the first rendering already
 * has them. The entries are an array taken once, which doesn't follow later renderings.
 */
function show(accessCodes: string[], name: string) {
  TestBed.configureTestingModule({
    providers: [HeaderState, provideHttpClient(), provideRouter([]), provideTranslateService()],
  });
  const authService = TestBed.inject(AuthService);
  authService.setUserType('E');
  authService.setLoggedInName(name);
  authService.setMenuData({
    menuAccessServices: accessCodes.map((menuAccessCode) => ({ menuAccessCode })),
  });
  const fixture = TestBed.createComponent(Navbar);
  fixture.detectChanges();
  const entries = [...fixture.nativeElement.querySelectorAll('.dropdown-item')] as HTMLElement[];
  return { authService, entries };
}

it('offers a password change with the right to it', () => {
  expect(show([], 'Doe, Jane').entries.length).toBe(1);
  // The first `show` has instantiated the test module, and TestBed refuses a new configuration
  // until it is reset.
  TestBed.resetTestingModule();
  expect(show(['CHANGEUSERPASSSUB'], 'Doe, Jane').entries.length).toBe(2);
});

it('leads staff who act for a user back to their own page', async () => {
  // The part before the caret is the staff member, the rest the user acted for; only `admin1` may
  // be left afterwards.
  const { authService, entries } = show([], 'admin1 ^ Doe, Jane');
  authService.setClientId('1001');
  authService.storeSession(
    { responseProfile: { userType: 'E', sessionToken: 'token', sessionTimeOutSeconds: 1800 } },
    'switch',
  );
  // The test router has no routes, so a real navigation to `/Iemployee` would fail.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  entries[0].click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith('/Iemployee'));
  expect(authService.getUserType()).toBe('I');
  expect(authService.getLoggedInName()).toBe('admin1');
  expect(authService.getToken()).toBe('token');
  expect(authService.getClientID()).toBeNull();
});

it('logs out only once unsaved work is given up', async () => {
  const { entries } = show([], 'Doe, Jane');
  const canLeave = vi.spyOn(TestBed.inject(UnsavedWork), 'canLeave').mockResolvedValue(false);
  const logout = vi.spyOn(TestBed.inject(SessionTimeoutService), 'logoutSession').mockReturnValue();
  entries[0].click();
  // Waits until the refusal has arrived. Without this the next check would pass merely because the
  // click handler is still waiting.
  await canLeave.mock.results[0].value;
  expect(logout).not.toHaveBeenCalled();
  canLeave.mockResolvedValue(true);
  entries[0].click();
  await vi.waitFor(() => expect(logout).toHaveBeenCalledWith('navbar - logout'));
});
