import { Routes, UrlMatcher } from '@angular/router';
import { Login } from './login/login';

/** One page at two addresses, so that what it says stays when the one leads to the other. */
const signInPage: UrlMatcher = (segments) =>
  ['', 'login'].includes(segments.join('/')) ? { consumed: segments } : null;

export const signInRoutes: Routes = [
  { matcher: signInPage, component: Login },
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
