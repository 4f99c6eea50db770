import { Signal, computed, linkedSignal, untracked } from '@angular/core';
import { readMoney } from '../../money/money';
import { joined, searchable } from '../text/texts';
import { cellText, compareValues, sortValue } from './cell-text';
import { GridColumn, GridSorting, columnId, columnValue } from './column';
import { RowSet } from './row-set';

interface RowSettings<Row> {
  readonly rows: Signal<readonly Row[] | null | undefined>;
  readonly lines: Signal<((row: Row) => readonly Row[] | undefined) | undefined>;
  readonly rowKey: Signal<string | undefined>;
  readonly columns: Signal<readonly GridColumn<Row>[]>;
  readonly searchText: Signal<string>;
  readonly searchFrom: Signal<number>;
  readonly filters: Signal<Readonly<Record<string, string>>>;
  readonly sorting: Signal<GridSorting | undefined>;
  readonly pageSize: Signal<number | undefined>;
  readonly opened: RowSet<Row>;
  /** Key of the row that holds the focus. */
  readonly kept: Signal<unknown>;
}

/** The way from the rows of the screen to those on the page: searched, filtered, sorted, opened, paged. */
export class GridRows<Row> {
  constructor(private readonly grid: RowSettings<Row>) {}

  private readonly columns = computed(
    () => new Map(this.grid.columns().map((column) => [columnId(column), column])),
  );
  private readonly searchedFor = computed(() => {
    const text = searchable(this.grid.searchText());
    return text.length < this.grid.searchFrom() ? '' : text;
  });

  private readonly groups = computed(() => {
    const linesOf = this.grid.lines();
    const groups = new Map<Row, readonly Row[]>();
    for (const row of (linesOf && this.grid.rows()) ?? []) {
      const lines = linesOf!(row);
      if (lines) groups.set(row, lines);
    }
    return groups;
  });

  // Writing numbers takes the most time of a search, and none of them holds a letter.
  private readonly words = this.textsOf({ numbers: false });
  private readonly numbers = this.textsOf({ numbers: true });

  /** What a search reads of each row, kept for its next key. */
  private textsOf({ numbers }: { numbers: boolean }) {
    return computed(() => {
      const columns = [...this.columns().values()];
      const rows = [...(this.grid.rows() ?? []), ...[...this.groups().values()].flat()];
      const textOf = (row: Row) =>
        searchable(
          joined(
            ' ',
            ...columns
              .filter((column) => (typeof columnValue(column, row) === 'number') === numbers)
              .map((column) => column.searchBy?.(row) ?? cellText(column, row)),
          ),
        );
      return new Map(rows.map((row) => [row, textOf(row)]));
    });
  }

  /** By itself, as a save brings new columns, too. */
  private readonly isTyped = computed(() =>
    [...this.columns().values()].some(({ edit }) => !!edit && edit !== 'template'),
  );
  /**
   * By key, whether the search has found a row, where cells are typed in: whoever types down a list would be in
   * another row if one left or joined it.
   */
  private readonly typedIn = computed(() => {
    this.searchedFor();
    this.grid.filters();
    return this.isTyped() ? new Map<unknown, boolean>() : undefined;
  });

  /** Tells whether the search and the filters leave a row; absent while they leave all. */
  private readonly keeps = computed(() => {
    const search = this.searchedFor();
    const filters = Object.entries(this.grid.filters()).flatMap(([id, text]) => {
      const column = text && this.columns().get(id);
      return column ? [filterOf(column, text)] : [];
    });
    if (!search && !filters.length) return undefined;
    const hasLetter = /[a-z]/.test(search);
    const isFound = (row: Row) =>
      this.words().get(row)!.includes(search) ||
      (!hasLetter && this.numbers().get(row)!.includes(search));
    const typedIn = this.typedIn();
    return (row: Row) => {
      const key = this.grid.opened.keyOf(row);
      const before = typedIn?.get(key);
      if (before !== undefined) return before;
      const isLeft = filters.every((keeps) => keeps(row)) && (!search || isFound(row));
      typedIn?.set(key, isLeft);
      return isLeft;
    };
  });

  readonly inOrder = computed(() => {
    const { column: id = '', descending } = this.grid.sorting() ?? {};
    const column = this.columns().get(id);
    return (rows: readonly Row[]) => (column ? sorted(rows, column, !!descending) : rows);
  });

  /** The rows and groups that are left, and the lines that are left of each group. */
  private readonly left = computed(() => {
    const [keeps, inOrder] = [this.keeps(), this.inOrder()];
    const rows = this.grid.rows() ?? [];
    const groups = new Map<Row, readonly Row[]>();
    const byLines: Row[] = [];
    for (const [row, lines] of this.groups()) {
      const isFound = !keeps || keeps(row);
      const left = isFound ? lines : lines.filter(keeps);
      if (!isFound && left.length) byLines.push(row);
      if (isFound || left.length) groups.set(row, inOrder(left));
    }
    const left = keeps ? rows.filter((row) => groups.has(row) || keeps(row)) : rows;
    return { rows: inOrder(left), groups, byLines };
  });

  /** What the search and the filters leave on all pages, in its order; a group stands before its lines. */
  readonly found = computed(() => this.withLines(() => true));
  readonly count = computed(() => this.found().length - this.left().groups.size);

  /** Groups found only by their lines show these by themselves, until the user closes them. */
  private readonly shownByItself = linkedSignal<unknown, ReadonlySet<unknown>>({
    source: () => [this.searchedFor(), this.grid.filters()],
    computation: () => new Set(untracked(this.left).byLines.map(this.grid.opened.keyOf)),
  });

  isGroup(row: Row): boolean {
    return this.left().groups.has(row);
  }

  isOpen(row: Row): boolean {
    const { opened } = this.grid;
    return opened.has(row) || this.shownByItself().has(opened.keyOf(row));
  }

  /** Opens or closes the lines or the detail of a row; `alone` closes all others. */
  toggle(row: Row, alone: boolean) {
    const { opened } = this.grid;
    if (!this.isOpen(row)) opened.set(alone ? [row] : [...opened.rows(), row]);
    else {
      opened.remove([row]);
      this.shownByItself.update(
        (keys) => new Set([...keys].filter((key) => key !== opened.keyOf(row))),
      );
    }
  }

  private readonly standing = computed(() => this.withLines((group) => this.isOpen(group)));

  private withLines(isShown: (group: Row) => boolean): readonly Row[] {
    const { rows, groups } = this.left();
    if (!groups.size) return rows;
    return rows.flatMap((row) => [row, ...((isShown(row) && groups.get(row)) || [])]);
  }

  // --- Pages ----------------------------------------------------------------------------------

  readonly rowsOnPage = linkedSignal(() => this.grid.pageSize());
  readonly pages = computed(() =>
    Math.max(1, Math.ceil(this.standing().length / (this.rowsOnPage() ?? Infinity))),
  );
  /**
   * Another search, filter, order or page size starts on the first page, and so does another list;
   * where rows have a key, a list is taken for newer versions of the same rows.
   */
  private readonly wantedPage = linkedSignal<unknown, number>({
    source: () => [
      this.searchedFor(),
      this.grid.filters(),
      this.grid.sorting(),
      this.rowsOnPage(),
      this.grid.rowKey() ? undefined : this.grid.rows(),
    ],
    computation: () => 0,
  });
  readonly page = computed(() => Math.min(this.wantedPage(), this.pages() - 1));

  turnTo(page: number) {
    this.wantedPage.set(page);
  }

  /** The row before or behind another one, on whichever page. */
  beside(row: Row, step: 1 | -1): Row | undefined {
    return this.standing()[this.placeOf(row) + step];
  }

  pageOf(row: Row): number {
    return Math.floor(this.placeOf(row) / (this.rowsOnPage() ?? Infinity));
  }

  private placeOf(row: Row): number {
    const { keyOf } = this.grid.opened;
    return this.standing().findIndex((one) => keyOf(one) === keyOf(row));
  }

  private readonly ownRows = computed<readonly Row[]>(() => {
    const [size, all] = [this.rowsOnPage() ?? Infinity, this.standing()];
    if (size >= all.length) return all;
    const start = this.page() * size;
    const rows = all.slice(start, start + size);
    // A page that begins amid a group tells whose lines these are.
    const { groups } = this.left();
    let at = groups.size ? start : -1;
    while (at >= 0 && !groups.has(all[at])) at--;
    return groups.get(all[at])?.includes(rows[0]) ? [all[at], ...rows] : rows;
  });
  /** Whoever types in a row keeps it, however many join or leave the list before it. */
  readonly onPage = computed<readonly Row[]>(() => {
    const [rows, all, key] = [this.ownRows(), this.standing(), this.grid.kept()];
    const isKept = (row: Row) => this.grid.opened.keyOf(row) === key;
    if (key === undefined || rows.some(isKept)) return rows;
    const at = all.findIndex(isKept);
    if (at < 0) return rows;
    return at < all.indexOf(rows[0]) ? [all[at], ...rows] : [...rows, all[at]];
  });

  // --- Totals ---------------------------------------------------------------------------------

  private readonly sums = computed(() => {
    this.found();
    return new Map<string, number>();
  });

  /** The sum of a column over all rows found; groups only hold what their lines do. */
  total(id: string): number {
    const sums = this.sums();
    let sum = sums.get(id);
    if (sum === undefined) {
      const column = this.columns().get(id);
      const { groups } = this.left();
      const lines = groups.size ? this.found().filter((row) => !groups.has(row)) : this.found();
      sum = column ? sumOf(column, lines) : 0;
      sums.set(id, sum);
    }
    return sum;
  }
}

export function sumOf<Row>(column: GridColumn<Row>, rows: readonly Row[]): number {
  let sum = 0;
  const { field, value } = column;
  for (const row of rows) {
    const held = value ? value(row) : field && row[field];
    // Thousands of numbers are summed up before a timesheet shows: a call for each takes longer than the sum.
    sum += typeof held === 'number' ? held : amountOf(held);
  }
  // Binary fractions leave a trace: amounts that cancel out must not read "-0.00".
  return Number(sum.toFixed(4)) || 0;
}

/** Tells which rows a filter leaves. */
function filterOf<Row>(column: GridColumn<Row>, text: string): (row: Row) => boolean {
  const { matches, choices } = typeof column.filter === 'object' ? column.filter : {};
  if (matches) return (row) => matches(row, text);
  if (choices) return (row) => cellText(column, row) === text;
  const search = searchable(text);
  return (row) => searchable(cellText(column, row)).includes(search);
}

/** Empty cells stay last in both directions. */
function sorted<Row>(rows: readonly Row[], column: GridColumn<Row>, descending: boolean): Row[] {
  const direction = descending ? -1 : 1;
  return rows
    .map((row) => ({ row, value: sortValue(column, row) }))
    .sort(({ value: one }, { value: other }) =>
      one === undefined || other === undefined
        ? Number(one === undefined) - Number(other === undefined)
        : direction * compareValues(one, other),
    )
    .map(({ row }) => row);
}

function amountOf(value: unknown): number {
  return typeof value === 'string' ? (readMoney(value) ?? 0) : 0;
}
