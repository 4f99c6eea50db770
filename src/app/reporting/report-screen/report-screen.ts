import {
  Component,
  contentChild,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import type { FilterSet, ReportDefinition } from './report';
import { ReportEntry, reportRenewals } from './report-entry';
import { generatedNow, ReportHeading } from './report-heading';
import { ReportPanel } from './report-panel';
import { ReportResult } from './report-result';

/**
 * The page of every report: where it belongs, the way back, when it was run, and the report itself. What
 * stands inside the element shows above the report, or with `*appReportResult` in place of its grid.
 *
 *     <app-report-screen [report]="report" />
 */
@Component({
  selector: 'app-report-screen',
  imports: [GlobalDisplayMessage, ReportHeading, ReportPanel],
  template: `
    <app-report-heading
      [title]="report().title"
      [parent]="report().parent"
      [generated]="generated()"
    />
    <ng-content />
    <!-- Of lists that the filters can't get. -->
    <app-global-display-message />
    <app-report-panel
      [report]="report()"
      [ownResult]="ownResult()"
      (ran)="takeNote($event)"
      (cellClick)="cellClick.emit($event)"
    />
  `,
})
export class ReportScreen<Filters, Reply, Row> {
  private readonly message = inject(DisplayAlertMessageService);
  private readonly entry = new ReportEntry();

  readonly report = input.required<ReportDefinition<Filters & FilterSet, Reply, Row & object>>();
  /** For columns whose cells are links. */
  readonly cellClick = output<GridCellClick<Row>>();

  protected readonly ownResult =
    contentChild<ReportResult<Filters & FilterSet, Reply, Row & object>>(ReportResult);

  /** Each employee's report has its own time. */
  protected readonly generated = linkedSignal({
    source: this.entry.employeeId,
    computation: () => (this.report().stamp === 'from the start' ? generatedNow() : ''),
  });

  private readonly panel =
    viewChild.required<ReportPanel<Filters & FilterSet, Reply, Row & object>>(ReportPanel);

  constructor() {
    this.message.resetGlobalMessage();
    inject(reportRenewals, { optional: true })
      ?.pipe(takeUntilDestroyed())
      .subscribe(() => this.renew());
  }

  /** Reads what is shown again, with the filters of its run: for a report in which something is changed. */
  renew(): void {
    this.panel().renew();
    if (this.generated()) this.generated.set(generatedNow());
  }

  protected takeNote(run: 'by the user' | 'by itself'): void {
    // Nobody has read yet why a list is missing when the report follows by itself.
    if (run === 'by the user') this.message.resetGlobalMessage();
    if (this.report().stamp !== 'never') this.generated.set(generatedNow());
  }
}
