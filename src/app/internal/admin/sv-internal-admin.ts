/*
 * Frames the admin pages with a heading, a tab for each option the user may see, and an outlet.
 * The options are worked out once, before the constructor body runs, which then navigates to the
 * first.
 */
import { Component, inject } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { PageHeading } from '../../core/page/page-heading';
import { TabBar } from '../../core/page/tab-bar';
import { filterAdminMenuOptionsByUserSecuirty } from './admin-menu';

/** The frame of the admin pages. It opens on the first one, whichever address was asked for. */
@Component({
  selector: 'app-sv-internal-admin',
  imports: [PageHeading, RouterOutlet, TabBar],
  template: `
    <app-page-heading text="Admin Portal" [parent]="{ name: 'BACK', url: '/Iemployee' }" />
    <app-tab-bar label="Admin pages" [tabs]="options" />
    <router-outlet />
  `,
})
export class SvInternalAdmin {
  protected readonly options = filterAdminMenuOptionsByUserSecuirty();

  constructor() {
    if (this.options.length) {
      // Replaces the history entry, so that "back" doesn't return to the address that led here.
      inject(Router).navigateByUrl(`/sv-admin-portal/${this.options[0].route}`, {
        replaceUrl: true,
      });
    }
  }
}
