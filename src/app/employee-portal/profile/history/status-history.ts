/*
 * Loads the status changes of the signed-in employee, shows them in a grid and hands the same rows
 * to the printing service. The reply is reshaped once, in `rows`, to fit the columns shared with
 * the job history. The print button stays disabled while there are no rows, which includes the
 * time before the reply arrives.
 */
import { Component, computed, inject } from '@angular/core';
import { map } from 'rxjs';
import { emptyRefuses, replyTo } from '../../../core/back-office/reply';
import { I18 } from '../../../core/i18n/i18';
import { Loaded } from '../../../core/messages/loaded';
import { PageHeading } from '../../../core/page/page-heading';
import { AuthService } from '../../../core/session/auth-service';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { Icon } from '../../../core/ui/icon/icon';
import { SAY } from '../../../core/ui/words';
import { EmployeeReportStatusInquiryService } from '../../../reporting/data/employee-reports';
import { PrintingReportService } from '../../../reporting/export/printing-report-service';
import { statusColumns, type StatusChange } from './status-columns';

/**
 * This report calls the day `date`, where the shared columns expect `statusDate`; the other fields
 * have the same names in both.
 */
interface Reply {
  StatusInquiryData: (Omit<StatusChange, 'statusDate'> & { date: string })[];
}

/** Every change of the employee's status, to read and to print. */
@Component({
  selector: 'app-employee-profile-status',
  imports: [DataGrid, Icon, Loaded, PageHeading],
  template: `
    <app-page-heading [text]="texts().StatusHistory.txt_statu" [parent]="parent()">
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="!rows().length"
        (click)="print()"
      >
        <app-icon name="printer" />
        {{ texts().StatusHistory.txt_print }}
      </button>
    </app-page-heading>
    <app-data-grid
      *appLoaded="statuses"
      cards="narrow"
      [label]="texts().StatusHistory.txt_statu"
      [emptyText]="texts().StatusHistory.txt_no_status_per"
      [rows]="rows()"
      [columns]="columns()"
      [pageSize]="50"
    />
  `,
})
export class StatusHistory {
  private readonly authService = inject(AuthService);
  private readonly service = inject(EmployeeReportStatusInquiryService);
  private readonly printing = inject(PrintingReportService);
  private readonly say = inject(SAY);
  protected readonly texts = inject(I18).comp_emp_his;
  protected readonly columns = statusColumns();
  /**
   * The address must stay equal to that of the `employeeHistory` tab in the profile routes. The
   * name is computed, so it follows the texts.
   */
  protected readonly parent = computed(() => ({
    name: this.texts().title,
    url: '/employee/profile/employeeHistory',
  }));

  protected readonly statuses = replyTo(
    () => true,
    () =>
      this.service
        .getProfileStatus<Reply>({ employeeId: this.authService.getEmployeeID() })
        .pipe(map(emptyRefuses)),
  );
  /**
   * Renames the day and keeps the rest: `{ date: '02/01/2024', statusCode: 'A' }` becomes `{
   * statusDate: '02/01/2024', statusCode: 'A' }`. Without this, the column with the field
   * `statusDate` would find nothing, on the page and in print. A missing list gives no rows.
   */
  protected readonly rows = computed(() =>
    (this.statuses.data()?.StatusInquiryData ?? []).map(({ date, ...status }): StatusChange => ({
      statusDate: date,
      ...status,
    })),
  );

  protected print(): void {
    const { txt_statu: title } = this.texts().StatusHistory;
    // Name and number are joined first, so that the translated sentence needs just the one
    // placeholder, `employee`.
    const employee = `${this.authService.getLoggedInName()} - ${this.authService.getEmployeeID()}`;
    // `field!` holds because each column from `statusColumns` has a field. A column added there
    // with only an `id` would break it, as `dataKey` would then be undefined.
    this.printing.printOrDownloadPDF({
      title,
      print: true,
      rows: this.rows(),
      columns: this.columns().map(({ caption, field }) => ({ title: caption, dataKey: field! })),
      fontSize: 8,
      filterLineCount: 2,
      filterText: `${this.say('Status for {{employee}}', { employee })}\n`,
    });
  }
}
