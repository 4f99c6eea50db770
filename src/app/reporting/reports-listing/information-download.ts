/*
 * Lets the user save employee data as a CSV file from a dialog. With one client, `rows` requests
 * the data and the link in the template hands it to `save`. With several, nothing is asked before
 * Download Report is pressed, so that the checkbox can be set first; `download` then runs the
 * request and saves its reply. Both ways share `ask` for the request and `save` for the file,
 * whose cells `cellsOf` lays out.
 */
import { Component, inject, signal } from '@angular/core';
import { bodyOf, messageOf, replyTo, withRetry } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { InformationDownloadService } from '../data/history-reports';
import { fileRequest } from '../export/file-request';
import type { Cell } from '../export/report';
import { PrintingReportService } from '../export/printing-report-service';

type Row = Record<string, Cell>;

/**
 * The keys are field names of the reply, and their order is the order of the columns in the file.
 */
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
  imports: [DialogFrame, Icon, Loaded, ReplyBox],
  template: `
    <app-dialog-frame title="Information Download">
      @if (hasSeveralClients) {
        <app-reply-box [of]="download.message()" />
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
      } @else {
        <button
          *appLoaded="rows; let data"
          type="button"
          class="btn btn-link p-0"
          (click)="save(data.informationDownload)"
        >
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
            [disabled]="download.isRunning()"
            (click)="downloadReport()"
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
  protected readonly dialog = inject(DialogHandle);

  protected readonly title = `Information Download -${this.authService.getClientID()}`;
  /**
   * The list comes as JSON text. Where there is none, '[]' stands in, so the user gets the link
   * just as with a single client.
   */
  protected readonly hasSeveralClients =
    JSON.parse(this.authService.getAvailableClients() || '[]').length > 1;
  /**
   * Stays false with one client, since the checkbox isn't shown then.
   */
  protected readonly clientJoin = signal(false);

  /** Of the one client; who has several chooses first. */
  protected readonly rows = replyTo(
    () => !this.hasSeveralClients || undefined,
    () => this.ask(),
  );
  protected readonly download = fileRequest();

  /**
   * A retry comes through here again, so it sends a new request with the checkbox as it stands by
   * then.
   */
  protected downloadReport(): void {
    this.download.start(this.title, this.ask(), async (reply) => {
      const body = bodyOf(reply);
      const retry = () => this.downloadReport();
      // A message in the reply takes the place of the file: `save` runs only where `withRetry`
      // gives null or undefined.
      return withRetry(messageOf(body), retry) ?? this.save(body.informationDownload);
    });
  }

  private ask() {
    return this.informationDownloadService.getInformationDownload<{ informationDownload: Row[] }>({
      clientJoin: this.clientJoin(),
    });
  }

  /**
   * A reply without the list counts as one with no rows.
   */
  protected save(rows: Row[] = []): void {
    this.printingReportService.saveAsExcelFile({
      title: this.title,
      format: { bookType: 'csv', extension: '.csv' },
      cells: cellsOf(rows),
    });
  }
}

/** What the back office sends beyond the columns stands before them, under its own name. */
function cellsOf(rows: Row[]): Cell[][] {
  // Without rows there is no heading line either.
  if (!rows.length) return [];
  const others = rows.flatMap((row) => Object.keys(row)).filter((key) => !(key in columns));
  // The Set is needed because a key turns up in `others` once for each row that has it. Two rows
  // with an unlisted `badge` give badge, badge, and the keys become badge, date, clientId and so
  // on.
  const keys = [...new Set(others), ...Object.keys(columns)];
  // Headings and rows are read by the same keys, so a field that a row lacks leaves an undefined
  // cell and the later ones keep their places. `payRate` is headed RATE OF PAY, an unlisted
  // `badge` just badge.
  return [
    keys.map((key) => columns[key]?.toUpperCase() ?? key),
    ...rows.map((row) => keys.map((key) => row[key])),
  ];
}
