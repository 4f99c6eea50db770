/*
 * Lists published files for the current client and lets the user open one, download several as a
 * ZIP or, as acting staff, delete one. The request source switches both the list and the single
 * download to benefit cost sheets, and adds a flag to the ZIP request. Reading goes through list,
 * whose result feeds files; a new value of files empties the selection in chosen. Single files and
 * ZIPs share one download request and end in save, while a deletion runs through its own saver and
 * leads to a fresh list.
 */
import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { map } from 'rxjs';
import { allFilled } from '../../core/back-office/filled';
import { reader } from '../../core/back-office/reader';
import { bodyOf, messageOf, textsOf, type ReplyMessage } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { DateFormatter } from '../../core/dates/date-formatter';
import {
  defaultText,
  DisplayAlertMessageService,
} from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { DateField } from '../../core/ui/date-field/date-field';
import { days } from '../../core/ui/date-field/days';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { fileRequest } from '../export/file-request';
import { FilterBar } from '../report-screen/filter-bar';
import {
  ClientReportsDownloadService,
  noFile,
  type PublishedFile,
} from './client-reports-download-service';
import { mediaTypeOf } from './media-type';

const mostFiles = 10;

/**
 * The report files that the provider published for the client; with the `requestSource`
 * "BEN_COST_SHEETS" its benefit cost sheets. Staff who act for the client can delete them.
 */
@Component({
  selector: 'app-reports-telvaro',
  imports: [
    DataGrid,
    DateField,
    FilterBar,
    FormField,
    GlobalDisplayMessage,
    GridCell,
    Icon,
    NgbDropdownModule,
    PageHeading,
    ReplyBox,
    RouterLink,
  ],
  templateUrl: './reports-telvaro.html',
  styleUrl: './reports-telvaro.scss',
})
export class ReportsTelvaro implements OnInit {
  private readonly authService = inject(AuthService);
  private readonly clientReportsDownloadService = inject(ClientReportsDownloadService);
  private readonly formatter = inject(DateFormatter);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly dialog = inject(Dialog);
  private readonly helpers = inject(Helpers);

  readonly requestSource = input<string>();
  protected readonly showsCostSheets = computed(() => this.requestSource() === 'BEN_COST_SHEETS');
  protected readonly isStaff = this.authService.isStaffActing();

  /**
   * Has to stand above period: fields are initialized in order, and dayOfThisMonth reads today
   * while the form is being built.
   */
  private readonly today = new Date();
  /**
   * Starts with the current month up to today: opened on 14 March, it runs from 1 March to 14
   * March.
   */
  protected readonly period = form(
    signal<Record<'start' | 'end', NgbDateStruct | null>>({
      start: this.dayOfThisMonth(1),
      end: this.dayOfThisMonth(this.today.getDate()),
    }),
    ({ start, end }) => {
      required(start);
      required(end);
      // Ties the first allowed end day to the chosen start, so the period can't be picked
      // backwards.
      days(end, { first: ({ valueOf }) => valueOf(start) });
    },
  );

  private readonly deleting = saver(() => this.getReports(), { isTyped: false });
  /**
   * The period goes only into the request for ordinary files; cost sheets are asked for by client
   * alone. In the mapping, null counts as a list because of the fallback to an empty array. For
   * any other reply that is no array, success is set before the spread, so a success field of the
   * reply itself wins.
   */
  protected readonly list = reader(() => {
    const clientId = this.authService.getClientID();
    const files = this.showsCostSheets()
      ? this.clientReportsDownloadService.getClientBenCostSheetsReports({ clientId })
      : this.clientReportsDownloadService.getReports({
          clientId,
          startDate: this.formatter.format(this.period.start().value()),
          endDate: this.formatter.format(this.period.end().value()),
        });
    // Whatever else comes is no list, though it may not say why.
    return files.pipe(
      map((files) =>
        Array.isArray(files ?? [])
          ? { files }
          : { success: !!messageOf(files), ...(files as object) },
      ),
    );
  });
  protected readonly files = computed(() => allFilled(this.list.data()?.files, noFile).map(named));
  /**
   * Starts over with nothing chosen whenever files changes, so no file of an earlier list can slip
   * into a download.
   */
  protected readonly chosen = linkedSignal<unknown, readonly PublishedFile[]>({
    source: this.files,
    computation: () => [],
  });
  protected readonly download = fileRequest(this.files);
  protected readonly columns: GridColumn<PublishedFile>[] = [
    { field: 'name', caption: 'Name', sort: true, link: true, names: true },
    { field: 'runDate', caption: 'Run Date', format: 'date', sort: true },
    ...(this.isStaff ? [{ id: 'actions', caption: '' }] : []),
  ];

  /**
   * The first reading waits for ngOnInit because requestSource isn't set yet during construction,
   * and the ordinary files would be asked for even where cost sheets are wanted.
   */
  ngOnInit(): void {
    this.getReports();
  }

  protected getReports(): void {
    this.message.resetGlobalMessage();
    this.list.read();
  }

  protected async downloadChosen(): Promise<void> {
    // The array is taken once and handed on as it is, since downloadZip later compares it by
    // identity. None or more than ten are refused, exactly one is opened as it is, and two to ten
    // go into a ZIP after a confirmation.
    const chosen = this.chosen();
    if (!chosen.length) {
      this.refuse('You must select a minimum of 1 report');
    } else if (chosen.length > mostFiles) {
      this.refuse(`Maximum number of reports that can be selected is ${mostFiles}`);
    } else if (chosen.length === 1) {
      this.openFile(chosen[0]);
      this.chosen.set([]);
    } else {
      const answer = await this.dialog.confirm({
        title: 'Confirmation',
        message: 'All selected reports will be downloaded to one zip file',
        buttons: ['Continue', 'Cancel'],
      });
      if (answer === 'Continue') this.downloadZip(chosen);
    }
  }

  /**
   * The name from the list labels the request and is the fallback if the reply brings none;
   * otherwise the reply's name is saved, and its ending decides the media type. A reply without an
   * id or data becomes a warning.
   */
  protected openFile({ id, name }: PublishedFile): Promise<void> {
    const request = { clientId: this.authService.getClientID(), reportId: id };
    const file = this.showsCostSheets()
      ? this.clientReportsDownloadService.getClientBenCostSheetReportData(request)
      : this.clientReportsDownloadService.getReport(request);
    return this.download.start(name, file, async (file) =>
      file.id && file.data ? this.save(file.name || name, file.data) : refusal(file.errorMessage),
    );
  }

  private downloadZip(files: readonly PublishedFile[]): Promise<void> {
    const clientId = this.authService.getClientID();
    // Keeps the YYYY-MM-DD part of the ISO time, which is in UTC and can differ from the local day
    // around midnight.
    const day = new Date().toISOString().slice(0, 10);
    const name = `Report_Downloads_${clientId}_${day}.zip`;
    const zip = this.clientReportsDownloadService.getReportsDownloadZip({
      clientId,
      reportRefs: files.map(({ id }) => id),
      ...(this.showsCostSheets() && { reqBenCostSheets: true }),
    });
    return this.download.start(name, zip, async (reply) => {
      const { errors, content } = bodyOf(reply);
      // Errors win even if content came along, so an incomplete ZIP isn't saved as though it were
      // whole.
      if (errors?.length || !content?.length) return refusal(errors);
      await this.save(name, content);
      // The user may have begun to choose others.
      if (this.chosen() === files) this.chosen.set([]);
      return undefined;
    });
  }

  /**
   * Nothing is sent unless the answer is exactly 'Yes'; closing the dialog some other way leaves
   * the file alone.
   */
  protected async deleteReport({ id }: PublishedFile): Promise<void> {
    const answer = await this.dialog.confirm({
      title: 'Delete record',
      message: 'Are you sure you want to delete this record?',
    });
    if (answer !== 'Yes') return;
    const deleted = await this.deleting.send(
      this.clientReportsDownloadService.deleteReport({
        clientId: this.authService.getClientID(),
        reportId: id,
      }),
    );
    const told = this.deleting.message();
    // A text in the result means success: the list is read again before the dialog is awaited, so
    // it refreshes behind the confirmation. Otherwise a warning is set, and this has to come after
    // any new reading, because getReports resets the global message.
    if (deleted?.text) {
      this.getReports();
      const message = deleted.text;
      await this.dialog.confirm({ title: 'Confirmation', message, buttons: ['OK'] });
    } else if (deleted || told) this.message.setGlobalMessage(true, 'warning', told?.text);
  }

  /** Signed bytes come out right: the array takes them modulo 256. */
  private save(name: string, bytes: number[]): Promise<void> {
    return this.helpers.saveFile(
      name,
      new Blob([new Uint8Array(bytes)], { type: mediaTypeOf(name) }),
    );
  }

  private refuse(message: string): void {
    this.dialog.confirm({ title: 'Warning', message, buttons: ['Close'], closable: true });
  }

  /**
   * Date counts months from 0 and NgbDateStruct from 1, so March is 2 in the one and 3 in the
   * other.
   */
  private dayOfThisMonth(day: number): NgbDateStruct {
    return { year: this.today.getFullYear(), month: this.today.getMonth() + 1, day };
  }
}

/** A file without a name can still be opened. */
function named(file: PublishedFile): PublishedFile {
  // The name is what the grid shows as a link, so a file with the id '17' and no name is listed,
  // and if need be saved, as '17'.
  return { ...file, name: file.name || file.id };
}

/** For a reply without a file, which needn't say why */
function refusal(reasons: unknown): ReplyMessage {
  // Only the first reason is shown; without one the general default text stands in.
  return { type: 'warning', text: textsOf(reasons)[0] || defaultText };
}
