/*
 * Shows the rows that `NotificationsService` holds in a data grid. It requests nothing itself: a
 * poll, or a change made elsewhere, arrives through the signals of the service. Without `full` it
 * is a short list of fixed height, as in the panel of the bell; with it the grid gets search,
 * pages and selection. A click on a subject opens `NotificationDetail`.
 */
import { booleanAttribute, Component, computed, inject, input, model } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { NotificationsService, type UserNotification } from './notifications-service';
import { NotificationDetail } from './notification-detail';

/** The notifications, newest as they came; with `full` one finds, pages and selects them. */
@Component({
  selector: 'app-notification-list',
  imports: [DataGrid, GridCell],
  template: `
    <app-data-grid
      rowKey="userMessageId"
      selectionColumn="last"
      [label]="i18.comp_nav_srch_not().txt_notif"
      [rows]="rows()"
      [columns]="columns()"
      [rowClass]="rowClass"
      [loading]="emptyReason() === undefined"
      [emptyText]="emptyReason() || i18.comp_nav_srch_not().txt_none"
      [search]="full()"
      [selection]="full() ? 'many' : undefined"
      [pageSize]="full() ? 10 : undefined"
      [pageSizes]="[10, 20, 50]"
      [height]="full() ? undefined : '20rem'"
      [cards]="full() ? 'narrow' : undefined"
      [(selected)]="selected"
    >
      <button
        *appGridCell="let notification of rows(); column: 'messageSubject'"
        type="button"
        class="btn btn-link"
        [title]="notification.messageSubject"
        (click)="onClick_NotificationRowItemRequest(notification)"
      >
        {{ notification.messageSubject || i18.comp_nav_srch_not().txt_no_subj }}
      </button>
      <ng-container *appGridCell="let notification of rows(); column: 'dateTime'">
        {{ notification.messageSentDate }}
        <span class="text-nowrap">{{ notification.messageSentTime }}</span>
      </ng-container>
    </app-data-grid>
  `,
  styles: `
    .btn-link {
      max-width: 100%;
      padding: 0;
      overflow: hidden;
      font-size: inherit;
      font-weight: inherit;
      text-align: left;
      text-overflow: ellipsis;
    }

    :host ::ng-deep app-data-grid tbody tr.unread {
      background: #e5f0f7;
      font-weight: 900;
    }
  `,
})
export class NotificationList {
  /**
   * The transform lets the bare attribute `full` count as true. The bell leaves it out and gets
   * the short list.
   */
  readonly full = input(false, { transform: booleanAttribute });
  /**
   * Bound both ways: the grid writes the chosen rows here, and a parent can read or replace them.
   */
  readonly selected = model<readonly UserNotification[]>([]);

  private readonly dialog = inject(Dialog);
  private readonly notificationsService = inject(NotificationsService);
  protected readonly i18 = inject(I18);

  /**
   * Has three cases in the template. Undefined shows the grid as loading, an empty text shows
   * `txt_none`, and a text such as `Not available` is shown itself.
   */
  protected readonly emptyReason = this.notificationsService.emptyReason;
  protected readonly rows = computed(
    () => this.notificationsService.notificationsData().notificationsList,
  );
  /**
   * Computed, so the captions follow the texts of `i18` and sorting follows `full`. The fields
   * `messageSubject` and `dateTime` must match the names in the cell templates above, which draw
   * these two columns; the sender has no template.
   */
  protected readonly columns = computed((): GridColumn<UserNotification>[] => {
    const texts = this.i18.comp_nav_srch_not();
    return [
      { field: 'messageSubject', caption: texts.txt_subj, wrap: true },
      { field: 'messageFromId', caption: texts.txt_from, sort: this.full() },
      // Sorted as a day, but shown with its time.
      { field: 'dateTime', caption: texts.txt_date, sort: this.full(), format: 'date' },
    ];
  });
  /**
   * The class name must match `tr.unread` in the styles, which need `::ng-deep` because the grid
   * renders the rows. A missing flag counts as unread.
   */
  protected readonly rowClass = ({ readFlag }: UserNotification) => (readFlag ? '' : 'unread');

  /**
   * Only opens the dialog; the detail itself reports the notification as read.
   */
  protected onClick_NotificationRowItemRequest(notification: UserNotification): void {
    this.dialog.open(NotificationDetail, { size: 'lg', inputs: { notification } });
  }
}
