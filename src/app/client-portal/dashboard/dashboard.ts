import { Component, signal } from '@angular/core';
import { pageTitle } from '../../core/page/page-title';
import { CardGrid } from '../../core/ui/card/card-grid';
import { DashboardAlerts } from './dashboard-alerts';
import { MobileAppBanner } from './mobile-app-banner';
import { clientWidgets } from './widgets';

/** Where client users land. */
@Component({
  selector: 'app-dashboard',
  imports: [CardGrid, DashboardAlerts, MobileAppBanner],
  template: `
    <h1 class="visually-hidden">Dashboard</h1>
    @if (!isInWidgetReorderMode()) {
      <app-dashboard-alerts callType="ClMrkNws" />
      <app-mobile-app-banner />
    }
    <app-card-grid
      savedAs="cswDashboard"
      [widgets]="widgets"
      [(isInWidgetReorderMode)]="isInWidgetReorderMode"
    />
  `,
})
export class Dashboard {
  protected readonly widgets = clientWidgets();
  protected readonly isInWidgetReorderMode = signal(false);

  constructor() {
    pageTitle(() => 'Dashboard');
  }
}
