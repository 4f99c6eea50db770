import { Location } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { Router } from '@angular/router';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { PageHeading } from '../../core/page/page-heading';
import type { GridCellClick } from '../../core/ui/data-grid/column';
import { Icon } from '../../core/ui/icon/icon';
import type { FilterSet, ReportDefinition } from './report';
import { ReportEntry } from './report-entry';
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
  imports: [GlobalDisplayMessage, Icon, PageHeading, ReportPanel],
  template: `
    <app-page-heading
      [text]="report().title"
      [note]="generated() && 'Report generated on ' + generated()"
      [parent]="parent()"
      (back)="goToBack()"
    >
      @if (report().parent !== null) {
        <button type="button" class="btn btn-sm btn-outline-primary" (click)="goToBack()">
          <app-icon name="arrow-left" /> BACK
        </button>
      }
    </app-page-heading>
    <ng-content />
    <!-- Of lists that the filters can't get. -->
    <app-global-display-message />
    <app-report-panel
      [report]="report()"
      [ownResult]="ownResult()"
      (ran)="takeNote()"
      (cellClick)="cellClick.emit($event)"
    />
  `,
})
export class ReportScreen<Filters extends FilterSet, Reply, Row extends object> {
  private readonly message = inject(DisplayAlertMessageService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly entry = new ReportEntry();

  readonly report = input.required<ReportDefinition<Filters, Reply, Row>>();
  /** For columns whose cells are links. */
  readonly cellClick = output<GridCellClick<Row>>();

  protected readonly ownResult = contentChild<ReportResult<Filters, Reply, Row>>(ReportResult);

  protected readonly parent = computed(() => {
    const { parent } = this.report();
    if (this.entry.isForEmployee || parent === null) return undefined;
    return { name: this.entry.isPayrollApproval ? 'Payroll Review' : (parent?.name ?? 'Reports') };
  });
  /** Each employee's report has its own time. */
  protected readonly generated = linkedSignal({
    source: this.entry.employeeId,
    computation: () => (this.report().stamp === 'from the start' ? now() : ''),
  });

  constructor() {
    this.message.resetGlobalMessage();
  }

  protected takeNote(): void {
    this.message.resetGlobalMessage();
    if (this.report().stamp !== 'never') this.generated.set(now());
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
}

function now(): string {
  return `${getMMDDYYYY(new Date())}, ${new Date().toLocaleTimeString()}`;
}
