import { Component, computed, inject } from '@angular/core';
import type { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { PayrollService } from '../run-state/payroll-service';
import { withDeduction, type TimesheetRow } from '../run-state/timesheet';
import { editRows } from '../steps/roster-sheet';
import { SheetTools } from '../steps/sheet-tools';

/** Step 2: what is taken from this pay only. */
@Component({
  selector: 'app-payroll-deductions',
  imports: [DataGrid, SheetTools],
  template: `
    <app-data-grid
      label="Deductions"
      rowKey="id"
      search
      virtual
      [searchFrom]="3"
      [rows]="sheet.shownRows()"
      [columns]="columns()"
      [pageSize]="10"
      [pageSizes]="[10, 20, 50, 100, Infinity]"
      (edited)="take($event)"
    >
      <app-sheet-tools gridTools />
    </app-data-grid>
  `,
})
export class Deductions {
  private readonly payrollService = inject(PayrollService);
  protected readonly sheet = editRows();

  protected readonly Infinity = Infinity;
  protected readonly columns = computed<GridColumn<TimesheetRow>[]>(() => [
    { field: 'employeeName', caption: 'Employee', width: 200, pinned: true, sort: true },
    ...this.payrollService.columns
      .deductionCodes()
      .filter(({ isDefault }) => isDefault)
      .map(({ columnMapping, name }): GridColumn<TimesheetRow> => ({
        field: columnMapping,
        caption: name,
        format: 'currency',
        width: 130,
        edit: 'number',
        total: true,
      })),
    { field: 'totalDed', caption: 'Total', format: 'currency', width: 130, total: true },
  ]);

  protected take({ row, column, value }: GridEdit<TimesheetRow>): void {
    const codes = this.payrollService.columns.deductionCodes();
    const deductionCode = codes.find(({ columnMapping }) => columnMapping === column)!;
    this.sheet.edit(withDeduction(row, deductionCode, Number(value)), 'deductions');
  }
}
