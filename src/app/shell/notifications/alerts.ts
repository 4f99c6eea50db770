/*
 * Works with two replies: `news` tells whether there is anything new, and `alerts` brings the
 * messages for the opened panel. Which panel is open stands in `HeaderState.openPanel`, shared
 * with the notification bell, so opening one closes the other.
 */
import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { DashboardAlertsService, decodedAlert } from '../../client-portal/dashboard-alerts-service';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { HeaderState } from '../header/header-state';

/** Stands in the bar while there are new alerts, and shows them. */
@Component({
  selector: 'app-alerts',
  imports: [Icon, Loaded, NothingHere, SafeHtml, TextLinks],
  templateUrl: './alerts.html',
  styleUrls: ['../navbar/action.scss', '../navbar/panel.scss'],
  styles: `
    :host {
      --loader-space: 1.5rem;
    }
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
  /**
   * Hands over the session itself and not just `true`, so another session is another value.
   * Without the notifications flag it is undefined.
   */
  private readonly news = replyTo(
    () => (this.state.session().securityFlags.notifications ? this.state.session() : undefined),
    () => this.dashboardAlertsService.getNotificationList(this.authService.getClientID()),
  );
  /**
   * The notifications stand in the second element of `Messaging`. A missing reply, a missing
   * element and an empty list all give false.
   */
  protected readonly hasNewAlerts = computed(
    () => !!this.news.data()?.Messaging?.[1]?.Notifications?.length,
  );
  /**
   * A closed panel gives undefined instead of false, as `news` does without its flag.
   */
  protected readonly alerts = replyTo(
    () => this.isOpen() || undefined,
    () =>
      this.dashboardAlertsService.getAlertsData(
        this.authService.getUserType() === 'C' ? 'ClMrkNws' : 'EeMrkNws',
        'getPriorities',
      ),
  );
  /**
   * Decoding comes first, so the filter judges the text as it will be shown. An alert with only
   * one of the two texts stays; one with neither is dropped.
   */
  protected readonly shown = computed(() =>
    (this.alerts.data()?.alertMsgs || [])
      .map(decodedAlert)
      .filter(({ message, messageDetail }) => message || messageDetail),
  );
  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');

  protected toggle(): void {
    this.state.openPanel.set(this.isOpen() ? undefined : 'alerts');
  }

  /**
   * Escape arrives here with the panel closed too, and without the check `toggle` would then open
   * it. The focus returns to the opener, so keyboard users go on from there.
   */
  protected closeAlertPopover(): void {
    if (!this.isOpen()) return;
    this.toggle();
    this.opener()?.nativeElement.focus();
  }
}
