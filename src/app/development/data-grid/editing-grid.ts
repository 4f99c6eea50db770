/*
 * Loads the portal's grid with a large timesheet: a pinned name column and 60 number columns with
 * totals. Edits come back through one event and replace the row in a signal. The row detail can be
 * switched off from outside, as the comparison page does.
 */
import { Component, input, signal } from '@angular/core';
import { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridDetail } from '../../core/ui/data-grid/templates';
import { TimesheetRow, payCodes, timesheet } from './timesheet';

@Component({
  selector: 'app-editing-grid',
  imports: [DataGrid, GridDetail],
  template: `
    <h2>5,000 rows with 60 open editors each</h2>
    <app-data-grid
      label="Hours"
      rowKey="id"
      virtual
      [rows]="rows()"
      [columns]="columns"
      detail="one"
      [detailButton]="hasDetails()"
      (edited)="change($event)"
    >
      <div *appGridDetail="let row of rows()">
        <h3>Jobs of {{ row['name'] }}</h3>
        <label>Hours on the first job <input class="form-control" /></label>
      </div>
    </app-data-grid>
  `,
})
export class EditingGrid {
  readonly hasDetails = input(true);
  /**
   * Starts with the shared array but never writes to it: change puts a new array in the signal.
   */
  protected readonly rows = signal(timesheet);

  protected readonly columns: GridColumn<TimesheetRow>[] = [
    { field: 'name', width: 160, pinned: true },
    ...payCodes.map((field, at) => ({
      field,
      caption: `Pay code ${at + 1}`,
      edit: 'number' as const,
      total: true,
      width: 110,
      // Locks each row whose id divides by seven, so 7 and 14 can't be edited while 8 can.
      locked: ({ id }: TimesheetRow) => Number(id) % 7 === 0,
    })),
  ];

  protected change({ row, column, value }: GridEdit<TimesheetRow>) {
    const changed = { ...row, [column]: value };
    // The row is matched by identity and swapped for its copy; the other 4,999 keep their objects.
    this.rows.update((rows) => rows.map((one) => (one === row ? changed : one)));
  }
}
