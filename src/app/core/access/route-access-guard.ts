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
  // Another user, or the other portal, has other pages: the user is asked to reload this one.
  if (authService.askToReload()) return false;
  if (!authService.isSignInComplete()) {
    // The sign-in page goes there afterwards.
    authService.redirectUrl = /^\/(client|employee)\//.test(url) ? url : '';
    return router.parseUrl(authService.getInternalLogin() === 'i' ? '/login?loginType=i' : '/');
  }
  const [path] = url.split(/[?#]/);
  const startPage = startPages[authService.getUserType()!];
  if (isOfOtherRole(path) || isOfPortalBefore(path) || isOnboardingOver(path)) {
    return router.parseUrl(startPage);
  }
  if (isHeldInOnboarding(path)) return router.parseUrl('/onboarding');
  const menuAccess = inject(MenuAccess);
  if (!menuAccess.isRouteAccess(url)) {
    const section = path === startPage ? path.replace('/dashboard', '') : path;
    // Some only lead on to a page that the user may not see either: then the next one has its turn.
    const untried = router.currentNavigation()?.extras.info as string[] | undefined;
    const [firstPage, ...others] = untried ?? menuAccess.pagesOf(section);
    if (firstPage) return new RedirectCommand(router.parseUrl(firstPage), { info: others });
    // The address stays, so that the user sees what was refused and can mend it.
    return new RedirectCommand(router.parseUrl('/**'), { browserUrl: url });
  }
  inject(SessionTimeoutService).resetTimer();
  return true;
};

/** Staff become a user and themselves again, while the browser remembers pages of both. */
function isOfOtherRole(path: string): boolean {
  const authService = inject(AuthService);
  const isForStaff = isWithin(path, '/Iemployee') || isWithin(path, '/sv-admin-portal');
  return authService.getUserType() === 'I'
    ? !isForStaff
    : isForStaff && authService.isStaffActing();
}

/** After a change of portal, "back" leads to pages of the other one. */
function isOfPortalBefore(path: string): boolean {
  const userType = inject(AuthService).getUserType();
  const isOfOtherPortal =
    (userType === 'C' && isWithin(path, '/employee')) ||
    (userType === 'E' && isWithin(path, '/client'));
  return isOfOtherPortal && inject(Router).currentNavigation()?.trigger === 'popstate';
}

/** The onboarding is open to client users only, and only until their company is live. */
function isOnboardingOver(path: string): boolean {
  const authService = inject(AuthService);
  const isOpen =
    authService.getUserType() === 'C' &&
    (isOnboardingUnfinished() || authService.getIsGswClient() === 'Yes');
  return isWithin(path, '/onboarding') && !isOpen;
}

/** A client that has not finished onboarding sees of its portal the support page only. */
function isHeldInOnboarding(path: string): boolean {
  return (
    inject(AuthService).getUserType() === 'C' &&
    isWithin(path, '/client') &&
    !isWithin(path, '/client/support') &&
    isOnboardingUnfinished()
  );
}

function isOnboardingUnfinished(): boolean {
  return !inject(LocalStorageService).getLocalStorage('isOnboardingDone');
}
