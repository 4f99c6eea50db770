/*
 * Makes a child route of the admin frame from each menu option, loaded only when it is opened. Its
 * guard looks up the codes at activation; without the right one it returns the portal's start
 * address, and the router redirects there.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { IS_TAB_PAGE } from '../../core/page/page-heading';
import { adminMenuOptions, filterAdminMenuOptionsByUserSecuirty } from './admin-menu';
import { SvInternalAdmin } from './sv-internal-admin';

export default [
  {
    path: '',
    component: SvInternalAdmin,
    children: adminMenuOptions.map(({ route, menuCode, loadComponent }) => ({
      path: route,
      loadComponent,
      providers: [{ provide: IS_TAB_PAGE, useValue: true }],
      canActivate: [
        () =>
          filterAdminMenuOptionsByUserSecuirty().some((option) => option.menuCode === menuCode) ||
          inject(Router).parseUrl('/sv-admin-portal'),
      ],
    })),
  },
] satisfies Routes;
