/*
 * Lays out the addresses of the employee portal. EmployeePortal surrounds all the pages and opens
 * after its texts have been resolved. Pages and areas are fetched when they are first visited, and
 * two short addresses are mere redirects, the empty one to the dashboard and resources to
 * human-resources.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { EmployeePortal } from './employee-portal';

/** Each area, loaded on demand. `shell/header/menu.ts` names those that the menu offers. */
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  {
    path: 'dashboard',
    loadComponent: () =>
      import('../../employee-portal/dashboard/dashboard').then((file) => file.EmployeeDashboard),
    // Reports that open in place of the cards.
    children: [
      {
        path: 'approval-requests-processed',
        // The employee portal's widePages pattern spells out the addresses of both reports, such
        // as /employee/dashboard/time-off-planned. A path renamed here has to be renamed there
        // too, or the rail stays beside the report.
        loadComponent: () =>
          import('../../tasks/request-status').then((file) => file.RequestStatus),
      },
      {
        path: 'time-off-planned',
        loadComponent: () =>
          import('../../tasks/time-off-planned').then((file) => file.TimeOffPlanned),
      },
    ],
  },
  {
    path: 'profile',
    // The router uses the default export of the loaded module, so the route files must keep one.
    loadChildren: () => import('../../employee-portal/profile/profile.routes'),
  },
  {
    path: 'compensation',
    loadChildren: () => import('../../employee-portal/compensation/compensation.routes'),
  },
  {
    path: 'benefits',
    loadChildren: () => import('../../employee-portal/benefits/benefits.routes'),
  },
  {
    path: 'human-resources',
    loadComponent: () =>
      import('../../employee-portal/human-resources/human-resources').then(
        (file) => file.HumanResources,
      ),
  },
  // Where quick links lead.
  { path: 'resources', redirectTo: 'human-resources' },
  {
    path: 'perks-discounts',
    loadComponent: () =>
      import('../../employee-portal/discounts/perks-and-discounts').then(
        (file) => file.PerksAndDiscounts,
      ),
  },
  {
    path: 'emp-documents',
    loadChildren: () => import('../../employee-portal/documents/documents.routes'),
  },
];

/**
 * The resolver sits on the portal's own route, so the texts are there before any page below it is
 * created.
 */
export default [
  {
    path: '',
    component: EmployeePortal,
    resolve: { texts: () => inject(I18).load_ESW_Language('lang_emp') },
    children: pages,
  },
] satisfies Routes;
