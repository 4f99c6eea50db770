import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { bodyOf, messageOf, withRetry, type ReplyMessage } from '../../core/back-office/reply';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { InformationDownloadService } from '../data/history-reports';
import type { Cell } from '../export/report';
import { PrintingReportService } from '../export/printing-report-service';

type Row = Record<string, Cell>;

const columns: Record<string, string> = {
  date: 'Date',
  clientId: 'Client ID',
  time: 'Rpt Time',
  employeeId: 'Emp ID',
  employeeName: 'Full Name',
  division: 'Division',
  homePhone: 'Home Phone',
  ssn: 'SSN',
  status: 'Status',
  type: 'Type',
  leasedDate: 'Original Hire Date',
  termDate: 'Term Date',
  birthDate: 'Birth Date',
  employeeAddress: 'EE Address',
  city: 'City',
  state: 'State',
  zip: 'ZIP',
  lastName: 'Last Name',
  firstName: 'First Name',
  location: 'Location',
  department: 'Department',
  shift: 'Shift',
  project: 'Project',
  payMethod: 'Pay Method',
  payRate: 'Rate of Pay',
  jobTitle: 'Job Title',
};

/** What the back office knows of all employees, as one file. */
@Component({
  selector: 'app-information-download',
  imports: [DialogFrame, Icon, ReplyBox, TelvaroLoader],
  template: `
    <app-dialog-frame title="Information Download">
      <app-reply-box [of]="message()" />
      @if (isLoading()) {
        <app-telvaro-loader [isLoading]="true" />
      } @else if (hasSeveralClients) {
        <label class="form-check">
          <input
            #box
            type="checkbox"
            class="form-check-input"
            [checked]="clientJoin()"
            (change)="clientJoin.set(box.checked)"
          />
          Include associated clients
        </label>
      } @else if (rows()) {
        <button type="button" class="btn btn-link p-0" (click)="save()">
          <app-icon name="download" /> {{ title.toUpperCase() }}
        </button>
      }
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Close
        </button>
        @if (hasSeveralClients) {
          <button
            type="button"
            class="btn btn-primary"
            [disabled]="isLoading()"
            (click)="getInformationDownload()"
          >
            Download Report
          </button>
        }
      </ng-container>
    </app-dialog-frame>
  `,
})
export class InformationDownload {
  private readonly authService = inject(AuthService);
  private readonly informationDownloadService = inject(InformationDownloadService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialog = inject(DialogHandle);

  protected readonly title = `Information Download -${this.authService.getClientID()}`;
  protected readonly hasSeveralClients =
    JSON.parse(this.authService.getAvailableClients() || '[]').length > 1;
  protected readonly clientJoin = signal(false);

  protected readonly isLoading = signal(false);
  protected readonly message = signal<ReplyMessage | undefined>(undefined);
  protected readonly rows = signal<Row[] | undefined>(undefined);

  private readonly retry = () => this.getInformationDownload();

  constructor() {
    if (!this.hasSeveralClients) this.getInformationDownload();
  }

  protected getInformationDownload(): void {
    this.isLoading.set(true);
    this.message.set(undefined);
    this.informationDownloadService
      .getInformationDownload<{ informationDownload: Row[] }>({
        clientJoin: this.clientJoin(),
      })
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.isLoading.set(false)),
      )
      .subscribe({
        next: (reply) => {
          const body = bodyOf(reply);
          const message = messageOf(body);
          this.message.set(withRetry(message, this.retry));
          if (message) return;
          this.rows.set(body.informationDownload ?? []);
          if (this.hasSeveralClients) this.save();
        },
        error: (error) => {
          console.error(error);
          this.message.set({ type: 'warning', text: defaultText, retry: this.retry });
        },
      });
  }

  protected save(): void {
    this.printingReportService.saveAsExcelFile({
      title: this.title,
      format: { bookType: 'csv', extension: '.csv' },
      cells: cellsOf(this.rows() ?? []),
    });
  }
}

/** What the back office sends beyond the columns stands before them, under its own name. */
function cellsOf(rows: Row[]): Cell[][] {
  if (!rows.length) return [];
  const others = rows.flatMap((row) => Object.keys(row)).filter((key) => !(key in columns));
  const keys = [...new Set(others), ...Object.keys(columns)];
  return [
    keys.map((key) => columns[key]?.toUpperCase() ?? key),
    ...rows.map((row) => keys.map((key) => row[key])),
  ];
}
