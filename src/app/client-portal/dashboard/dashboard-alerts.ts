/*
 * Shows a bar with the first alert heading and a button for all alerts, or a warning if the reply
 * carries one and there are no alerts. A reply for `callType` flows through `alerts`, which
 * decodes and reshapes it, and on to `headed` and the template. Both buttons end in `open`, which
 * gives the same list to the `Announcements` dialog.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { DashboardAlertsService, decodedAlert } from '../dashboard-alerts-service';
import { Announcements } from '../announcements';

/** Above a dashboard: the heading of the first alert that has one, and the way to all of them. */
@Component({
  selector: 'app-dashboard-alerts',
  hostDirectives: [Bilingual],
  imports: [Icon, ReplyBox, SafeHtml],
  template: `
    @if (alerts().length) {
      <div class="alert alert-warning d-flex align-items-center gap-2 py-2" role="status">
        <app-icon class="flex-shrink-0" name="exclamation-triangle-fill" />
        @if (headed(); as first) {
          <button
            type="button"
            class="btn btn-link alert-link text-start px-0 me-auto"
            [innerHTML]="first.title | safeHtml"
            (click)="open(first.anchorID)"
          ></button>
        }
        <button type="button" class="btn btn-link alert-link flex-shrink-0 px-0" (click)="open()">
          {{ alerts().length === 1 ? texts().txt_alert_one : texts().txt_alerts_all }}
        </button>
      </div>
    } @else if (reply.message()?.type === 'warning') {
      <h2 class="h5">{{ texts().title }}</h2>
      <app-reply-box [of]="reply.message()" />
    }
  `,
  styles: `
    :host {
      display: flow-root;
      /* An alert of one line. */
      --usual-room: 4.4375rem;
    }
  `,
  host: { '[attr.aria-busy]': 'reply.isLoading()' },
})
export class DashboardAlerts {
  private readonly dashboardAlertsService = inject(DashboardAlertsService);
  private readonly dialog = inject(Dialog);
  protected readonly texts = inject(I18).comp_nav_srch_not;

  /** Those of client users or of employees. */
  readonly callType = input.required<'ClMrkNws' | 'EeMrkNws'>();

  /**
   * The input is the key of the request, so client users and employees get the alerts of their own
   * dashboard.
   */
  protected readonly reply = replyTo(this.callType, (callType) =>
    this.dashboardAlertsService.getAlertsData(callType, 'getPriorities'),
  );
  /**
   * The fallback covers the time before a reply as well as the empty text that the back office may
   * send in place of a list. Filtering comes last, when missing fields have been filled: an entry
   * with only "Closed%20on%20Friday." stays, with an empty title and the body "Closed on Friday.",
   * while an empty entry goes.
   */
  protected readonly alerts = computed(() =>
    (this.reply.data()?.alertMsgs || [])
      .map(decodedAlert)
      .map(({ anchorID, message, messageDetail }) => ({
        anchorID,
        title: message,
        body: messageDetail,
      }))
      .filter(({ title, body }) => title || body),
  );
  /**
   * May be a later alert than the first, as those without a title are passed over. If none has a
   * title, the bar shows only the button for all.
   */
  protected readonly headed = computed(() => this.alerts().find(({ title }) => title));

  /**
   * With an anchor the dialog starts at that alert. Without one all of them start cut short,
   * unless there is a single alert, which `Announcements` opens by itself.
   */
  protected open(anchor?: string): void {
    this.dialog.open(Announcements, {
      size: 'lg',
      inputs: { title: this.texts().title, items: this.alerts(), anchor },
    });
  }
}
