import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { PageHeading } from '../core/page/page-heading';
import { TabBar } from '../core/page/tab-bar';
import { setupTabs } from './tabs';

/** The frame of the area in which a company looks after its own codes and records. */
@Component({
  selector: 'app-setup',
  imports: [PageHeading, RouterOutlet, TabBar],
  template: `
    <app-page-heading text="Company Details" />
    @if (tabs(); as tabs) {
      <app-tab-bar label="Company setup" [tabs]="tabs" />
    }
    <router-outlet />
  `,
})
export class Setup {
  protected readonly tabs = toSignal(setupTabs(inject(ActivatedRoute).routeConfig!.children!));
}
