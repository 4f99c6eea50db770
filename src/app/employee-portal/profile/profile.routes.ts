import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { sectionRoutes, type SectionTab } from '../section/section';

const tabs: SectionTab[] = [
  {
    route: 'personal',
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
    menuSubName: 'DIRECTDEPOSITSUB',
    page: {
      loadComponent: () =>
        import('./direct-deposit/direct-deposit').then((file) => file.EmployeeDirectDeposit),
    },
  },
  {
    route: 'employeeHistory',
    menuSubName: 'EMPLOYMENTHISTORYSUB',
    page: {
      loadComponent: () =>
        import('./history/employee-history').then((file) => file.EmployeeHistory),
    },
  },
];

export default [
  {
    path: 'status',
    canActivate: [
      () =>
        inject(MenuAccess).isAllowAccessESWSecondary('EMPLOYMENTHISTORYSUB') ||
        inject(Router).parseUrl('/employee/profile'),
    ],
    loadComponent: () => import('./history/status-history').then((file) => file.StatusHistory),
  },
  ...sectionRoutes({
    route: 'profile',
    texts: (i18) => {
      const { title, nav_data } = i18.comp_profile();
      return { title, SubNavMenu: tabs.map((_, index) => ({ name: nav_data[index].title })) };
    },
    tabs,
  }),
] satisfies Routes;
