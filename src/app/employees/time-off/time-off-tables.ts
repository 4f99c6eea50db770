/*
 * Splits time-off balances into one table for each kind and shows each as a grid, or a notice when
 * there are no rows. tablesOf does the grouping and naming; the component calls it for the screen,
 * and TimeOffTools calls it for the PDF.
 */
import { Component, computed, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { toldApart } from '../../core/ui/select-box/options';
import { gridColumn, type ScreenColumn } from '../../reporting/report-screen/report';

export type Register = Sparse<{ ptoType: string; ptoDescription: string }>;

/** A table for each kind, in the order in which the kinds first appear; what has no description goes by type. */
export function tablesOf<Row extends Register>(
  rows: readonly Row[],
  kind: keyof Register,
  columns: readonly ScreenColumn<Row>[],
) {
  // `||` rather than `??`, so that an empty description falls back to the type just as a missing
  // one does.
  const kindOf = (row: Row) => row[kind] || row.ptoType;
  // A Set keeps the order of first insertion. Grouped by description, VAC and VAC2, both
  // 'Vacation', and SICK without a description give two kinds: 'Vacation' with two rows and 'SICK'
  // with one.
  const tables = [...new Set(rows.map(kindOf))].map((value) => {
    const own = rows.filter((row) => kindOf(row) === value);
    // There is at least one row, because each value was taken from a row. The first row names the
    // whole table.
    const [{ ptoDescription, ptoType }] = own;
    return { name: ptoDescription || ptoType || 'Time Off', ptoType, rows: own, columns };
  });
  // Grouping by type can give two tables the same name; these become 'Vacation (VAC)' and
  // 'Vacation (VAC2)', while a name that occurs once stays plain.
  return toldApart(tables, 'name', 'ptoType');
}

/** An employee's balances of each kind of time off. */
@Component({
  selector: 'app-time-off-tables',
  imports: [DataGrid, NothingHere],
  template: `
    @for (table of tables(); track $index) {
      <section class="mb-4">
        <h2 class="h5">{{ table.name }}</h2>
        <app-data-grid
          cards="narrow"
          [label]="table.name"
          [rows]="table.rows"
          [columns]="gridColumns()"
        />
      </section>
    } @empty {
      <app-nothing-here [text]="noResults" />
    }
  `,
  styles: `
    /* A report writes the names of the tables with capitals. */
    app-nothing-here {
      text-transform: none;
    }
  `,
})
export class TimeOffTables<Row extends Register> {
  readonly rows = input.required<readonly Row[]>();
  readonly columns = input.required<readonly ScreenColumn<Row>[]>();

  /**
   * The screen groups by type, so kinds with the same description keep separate tables here,
   * unlike in the PDF.
   */
  protected readonly tables = computed(() => tablesOf(this.rows(), 'ptoType', this.columns()));
  protected readonly gridColumns = computed(() => this.columns().map(gridColumn));
  protected readonly noResults =
    'There are no results available for the request per user security or filter criteria.';
}
