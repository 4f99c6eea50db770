import { Routes } from '@angular/router';
import { Login } from './login/login';

export const signInRoutes: Routes = [
  { path: '', pathMatch: 'full', component: Login },
  { path: 'login', component: Login },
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
