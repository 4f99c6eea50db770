import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  DOCUMENT,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, type Subscription } from 'rxjs';
import { bodyOf, reasonOf, withRetry, type ReplyMessage } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { formatMoney } from '../../core/money/money';
import { isFocusFree } from '../../core/page/free-focus';
import { NothingHere } from '../../core/ui/card/nothing-here';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { sumOf } from '../../core/ui/data-grid/rows';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SAY } from '../../core/ui/words';
import { downloadOptions } from '../download-options';
import type { DownloadOption } from '../export/report';
import { PrintingReportService } from '../export/printing-report-service';
import { ExportBar } from './export-bar';
import { FilterBar } from './filter-bar';
import { FilterLists } from './filters/filter-lists';
import {
  chosenIn,
  gridColumn,
  messageIn,
  type Answer,
  type ExportSettings,
  type FilterSet,
  type Medium,
  type Refusal,
  type ReportDefinition,
  type Values,
} from './report';
import { ReportEntry } from './report-entry';
import type { ReportResult } from './report-result';
import { RunGate } from './run-gate';

/** Some reports tell their totals from other rows by nothing but the caption. */
const total = /^(SUBTOTALS|BREAK TOTAL|GRAND TOTALS?|TOTAL INVOICE)\b/i;
const notRun = 'The report will appear here once you have run it.';
const xlsx = downloadOptions.find(({ id }) => id === 'DownloadXLSX')!;

interface Question<Filters extends FilterSet> {
  filters: Values<Filters>;
  /** Once there are more of them, the answer makes no sense any more. */
  clearings: number;
}

/** A run that was answered: what it was asked for and what came of it. */
interface Result<Filters extends FilterSet, Reply, Row> extends Question<Filters> {
  reply: Answer<Reply>;
  rows: readonly Row[];
}

/**
 * A report as a part of a screen, with a message of its own: filters, View Report, the grid, printing
 * and downloads. What is asked and shown is its definition (`defineReport`); what stands inside the
 * element shows below the rows. `app-report-screen` makes a page of it.
 *
 *     <app-report-panel [report]="report" />
 */
@Component({
  selector: 'app-report-panel',
  imports: [DataGrid, ExportBar, FilterBar, NgTemplateOutlet, NothingHere, ReplyBox, TelvaroLoader],
  templateUrl: './report-panel.html',
  styleUrl: './report-panel.scss',
})
export class ReportPanel<Filters extends FilterSet, Reply, Row extends object> {
  private readonly printingReportService = inject(PrintingReportService);
  private readonly dialog = inject(Dialog);
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private readonly lists = inject(FilterLists);
  protected readonly say = inject(SAY);
  private readonly entry = new ReportEntry();

  readonly report = input.required<ReportDefinition<Filters, Reply, Row>>();
  /** Shown in place of the grid and its export bar. */
  readonly ownResult = input<ReportResult<Filters, Reply, Row>>();
  /** For columns whose cells are links. */
  readonly cellClick = output<GridCellClick<Row>>();
  /** The report is run: by the user, or by itself. */
  readonly ran = output<'by the user' | 'by itself'>();

  private readonly allFilters = computed(() => Object.values(this.report().filters));
  protected readonly filters = computed(() =>
    this.allFilters().filter((filter) => filter.isOffered()),
  );
  protected readonly hasChoices = computed(() =>
    this.filters().some((filter) => filter.isChoosable() && !filter.runsReport),
  );
  private readonly clearings = computed(() =>
    sum(this.allFilters().map(({ clearings }) => clearings())),
  );
  protected readonly gate = new RunGate(this.allFilters);

  private readonly grid = viewChild<DataGrid<Row>>(DataGrid);
  private readonly answer = viewChild.required<ElementRef<HTMLElement>>('answer');
  private readonly resultArea = viewChild<ElementRef<HTMLElement>>('resultArea');

  private request?: Subscription;
  private asked?: Question<Filters>;
  protected readonly isLoading = signal(false);
  /** Asked again for what is shown, which stays until the answer is there. */
  protected readonly isRenewing = signal(false);
  /** Before there is anything to show, the lists of the filters are on their way. */
  protected readonly isAwaited = computed(
    () => this.lists.areLoading() && !this.result() && !this.message(),
  );
  private readonly answered = signal<Result<Filters, Reply, Row> | undefined>(undefined);
  private readonly result = computed(() => this.ifCurrent(this.answered()));
  private readonly told = signal<(ReplyMessage & Question<Filters>) | undefined>(undefined);
  /** What the back office sent in place of the report. */
  readonly message = computed((): ReplyMessage | undefined => this.ifCurrent(this.told()));
  readonly reply = computed(() => this.result()?.reply);

  protected readonly details = computed(() => {
    const result = this.result();
    return Object.entries((result && this.report().details?.(result.reply, result.filters)) ?? {})
      .filter(([, text]) => text)
      .map(([name, text]) => ({ name, text }));
  });
  protected readonly rows = computed(() => this.result()?.rows);
  protected readonly footer = computed(() => {
    const reply = this.reply();
    return reply && this.rows()?.length ? this.report().footer?.(reply) : undefined;
  });
  protected readonly resultContext = computed(() => {
    const result = this.result();
    if (!result) return undefined;
    const { rows, filters, reply } = result;
    return { $implicit: rows, filters, reply, isRenewing: this.isRenewing() };
  });
  /** Those of the rows; without any, they follow the filters. */
  private readonly columns = computed(() => {
    const result = this.result();
    const filters = result && this.rows()?.length ? result.filters : this.chosen();
    return untracked(() => this.columnsOf(filters, result?.reply));
  });
  protected readonly gridColumns = computed(() => this.columns().map(gridColumn));
  /** Of the columns with a `total`, by their fields; over all rows, whatever the user searches for. */
  private readonly totals = computed(() => {
    const rows = this.rows() ?? [];
    const summed = this.gridColumns().filter(({ total, visible }) => total === true && visible);
    return new Map(summed.map((column) => [column.field, sumOf(column, rows)]));
  });
  protected readonly rowCount = computed(() => {
    const rows = this.rows();
    return rows && rows.length + this.totalRow().length;
  });
  /** Who finds View Report locked is told what it waits for. */
  protected readonly notRunText = computed(() => {
    const isLocked = this.hasChoices() && !this.gate.isOpen() && !this.message();
    if (!isLocked || this.lists.failure()) return this.say(notRun);
    const incomplete = this.filters().filter((filter) => !filter.isComplete());
    const [lack] = incomplete.flatMap((filter) => filter.lack() ?? []);
    if (lack) return this.say(lack);
    const [field] = incomplete.flatMap((filter) => filter.emptyField() ?? []);
    if (!field) return this.say(`${notRun} First choose above what it should show.`);
    return this.say(`${notRun} First choose "{{field}}" above.`, { field: this.say(field) });
  });
  protected readonly formats = computed(() => this.exportSettings('sheet').formats);
  protected readonly rowClass = (row: object) => {
    if ('rowBackgroupColor' in row && row.rowBackgroupColor === 'GREY') return 'subtotal';
    const texts = Object.values(row).filter((value) => typeof value === 'string');
    return texts.some((text) => total.test(text)) ? 'fw-bold' : '';
  };

  constructor() {
    const runsByItself = computed(() => !!this.report().runsWhen?.());
    const followed = computed(() =>
      this.allFilters()
        .filter(({ runsReport }) => runsReport)
        .map(({ value }) => value()),
    );
    // Also for another employee or invoice: nothing of the former one may stay.
    effect(() => {
      this.report();
      this.entry.employeeId();
      followed();
      const isReady = runsByItself();
      untracked(() => {
        this.start();
        if (isReady) this.getFilteredData();
      });
    });
    const reruns = computed(() => sum(this.allFilters().map((filter) => filter.reruns())));
    effect(() => {
      if (reruns()) untracked(() => this.repeat());
    });
  }

  private ifCurrent<Answered extends Question<Filters>>(answered?: Answered) {
    return answered?.clearings === this.clearings() ? answered : undefined;
  }

  /** A new order of rows that aren't there yet can wait for View Report. */
  private repeat(): void {
    if (this.rows()?.length && this.gate.isOpen()) this.getFilteredData();
  }

  private start(): void {
    this.request?.unsubscribe();
    this.asked = undefined;
    this.isLoading.set(false);
    this.isRenewing.set(false);
    this.answered.set(undefined);
    this.told.set(undefined);
    this.gate.reset();
  }

  protected getFilteredData(): void {
    const refusal = this.report().refusal?.(this.chosen());
    if (refusal) {
      const { text, title, emptiesReport, isNoRun } =
        typeof refusal === 'string' ? ({ text: refusal } as Refusal) : refusal;
      if (title) this.dialog.confirm({ title, message: text, buttons: ['Close'], closable: true });
      else this.dialog.notice(text);
      if (emptiesReport) this.start();
      if (isNoRun) return;
    }
    this.ran.emit(this.gate.isOpen() ? 'by the user' : 'by itself');
    this.told.set(undefined);
    if (!refusal) this.fetch();
    this.gate.close();
  }

  /** Asks again as it was asked last: where there was nothing to show, there may be something now. */
  renew(): void {
    if (this.asked) this.fetch(this.asked, !!this.result());
  }

  private fetch(
    asked: Question<Filters> = { filters: this.chosen(), clearings: this.clearings() },
    isRenewal = false,
  ): void {
    const caller = this.entry.caller();
    if (caller.employee?.employeeId === '') return;
    this.request?.unsubscribe();
    this.asked = asked;
    this.isLoading.set(!isRenewal);
    this.isRenewing.set(isRenewal);
    this.request = this.report()
      .request(asked.filters, caller)
      .pipe(
        map((reply) => this.read(asked, bodyOf(reply))),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (answer) => {
          const isReport = 'rows' in answer;
          this.isLoading.set(false);
          this.isRenewing.set(false);
          this.answered.set(isReport ? answer : undefined);
          this.told.set(isReport ? undefined : { ...answer, ...asked });
          if (this.exportSettings('sheet').savesAtOnce) this.onDownload(xlsx);
          this.leadToAnswer();
        },
        error: (error) => {
          console.error(error);
          this.isLoading.set(false);
          this.isRenewing.set(false);
          this.answered.set(undefined);
          const retry = () => this.retry();
          this.told.set({ type: 'warning', text: reasonOf(error), retry, ...asked });
          this.leadToAnswer();
        },
      });
  }

  private read(
    asked: Question<Filters>,
    reply: Answer<Reply>,
  ): Result<Filters, Reply, Row> | ReplyMessage {
    const message = withRetry(messageIn(reply), () => this.retry());
    if (message) return message;
    return { ...asked, reply, rows: this.report().rows(reply, asked.filters) ?? [] };
  }

  /** What is chosen by now may be half of a new choice. */
  private retry(): void {
    if (this.gate.isOpen()) this.getFilteredData();
    else this.renew();
  }

  private leadToAnswer(): void {
    // Who has just opened the page reads it from the top.
    if (!this.gate.hasSeenChoices) return;
    const read = () => {
      // View Report rests by now, which took the focus from it.
      if (isFocusFree(this.document)) this.answer().nativeElement.focus({ preventScroll: true });
      // On a phone the rows would come out of sight, below the filters.
      const area = this.resultArea()?.nativeElement;
      if (area && area.getBoundingClientRect().top > innerHeight * 0.7) area.scrollIntoView();
    };
    afterNextRender({ read }, { injector: this.injector });
  }

  protected print(): void {
    this.writePdf(true);
  }

  protected onDownload(format: DownloadOption): void {
    if (format.bookType === 'pdf') {
      this.writePdf(false);
      return;
    }
    const columns = this.columns().map((column) => ({
      ...column,
      title: column.title.replaceAll('\n', ''),
    }));
    const { xls = 'biff8', ...settings } = this.exportSettings('sheet');
    const data = this.printingReportService.updateDataProvider(this.rowsFor(settings), columns);
    const bookType = format.bookType === 'biff8' ? xls : format.bookType;
    this.printingReportService.onDownload({
      ...settings,
      ...(this.totals().size && { footerText: this.totalLine() }),
      format: { ...format, bookType },
      data,
    });
  }

  private writePdf(print: boolean): void {
    const { pdf, pageBreaks, second, ...settings } = this.exportSettings(print ? 'print' : 'pdf');
    const rows = [...this.rowsFor({ pageBreaks }), ...this.totalRow()];
    const report = { ...settings, print, rows, columns: this.columns() };
    if (second) this.printingReportService.printOrDownloadQuickSummaryPDF({ ...report, second });
    else if (pageBreaks) {
      const writer = pdf ?? 'printOrDownloadPDFMultiplePageBreak';
      this.printingReportService[writer]({ ...report, pageBreaks });
    } else if (pdf === 'printOrDownloadPPPReport_PDF') {
      this.printingReportService.printOrDownloadPPPReport_PDF(report);
    } else this.printingReportService.printOrDownloadPDF(report);
  }

  /** As the user has sorted them, but for subtotals: these stay below what they sum up. */
  private rowsFor({ pageBreaks }: ExportSettings): readonly Row[] {
    const rows = this.rows() ?? [];
    return pageBreaks ? rows : (this.grid()?.inOrder()(rows) ?? rows);
  }

  /** Closes the table of a PDF. */
  private totalRow(): object[] {
    const totals = this.totals();
    if (!totals.size) return [];
    const [first] = this.shownColumns();
    return [{ ...Object.fromEntries(totals), [first.dataKey]: 'Report Totals' }];
  }

  /** The same for a spreadsheet, each sum below its column. */
  private totalLine(): string {
    const [, ...others] = this.shownColumns().map(({ dataKey }) => this.totals().get(dataKey));
    return [
      'Report Totals : ',
      ...others.map((total) => formatMoney(total).replace(/[$,]/g, '')),
    ].join('/t');
  }

  private shownColumns() {
    return this.columns().filter(({ hideColumn }) => !hideColumn);
  }

  private exportSettings(medium: Medium): ExportSettings & { title: string } {
    const { title, formats, exports } = this.report();
    const { filters, reply } = this.result() ?? {};
    const footer = this.footer();
    return {
      title,
      formats,
      footnote: footer,
      footerText: footer,
      ...(filters && reply && exports?.(filters, reply, medium)),
    };
  }

  private chosen(): Values<Filters> {
    return chosenIn(this.report().filters);
  }

  private columnsOf(filters: Values<Filters>, reply?: Answer<Reply>) {
    const { columns } = this.report();
    return (typeof columns === 'function' ? columns(filters, reply) : columns) ?? [];
  }
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
