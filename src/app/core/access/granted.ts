import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { scan } from 'rxjs';
import { MenuAccess } from './menu-access';
import { AuthService } from '../session/auth-service';

/** Whether a widget is granted; asked again when another user or company takes over. */
export function granted(ask: (menuAccess: MenuAccess) => boolean): Signal<boolean> {
  const menuAccess = inject(MenuAccess);
  const takeovers = toSignal(inject(AuthService).cachesDropped.pipe(scan((count) => count + 1, 0)));
  return computed(() => {
    takeovers();
    return ask(menuAccess);
  });
}
