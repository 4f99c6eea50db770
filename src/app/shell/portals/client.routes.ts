/*
 * Lays out the addresses of the client portal. ClientPortal surrounds all the pages, and its texts
 * are resolved before it opens. The code of a page or area is fetched when its address is first
 * visited, and an address without a further path is redirected to the dashboard.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { ClientPortal } from './client-portal';

/** Each area, loaded on demand. `shell/header/menu.ts` names those that the menu offers. */
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    // A named export has to be picked from the loaded module. The loadChildren entries below do
    // without this, because the router takes a module's default export by itself, so those route
    // files must keep theirs.
    loadComponent: () => import('../../client-portal/dashboard/dashboard').then((m) => m.Dashboard),
  },
  {
    path: 'order-w2s',
    loadComponent: () =>
      import('../../year-end/copy-order/order-copies').then((m) => m.OrderCopiesPage),
  },
  {
    path: 'support',
    loadComponent: () => import('../../support/tickets/support').then((m) => m.Support),
  },
  { path: 'reports', loadChildren: () => import('../../reporting/reports.routes') },
  { path: 'payroll', loadChildren: () => import('../../payroll-run/payroll-run.routes') },
  { path: 'setup', loadChildren: () => import('../../setup/setup.routes') },
  { path: 'employees', loadChildren: () => import('../../employees/employees.routes') },
  { path: 'benefits', loadChildren: () => import('../../benefits/benefits.routes') },
  { path: 'hr-resources', loadChildren: () => import('../../hr-resources/hr-resources.routes') },
  {
    path: 'workers-comp-and-safety',
    loadComponent: () =>
      import('../../hr-resources/workers-comp/workers-comp-and-safety').then(
        (m) => m.WorkersCompAndSafety,
      ),
  },
  {
    path: 'hollark',
    loadComponent: () => import('../../hr-resources/hollark/hollark').then((m) => m.Hollark),
  },
  {
    path: 'discounts',
    loadComponent: () => import('../../hr-resources/discounts/discounts').then((m) => m.Discounts),
  },
];

/**
 * The router activates the portal after the resolver has finished, so frame and pages can count on
 * the texts. Moving between the child pages leaves the portal in place.
 */
export default [
  {
    path: '',
    component: ClientPortal,
    resolve: { texts: () => inject(I18).load_CSW_Language('lang_client') },
    children: pages,
  },
] satisfies Routes;
