import { inject } from '@angular/core';
import { defaultIfEmpty, map, type Observable } from 'rxjs';
import { MenuAccess } from '../core/access/menu-access';
import { SubnavService, type Tab } from '../core/page/subnav-service';

/** The tabs that the user may open. */
export function setupTabs(): Observable<Tab[]> {
  const menuAccess = inject(MenuAccess);
  return inject(SubnavService)
    .getSubnavData()
    .pipe(
      map(({ subMenuOptions }) => menuAccess.compareSecondaryMenuData('SETUPHDR', subMenuOptions)),
      defaultIfEmpty([]),
    );
}
