/*
 * Fills a dialog with the single time-off entries of one employee, as a grid and as a table to
 * export. The employee's ID leads through shownEmployee to the request, and `rows` takes the list
 * from the reply. Grid and export both draw on `rows` and on the same column definitions, so they
 * show the same entries under the same titles.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { asReceived, gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';
import { TableExports } from '../../reporting/report-screen/table-exports';
import { shownEmployee } from '../details/shown-employee';
import { ClientEmployeePTOService, type TimeOffTransaction } from './client-employee-pto-service';

/**
 * Serves the grid, by way of gridColumn, and the exports alike: a new column or another order
 * changes both.
 */
const columns: ScreenColumn<Sparse<TimeOffTransaction>>[] = [
  { title: 'Reference', dataKey: 'referenceNumber' },
  { title: 'Date', dataKey: 'effectiveDate' },
  { title: 'Code', dataKey: 'absenceCode' },
  { title: 'Description', dataKey: 'absenceDescription' },
  { title: 'Hours Absent', dataKey: 'hoursAbsent', ...asReceived },
  { title: 'Hours Accrued', dataKey: 'hoursAccrued', ...asReceived },
  { title: 'Hours Carried Over', dataKey: 'hoursCarriedOver', ...asReceived },
  { title: 'Comment', dataKey: 'comment', grid: { wrap: true } },
];

/** Every entry behind an employee's time-off balances. */
@Component({
  selector: 'app-employee-details-pto-summary',
  imports: [DataGrid, DialogFrame, Loaded, TableExports],
  template: `
    <app-dialog-frame title="Time Off">
      <div class="d-flex flex-wrap justify-content-between gap-2 mb-3">
        <h2 class="mb-0">Time Off Detail</h2>
        <app-table-exports [table]="table()" />
      </div>
      <app-data-grid
        *appLoaded="details"
        cards="narrow"
        label="Time Off Detail"
        emptyText="No time off has been earned or taken yet."
        [rows]="rows()"
        [columns]="gridColumns"
      />
    </app-dialog-frame>
  `,
})
export class TimeOffDetails {
  /**
   * TimeOffTools sets this input by its name when it opens the dialog, so a new name must be
   * changed there too.
   */
  readonly selectedEmployeeId = input.required<string>();

  private readonly service = inject(ClientEmployeePTOService);

  protected readonly details = replyTo(
    shownEmployee(this.selectedEmployeeId),
    ({ employeeId, clientId }) => this.service.getEmployeePTOViewDetail(employeeId, clientId),
  );
  /**
   * Undefined means that there is no data yet, an empty array that the reply holds no entries. The
   * grid has its emptyText for the second case.
   */
  protected readonly rows = computed(() => {
    const details = this.details.data();
    return details && (details.employeePtoDetails ?? []);
  });
  protected readonly gridColumns = columns.map(gridColumn);
  /**
   * An empty array is truthy, so a reply without entries still gives a table, with no rows; only
   * missing data gives undefined.
   */
  protected readonly table = computed(() => {
    const rows = this.rows();
    return rows && { title: 'Time Off Detail', rows, columns, fontSize: 8 };
  });
}
