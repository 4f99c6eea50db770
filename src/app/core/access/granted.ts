import { computed, inject, Signal } from '@angular/core';
import { MenuAccess } from './menu-access';

/** Whether a widget is granted; asked again when another user or company takes over. */
export function granted(ask: (menuAccess: MenuAccess) => boolean): Signal<boolean> {
  const menuAccess = inject(MenuAccess);
  return computed(() => ask(menuAccess));
}
