/*
 * Frames the reports area around a router outlet. The tabs come from a fixed list that MenuAccess
 * narrows to what the user may see, and the current router URL decides how the frame looks around
 * a single report. Constructing the frame also resets the global message, so one left by an
 * earlier page doesn't carry over.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AreaBar } from '../../core/page/area-bar';
import { ClientSite } from '../../core/partners/client-site';
import { Icon } from '../../core/ui/icon/icon';
import { HistoryNote } from './history-note';

/** Without a right of its own, a page is for whoever has the area. */
const pages = [
  { name: 'All Reports', route: 'reports-listing' },
  { name: 'Favorites', route: 'reports-favorites' },
  { name: 'Report Downloads', route: 'report-downloads', menuSubName: 'REPORTDOWNLOADSSUB' },
];

/** The frame of the reports area: its tabs, and ways to reports that aren't in the lists. */
@Component({
  selector: 'app-reports',
  imports: [AreaBar, HistoryNote, Icon, RouterOutlet],
  templateUrl: './reports.html',
  styleUrl: './reports.scss',
  host: { '[class.has-report]': 'hasReport()' },
})
export class Reports {
  private readonly menuAccess = inject(MenuAccess);
  private readonly clientSite = inject(ClientSite);
  private readonly router = inject(Router);

  protected readonly pages = computed(() =>
    this.menuAccess
      .compareSecondaryMenuData('REPORTSHDR', pages, true)
      .map(({ name, route }) => ({ name, url: `/client/reports/${route}` })),
  );
  protected readonly hasReportWriter = this.menuAccess.isAllowAccessSecondary(
    'REPORTWRITERLOCKDOWN',
    'REPORTWRITERSUB',
  );

  constructor() {
    inject(DisplayAlertMessageService).resetGlobalMessage();
  }

  protected isPayrollApproval(): boolean {
    return this.router.url.includes('requestSource=payrollApproval');
  }

  /**
   * The closing slash matters: '/client/reports/reports-listing' is the list itself and gives
   * false, while '/client/reports/reports-listing/voucher-detail' gives true. The host binding
   * asks again on change detection, as router.url is no signal.
   */
  protected hasReport(): boolean {
    return this.router.url.includes('/reports-listing/');
  }

  protected openReportWriter(): void {
    this.clientSite.open('com.telvaro.sso.controllers.InformerSsoServlet');
  }
}
