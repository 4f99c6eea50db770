import { Component, signal } from '@angular/core';
import { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { TimesheetRow, payCodes, timesheet } from './timesheet';

@Component({
  selector: 'app-editing-grid',
  imports: [DataGrid],
  template: `
    <h2>5,000 rows with 60 open editors each</h2>
    <app-data-grid
      label="Hours"
      rowKey="id"
      virtual
      height="70vh"
      [rows]="rows()"
      [columns]="columns"
      (edited)="change($event)"
    />
  `,
})
export class EditingGrid {
  protected readonly rows = signal(timesheet);

  protected readonly columns: GridColumn<TimesheetRow>[] = [
    { field: 'name', width: 160, pinned: true },
    ...payCodes.map((field, at) => ({
      field,
      caption: `Pay code ${at + 1}`,
      edit: 'number' as const,
      total: true,
      width: 110,
      locked: ({ id }: TimesheetRow) => Number(id) % 7 === 0,
    })),
  ];

  protected change({ row, column, value }: GridEdit<TimesheetRow>) {
    const changed = { ...row, [column]: value };
    this.rows.update((rows) => rows.map((one) => (one === row ? changed : one)));
  }
}
