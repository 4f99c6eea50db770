/*
 * Shows one notification in a dialog and reports it as read when it opens. The text comes from the
 * input and is there at once, while the report runs beside it. After the report
 * `NotificationsService` reads the list again, and that is how the bell and the list learn of the
 * change. If the report fails, a warning appears above the text.
 */
import { Component, inject, input, OnInit, signal } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { NotificationsService, type UserNotification } from './notifications-service';

/** One notification. It counts as read once it was opened here. */
@Component({
  selector: 'app-notification-detail',
  hostDirectives: [Bilingual],
  imports: [AlertBox, DialogFrame, SafeHtml, TextLinks],
  template: `
    @let texts = i18.comp_nav_srch_not();
    <app-dialog-frame [title]="texts.txt_detail">
      @if (failure()) {
        <app-alert-box type="warning" [text]="texts.txt_not_read + ' ' + failure()" />
      }
      <dl class="mb-0">
        <dt>{{ texts.txt_subj }}</dt>
        <dd>{{ notification().messageSubject }}</dd>
        <dt>{{ texts.txt_from }}</dt>
        <dd>{{ notification().messageFromId }}</dd>
        <dt>{{ texts.txt_date }}</dt>
        <dd>{{ notification().dateTime }}</dd>
        <dt>{{ texts.txt_body }}</dt>
        <dd appTextLinks class="body" [innerHTML]="notification().messageBodyHtml | safeHtml"></dd>
      </dl>
      <button
        dialogFooter
        type="button"
        class="btn btn-primary"
        ngbAutofocus
        (click)="dialog.dismiss()"
      >
        {{ i18.comp_shared_existed().txt_ft_btn_cls }}
      </button>
    </app-dialog-frame>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: max-content 1fr;
      gap: 0.75rem 1.5rem;
    }

    dt {
      color: var(--bs-secondary-color);
      font-weight: 500;
    }

    dd {
      min-width: 0;
      margin: 0;
      overflow-wrap: anywhere;
    }

    .body {
      overflow-x: auto;

      ::ng-deep > :last-child {
        margin-bottom: 0;
      }
    }

    @media (max-width: 575.98px) {
      dl {
        grid-template-columns: 1fr;
        gap: 0 1rem;
      }

      dd {
        margin-bottom: 0.75rem;
      }
    }
  `,
})
export class NotificationDetail implements OnInit {
  /**
   * The row that was clicked in the list. Nothing here writes to its `readFlag`.
   */
  readonly notification = input.required<UserNotification>();

  private readonly notificationsService = inject(NotificationsService);
  protected readonly i18 = inject(I18);
  protected readonly dialog = inject(DialogHandle);
  /**
   * Empty means no failure; any other text shows the warning, after `txt_not_read`.
   */
  protected readonly failure = signal('');

  /**
   * A required input has no value in the constructor yet and reading it there would throw, so the
   * check waits until here. A notification already read sends no request when it is opened again.
   */
  ngOnInit(): void {
    if (!this.notification().readFlag) this.markNotificationAsRead();
  }

  /**
   * Nobody awaits this, so a rejection would go unhandled. The service resolves with a reason when
   * the change fails, even on a status 500.
   */
  private async markNotificationAsRead(): Promise<void> {
    const reason = await this.notificationsService.updateNotificationsData('READ', [
      this.notification(),
    ]);
    // Undefined stands for success and becomes empty, which hides the warning. A refusal such as
    // `Locked` is shown as it came.
    this.failure.set(reason ?? '');
  }
}
