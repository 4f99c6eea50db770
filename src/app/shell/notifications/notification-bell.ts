/*
 * Shows the unread count and starts the polling that keeps it current. The count comes from
 * `NotificationsService`, which also feeds the list in the panel, so both change together. On a
 * wide screen the button toggles the panel through `HeaderState.openPanel`; on a phone it goes
 * straight to the dialog, as the button at the foot of the panel does.
 */
import { Component, computed, effect, ElementRef, inject, viewChild } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { NotificationsService } from './notifications-service';
import { HeaderState } from '../header/header-state';
import { CountBadge } from './count-badge';
import { NotificationList } from './notification-list';

/** Tells how many notifications are unread. Opens them in a panel, on a phone in the dialog. */
@Component({
  selector: 'app-notification-bell',
  imports: [CountBadge, Icon, NotificationList],
  template: `
    @let texts = i18.comp_nav_srch_not();
    <button
      #opener
      type="button"
      class="action"
      [attr.aria-expanded]="state.isMobileView() ? null : isOpen()"
      (click)="state.isMobileView() ? onClick_SeeAllNotifications() : toggle()"
    >
      <span class="position-relative">
        <app-icon name="bell" />
        <app-count-badge [count]="unread()" />
      </span>
      <span class="word">{{ texts.txt_notif }}</span>
    </button>

    @if (isOpen()) {
      <section class="panel" [attr.aria-label]="texts.txt_notif">
        <header>
          <h2 class="h5 mb-0">{{ texts.txt_notif }}</h2>
          <button
            type="button"
            class="btn-close"
            [attr.aria-label]="i18.comp_shared_existed().txt_ft_btn_cls"
            (click)="closeNotificationsPopover()"
          ></button>
        </header>
        @defer (on immediate) {
          <app-notification-list />
        }
        <button
          type="button"
          class="btn btn-outline-primary w-100 mt-3"
          (click)="onClick_SeeAllNotifications()"
        >
          {{ texts.txt_see_all }}
        </button>
      </section>
    }
  `,
  styleUrls: ['../navbar/action.scss', '../navbar/panel.scss'],
  styles: `
    .panel {
      width: 36rem;
    }
  `,
  host: { '(keydown.escape)': 'closeNotificationsPopover()' },
})
export class NotificationBell {
  private readonly dialog = inject(Dialog);
  private readonly notificationsService = inject(NotificationsService);
  protected readonly i18 = inject(I18);
  protected readonly state = inject(HeaderState);

  protected readonly isOpen = computed(() => this.state.openPanel() === 'notifications');
  protected readonly unread = computed(
    () => this.notificationsService.notificationsData().notificationsUnReadCount,
  );
  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');

  constructor() {
    // A change of company or portal stops the polling; it goes on however that ended.
    effect(() => {
      // Reading `isLoading` makes the effect run again when a switch begins or ends. Calling
      // `startPolling` while the polling goes on sends no further request.
      if (!this.state.isLoading()) this.notificationsService.startPolling();
    });
  }

  /**
   * With the alerts open this moves from `alerts` to `notifications`, which closes them; a second
   * call sets undefined.
   */
  protected toggle(): void {
    this.state.openPanel.set(this.isOpen() ? undefined : 'notifications');
  }

  /**
   * The host hears Escape even when only the button is there. Without the check, `toggle` would
   * open the panel on that key.
   */
  protected closeNotificationsPopover(): void {
    if (!this.isOpen()) return;
    this.toggle();
    this.opener().nativeElement.focus();
  }

  protected async onClick_SeeAllNotifications(): Promise<void> {
    // Comes before the import, so the panel is gone while the code loads. It also puts the focus
    // on the bell, as the button that was clicked disappears with the panel. On a phone no panel
    // is open and this does nothing.
    this.closeNotificationsPopover();
    const { Notifications } = await import('./notifications');
    this.dialog.open(Notifications, { size: 'xxl' });
  }
}
