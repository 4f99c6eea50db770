import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { defaultIfEmpty, map, type Observable } from 'rxjs';
import { MenuAccess } from '../core/access/menu-access';
import { SubnavService, type Tab } from '../core/page/subnav-service';

/** The tabs that have a page among the routes and that the user may open. */
export function setupTabs(routes: Routes): Observable<Tab[]> {
  const menuAccess = inject(MenuAccess);
  return inject(SubnavService)
    .getSubnavData()
    .pipe(
      map(({ subMenuOptions }) =>
        menuAccess
          .compareSecondaryMenuData('SETUPHDR', subMenuOptions)
          .filter((tab) => routes.some(({ path }) => path === tab.route)),
      ),
      defaultIfEmpty([]),
    );
}
