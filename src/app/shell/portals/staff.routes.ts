import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { PageConfigService } from '../../core/page/page-config-service';
import { StaffPortal } from './staff-portal';

const pages: Routes = [
  {
    path: '',
    loadComponent: () =>
      import('../../internal/search/internal-employee-search').then(
        (file) => file.InternalEmployeeSearch,
      ),
  },
];

export default [
  {
    path: '',
    component: StaffPortal,
    providers: [PageConfigService],
    resolve: { texts: () => inject(I18).load_internalEmployee_Language('lang_internal') },
    children: pages,
  },
] satisfies Routes;
