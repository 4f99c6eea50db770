import { Directive, inject, input, TemplateRef } from '@angular/core';
import type { Answer, FilterSet, ReportDefinition, Values } from './report';

interface ResultContext<Filters extends FilterSet, Reply, Row> {
  $implicit: readonly Row[];
  filters: Values<Filters>;
  reply: Answer<Reply>;
  /** The report is read again, after a change; what is shown may be outdated. */
  isRenewing: boolean;
}

/**
 * What a report shows in place of its grid and export bar, once it has run. Its definition needs no
 * `columns`: the template is given the rows, of whatever kind, and the filters of their run.
 *
 * ```html
 * <app-report-screen [report]="report">
 *   <ng-container *appReportResult="report; let loans; let filters = filters">
 *     <app-export-bar formats="pdf" [rowCount]="loans.length" (printed)="print(loans, filters)" … />
 *     @for (loan of loans; track $index) { … }
 *   </ng-container>
 * </app-report-screen>
 * ```
 */
@Directive({ selector: '[appReportResult]' })
export class ReportResult<Filters extends FilterSet, Reply, Row extends object> {
  /** Tells the template its types. */
  readonly report = input.required<ReportDefinition<Filters, Reply, Row>>({
    alias: 'appReportResult',
  });
  readonly template = inject<TemplateRef<ResultContext<Filters, Reply, Row>>>(TemplateRef);

  static ngTemplateContextGuard<Filters extends FilterSet, Reply, Row extends object>(
    _: ReportResult<Filters, Reply, Row>,
    context: unknown,
  ): context is ResultContext<Filters, Reply, Row> {
    return !!context;
  }
}
