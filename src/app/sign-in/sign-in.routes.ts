import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes, UrlMatcher } from '@angular/router';
import { startPages } from '../core/access/start-pages';
import { AuthService } from '../core/session/auth-service';
import { Login } from './login/login';

/** One page at two addresses, so that what it says stays when the one leads to the other. */
const signInPage: UrlMatcher = (segments) =>
  ['', 'login'].includes(segments.join('/')) ? { consumed: segments } : null;

/**
 * Whoever opens the page signs in anew. Nobody is signed out by an address of the portal that leads here, by
 * "back", or by a browser that opens its former tabs.
 */
const signedOutGuard: CanActivateFn = ({ queryParamMap }) => {
  const authService = inject(AuthService);
  const router = inject(Router);
  const [opening] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const isOpened = !router.navigated && opening?.type !== 'back_forward';
  const isWanted = isOpened || queryParamMap.has('dlnk');
  return (
    isWanted ||
    !authService.isSignInComplete() ||
    router.parseUrl(startPages[authService.getUserType()!])
  );
};

export const signInRoutes: Routes = [
  { matcher: signInPage, component: Login, canActivate: [signedOutGuard] },
  {
    path: 'esw-user-registration',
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
