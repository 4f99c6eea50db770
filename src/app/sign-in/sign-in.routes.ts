import { DOCUMENT, inject } from '@angular/core';
import { CanActivateFn, Router, Routes, UrlMatcher } from '@angular/router';
import { startPages } from '../core/access/start-pages';
import { I18 } from '../core/i18n/i18';
import { AuthService } from '../core/session/auth-service';
import { isSignInPage } from '../core/session/load-page';
import { isUnsavedElsewhere } from '../core/unsaved-work/unsaved-elsewhere';
import { Login } from './login/login';
import { LoginService } from './login/login-service';

/** One page at two addresses, so that what it says stays when the one leads to the other. */
const signInPage: UrlMatcher = (segments) =>
  ['', 'login'].includes(segments.join('/')) ? { consumed: segments } : null;

/**
 * Whoever opens the page signs in anew. Nobody is signed out by an address of the portal that leads here, by
 * "back", by a tab that is loaded again, be it by the browser, or by the portal itself, nor while another tab
 * holds unsaved work: then the sign-in asks.
 */
const signedOutGuard: CanActivateFn = async ({ queryParamMap: query }) => {
  const authService = inject(AuthService);
  const loginService = inject(LoginService);
  const router = inject(Router);
  // The router leaves a state at each page that it has shown.
  const isFirstPage = !router.navigated && !history.state;
  // Until the page is there, the address is still the one that was opened.
  const isItsAddress = isSignInPage(inject(DOCUMENT).location.pathname);
  const isOpened = (isFirstPage && isItsAddress) || query.has('dlnk');
  const isByPortal = query.has('by') || authService.isOnRegistration();
  const endsSession = isOpened && !isByPortal && authService.isLoggedIn();
  loginService.endsSession = endsSession && !(await isUnsavedElsewhere());
  return (
    isOpened ||
    isByPortal ||
    !authService.isSignInComplete() ||
    router.parseUrl(startPages[authService.getUserType()!])
  );
};

export const signInRoutes: Routes = [
  { matcher: signInPage, component: Login, canActivate: [signedOutGuard] },
  {
    path: 'esw-user-registration',
    resolve: { texts: () => inject(I18).load_Registration_Language('lang_app') },
    loadComponent: () => import('./registration/registration').then((file) => file.Registration),
  },
  {
    path: 'mobile/biometric-settings',
    loadComponent: () =>
      import('./mobile/biometric-settings').then((file) => file.BiometricSettings),
  },
  {
    path: 'mobile/system-alert',
    loadComponent: () => import('./mobile/system-alert').then((file) => file.SystemAlert),
  },
];
