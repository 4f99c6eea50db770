/*
 * Maps the first part of an address to the code that is loaded for it, so that each portal is
 * fetched only when somebody opens it. The router takes the first match from top to bottom, which
 * is why `**` has to stay last. `routeAccessGuard` covers only the children of the empty path.
 */
import { Routes } from '@angular/router';
import { reportLinks } from './core/access/report-links';
import { routeAccessGuard } from './core/access/route-access-guard';
import { developmentRoutes } from './development/development.routes';
import { signInRoutes } from './sign-in/sign-in.routes';

export const routes: Routes = [
  ...signInRoutes,
  {
    path: '',
    canActivateChild: [routeAccessGuard],
    children: [
      { path: 'client', loadChildren: () => import('./shell/portals/client.routes') },
      { path: 'employee', loadChildren: () => import('./shell/portals/employee.routes') },
      { path: 'onboarding', loadChildren: () => import('./shell/portals/onboarding.routes') },
      { path: 'Iemployee', loadChildren: () => import('./shell/portals/staff.routes') },
      {
        path: 'sv-admin-portal',
        // The same file serves two portals: its default export above, and `adminPages` here.
        loadChildren: () => import('./shell/portals/staff.routes').then((file) => file.adminPages),
      },
    ],
  },
  ...reportLinks,
  ...developmentRoutes,
  {
    path: 'otasso',
    loadComponent: () =>
      import('./core/partners/interim-timevendor-sso').then((file) => file.InterimTimevendorSso),
  },
  {
    path: '**',
    loadComponent: () =>
      import('./shell/page-not-found/page-not-found').then((file) => file.PageNotFound),
  },
];
