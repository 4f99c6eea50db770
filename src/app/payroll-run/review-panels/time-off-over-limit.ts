/*
 * Lists time off entered beyond the limit and sorts it in the browser. The reply is requested once
 * and kept, while the chosen sort codes collect in a signal. The rows are computed from both, so
 * another choice sorts again without asking the server.
 */
import { Component, inject, linkedSignal } from '@angular/core';
import { shareReplay, tap } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { isRefused } from '../../core/back-office/reply';
import { readMoney } from '../../core/money/money';
import { Choice } from '../../reporting/report-screen/filters/choice';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import {
  ClientReviewSubmitSummaryService,
  type TimeOffOverLimitRow,
} from '../review-submit/client-review-submit-summary-service';
import { ReviewPanel } from './review-panel';

/**
 * The ID is what the list shows, and the field is the property of a row that is compared. The
 * first entry has to stay the initial choice, since the order below recognizes it by identity.
 */
const sortCodes = [
  { ID: 'Employee', field: 'employeeName' },
  { ID: 'Department', field: 'department' },
  { ID: 'Division', field: 'division' },
  { ID: 'Location', field: 'location' },
] as const;

type SortCode = (typeof sortCodes)[number];
type Row = Sparse<TimeOffOverLimitRow>;

/** Who has entered more time off than there is. */
@Component({
  selector: 'app-payroll-run-review-submit-pto-over-limit',
  imports: [ReportPanel],
  template: `<app-report-panel [report]="report" />`,
})
export class TimeOffOverLimit extends ReviewPanel {
  private readonly clientReviewSubmitSummaryService = inject(ClientReviewSubmitSummaryService);

  private readonly sortCode = new Choice({
    label: 'Select Sort Code',
    placeholder: '',
    items: () => sortCodes,
    code: 'ID',
    text: 'ID',
    initial: () => 'Employee',
  }).following();
  /**
   * At first they stand as they came. Each choice refines those before: rows of one division stay in the
   * order of their departments.
   */
  private readonly order = linkedSignal<SortCode | undefined, SortCode[]>({
    source: this.sortCode.value,
    // There is no earlier value on the first run, so the preset "Employee" gives an empty list.
    // Choosing Department and then Division gives both, in that order. Choosing "Employee" later
    // does sort by name, and clearing the choice empties the list.
    computation: (chosen, before) =>
      !chosen || (!before && chosen === sortCodes[0]) ? [] : [...(before?.value ?? []), chosen],
  });
  /** Another order needs no other answer, only a refusal does. */
  private reply?: ReturnType<ClientReviewSubmitSummaryService['getTimeSheetPTOReportData']>;

  /**
   * Taken when the panel is created, so sorting again does not change the time shown.
   */
  private readonly now = new Date().toLocaleString('en-US', {
    dateStyle: 'medium',
    timeStyle: 'short',
  });

  protected readonly report = defineReport({
    title: 'Time Off Over Limit',
    formats: 'pdf',
    filters: { sortCode: this.sortCode },
    runsWhen: () => true,
    // The refusal is noticed before shareReplay, and clearing the field makes the next run build a
    // new request. Any other reply is replayed from the kept observable.
    request: () =>
      (this.reply ??= this.clientReviewSubmitSummaryService
        .getTimeSheetPTOReportData(this.selection())
        .pipe(
          tap((reply) => isRefused(reply) && (this.reply = undefined)),
          shareReplay(1),
        )),
    details: () => ({ 'Report Generated on': this.now }),
    // Sorts once for each choice, oldest first, so the latest choice decides and the earlier ones
    // settle ties.
    rows: ({ ptoOverLimitData }) =>
      this.order()
        .reduce(sorted, ptoOverLimitData ?? [])
        .map((row) => ({
          ee: row.employeeId,
          employeeName: row.employeeName,
          regType: row.regType,
          currAvail: readMoney(row.currAvail),
          amtEntered: readMoney(row.amtEntered),
          amtOver: readMoney(row.amtOver),
        })),
    columns: [
      { title: 'EE#', dataKey: 'ee' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Reg Type', dataKey: 'regType' },
      { title: 'Curr Avail', dataKey: 'currAvail', valueType: 'number' },
      { title: 'Amt Entered', dataKey: 'amtEntered', valueType: 'number' },
      { title: 'Amt Over', dataKey: 'amtOver', valueType: 'number' },
    ],
    ...this.cards(),
    exports: () => ({
      filterLineCount: 1,
      filterText: this.batchLine('Batch :'),
    }),
  });
}

/**
 * Relies on toSorted being stable, which keeps equal rows in their earlier order, and on its
 * returning a copy, which leaves the kept reply as it came. East against West gives 0 - 1 = -1, so
 * East comes first. Capitals sort before small letters.
 */
function sorted(rows: Row[], { field }: SortCode): Row[] {
  const text = (row: Row) => row[field] ?? '';
  return rows.toSorted((a, b) => Number(text(a) > text(b)) - Number(text(a) < text(b)));
}
