import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { PageConfigService } from '../../core/page/page-config-service';
import { AreaStart } from '../area-start';
import { EmployeePortal } from './employee-portal';

/** An area adds its route, loaded on demand; the menu offers it from then on. */
const pages: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
  { path: 'dashboard', component: AreaStart },
  {
    path: 'profile',
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'taxWithholding' },
      {
        path: 'taxWithholding',
        loadComponent: () =>
          import('../../employees/tax-withholding/own-tax-withholding').then(
            (file) => file.OwnTaxWithholding,
          ),
      },
    ],
  },
  {
    path: 'compensation',
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'tax-statements' },
      {
        path: 'tax-statements',
        loadComponent: () =>
          import('../../year-end/tax-statements/tax-statements').then((file) => file.TaxStatements),
      },
    ],
  },
  {
    path: 'emp-documents',
    loadChildren: () => import('../../employee-portal/documents/documents.routes'),
  },
];

export default [
  {
    path: '',
    component: EmployeePortal,
    providers: [PageConfigService],
    resolve: { texts: () => inject(I18).load_ESW_Language('lang_emp') },
    children: pages,
  },
] satisfies Routes;
