import { inject } from '@angular/core';
import { CanActivateChildFn, GuardResult, RedirectCommand, Router } from '@angular/router';
import { AuthService } from '../session/auth-service';
import { SessionTimeoutService } from '../session/session-timeout-service';
import { LocalStorageService } from '../storage/local-storage-service';
import { MenuAccess } from './menu-access';
import { isWithin } from './route-patterns';
import { startPages } from './start-pages';

/**
 * For `canActivate` and `canActivateChild` of every page behind the sign-in. Not for `canMatch`, which
 * runs before the wanted address is known.
 */
export const routeAccessGuard: CanActivateChildFn = (_route, { url }): GuardResult => {
  const authService = inject(AuthService);
  const router = inject(Router);
  if (!authService.isSignInComplete()) {
    // The sign-in page goes there afterwards.
    authService.redirectUrl = /^\/(client|employee)\//.test(url) ? url : '';
    return router.parseUrl(authService.getInternalLogin() === 'i' ? '/login?loginType=i' : '/');
  }
  const startPage = startPageOfStaff(url) ?? startPageAfterToggle(url) ?? startPageOfLive(url);
  if (startPage) return router.parseUrl(startPage);
  if (isHeldInOnboarding(url)) return router.parseUrl('/onboarding');
  const menuAccess = inject(MenuAccess);
  if (!menuAccess.isRouteAccess(url)) {
    const isStartPage = url === startPages[authService.getUserType()!];
    const firstPage = menuAccess.firstPageOf(isStartPage ? url.replace('/dashboard', '') : url);
    if (firstPage) return router.parseUrl(firstPage);
    // The address stays, so that the user sees what was refused and can mend it.
    return new RedirectCommand(router.parseUrl('/**'), { browserUrl: url });
  }
  inject(SessionTimeoutService).resetTimer();
  return true;
};

/** A client that has not finished onboarding sees of its portal the support page only. */
function isHeldInOnboarding(url: string): boolean {
  const [path] = url.split(/[?#]/);
  return (
    inject(AuthService).getUserType() === 'C' &&
    isWithin(path, '/client') &&
    !isWithin(path, '/client/support') &&
    isOnboardingOpen()
  );
}

/** After a change of portal, "back" leads to pages of the other one. */
function startPageAfterToggle(url: string): string | undefined {
  const userType = inject(AuthService).getUserType();
  const [path] = url.split(/[?#]/);
  const isOfOtherPortal =
    (userType === 'C' && isWithin(path, '/employee')) ||
    (userType === 'E' && isWithin(path, '/client'));
  const goesBack = inject(Router).currentNavigation()?.trigger === 'popstate';
  return goesBack && isOfOtherPortal ? startPages[userType!] : undefined;
}

/** The onboarding is open to client users only, and only until their company is live. */
function startPageOfLive(url: string): string | undefined {
  const authService = inject(AuthService);
  const userType = authService.getUserType();
  const inOnboarding =
    userType === 'C' && (isOnboardingOpen() || authService.getIsGswClient() === 'Yes');
  return isWithin(url.split(/[?#]/)[0], '/onboarding') && !inOnboarding
    ? startPages[userType!]
    : undefined;
}

function isOnboardingOpen(): boolean {
  return !inject(LocalStorageService).getLocalStorage('isOnboardingDone');
}

/**
 * Staff become a user and themselves again, while the browser remembers pages of both: those of the
 * other role lead to the start page of the present one.
 */
function startPageOfStaff(url: string): string | undefined {
  const authService = inject(AuthService);
  const userType = authService.getUserType();
  const [path] = url.split(/[?#]/);
  const isForStaff = isWithin(path, '/Iemployee') || isWithin(path, '/sv-admin-portal');
  const isOfOtherRole = userType === 'I' ? !isForStaff : isForStaff && authService.isStaffActing();
  return isOfOtherRole ? startPages[userType!] : undefined;
}
