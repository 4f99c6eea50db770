/*
 * Totals the earnings and deductions of the selected timesheets, in two grids fed by one reply.
 * Two choices narrow the totals: the first picks a category, the second one code within it. The
 * first also decides which service is asked, but both replies are read the same way. The rows of
 * the report come from the earnings, while deductions() serves the second grid as well as the
 * exports.
 */
import { Component, computed, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import type { ClientCodes } from '../../core/lookups/client-codes';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { readMoney } from '../../core/money/money';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { codeOptions, textOptions } from '../../core/ui/select-box/options';
import type { SelectOption } from '../../core/ui/select-box/select-box';
import { Choice } from '../../reporting/report-screen/filters/choice';
import { defineReport, gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import {
  ClientReviewSubmitSummaryService,
  type QuickSummaryReply,
} from '../review-submit/client-review-submit-summary-service';
import { TimesheetSubmission } from '../review-submit/timesheet-submission';
import { ReviewPanel } from './review-panel';

interface DeductionRow {
  PayCode: string;
  Amount: number | null;
}

/**
 * Leads the list of codes in each category. Its value is sent when a category is chosen but no
 * single code yet, and its text fills in for a missing choice in the exports.
 */
const all = { value: 'All', text: 'All' };

/** What the summary can be narrowed to, and the client's codes for it. */
const categories: Record<string, (codes: Sparse<ClientCodes>) => SelectOption<string>[]> = {
  // The keys are at once the texts of the "Sort By" list and the sortType sent to the server, so
  // renaming one changes the request too.
  Department: ({ availableCompanyDepartments: codes }) =>
    codeOptions(codes, 'departmentCode', 'departmentDescription'),
  Job: ({ availableCompanyJobCodes: codes }) => codeOptions(codes, 'jobCode', 'jobCodeDescription'),
  Location: ({ availableCompanyLocations: codes }) =>
    codeOptions(codes, 'locationCode', 'locationDescription'),
  Project: ({ availableCompanyProjects: codes }) =>
    codeOptions(codes, 'projectCode', 'projectDescription'),
  Division: ({ availableCompanyDivisions: codes }) =>
    codeOptions(codes, 'divisionCode', 'divisionDescription'),
};
/**
 * Built from the keys above, so a new category appears in the list without a change here.
 */
const sortTypes = [{ value: '', text: '- SELECT -' }, ...textOptions(Object.keys(categories))];

/** Totals of each pay code and deduction code. Also opens while the timesheets are being entered. */
@Component({
  selector: 'app-payroll-run-review-submit-quick-summary',
  imports: [DataGrid, ReportPanel],
  template: `
    <app-report-panel #panel [report]="report">
      @if (panel.reply(); as reply) {
        <h2 class="h3 mt-3">Deductions</h2>
        <app-data-grid
          label="Deductions"
          emptyText="No data"
          [rows]="deductions(reply)"
          [columns]="deductionColumns"
        />
      }
    </app-report-panel>
  `,
  styles: `
    app-data-grid {
      --grid-cell-padding: 0.375rem 0.75rem;

      max-width: 32rem;
      font-size: 0.875rem;
    }
  `,
})
export class QuickSummary extends ReviewPanel {
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);
  private readonly timesheetSubmission = inject(TimesheetSubmission);

  /**
   * Asked for without waiting for a category. Until the answer is there, the computed list below
   * works on an empty object.
   */
  private readonly codes = replyTo(
    () => true,
    inject(ClientAvailableCodesService).getPayrollSummaryDropdownData,
  );
  /**
   * Each choice here sets the second list back to "All" first. Otherwise a code of the old
   * category, such as department B, would be sent along with the new one.
   */
  private readonly sortType = new Choice({
    label: 'Sort By',
    placeholder: 'SORT BY',
    items: () => sortTypes,
    code: 'value',
    text: 'text',
  })
    .onChoice(() => this.sortValue.choose(all.value))
    .following();
  /**
   * With "Department" chosen and a department B named Bakery, this gives "All" and the option for
   * B. A sort type that is no key of categories gives an empty list.
   */
  private readonly sortValues = computed(() => {
    const category = categories[String(this.sortType.code())];
    return category ? [all, ...category(this.codes.data() ?? {})] : [];
  });
  private readonly sortValue = new Choice({
    label: 'Show',
    placeholder: 'Select',
    items: this.sortValues,
    code: 'value',
    text: 'text',
  })
    .when(() => !!this.sortType.code())
    .following();

  /**
   * Kept apart from the grid's own columns because the exports take these as they are.
   */
  private readonly columnsOfDeductions: ScreenColumn<DeductionRow>[] = [
    { title: 'Deduction Code', dataKey: 'PayCode' },
    // Who may not see pay rates still sees it on the screen.
    { title: 'Amount', dataKey: 'Amount', ...this.money, grid: { visible: true } },
  ];
  protected readonly deductionColumns = this.columnsOfDeductions.map(gridColumn);

  protected readonly report = defineReport({
    title: 'Quick Summary',
    formats: 'pdf',
    filters: { sortType: this.sortType, sortValue: this.sortValue },
    runsWhen: () => true,
    // Without a category the totals come from the review of the submission. With one, such as
    // Department and B, they come from the summary service, narrowed to it.
    request: ({ sortType, sortValue }) =>
      sortType?.value
        ? this.clientReviewSubmitSummaryService.getTimeSheetQuickSummaryData(this.selection(), {
            sortType: sortType.value,
            sortValue: sortValue?.value ?? '',
          })
        : this.timesheetSubmission.review(this.selection()),
    // In the columns below, 'rate' has to follow the spread of this.money, which would set it back
    // to 'amount'. As a rate 0.655 is shown as $0.6550, while the total of 786 is shown as
    // $786.00.
    rows: ({ earningsSummary }) =>
      (earningsSummary || []).map((line) => ({
        payCode: line.payCodeDescription,
        hours: readMoney(line.hours),
        hoursWorked: readMoney(line.hoursWorked),
        fixedRateUnit: readMoney(line.fixedRateUnit),
        fixedRateAmount: readMoney(line.fixedRateAmount),
        amount: readMoney(line.amount),
      })),
    columns: [
      { title: 'Pay Code', dataKey: 'payCode' },
      { title: 'Hours', dataKey: 'hours', valueType: 'number' },
      { title: 'Hours Worked', dataKey: 'hoursWorked', valueType: 'number' },
      { title: 'Unit', dataKey: 'fixedRateUnit', valueType: 'number' },
      { title: 'Amount', dataKey: 'fixedRateAmount', ...this.money, valueType: 'rate' },
      { title: 'Total', dataKey: 'amount', ...this.money },
    ],
    ...this.cards(),
    // With Department and Bakery chosen, the text is 'Batch : 7 - WK - W01' and 'Department :
    // Bakery', each on its own line. The deductions go along as a second table.
    exports: ({ sortType, sortValue }, reply) => ({
      filterLineCount: 2,
      filterText:
        this.batchLine('Batch :') +
        (sortType?.value ? `${sortType.text} : ${(sortValue ?? all).text}\n` : ''),
      second: {
        caption: 'Deductions',
        rows: this.deductions(reply),
        columns: this.columnsOfDeductions,
      },
    }),
  });

  /**
   * Prefers the description and falls back to the code, so a deduction without a description can
   * still be told apart. An amount of '1,012.5' becomes 1012.5. A missing list gives no rows.
   */
  protected deductions({ deductionsSummary }: Sparse<QuickSummaryReply>): DeductionRow[] {
    return (deductionsSummary || []).map((line) => ({
      PayCode: line.deductionCodeDescription || line.deductionCode || '',
      Amount: readMoney(line.amount),
    }));
  }
}
