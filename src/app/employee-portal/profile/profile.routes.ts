/*
 * Lists the pages of the employee's profile: a status history outside the tabs, and a section
 * whose tabs depend on the employee's rights. Each page is loaded when its route is first opened.
 * The order of the tabs matters, since an address without a permitted tab leads to the first
 * permitted one.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { sectionRoutes } from '../section/section';

/**
 * `status` has to come before the section. The section has an empty path and a `**` child, so it
 * would otherwise match this address first and redirect it to a tab.
 */
export default [
  {
    path: 'status',
    canActivate: [
      () =>
        inject(MenuAccess).isAllowAccessESWSecondary('EMPLOYMENTHISTORYSUB') ||
        inject(Router).parseUrl('/employee/profile'),
    ],
    // Loaded after the guard agrees; an employee without the right is redirected without fetching
    // the page.
    loadComponent: () => import('./history/status-history').then((file) => file.StatusHistory),
  },
  ...sectionRoutes({
    route: 'profile',
    // A function rather than a text, because the section calls it with its own `I18` inside a
    // computed, so the heading follows the texts.
    heading: (i18) => i18.comp_profile().title,
    tabs: [
      {
        route: 'personal',
        caption: (i18) => i18.comp_profile().nav_data.txt_personal,
        menuSubName: 'MYINFORMATIONSUB',
        page: {
          loadComponent: () =>
            import('../../employees/personal-details/personal-details').then(
              (file) => file.PersonalDetails,
            ),
        },
      },
      {
        route: 'taxWithholding',
        caption: (i18) => i18.comp_profile().nav_data.txt_withholding,
        menuSubName: 'TAXWITHHOLDINGSUB',
        page: {
          loadComponent: () =>
            import('../../employees/tax-withholding/own-tax-withholding').then(
              (file) => file.OwnTaxWithholding,
            ),
        },
      },
      {
        route: 'empDirectDeposit',
        caption: (i18) => i18.comp_profile().nav_data.txt_deposit,
        menuSubName: 'DIRECTDEPOSITSUB',
        page: {
          loadComponent: () =>
            import('./direct-deposit/direct-deposit').then((file) => file.EmployeeDirectDeposit),
        },
      },
      {
        route: 'employeeHistory',
        // This tab needs the same right as `status` above. `StatusHistory` names its address as
        // the parent page, so a new `route` must be changed there too.
        caption: (i18) => i18.comp_profile().nav_data.txt_history,
        menuSubName: 'EMPLOYMENTHISTORYSUB',
        page: {
          loadComponent: () =>
            import('./history/employee-history').then((file) => file.EmployeeHistory),
        },
      },
    ],
  }),
] satisfies Routes;
