/*
 * Lays out the employee's landing page: alerts and the app banner on top, then either a routed
 * report or the grid of cards. The outlet's activate and deactivate events set hasReport, which
 * both the template and the page title follow. The reorder mode is shared with the card grid, and
 * alerts and banner are hidden while it is on. In a narrow window, news and document search join
 * the grid as far as the rail rights allow.
 */
import { Component, inject, signal } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { DashboardAlerts } from '../../client-portal/dashboard/dashboard-alerts';
import { MobileAppBanner } from '../../client-portal/dashboard/mobile-app-banner';
import { DashboardNews } from '../../client-portal/rail/dashboard-news';
import { railRights } from '../../client-portal/rail/rail-rights';
import { I18 } from '../../core/i18n/i18';
import { KeepsRoom } from '../../core/page/keeps-room';
import { pageTitle } from '../../core/page/page-title';
import { windowMatches } from '../../core/page/window-matches';
import { CardGrid } from '../../core/ui/card/card-grid';
import { DocumentsFormsSearch } from '../../documents/documents-forms-search';
import { offerPaperlessW2 } from './paperless-prompt';
import { employeeWidgets } from './widgets';

/** Where employees land. A report on requests opens in place of the cards. */
@Component({
  selector: 'app-employee-dashboard',
  imports: [
    CardGrid,
    DashboardAlerts,
    DashboardNews,
    DocumentsFormsSearch,
    KeepsRoom,
    MobileAppBanner,
    RouterOutlet,
  ],
  template: `
    @if (!isInWidgetReorderMode()) {
      <app-dashboard-alerts callType="EeMrkNws" appKeepsRoom="alerts" />
      <app-mobile-app-banner />
    }
    <!-- Before the cards, which would load for nothing until it has its page. -->
    <router-outlet (activate)="hasReport.set(true)" (deactivate)="hasReport.set(false)" />
    @if (!hasReport()) {
      <h1 class="visually-hidden">{{ texts().title }}</h1>
      <app-card-grid
        savedAs="eswDashboard"
        [widgets]="widgets"
        [(isInWidgetReorderMode)]="isInWidgetReorderMode"
      >
        @if (isNarrow()) {
          @if (rail.news()) {
            <div class="col"><app-dashboard-news /></div>
          }
          @if (rail.documents()) {
            <div class="col"><app-documents-forms-search [most]="7" /></div>
          }
        }
      </app-card-grid>
    }
  `,
})
export class EmployeeDashboard {
  protected readonly texts = inject(I18).comp_emp_dashboard;
  protected readonly widgets = employeeWidgets();
  /**
   * Bound both ways, so the card grid can switch it and the template here reacts.
   */
  protected readonly isInWidgetReorderMode = signal(false);
  /**
   * Starts as false, and returns to false when the outlet drops the report, which brings the cards
   * back.
   */
  protected readonly hasReport = signal(false);
  /** There is no rail, so its widgets follow the cards. */
  protected readonly isNarrow = windowMatches('(max-width: 991.98px)');
  /**
   * Consulted only in a narrow window, where each right decides on one of the two extra cards.
   */
  protected readonly rail = railRights();

  constructor() {
    offerPaperlessW2();
    // Passed as a function, so the title can follow the signals it reads: it is empty while a
    // report is open and the dashboard's own again after it closes.
    pageTitle(() => (this.hasReport() ? '' : this.texts().title));
  }
}
