import { Location, NgComponentOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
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
import { Router } from '@angular/router';
import { map, Subscription } from 'rxjs';
import type { ReplyMessages } from '../../core/back-office/back-office';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Icon } from '../../core/ui/icon/icon';
import type { DownloadOption } from '../export/report';
import { PrintingReportService } from '../export/printing-report-service';
import { ExportBar } from './export-bar';
import { gridColumn, type FilterSet, type ReportDefinition, type Values } from './report';
import { ReportEntry } from './report-entry';

/** A run that was answered: what it was asked for and what came of it. */
interface Result<Filters extends FilterSet, Reply, Row> {
  filters: Values<Filters>;
  /** Absent when the back office sent a message in place of the report. */
  reply?: Reply;
  rows: readonly Row[];
  clearings: number;
}

/**
 * The screen of every report: filters, View Report, the grid, printing and downloads. What is asked
 * and shown is its definition (`defineReport`); what stands inside the element shows above the rows.
 *
 *     <app-report-screen [report]="report" />
 */
@Component({
  selector: 'app-report-screen',
  imports: [
    DataGrid,
    ExportBar,
    GlobalDisplayMessage,
    Icon,
    NgComponentOutlet,
    PageHeading,
    TelvaroLoader,
  ],
  templateUrl: './report-screen.html',
  styleUrl: './report-screen.scss',
})
export class ReportScreen<Filters extends FilterSet, Reply, Row extends object> {
  private readonly message = inject(DisplayAlertMessageService);
  private readonly printingReportService = inject(PrintingReportService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  protected readonly entry = new ReportEntry();

  readonly report = input.required<ReportDefinition<Filters, Reply, Row>>();
  /** For columns whose cells are links. */
  readonly cellClick = output<GridCellClick<Row>>();

  private readonly allFilters = computed(() => Object.values(this.report().filters));
  protected readonly filters = computed(() =>
    this.allFilters().filter((filter) => filter.isOffered()),
  );
  protected readonly hasChoices = computed(() =>
    this.filters().some((filter) => filter.isChoosable()),
  );
  private readonly choices = computed(() => sum(this.allFilters().map(({ choices }) => choices())));
  private readonly clearings = computed(() =>
    sum(this.allFilters().map(({ clearings }) => clearings())),
  );

  /** The choices that the last run has seen: the button rests until there is another one. */
  private readonly choicesSeen = signal(0);
  protected readonly canRun = computed(
    () =>
      this.choices() !== this.choicesSeen() &&
      this.filters().every((filter) => filter.isComplete()),
  );

  private readonly resultArea = viewChild<ElementRef<HTMLElement>>('resultArea');

  private request?: Subscription;
  protected readonly isLoading = signal(false);
  protected readonly generated = signal('');
  private readonly result = signal<Result<Filters, Reply, Row> | undefined>(undefined);

  protected readonly parent = computed(() => {
    const { parent } = this.report();
    if (this.entry.isForEmployee || parent === null) return undefined;
    return { name: this.entry.isPayrollApproval ? 'Payroll Review' : (parent?.name ?? 'Reports') };
  });

  protected readonly hasMessage = this.message.showMessage;
  protected readonly rows = computed(() => {
    const result = this.result();
    return result && result.clearings !== this.clearings() ? [] : result?.rows;
  });
  private readonly columns = computed(() => {
    const result = this.result();
    return untracked(() => this.columnsOf(result?.filters ?? this.chosen(), result?.reply));
  });
  protected readonly gridColumns = computed(() => this.columns().map(gridColumn));
  protected readonly rowClass = (row: object) =>
    'rowBackgroupColor' in row && row.rowBackgroupColor === 'GREY' ? 'subtotal' : '';

  constructor() {
    const runsByItself = computed(() => !!this.report().runsWhen?.());
    // Also for another employee: nothing of the former one may stay.
    effect(() => {
      this.entry.employeeId();
      const isReady = runsByItself();
      untracked(() => {
        this.start();
        if (isReady) this.getFilteredData();
      });
    });
  }

  private start(): void {
    this.request?.unsubscribe();
    this.isLoading.set(false);
    this.result.set(undefined);
    this.choicesSeen.set(0);
    this.message.resetGlobalMessage();
    this.generated.set(this.report().stamp === 'from the start' ? this.stamp() : '');
  }

  protected getFilteredData(): void {
    this.message.resetGlobalMessage();
    const refusal = this.report().refusal?.(this.chosen());
    if (refusal) this.message.setGlobalMessage(false, 'warning', refusal, false, true);
    else this.fetch();
    if (this.report().stamp !== 'never') this.generated.set(this.stamp());
    this.choicesSeen.set(this.choices());
  }

  private fetch(): void {
    const caller = this.entry.caller();
    if (caller.employee?.employeeId === '') return;
    const filters = this.chosen();
    this.request?.unsubscribe();
    this.isLoading.set(true);
    this.request = this.report()
      .request(filters, caller)
      .pipe(
        map(({ JSONOUT: { responseBody } }) => this.read(filters, responseBody)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (result) => {
          this.isLoading.set(false);
          this.result.set(result);
          // Who has just opened the page reads it from the top.
          if (this.choicesSeen()) {
            afterNextRender({ read: () => this.bringIntoView() }, { injector: this.injector });
          }
        },
        error: (error) => {
          console.error(error);
          this.isLoading.set(false);
          this.message.setGlobalMessage(true, 'warning');
        },
      });
  }

  private read(filters: Values<Filters>, reply: Reply & ReplyMessages) {
    const clearings = this.clearings();
    const { errorMessage, responseInfo } = reply;
    if (errorMessage) this.message.setGlobalMessage(true, 'warning', errorMessage[0]);
    else if (responseInfo) this.message.setGlobalMessage(true, 'info', responseInfo);
    else {
      return { filters, reply, clearings, rows: this.report().rows(reply, filters) ?? [] };
    }
    return { filters, clearings, rows: [] };
  }

  /** On a phone the rows would come out of sight, below the filters. */
  private bringIntoView(): void {
    const area = this.resultArea()?.nativeElement;
    if (area && area.getBoundingClientRect().top > innerHeight * 0.7) area.scrollIntoView();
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
      title: column.title.replace(/\s+/g, ' ').trim(),
    }));
    const data = this.printingReportService.updateDataProvider(this.rows() ?? [], columns);
    this.printingReportService.onDownload({ ...this.exportSettings(), format, data });
  }

  private writePdf(print: boolean): void {
    const { pdf, pageBreaks, printFontSize, ...settings } = this.exportSettings();
    if (print && printFontSize) settings.fontSize = printFontSize;
    const report = { ...settings, print, rows: this.rows() ?? [], columns: this.columns() };
    if (!pageBreaks) this.printingReportService.printOrDownloadPDF(report);
    else {
      const writer = pdf ?? 'printOrDownloadPDFMultiplePageBreak';
      this.printingReportService[writer]({ ...report, pageBreaks });
    }
  }

  private exportSettings() {
    const { title, exports } = this.report();
    const { filters, reply } = this.result() ?? {};
    return { title, ...(filters && reply && exports?.(filters, reply)) };
  }

  protected goToBack(): void {
    const { parent } = this.report();
    if (this.entry.isPayrollApproval) {
      this.router.navigate(['/client/payroll/run/payroll-approval'], {
        queryParams: { source: 'payrollApprovalReports' },
      });
    } else if (parent) {
      this.router.navigateByUrl(parent.url);
    } else if (!this.entry.isForEmployee) {
      // A report opened in a new tab has nothing behind it.
      if (history.length > 1) this.location.back();
      else this.router.navigateByUrl('/client/reports/reports-listing');
    } else if (this.entry.employeeId()) {
      const employee = `/client/employees/employee/${this.entry.employeeId()}`;
      this.router.navigateByUrl(`${employee}/details/employeeReports`);
    }
  }

  private chosen(): Values<Filters> {
    return Object.fromEntries(
      Object.entries(this.report().filters).map(([name, filter]) => [name, filter.value()]),
    ) as Values<Filters>;
  }

  private columnsOf(filters: Values<Filters>, reply?: Reply) {
    const { columns } = this.report();
    return typeof columns === 'function' ? columns(filters, reply) : columns;
  }

  private stamp(): string {
    return `${getMMDDYYYY(new Date())}, ${new Date().toLocaleTimeString()}`;
  }
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
