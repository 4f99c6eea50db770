/*
 * Defines the report of one-time deductions per employee, whose columns depend on the reply. The
 * mapping of the rows stores the client's deduction codes in a field and adds up each employee's
 * deductions per code. The columns and the export settings then read that field, so the rows have
 * to be mapped first. The field is not a signal, so changing it does not by itself cause anything
 * to be computed again.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { SortServices } from '../../core/lookups/sort-services';
import { fourSortLevels } from '../../reporting/data/sort-levels';
import { defineReport, type ScreenColumn } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import { SortBuilder } from '../../reporting/report-screen/filters/sort-builder';
import { amountOf, amountText, sum } from '../run-state/totals';
import { PayrollRunOnetimeDeductionsService } from './panel-services';
import { ReviewPanel } from './review-panel';

/**
 * Holds the employee's own fields together with one amount per deduction code, whose keys are
 * known only at run time.
 */
type Row = Sparse<Record<string, string | number>>;

/** More columns than this are too small to read on paper. */
const mostPrintedColumns = 15;

/** What is taken from this pay only, a column for each deduction code. */
@Component({
  selector: 'app-payroll-run-review-submit-onetime-deductions-rpt',
  imports: [ReportPanel],
  template: `<app-report-panel [report]="report" />`,
})
export class OneTimeDeductionsPanel extends ReviewPanel {
  private readonly payrollRunOnetimeDeductionsService = inject(PayrollRunOnetimeDeductionsService);
  private readonly sortServices = inject(SortServices);
  /**
   * Used at once by the report below, so it has to be declared before it. Unlike the codes, it is
   * never replaced.
   */
  private readonly sorts = new SortBuilder({
    options: () => this.sortServices.getTimesheetOneTimeDeductionsSortOptions(),
    slotCount: 4,
    ends: 'subtotals',
  });

  /** Of the client: a later reply may leave them out. */
  private codes: Sparse<{ deductionCode: string; deductionCodeDescription: string }>[] = [];

  protected readonly report = defineReport({
    title: 'One Time Deductions',
    filters: { sorts: this.sorts },
    runsWhen: () => true,
    request: ({ sorts }) => {
      // This operation expects the number under the name "batch", so it is taken out and the rest
      // of the selection is passed on unchanged.
      const { batchNumber: batch, ...codes } = this.selection();
      return this.payrollRunOnetimeDeductionsService.getOneTimeDeductionsReport({
        batch,
        ...codes,
        ...fourSortLevels(sorts, ['1', '2', '3', '4'], 'sortOrder'),
      });
    },
    // The default steps in when the reply lacks the codes, so the columns of the earlier reply
    // stay.
    rows: ({ oneTimeDeductions, clientAvailableDeductionCodes = this.codes }) => {
      this.codes = clientAvailableDeductionCodes;
      return oneTimeDeductions?.map(({ detailDeductions, ...employee }): Row => {
        // Who has none at all has no amounts in the exports.
        if (!detailDeductions?.length) return employee;
        // Two entries of 10 and 5 under code A become one value of 15 under "dc_A". The loop runs
        // over the client's codes, so an entry whose code is not among them appears in no column.
        const amounts = this.codes.map(({ deductionCode }) => {
          const entries = detailDeductions.filter((entry) => entry.deductionCode === deductionCode);
          return [
            fieldOf(deductionCode),
            sum(entries.map((entry) => amountOf(entry.deductionAmount))),
          ];
        });
        return { ...employee, ...Object.fromEntries(amounts) };
      });
    },
    // Depends on the sorts because job and project have a column only while the report is sorted
    // by them. The export settings count columns by the same rule, so both have to change
    // together.
    columns: ({ sorts }): ScreenColumn<Row>[] => {
      const isSortedBy = (value: string) => sorts.some((sort) => sort.value === value);
      return [
        { title: 'Emp \nID', dataKey: 'employeeId' },
        { title: 'Emp \nName', dataKey: 'employeeName', grid: { pinned: true } },
        { title: 'Location', dataKey: 'location' },
        { title: 'Division', dataKey: 'division' },
        { title: 'Department', dataKey: 'department' },
        ...(isSortedBy('JOB') ? [{ title: 'Job \nCode', dataKey: 'job' }] : []),
        ...(isSortedBy('PROJ') ? [{ title: 'Project', dataKey: 'project' }] : []),
        ...this.codes.map((code): ScreenColumn<Row> => {
          // Built by the same function as the keys of the rows; a key made in another way would
          // find no amount.
          const dataKey = fieldOf(code.deductionCode);
          // An employee without deductions has no such key and counts as 0 on the screen.
          const held = (row: Row) => Number(row[dataKey] ?? 0);
          return {
            title: code.deductionCodeDescription || code.deductionCode || '',
            dataKey,
            valueType: 'amount',
            grid: {
              // The cell shows the formatted amount after a dollar sign, while its title holds the
              // plain number.
              value: (row) => `$${amountText(held(row))}`,
              title: (row) => String(held(row)),
              format: undefined,
              align: 'right',
            },
          };
        }),
      ];
    },
    exports: ({ sorts }) => {
      const organization = sorts.filter(({ value }) => ['JOB', 'PROJ'].includes(value));
      // Five fixed columns, plus job and project if sorted by, plus one per code. Sorted by job
      // with 10 codes that makes 16, which is over the limit of 15, so only the sheet formats are
      // offered; with 9 codes it makes 15 and the formats are not restricted.
      const columnCount = 5 + organization.length + this.codes.length;
      // One line for the batch and one per sort, so two sorts make three lines.
      return {
        fontSize: 6.5,
        formats: columnCount > mostPrintedColumns ? 'sheets' : undefined,
        filterLineCount: 1 + sorts.length,
        filterText: this.batchLine('For Batch') + this.sorts.filterText(sorts),
      };
    },
  });
}

/** Codes could have the name of another field. */
function fieldOf(deductionCode?: string | null): string {
  // With the prefix, a code "job" becomes "dc_job" and cannot overwrite the employee's job when
  // the amounts are spread into the row. A missing code still gives a usable key, "dc_null" or
  // "dc_undefined".
  return `dc_${deductionCode}`;
}
