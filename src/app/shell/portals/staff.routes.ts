import { inject } from '@angular/core';
import { Routes } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { PageConfigService } from '../../core/page/page-config-service';
import { AreaStart } from '../area-start';
import { StaffPortal } from './staff-portal';

/** An area adds its route, loaded on demand; the menu offers it from then on. */
const pages: Routes = [{ path: '', component: AreaStart }];

export default [
  {
    path: '',
    component: StaffPortal,
    providers: [PageConfigService],
    resolve: { texts: () => inject(I18).load_internalEmployee_Language('lang_internal') },
    children: pages,
  },
] satisfies Routes;
