/*
 * Shows the user's notifications in a dialog where they can be selected, deleted, printed or
 * downloaded. The rows are read from the signal of NotificationsService, so the dialog keeps no
 * list of its own and a deletion shows once the service has read the list again. The selection is
 * bound both ways to the list component. Deleting leads from the button through a question to the
 * service, and a failure comes back as text for the alert box. Printing and downloading take all
 * the rows, whatever is selected.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { SvSessionService } from '../../core/session/sv-session-service';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { DownloadOption, ReportColumn } from '../../reporting/export/report';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { NotificationsService, type UserNotification } from './notifications-service';
import { NotificationList } from './notification-list';

/** All notifications, to read, delete, print and download. */
@Component({
  selector: 'app-dashboard-notifications',
  hostDirectives: [Bilingual],
  imports: [AlertBox, DialogFrame, ExportBar, Icon, NotificationList],
  template: `
    @let texts = i18.comp_nav_srch_not();
    <app-dialog-frame [title]="texts.txt_notif">
      @if (failure()) {
        <app-alert-box
          type="warning"
          closeable
          [text]="texts.txt_not_del + ' ' + failure()"
          (closed)="failure.set('')"
        />
      }
      @if (rows().length) {
        <div class="d-flex justify-content-end gap-2 mb-3">
          @if (!isMobileOrTablet) {
            <app-export-bar
              [rowCount]="rows().length"
              (printed)="print()"
              (downloaded)="onDownload($event)"
            />
          }
          <button
            type="button"
            class="btn btn-sm btn-outline-danger"
            [disabled]="isDeleting()"
            (click)="onClick_deleteNotificationItems()"
          >
            <app-icon name="trash" /> {{ texts.txt_delete }}
            @if (selected().length) {
              ({{ selected().length }})
            }
          </button>
        </div>
      }
      <app-notification-list full [(selected)]="selected" />
      <button
        dialogFooter
        type="button"
        class="btn btn-outline-primary"
        (click)="dialogHandle.dismiss()"
      >
        {{ i18.comp_shared_existed().txt_ft_btn_cls }}
      </button>
    </app-dialog-frame>
  `,
})
export class Notifications {
  private readonly dialog = inject(Dialog);
  private readonly notificationsService = inject(NotificationsService);
  private readonly printingReportService = inject(PrintingReportService);
  protected readonly dialogHandle = inject(DialogHandle);
  protected readonly i18 = inject(I18);
  /**
   * Read once when the dialog is created, so the export bar doesn't come or go while the dialog is
   * open.
   */
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();

  protected readonly rows = computed(
    () => this.notificationsService.notificationsData().notificationsList,
  );
  protected readonly selected = signal<readonly UserNotification[]>([]);
  protected readonly isDeleting = signal(false);
  protected readonly failure = signal('');

  protected async onClick_deleteNotificationItems(): Promise<void> {
    const texts = this.i18.comp_nav_srch_not();
    const { txt_yes, txt_no } = texts;
    // An empty selection isn't sent to the service; a notice with a single button takes the place
    // of the question.
    if (!this.selected().length) {
      await this.dialog.confirm({
        title: texts.txt_warn,
        message: texts.txt_choose,
        buttons: [this.i18.comp_shared_existed().txt_ft_btn_cls],
      });
      return;
    }
    const answer = await this.dialog.confirm({
      title: texts.txt_del_title,
      message: texts.txt_del_sure,
      buttons: [txt_yes, txt_no],
    });
    // The answer is the label of a button, so it is compared with the very text that was handed to
    // the dialog. Any other answer counts as a no and clears the selection.
    if (answer === txt_yes) await this.markNotificationsAsDelete();
    else this.selected.set([]);
  }

  /** What could not be deleted stays selected. */
  private async markNotificationsAsDelete(): Promise<void> {
    // Keeps the delete button disabled while the request runs, so that the same rows aren't sent
    // twice. The service turns a failed request into a reason instead of a rejection, so the
    // button is enabled again after that too.
    this.isDeleting.set(true);
    const reason = await this.notificationsService.updateNotificationsData(
      'DELETE',
      this.selected(),
    );
    // No reason means success; the empty text then also removes the alert of an earlier attempt.
    this.failure.set(reason ?? '');
    this.isDeleting.set(false);
  }

  protected print(): void {
    this.pdf(true);
  }

  protected onDownload(format: DownloadOption): void {
    // A PDF takes the same path as printing. For the other formats, rows and columns are first
    // combined into the data to export.
    if (format.bookType === 'pdf') {
      this.pdf(false);
      return;
    }
    const data = this.printingReportService.updateDataProvider(this.rows(), this.gridColumns());
    this.printingReportService.onDownload({
      format,
      title: this.title(),
      data,
      isForAllPages: true,
    });
  }

  private pdf(print: boolean): void {
    this.printingReportService.printOrDownloadPDF({
      title: this.title(),
      rows: this.rows(),
      columns: this.gridColumns(),
      isForAllPages: true,
      print,
    });
  }

  private title(): string {
    return this.i18.comp_nav_srch_not().txt_notif;
  }

  /**
   * Built anew for each export, so the headings follow the current language. Each dataKey has to
   * be a field of UserNotification; dateTime is the one that the service joins from the date and
   * time of sending.
   */
  private gridColumns(): ReportColumn[] {
    const texts = this.i18.comp_nav_srch_not();
    return [
      { title: texts.txt_subj, dataKey: 'messageSubject' },
      { title: texts.txt_from, dataKey: 'messageFromId' },
      { title: texts.txt_date, dataKey: 'dateTime' },
    ];
  }
}
