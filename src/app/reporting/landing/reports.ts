import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { SubnavService, type Tab } from '../../core/page/subnav-service';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { Icon } from '../../core/ui/icon/icon';
import { HistoryNote } from './history-note';

/** The frame of the reports area: its tabs, and ways to reports that aren't in the lists. */
@Component({
  selector: 'app-reports',
  imports: [HistoryNote, Icon, RouterLink, RouterLinkActive, RouterOutlet],
  templateUrl: './reports.html',
  styleUrl: './reports.scss',
  host: { '[class.has-report]': 'hasReport()' },
})
export class Reports {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly helpers = inject(Helpers);
  private readonly router = inject(Router);

  private readonly subnav = toSignal(inject(SubnavService).getSubnavDataForReports());
  protected readonly tabs = computed(() =>
    this.menuAccess
      .compareSecondaryMenuDataForReports(
        (this.subnav()?.subMenuOptions ?? []) as Required<Tab>[],
        true,
      )
      .sort((a, b) => a.sortOrder - b.sortOrder),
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

  protected hasReport(): boolean {
    return this.router.url.includes('/reports-listing/');
  }

  protected openReportWriter(): void {
    const sessionToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    this.helpers.browse(
      `${settings.cswSiteUrl}servlet/com.telvaro.sso.controllers.InformerSsoServlet?sessionToken=${sessionToken}&O_CUST_ID=${customer}`,
    );
  }
}
