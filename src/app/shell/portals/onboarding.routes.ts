/*
 * Lays out the addresses of the onboarding portal, with each page fetched on its first visit. An
 * outer route holds what the whole area needs, its texts and WizardKeepAlive, and the portal with
 * its pages lies below.
 */
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { OnboardingPortal } from './onboarding-portal';
import { WizardKeepAlive } from './wizard-keep-alive';

/** Pages inside the shell. */
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () =>
      import('../../onboarding/dashboard/onboarding-dashboard').then(
        (file) => file.OnboardingDashboard,
      ),
  },
  {
    path: 'support',
    loadComponent: () => import('../../support/tickets/support').then((m) => m.Support),
  },
  {
    path: 'onboarding-completed',
    loadComponent: () =>
      import('../../onboarding/submission/onboarding-completed').then(
        (file) => file.OnboardingCompleted,
      ),
  },
  { path: 'wizard', loadChildren: () => import('../../onboarding/wizard/wizard.routes') },
];

/**
 * Injecting WizardKeepAlive is what creates it. The initializer does so when the router makes this
 * route's injector, without waiting for a component to ask for it.
 */
export default [
  {
    path: '',
    providers: [provideEnvironmentInitializer(() => inject(WizardKeepAlive))],
    resolve: { texts: () => inject(I18).load_Onboarding_Language('lang_onboard') },
    children: [{ path: '', component: OnboardingPortal, children: pages }],
  },
] satisfies Routes;
