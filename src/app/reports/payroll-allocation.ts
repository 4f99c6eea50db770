/*
 * Describes the payroll allocation report as one definition that the shared report screen renders.
 * The filters are fields of the class because they are used twice: the screen gets them through
 * the definition, and some callbacks also call their methods. A request goes out by batch or by
 * date range, and its reply passes through checkLines to become rows. The report type and the sort
 * builder depend on each other, which is why they refer to one another only inside functions.
 */
import { Component, inject } from '@angular/core';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { SortServices } from '../core/lookups/sort-services';
import { ReportsPayrollAllocationService } from '../reporting/data/payroll-reports';
import { CheckBox } from '../reporting/report-screen/filters/check-box';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { DateRange, refuseBeyond } from '../reporting/report-screen/filters/date-range';
import { Modes } from '../reporting/report-screen/filters/modes';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { SortBuilder, yesNo } from '../reporting/report-screen/filters/sort-builder';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';
import { ReportType } from './allocation-filters';
import { checkColumns, checkLines, type CheckRecord } from './check-lines';

@Component({
  selector: 'app-reports-payroll-allocation',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class PayrollAllocation {
  private readonly reportsPayrollAllocationService = inject(ReportsPayrollAllocationService);
  private readonly sortServices = inject(SortServices);
  private readonly defaults = codeLists(
    inject(ClientAvailableCodesService).getPayrollAllocationFormat,
  );
  /**
   * A function and not a value, because the defaults may still be undefined when the filters are
   * built; they read it later.
   */
  private readonly usual = () => this.defaults()?.payrollAllocationReportDefaults?.[0];
  private readonly dates = new DateRange();
  private readonly batch = new YearAndBatch();
  /**
   * The callback defers reading sorts, a field that is initialised after this one. Handing over
   * this.sorts directly would pass undefined.
   */
  private readonly type = new ReportType(() => this.usual()?.reportType).onChoice(() =>
    this.sorts.totalAll(this.type.isSummary()),
  );
  private readonly sorts = new SortBuilder({
    options: () => this.sortServices.getPayrollAllocationSortOptions(),
    stored: () => this.defaults()?.payrollAllocationDefaults,
    onlyTotals: () => this.type.isSummary(),
  }).clearing();

  protected readonly report = defineReport({
    title: 'Payroll Allocation',
    filters: {
      mode: new Modes({ 'By Date Range': [this.dates], 'By Year': [this.batch] }),
      dates: this.dates,
      batch: this.batch,
      type: this.type,
      miscBilling: new CheckBox(
        'Suppress Miscellaneous Billing',
        () => this.usual()?.suppressMiscBilling,
      ),
      sorts: this.sorts,
    },
    // The date range comes first, and the sorts are looked at only if it raises no objection, so
    // one message appears at a time.
    refusal: ({ dates, sorts }) =>
      refuseBeyond('one year', dates) ??
      (sorts.length ? undefined : 'Please select atleast one sort option'),
    request: ({ dates, batch, type, miscBilling, sorts }) => {
      // Shared by both requests; an unset check box is sent as false.
      const options = {
        suppressMiscBilling: !!miscBilling,
        reportType: type?.reportTypeCode,
        sorts,
      };
      // A batch number decides for the request by year, which leaves the dates out. Without one,
      // the fields of the date range are spread into the request instead.
      return batch.BatchNumber
        ? this.reportsPayrollAllocationService.getPayrollAllocationDataByYearValue<Reply>({
            batch: batch.BatchNumber,
            ...options,
          })
        : this.reportsPayrollAllocationService.getPayrollAllocationDataByDateRangeValue<Reply>({
            ...dates,
            ...options,
          });
    },
    rows: ({ payrollAllocation }) => checkLines(payrollAllocation),
    columns: checkColumns('payRate'),
    // The heading follows the same test for a batch number as the request, so it names the
    // selection that was sent. Two sorts give a filterLineCount of 6.
    exports: ({ dates, batch, type, miscBilling, sorts }) => ({
      fontSize: 6.5,
      filterLineCount: sorts.length + 4,
      filterText:
        (batch.BatchNumber
          ? `Batch: ${batch.BatchNumber}\nPay Date: ${batch.BatchDate}\nReport Type: ${type?.Text}` +
            `   Suppress Miscellaneous Billing: ${yesNo(miscBilling)}\n`
          : `Start Date: ${dates.dateStart}\nEnd Date: ${dates.dateEnd}\n`) +
        this.sorts.filterText(sorts),
      pageBreaks: this.sorts.pageBreaks(sorts),
      pdf: 'printOrDownloadPayrollAllocationPDFMultiplePageBreak',
    }),
  });
}

interface Reply {
  payrollAllocation: CheckRecord[];
}
