import { Component, computed, inject } from '@angular/core';
import type { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { withValue } from '../run-state/job-cost-lines';
import { PayrollService } from '../run-state/payroll-service';
import type { TimesheetRow } from '../run-state/timesheet';
import { editRows } from '../steps/roster-sheet';
import { SheetTools } from '../steps/sheet-tools';

/** Step 1: hours and amounts of each pay code for every employee of the roster. */
@Component({
  selector: 'app-payroll-hours-earnings',
  imports: [DataGrid, SheetTools],
  template: `
    <app-sheet-tools />
    <app-data-grid
      label="Timesheet"
      rowKey="id"
      search
      virtual
      [searchFrom]="3"
      [rows]="sheet.shownRows()"
      [columns]="columns()"
      [pageSize]="10"
      [pageSizes]="pageSizes"
      (edited)="take($event)"
    />
  `,
})
export class HoursEarnings {
  private readonly payrollService = inject(PayrollService);
  protected readonly sheet = editRows();

  protected readonly pageSizes = [10, 20, 50, 100, Infinity];
  protected readonly columns = computed<GridColumn<TimesheetRow>[]>(() => [
    { field: 'employeeName', caption: 'Employee', width: 200, pinned: true, sort: true },
    ...this.payrollService.columns
      .payCodes()
      .filter(({ isDefault }) => isDefault)
      .sort((a, b) => a.userPayCodePriority - b.userPayCodePriority)
      .map(({ columnMapping, name }): GridColumn<TimesheetRow> => ({
        field: columnMapping,
        caption: name,
        width: 110,
        edit: 'number',
        locked: (row) => row.isEditable,
        total: true,
      })),
    { field: 'hours', caption: 'Hours', align: 'right', width: 90 },
    { field: 'units', caption: 'Units', align: 'right', width: 90 },
    { field: 'dollarAmounts', caption: 'Amounts', align: 'right', width: 110 },
  ]);

  protected take({ row, column, value }: GridEdit<TimesheetRow>): void {
    const rules = this.sheet.rules();
    const payCode = rules.payCodes.find(({ columnMapping }) => columnMapping === column)!;
    this.sheet.edit(withValue(row, payCode, Number(value), rules), 'hours');
  }
}
