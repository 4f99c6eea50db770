import { Component, computed, inject, input, signal } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import type { Observable } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { bodyOf, withRetry, type ReplyMessage } from '../../core/back-office/reply';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { AuthService } from '../../core/session/auth-service';
import { Icon } from '../../core/ui/icon/icon';
import { downloadOptions } from '../download-options';
import { fileRequest } from '../export/file-request';
import { PrintingReportService } from '../export/printing-report-service';
import type { ReportColumn, ReportTable, SheetFormat, SheetOptions } from '../export/report';
import { FilterBar } from './filter-bar';
import { chosenIn, messageIn, type Answer, type FilterSet, type Values } from './report';
import { generatedNow, ReportHeading } from './report-heading';
import { RunGate } from './run-gate';

/** A report that other programs read: it is written as a file, in a format of the user's choice. */
interface FileReportDefinition<Filters extends FilterSet, Reply> {
  title: string;
  filters: Filters;
  request: (filters: Values<Filters>) => Observable<Envelope<Reply>>;
  /** What the file holds, or why there is none. */
  file: (reply: Answer<Reply>) => FileTable | ReplyMessage;
}

export interface FileTable extends ReportTable, Pick<SheetOptions, 'columnWidths'> {}

/** Returns the definition as it is: the compiler learns the types of filters and reply from it. */
export function defineFileReport<Filters extends FilterSet, Reply>(
  report: FileReportDefinition<Filters, Reply>,
): FileReportDefinition<Filters, Reply> {
  return report;
}

/** Columns of texts, by the names of their fields: `{ lastName: 'Last Name' }`. */
export function textColumns(titles: Record<string, string>): ReportColumn[] {
  return Object.entries(titles).map(([dataKey, title]) => ({ title, dataKey }));
}

/**
 * The page of such a report: its filters, and the menu of formats, which writes the file.
 *
 *     <app-file-report [report]="report" />
 */
@Component({
  selector: 'app-file-report',
  imports: [FilterBar, GlobalDisplayMessage, Icon, NgbDropdownModule, ReplyBox, ReportHeading],
  template: `
    <app-report-heading [title]="report().title" [generated]="generated()" />
    <!-- Of lists that the filters can't get. -->
    <app-global-display-message />
    <app-filter-bar [filters]="filters()">
      <div ngbDropdown>
        <button type="button" class="btn btn-primary" ngbDropdownToggle [disabled]="!canDownload()">
          <app-icon name="download" /> Download
        </button>
        <div ngbDropdownMenu>
          @for (format of formats; track format.id) {
            <button type="button" ngbDropdownItem (click)="canDownload() && download(format)">
              {{ format.name }}
            </button>
          }
        </div>
      </div>
    </app-filter-bar>
    <app-reply-box [of]="file.message()" />
  `,
  styles: `
    .dropdown,
    .dropdown-toggle {
      width: var(--filter-width, auto);
    }
  `,
})
export class FileReport<Filters extends FilterSet, Reply> {
  private readonly authService = inject(AuthService);
  private readonly globalMessage = inject(DisplayAlertMessageService);
  private readonly printingReportService = inject(PrintingReportService);

  readonly report = input.required<FileReportDefinition<Filters, Reply>>();

  protected readonly formats = formats;
  protected readonly filters = computed(() => Object.values(this.report().filters));
  private readonly gate = new RunGate(this.filters);
  /** What came of the last file; nobody may take it for that of another choice. */
  protected readonly file = fileRequest(() => this.gate.hasNewChoices());
  /** Where nothing can be chosen, the menu only waits for the reply. */
  protected readonly canDownload = computed(() =>
    this.filters().some((filter) => filter.isChoosable())
      ? this.gate.isOpen()
      : this.gate.isComplete() && !this.file.isRunning(),
  );

  protected readonly generated = signal('');

  constructor() {
    this.globalMessage.resetGlobalMessage();
  }

  protected download(format: SheetFormat, filters = chosenIn(this.report().filters)): void {
    this.globalMessage.resetGlobalMessage();
    this.generated.set(generatedNow());
    this.gate.close();
    const clientId = this.authService.getClientID();
    const { title, request, file } = this.report();
    this.file.start(title, request(filters), async (reply) => {
      const body = bodyOf(reply);
      const retry = () => this.file.message() && this.download(format, filters);
      const answer = withRetry(messageIn(body), retry) ?? file(body);
      if (!('rows' in answer)) return answer;
      if (!answer.rows.length) return noData;
      return this.save(answer, format, clientId);
    });
  }

  private save(
    { rows, columns, columnWidths }: FileTable,
    format: SheetFormat,
    clientId: string | null,
  ): void {
    const data = this.printingReportService.updateDataProvider(rows, columns);
    this.printingReportService.saveAsExcelFile({
      title: `${this.report().title} -${clientId}`,
      format,
      cells: [data.titles, ...data.rows],
      columnWidths,
      isForPrograms: true,
    });
  }
}

/** All but the PDF; older programs get XML. */
const formats = downloadOptions.flatMap((option) => {
  if (option.bookType === 'pdf') return [];
  return { ...option, bookType: option.bookType === 'biff8' ? ('xlml' as const) : option.bookType };
});

const noData: ReplyMessage = { type: 'info', text: 'No data found for the selected batch' };
