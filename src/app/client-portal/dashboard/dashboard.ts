/*
 * Lays out the client dashboard: alerts and a banner on top, the grid of cards below. The cards
 * come from `clientWidgets`, and the grid shares the reorder mode with this page through a two-way
 * binding. In narrow windows the documents, news and contacts join the grid, each if `rail` grants
 * it.
 */
import { Component, signal } from '@angular/core';
import { KeepsRoom } from '../../core/page/keeps-room';
import { pageTitle } from '../../core/page/page-title';
import { windowMatches } from '../../core/page/window-matches';
import { CardGrid } from '../../core/ui/card/card-grid';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { DashboardContacts } from '../rail/dashboard-contacts';
import { DashboardNews } from '../rail/dashboard-news';
import { railRights } from '../rail/rail-rights';
import { DashboardAlerts } from './dashboard-alerts';
import { MobileAppBanner } from './mobile-app-banner';
import { clientWidgets } from './widgets';

/** Where client users land. */
@Component({
  selector: 'app-dashboard',
  imports: [
    CardGrid,
    DashboardAlerts,
    DashboardContacts,
    DashboardNews,
    DocumentsFormsSearch,
    KeepsRoom,
    MobileAppBanner,
  ],
  template: `
    <h1 class="visually-hidden">Dashboard</h1>
    @if (!isInWidgetReorderMode()) {
      <app-dashboard-alerts callType="ClMrkNws" appKeepsRoom="alerts" />
      <app-mobile-app-banner />
    }
    <app-card-grid
      savedAs="cswDashboard"
      [widgets]="widgets"
      [(isInWidgetReorderMode)]="isInWidgetReorderMode"
    >
      @if (isNarrow()) {
        @if (rail.documents()) {
          <div class="col"><app-documents-forms-search [most]="7" /></div>
        }
        @if (rail.news()) {
          <div class="col"><app-dashboard-news /></div>
        }
        @if (rail.contacts()) {
          <div class="col"><app-dashboard-contacts /></div>
        }
      }
    </app-card-grid>
  `,
})
export class Dashboard {
  /**
   * Must be called while the component is being built, since `clientWidgets` uses `inject`.
   */
  protected readonly widgets = clientWidgets();
  /**
   * While this is true the alerts and the banner are taken out of the page, not just hidden; they
   * are created anew when reordering ends.
   */
  protected readonly isInWidgetReorderMode = signal(false);
  /** There is no rail, so its widgets follow the cards. */
  protected readonly isNarrow = windowMatches('(max-width: 991.98px)');
  /**
   * Consulted here only for narrow windows, that is below 992 pixels.
   */
  protected readonly rail = railRights();

  constructor() {
    pageTitle(() => 'Dashboard');
  }
}
