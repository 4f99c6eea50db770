/*
 * Builds two sets of routes, the employee search and the admin pages, around the same staff
 * portal, each with its texts resolved first.
 */
import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { StaffPortal } from './staff-portal';

export default inStaffPortal([
  {
    path: '',
    loadComponent: () =>
      import('../../internal/search/internal-employee-search').then(
        (file) => file.InternalEmployeeSearch,
      ),
  },
]);

export const adminPages = inStaffPortal([
  { path: '', loadChildren: () => import('../../internal/admin/admin.routes') },
]);

/**
 * Has to stay a function declaration: the exports above call it while the module loads, when a
 * const would not be set yet.
 */
function inStaffPortal(children: Routes): Routes {
  return [
    {
      path: '',
      component: StaffPortal,
      resolve: { texts: () => inject(I18).load_internalEmployee_Language('lang_internal') },
      children,
    },
  ];
}
