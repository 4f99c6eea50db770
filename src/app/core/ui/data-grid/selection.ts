/*
 * Narrows the found rows to those that can be chosen and derives the state of "Select all" from
 * them. The chosen rows live in the `selected` set handed in; nothing here keeps a second list. As
 * `found` spans all pages, so does "Select all".
 */
import { Signal, computed } from '@angular/core';
import { RowSet } from './row-set';
import { GridRows } from './rows';

interface SelectionSettings<Row> {
  readonly selection: Signal<'one' | 'many' | undefined>;
  readonly selected: RowSet<Row>;
  readonly rows: Pick<GridRows<Row>, 'found' | 'isGroup'>;
}

/** Chooses one row by a click, or many by check boxes; groups have none. */
export class GridSelection<Row> {
  constructor(private readonly grid: SelectionSettings<Row>) {}

  private readonly choosable = computed(() => {
    const { rows } = this.grid;
    return rows.found().filter((row) => !rows.isGroup(row));
  });
  /** Whether "Select all" has nothing left to choose. */
  readonly isFull = computed(
    () => this.choosable().length > 0 && this.choosable().every((row) => this.has(row)),
  );
  readonly isPartial = computed(() => this.grid.selected.rows().length > 0 && !this.isFull());

  has(row: Row): boolean {
    return this.grid.selected.has(row);
  }

  toggle(row: Row) {
    const { selected, selection } = this.grid;
    // Replaces the choice, so a second click on the same row leaves it chosen.
    if (selection() === 'one') selected.set([row]);
    else if (selected.has(row)) selected.remove([row]);
    else selected.add([row]);
  }

  toggleAll() {
    const { selected } = this.grid;
    // With three of ten rows chosen, this adds all ten; only the next call removes them.
    if (this.isFull()) selected.remove(this.choosable());
    else selected.add(this.choosable());
  }
}
