/*
 * Shows a grid of five sample assignments whose cells use different editors, with the first row
 * printed as JSON below it. The number column reports through the grid's edited event, while the
 * date, list and phone templates call change themselves. Both ways end in the one rows signal,
 * which is replaced and not altered in place. Rows are found by object identity, so a handler must
 * be given the row that the signal holds now.
 */
import { JsonPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
import { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { GridColumn, GridEdit } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { DateField } from '../../core/ui/date-field/date-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { departments, samplePeople } from './people';

interface Assignment {
  id: string;
  name: string;
  hours: number;
  start: NgbDateStruct | null;
  department: string;
  phone: string;
}

@Component({
  selector: 'app-assignment-grid',
  imports: [DataGrid, DateField, GridCell, JsonPipe, SelectBox],
  template: `
    <h2>Numbers, dates, lists, masks and buttons by the same keys</h2>
    <app-data-grid
      label="Assignments"
      rowKey="id"
      [rows]="rows()"
      [columns]="columns"
      (edited)="edit($event)"
    >
      <app-date-field
        *appGridCell="let row of rows(); column: 'start'"
        hideLabel
        label="Start"
        [value]="row.start"
        (valueChange)="change(row, { start: $event })"
      />
      <app-select-box
        *appGridCell="let row of rows(); column: 'department'"
        hideLabel
        label="Department"
        [options]="departments"
        [value]="row.department"
        (valueChange)="change(row, { department: $event })"
      />
      <input
        #phone
        *appGridCell="let row of rows(); column: 'phone'"
        class="form-control"
        aria-label="Phone"
        placeholder="000-0000"
        [value]="row.phone"
        (input)="phone.value = masked(phone.value)"
        (change)="change(row, { phone: phone.value })"
      />
      <button
        *appGridCell="let row of rows(); column: 'remove'"
        type="button"
        class="btn btn-sm btn-outline-primary"
        (click)="remove(row)"
      >
        Remove
      </button>
    </app-data-grid>
    <pre class="card card-body mt-3" aria-label="First row">{{ rows()[0] | json }}</pre>
  `,
})
export class AssignmentGrid {
  /**
   * The select box takes pairs of value and text; here both are the department's name.
   */
  protected readonly departments = departments.map((value) => ({ value, text: value }));
  protected readonly rows = signal<readonly Assignment[]>(
    samplePeople(5).map(({ id, name, department }) => ({
      id,
      name,
      hours: 8,
      start: null,
      department,
      phone: '',
    })),
  );
  /**
   * The names of the template columns must match those in the appGridCell bindings above. The last
   * column has an id in place of a field, because Assignment has no property for a button.
   */
  protected readonly columns: GridColumn<Assignment>[] = [
    { field: 'name' },
    { field: 'hours', edit: 'number' },
    { field: 'start', edit: 'template', width: 190 },
    { field: 'department', edit: 'template', width: 190 },
    { field: 'phone', edit: 'template', width: 140 },
    { id: 'remove', caption: '', edit: 'template' },
  ];

  protected edit({ row, column, value }: GridEdit<Assignment>) {
    // The column name becomes the property to change: 6 typed under hours gives { hours: 6 }.
    this.change(row, { [column]: value });
  }

  protected change(row: Assignment, changed: Partial<Assignment>) {
    // Only the matching row is copied; the others stay the same objects. A row that has been
    // replaced since matches nothing, and the list keeps its contents.
    this.rows.update((rows) => rows.map((one) => (one === row ? { ...row, ...changed } : one)));
  }

  protected remove(row: Assignment) {
    // Filters by identity as well, so the caller passes the row object and not its id.
    this.rows.update((rows) => rows.filter((one) => one !== row));
  }

  protected masked(typed: string): string {
    // Drops all but digits and keeps the first seven, so pasted text with spaces or letters works
    // too.
    const digits = typed.replace(/\D/g, '').slice(0, 7);
    // The hyphen waits for the fourth digit: "555" stays as it is, "5551" becomes "555-1" and
    // "555-12345" becomes "555-1234". Text that is already masked comes out unchanged, which
    // matters because this runs on every input event.
    return digits.length > 3 ? `${digits.slice(0, 3)}-${digits.slice(3)}` : digits;
  }
}
