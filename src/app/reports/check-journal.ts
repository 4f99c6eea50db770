/*
 * Shows the check journal of one payroll batch, sorted as chosen, and prints or exports it. The
 * batch and the sorts go into the request, checkLines turns the reply into flat lines, and
 * checkColumns says which of their fields are shown. When the batch is handed over, the report can
 * run once the lists have stopped loading. The fields build on each other, so the filters must
 * stand before the report that takes them.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { SortServices } from '../core/lookups/sort-services';
import { AuthService } from '../core/session/auth-service';
import { ReportsCheckJournalService } from '../reporting/data/payroll-reports';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { FilterLists } from '../reporting/report-screen/filters/filter-lists';
import { defineReport } from '../reporting/report-screen/report';
import { ReportEntry } from '../reporting/report-screen/report-entry';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { SortBuilder } from '../reporting/report-screen/filters/sort-builder';
import { batchLines, YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';
import { checkColumns, checkLines, type CheckRecord } from './check-lines';

@Component({
  selector: 'app-reports-payroll-check-journal',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class CheckJournal {
  private readonly reportsCheckJournalService = inject(ReportsCheckJournalService);
  private readonly sortServices = inject(SortServices);
  private readonly query = new ReportEntry().query;
  private readonly defaults = codeLists(
    inject(ClientAvailableCodesService).getCheckJournalDefaultsFormat,
  );
  private readonly lists = inject(FilterLists);
  private readonly batch = new YearAndBatch();
  /**
   * Both settings are functions, so the stored sorts are looked up when asked for and not while
   * the class is being built, when the codes may not be there yet.
   */
  private readonly sorts = new SortBuilder({
    options: () => this.sortServices.getCheckJournalSortOptions(),
    stored: () => this.defaults()?.checkJournalDefaults,
  }).clearing();

  /**
   * Whether pay rates may be seen is read once, while this field is being built, as inject needs.
   * Without that right both the rate and the amount of pay are hidden.
   */
  protected readonly report = defineReport({
    title: 'Check Journal',
    filters: { batch: this.batch, sorts: this.sorts },
    // With the client's own sorts, or without any when they can't be had.
    runsWhen: () => this.batch.isHandedOver && !this.lists.areLoading(),
    request: ({ batch, sorts }) =>
      this.reportsCheckJournalService.getCheckJournalData<{ checkJournal: CheckRecord[] }>({
        batchNumber: batch.BatchNumber,
        sorts,
      }),
    rows: ({ checkJournal }) => checkLines(checkJournal),
    columns: inject(AuthService).getShowPayRate()
      ? checkColumns()
      : checkColumns('payRate', 'payAmount'),
    exports: ({ batch, sorts }) => ({
      fontSize: 6.5,
      filterLineCount: sorts.length + 4,
      filterText:
        (this.batch.isHandedOver ? this.handedOver(batch.BatchNumber) : batchLines(batch)) +
        this.sorts.filterText(sorts),
      pageBreaks: this.sorts.pageBreaks(sorts),
      pdf: 'printOrDownloadCheckJournalPDFMultiplePageBreak',
    }),
  });

  /**
   * The number comes from the filter, the dates from the query. The names and the three variables
   * must keep the same order. A date missing from the query becomes empty text, so its line still
   * stands.
   */
  private handedOver(batchNumber: string): string {
    const [payDate, start, end] = ['payDate', 'periodStart', 'periodEnd'].map(
      (name) => this.query.get(name) ?? '',
    );
    return `Batch: ${batchNumber}\nPay Date: ${payDate}\nPay Period: ${start} to ${end}\n`;
  }
}
