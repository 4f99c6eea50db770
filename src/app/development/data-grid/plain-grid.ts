/*
 * Tries out the grid's reading features on 237 sample employees, with a second small grid where a
 * click picks one row. Four switches feed the first grid: loading, no rows, no headings and pay
 * rates. Filters, selection and hidden columns live in signals that are bound two ways, so the
 * page can show or reset what the user did in the grid. The status lines below read those signals
 * and the grid's own list of found rows.
 */
import { JsonPipe } from '@angular/common';
import { Component, computed, signal } from '@angular/core';
import { GridColumn } from '../../core/ui/data-grid/column';
import { ColumnChooser } from '../../core/ui/data-grid/column-chooser';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell, GridDetail, GridHeading } from '../../core/ui/data-grid/templates';
import { Person, departments, samplePeople } from './people';

@Component({
  selector: 'app-plain-grid',
  imports: [ColumnChooser, DataGrid, GridCell, GridDetail, GridHeading, JsonPipe],
  template: `
    <h2>Everything a report asks for</h2>
    <div class="d-flex flex-wrap gap-3 mb-3">
      @for (option of options; track option.text) {
        <label class="form-check">
          <input
            type="checkbox"
            class="form-check-input"
            [checked]="option.on()"
            (change)="option.on.set(!option.on())"
          />
          {{ option.text }}
        </label>
      }
      <button type="button" class="btn btn-sm btn-outline-primary" (click)="filters.set({})">
        Clear filters
      </button>
    </div>

    <app-data-grid
      #grid
      label="Employees"
      search
      pager="both"
      rowKey="id"
      [rows]="people()"
      [columns]="columns()"
      [hiddenColumns]="hidden()"
      [pageSize]="10"
      [pageSizes]="[10, 20, 50, all]"
      [(filters)]="filters"
      [loading]="loading.on()"
      cards="narrow"
      [headings]="!bare.on()"
      selection="many"
      [(selected)]="selected"
      detail="one"
      (cellClick)="clicked.set($event.column + ' of ' + $event.row.name)"
    >
      <app-column-chooser gridTools [columns]="columns()" [(hidden)]="hidden" />
      <span *appGridHeading="'share'">Share <abbr title="Part of the hours worked">?</abbr></span>
      <span
        *appGridCell="let person of people(); column: 'status'"
        class="badge"
        [class]="person.status === 'Active' ? 'text-bg-success' : 'text-bg-secondary'"
      >
        {{ person.status }}
      </span>
      <p *appGridDetail="let person of people()" class="mb-0">
        {{ person.name }} works in {{ person.department }}. {{ person.notes }}
      </p>
    </app-data-grid>

    <p class="mt-3" role="status">
      Left by search and filters: {{ grid.found().length }} of {{ people().length }}<br />
      Selected: {{ names() | json }}<br />
      Last click: {{ clicked() }}
    </p>

    <h2>A click chooses the row</h2>
    <app-data-grid
      label="Choose an employee"
      selection="one"
      [rows]="few"
      [columns]="[{ field: 'name' }, { field: 'department' }]"
      [(selected)]="chosen"
    />
  `,
})
export class PlainGrid {
  protected readonly loading = { text: 'Loading', on: signal(false) };
  protected readonly empty = { text: 'No rows', on: signal(false) };
  protected readonly bare = { text: 'Without headings', on: signal(false) };
  protected readonly rates = { text: 'Show pay rates', on: signal(true) };
  /**
   * The template draws one checkbox for each entry. These are the same objects as the fields
   * above, so ticking a box flips the signal that the grid reads.
   */
  protected readonly options = [this.loading, this.empty, this.bare, this.rates];

  /**
   * Made once, so the rows are the same objects again after "No rows" is switched off. It must
   * stand before few, which slices it while the fields are being set up.
   */
  private readonly employees = samplePeople(237);
  protected readonly few = this.employees.slice(0, 4);
  protected readonly people = computed(() => (this.empty.on() ? [] : this.employees));
  /**
   * Templates can't reach the global Infinity, so the page size without a limit needs a field.
   */
  protected readonly all = Infinity;
  /**
   * The "Clear filters" button sets this to an empty object, and the two-way binding carries that
   * to the grid.
   */
  protected readonly filters = signal({});
  /**
   * Shared by the column chooser, which changes it, and the grid, which reads it.
   */
  protected readonly hidden = signal<readonly string[]>([]);
  protected readonly selected = signal<readonly Person[]>([]);
  /**
   * Kept apart from selected, so choosing in the small grid leaves the selection of the large one
   * alone.
   */
  protected readonly chosen = signal<readonly Person[]>([]);
  protected readonly names = computed(() => this.selected().map(({ name }) => name));
  protected readonly clicked = signal('none');

  /**
   * Depends on the pay rate switch alone, so the array stays the same object until that is
   * flipped. Columns with the same band stand next to each other: three under Employment, two
   * under Pay.
   */
  protected readonly columns = computed<GridColumn<Person>[]>(() => [
    { field: 'id', caption: 'Employee\nID', filter: true, sort: true },
    { field: 'name', link: true, filter: { placeholder: 'Name' }, sort: true, pinned: true },
    { field: 'department', filter: { choices: departments }, band: 'Employment' },
    { field: 'status', band: 'Employment' },
    { field: 'lastHire', format: 'date', sort: true, band: 'Employment' },
    {
      field: 'payRate',
      format: 'currency',
      decimals: 4,
      visible: this.rates.on(),
      sort: true,
      band: 'Pay',
    },
    { field: 'grossPay', format: 'currency', total: true, sort: true, band: 'Pay' },
    { field: 'share', format: 'percent', decimals: 0 },
    { field: 'notes', wrap: true },
  ]);
}
