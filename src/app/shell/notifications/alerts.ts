import { Component, computed, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import {
  DashboardAlertsService,
  decodedAlert,
  type DashboardAlert,
} from '../../client-portal/dashboard-alerts-service';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { HeaderState } from '../header/header-state';

/** Stands in the bar while there are new alerts, and shows them. */
@Component({
  selector: 'app-alerts',
  imports: [AlertBox, Icon, SafeHtml, TextLinks],
  templateUrl: './alerts.html',
  styleUrls: ['../navbar/action.scss', '../navbar/panel.scss'],
  styles: `
    article ::ng-deep div > :last-child {
      margin-bottom: 0;
    }
  `,
  host: { '(keydown.escape)': 'closeAlertPopover()' },
})
export class Alerts {
  private readonly authService = inject(AuthService);
  private readonly dashboardAlertsService = inject(DashboardAlertsService);
  private readonly state = inject(HeaderState);
  protected readonly i18 = inject(I18);

  protected readonly isOpen = computed(() => this.state.openPanel() === 'alerts');
  protected readonly hasNewAlerts = signal(false);
  /** Absent while they are on their way. */
  protected readonly alerts = signal<DashboardAlert[] | undefined>(undefined);
  protected readonly failure = signal('');
  private readonly attempts = signal(0);
  protected readonly askAgain = () => this.attempts.update((count) => count + 1);
  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');

  constructor() {
    effect((onCleanup) => {
      const { securityFlags } = this.state.session();
      this.hasNewAlerts.set(false);
      if (!securityFlags.notifications) return;
      const check = this.getNotificationCount();
      onCleanup(() => check.unsubscribe());
    });
    effect((onCleanup) => {
      this.attempts();
      if (!this.isOpen()) return;
      const request = this.loadAlerts();
      onCleanup(() => request.unsubscribe());
    });
  }

  protected toggle(): void {
    this.state.openPanel.set(this.isOpen() ? undefined : 'alerts');
  }

  protected closeAlertPopover(): void {
    if (!this.isOpen()) return;
    this.toggle();
    this.opener()?.nativeElement.focus();
  }

  private getNotificationCount() {
    return this.dashboardAlertsService
      .getNotificationList(this.authService.getClientID())
      .subscribe({
        next: ({ Messaging }) => this.hasNewAlerts.set(!!Messaging?.[1]?.Notifications?.length),
        error: (error) => console.error(error),
      });
  }

  private loadAlerts() {
    this.alerts.set(undefined);
    this.failure.set('');
    return this.dashboardAlertsService
      .getAlertsData(
        this.authService.getUserType() === 'C' ? 'ClMrkNws' : 'EeMrkNws',
        'getPriorities',
      )
      .subscribe({
        next: ({ JSONOUT: { responseBody } }) => {
          this.failure.set(responseBody.errorMessage?.[0] ?? '');
          this.alerts.set((responseBody.alertMsgs ?? []).map(decodedAlert));
        },
        error: () => {
          this.failure.set(defaultText);
          this.alerts.set([]);
        },
      });
  }
}
