import { NgTemplateOutlet } from '@angular/common';
import {
  ApplicationRef,
  Component,
  DestroyRef,
  ElementRef,
  TemplateRef,
  WritableSignal,
  afterNextRender,
  booleanAttribute,
  computed,
  contentChild,
  contentChildren,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import {
  columnFilteringFeature,
  createFilteredRowModel,
  createSortedRowModel,
  globalFilteringFeature,
  injectTable,
  rowSortingFeature,
  tableFeatures,
} from '@tanstack/angular-table';
import {
  Range,
  defaultKeyExtractor,
  defaultRangeExtractor,
  injectVirtualizer,
} from '@tanstack/angular-virtual';
import { readMoney } from '../../money/money';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';
import { cellText, compareCells, numberText, sortValue } from './cell-text';
import {
  GridCellClick,
  GridColumn,
  GridEdit,
  GridFilter,
  GridSorting,
  captionOf,
  columnId,
  columnValue,
} from './column';
import { CellPlace, Direction, GridKeyboard } from './grid-keyboard';
import { GridCell, GridCellContext, GridDetail, GridHeading } from './templates';

const features = tableFeatures({
  columnFilteringFeature,
  globalFilteringFeature,
  filteredRowModel: createFilteredRowModel(),
  rowSortingFeature,
  sortedRowModel: createSortedRowModel(),
});

/** Measures of a virtual grid, in pixels: they must be known before anything is drawn. */
const rowHeight = 40;
const columnWidth = 120;
const controlWidth = 48;

/** A column made ready for drawing, so that a cell decides nothing but its text. */
interface DrawnColumn<Row> {
  id: string;
  /** "gap" stands for columns out of view. */
  kind: 'text' | 'link' | 'editor' | 'template' | 'select' | 'detail' | 'gap';
  caption: string;
  width?: number;
  classes: string;
  /** Where a pinned column stops while the others scroll. */
  left?: number;
  definition: GridColumn<Row>;
  filter?: GridFilter<Row>;
  cell?: TemplateRef<GridCellContext<Row>>;
  heading?: TemplateRef<unknown>;
  /** The place among all columns shown. */
  index: number;
}

type PreparedColumn<Row> = Omit<DrawnColumn<Row>, 'index'>;

interface DrawnRow<Row> {
  key: unknown;
  row: Row;
  /** The place among the rows of the page. */
  index: number;
  /** Height of the rows out of view before this one. */
  gap: number;
}

/**
 * The table of every screen: searching, filtering, sorting, paging, selecting, opening and editing rows.
 * The rows belong to the screen; to show a change, give the grid a new list.
 *
 *     <app-data-grid [rows]="people()" [columns]="columns" rowKey="employeeId" search [pageSize]="50">
 *       <a *appGridCell="let person of people(); column: 'name'" [routerLink]="person.employeeId">
 *         {{ person.name }}
 *       </a>
 *       <app-pay-lines *appGridDetail="let person of people()" [employee]="person" />
 *     </app-data-grid>
 *
 *     columns: GridColumn<Person>[] = [
 *       { field: 'name', sort: true, filter: true },
 *       { field: 'lastHire', format: 'date' },
 *       { field: 'rate', caption: 'Pay\nRate', format: 'currency', decimals: 4 },
 *     ];
 */
@Component({
  selector: 'app-data-grid',
  imports: [Icon, NgTemplateOutlet],
  templateUrl: './data-grid.html',
  styleUrl: './data-grid.scss',
})
export class DataGrid<Row extends object> {
  readonly rows = input.required<readonly Row[] | null | undefined>();
  readonly columns = input.required<readonly GridColumn<Row>[]>();
  /** The field that tells which row is which when the screen replaces rows by newer versions. */
  readonly rowKey = input<keyof Row & string>();
  /** What the table holds, for those who hear it. */
  readonly label = input<string>();

  readonly loading = input(false, { transform: booleanAttribute });
  readonly emptyText = input<string>();
  readonly rowClass = input<(row: Row, index: number) => string>();

  /** Offers the search box. */
  readonly search = input(false, { transform: booleanAttribute });
  /** Shorter texts don't search. */
  readonly searchFrom = input(1);
  readonly searchText = model('');
  readonly sorting = model<GridSorting>();

  /** Rows on a page; all rows stand on one page when absent. */
  readonly pageSize = input<number>();
  /** What the user may choose from; an empty list offers no choice. */
  readonly pageSizes = input<readonly number[]>([10, 20, 50, 100]);

  /** "many" by check boxes, "one" by a click on the row. */
  readonly selection = input<'one' | 'many'>();
  readonly selectAll = input(true, { transform: booleanAttribute });
  readonly selectionColumn = input<'first' | 'last'>('first');
  /** The selected rows in the order in which they were chosen. */
  readonly selected = model<readonly Row[]>([]);

  /** Whether opening a row's detail closes the one opened before. */
  readonly detail = input<'one' | 'many'>('many');
  /** The button that opens a row; screens with a button of their own call `toggleDetail`. */
  readonly detailButton = input(true, { transform: booleanAttribute });
  readonly opened = model<readonly Row[]>([]);

  readonly headings = input(true, { transform: booleanAttribute });
  /** Rows as cards with the caption above each value: where the grid is narrow, or everywhere. */
  readonly cards = input<'narrow' | 'always'>();
  /** The rows scroll below the headings within this height (a CSS length); a virtual grid always has one. */
  readonly height = input<string>();
  /**
   * For thousands of rows: draws only what is in view.
   * Rows are one line high, and columns 120 pixels wide unless they tell their width.
   */
  readonly virtual = input(false, { transform: booleanAttribute });

  readonly cellClick = output<GridCellClick<Row>>();
  readonly edited = output<GridEdit<Row>>();

  private readonly application = inject(ApplicationRef);
  protected readonly words = inject(WORDS);
  private readonly cellTemplates = contentChildren<GridCell<Row>>(GridCell);
  private readonly headingTemplates = contentChildren(GridHeading);
  protected readonly detailTemplate = contentChild<GridDetail<Row>>(GridDetail);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');

  protected readonly cellText = cellText;

  // --- Which rows stand on the page -----------------------------------------------------------

  protected readonly filters = signal<Readonly<Record<string, string>>>({});

  private readonly visibleColumns = computed(() =>
    this.columns().filter((column) => column.visible !== false),
  );

  private readonly searchedFor = computed(() => {
    const text = this.searchText().trim().toLowerCase();
    return text.length < this.searchFrom() ? '' : text;
  });

  private readonly engineColumns = computed(() =>
    this.visibleColumns().map((column) => ({
      id: columnId(column),
      accessorFn: (row: Row) => sortValue(column, row),
      sortUndefined: 'last' as const,
      sortFn: compareCells,
      filterFn: (row: { original: Row }, _id: string, text: string) =>
        passes(column, row.original, text),
    })),
  );

  private readonly engine = injectTable<typeof features, Row>(() => ({
    features,
    data: this.rows() ?? [],
    columns: this.engineColumns(),
    getColumnCanGlobalFilter: () => true,
    globalFilterFn: (row, id, text: string) => this.searchable(id, row.original).includes(text),
    state: {
      globalFilter: this.searchedFor(),
      columnFilters: this.engineFilters(),
      sorting: this.engineSorting(),
    },
  }));
  private readonly engineFilters = computed(() =>
    Object.entries(this.filters())
      .filter(([id, text]) => text && this.columnsById().has(id))
      .map(([id, value]) => ({ id, value })),
  );
  private readonly engineSorting = computed(() => {
    const sorting = this.sorting();
    return sorting && this.columnsById().has(sorting.column)
      ? [{ id: sorting.column, desc: sorting.descending }]
      : [];
  });

  /** All rows that the search and the filters leave, in their order. */
  private readonly found = computed<readonly Row[]>(() => {
    const isAsGiven =
      !this.searchedFor() && !this.engineFilters().length && !this.engineSorting().length;
    // The engine wraps every row; an edit among thousands shouldn't wait for that in vain.
    if (isAsGiven) return this.rows() ?? [];
    return this.engine.getSortedRowModel().rows.map((row) => row.original);
  });

  protected readonly rowsOnPage = linkedSignal(() => this.pageSize());
  protected readonly sizeChoices = computed(() => {
    const first = this.pageSize();
    const sizes = this.pageSizes();
    return first && !sizes.includes(first) ? [...sizes, first].sort((a, b) => a - b) : sizes;
  });
  protected readonly pages = computed(() =>
    Math.max(1, Math.ceil(this.found().length / (this.rowsOnPage() ?? Infinity))),
  );
  /**
   * Another search, filter, order or page size starts on the first page, and so does another list;
   * where rows have a key, a list is taken for newer versions of the same rows.
   */
  private readonly wantedPage = linkedSignal<unknown, number>({
    source: () => [
      this.searchedFor(),
      this.filters(),
      this.sorting(),
      this.rowsOnPage(),
      this.rowKey() ? undefined : this.rows(),
    ],
    computation: () => 0,
  });
  protected readonly page = computed(() => Math.min(this.wantedPage(), this.pages() - 1));
  protected readonly itemCount = computed(() => this.found().length);
  protected readonly pageRows = computed(() => {
    const size = this.rowsOnPage();
    return size ? this.found().slice(this.page() * size, (this.page() + 1) * size) : this.found();
  });

  // --- What is drawn --------------------------------------------------------------------------

  private readonly allColumns = computed<DrawnColumn<Row>[]>(() => {
    const cells = new Map(
      this.cellTemplates().map((cell) => [cell.appGridCellColumn(), cell.template]),
    );
    const headings = new Map(
      this.headingTemplates().map((heading) => [heading.appGridHeading(), heading.template]),
    );
    const columns: PreparedColumn<Row>[] = this.visibleColumns().map((column) => {
      const id = columnId(column);
      const cell = cells.get(id);
      return {
        id,
        kind: cell ? 'template' : column.edit ? 'editor' : column.link ? 'link' : 'text',
        caption: column.caption ?? captionOf(id),
        width: column.width ?? (this.virtual() ? columnWidth : undefined),
        classes: classesOf(column),
        definition: column,
        filter: column.filter === true ? {} : column.filter || undefined,
        cell,
        heading: headings.get(id),
      };
    });
    if (this.detailTemplate() && this.detailButton()) columns.unshift(control('detail'));
    if (this.selection() === 'many') {
      if (this.selectionColumn() === 'first') columns.unshift(control('select'));
      else columns.push(control('select'));
    }
    return pin(columns).map((column, index) => ({ ...column, index }));
  });

  /** The row with the focus and the cell being edited stay drawn, however far one scrolls. */
  private readonly focusedRow = signal<number | undefined>(undefined);
  private readonly editedColumn = signal<number | undefined>(undefined);
  private editedKey: unknown;

  private readonly columnsInView = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const columns = this.allColumns();
    const edited = this.editedColumn();
    const kept = columns.filter(({ left, index }) => left !== undefined || index === edited);
    return {
      enabled: this.virtual(),
      horizontal: true,
      count: columns.length,
      getItemKey: (index) => columns[index].id,
      estimateSize: (index) => columns[index].width ?? columnWidth,
      rangeExtractor: (range) =>
        rangeWith(
          range,
          kept.map(({ index }) => index),
        ),
      scrollElement: this.scroller(),
      initialRect: { width: 1200, height: 600 },
      overscan: 1,
    };
  });

  /** An open row has a key, and so a height, of its own. */
  private readonly keyInView = computed(() => {
    const opened = this.openedKeys();
    if (!opened.size) return defaultKeyExtractor;
    const rows = this.pageRows();
    return (index: number) => (opened.has(this.keyOf(rows[index])) ? `open ${index}` : index);
  });

  private readonly rowsInView = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const rows = this.pageRows();
    const focused = this.focusedRow();
    return {
      enabled: this.virtual(),
      count: rows.length,
      getItemKey: this.keyInView(),
      estimateSize: () => rowHeight,
      rangeExtractor: (range) => rangeWith(range, focused === undefined ? [] : [focused]),
      scrollElement: this.scroller(),
      initialRect: { width: 1200, height: 600 },
      overscan: 4,
    };
  });

  protected readonly drawnColumns = computed(() => {
    const columns = this.allColumns();
    if (!this.virtual()) return columns;
    const drawn: DrawnColumn<Row>[] = [];
    let end = 0;
    const fill = (start: number) => {
      if (start > end) drawn.push(gapColumn(start - end, drawn.length));
    };
    for (const item of this.columnsInView.getVirtualItems()) {
      fill(item.start);
      drawn.push(columns[item.index]);
      end = item.end;
    }
    fill(this.columnsInView.getTotalSize());
    return drawn;
  });
  protected readonly tableWidth = computed(() =>
    this.virtual() ? this.columnsInView.getTotalSize() : null,
  );

  protected readonly drawnRows = computed<DrawnRow<Row>[]>(() => {
    const rows = this.pageRows();
    if (!this.virtual()) {
      return rows.map((row, index) => ({ key: this.keyOf(row), row, index, gap: 0 }));
    }
    let end = 0;
    return this.rowsInView.getVirtualItems().map(({ index, start, end: next }) => {
      const gap = start - end;
      end = next;
      return { key: this.keyOf(rows[index]), row: rows[index], index, gap };
    });
  });
  protected readonly gapBelow = computed(() =>
    this.virtual()
      ? this.rowsInView.getTotalSize() - (this.rowsInView.getVirtualItems().at(-1)?.end ?? 0)
      : 0,
  );

  protected readonly hasFilters = computed(() => this.allColumns().some(({ filter }) => filter));
  protected readonly hasTotals = computed(() =>
    this.allColumns().some(({ definition }) => definition.total),
  );

  // --- Totals ---------------------------------------------------------------------------------

  private readonly sums = computed(() => {
    this.found();
    return new Map<string, number>();
  });

  /** The sum of a column over all rows found. */
  total(id: string): number {
    const sums = this.sums();
    let sum = sums.get(id);
    if (sum === undefined) {
      const column = this.visibleColumns().find((one) => columnId(one) === id);
      sum = 0;
      if (column) for (const row of this.found()) sum += amountOf(columnValue(column, row));
      // Binary fractions leave a trace: amounts that cancel out must not read "-0.00".
      sum = Number(sum.toFixed(4)) || 0;
      sums.set(id, sum);
    }
    return sum;
  }

  protected totalText({ id, definition: { total, format } }: DrawnColumn<Row>): string {
    if (!total) return '';
    return numberText(format === 'currency' ? format : 'fixedPoint', 2, this.total(id));
  }

  // --- Selecting and opening rows ---------------------------------------------------------------

  private readonly selectedKeys = computed(() => this.keysOf(this.selected()));
  private readonly openedKeys = computed(() => this.keysOf(this.opened()));
  protected readonly allSelected = computed(
    () => this.itemCount() > 0 && this.found().every((row) => this.isSelected(row)),
  );

  private readonly openDetails = viewChildren<ElementRef<HTMLElement>>('openDetail');

  constructor() {
    effect(() => {
      const rows = this.rows();
      if (!rows) return;
      untracked(() => {
        this.keepCurrent(this.selected, rows);
        this.keepCurrent(this.opened, rows);
      });
    });

    const end = new AbortController();
    inject(DestroyRef).onDestroy(() => end.abort());
    afterNextRender(() => {
      const actions = {
        enterRow: (row: number) => this.focusedRow.set(row),
        enterCell: (place: CellPlace) => this.enterCell(place),
        commit: (place: CellPlace, text: string) => this.commit(place, text),
        move: (from: CellPlace, to: Direction) => this.move(from, to),
        chooseRow: (row: number) => this.toggleSelected(this.pageRows()[row]),
      };
      new GridKeyboard(this.scroller()!.nativeElement, actions, end.signal);
    });

    effect((onCleanup) => {
      const details = this.openDetails();
      if (!this.virtual() || !details.length) return;
      const observer = new ResizeObserver((entries) => {
        for (const { target } of entries) {
          const detail = target as HTMLElement;
          this.rowsInView.resizeItem(
            Number(detail.dataset['index']),
            rowHeight + detail.offsetHeight,
          );
        }
      });
      for (const detail of details) observer.observe(detail.nativeElement);
      onCleanup(() => observer.disconnect());
    });
  }

  isSelected(row: Row): boolean {
    return this.selectedKeys().has(this.keyOf(row));
  }

  isOpen(row: Row): boolean {
    return this.openedKeys().has(this.keyOf(row));
  }

  /** Opens or closes the detail below a row. */
  toggleDetail(row: Row) {
    if (this.isOpen(row)) this.opened.set(this.without(this.opened(), row));
    else this.opened.set(this.detail() === 'one' ? [row] : [...this.opened(), row]);
  }

  protected toggleSelected(row: Row) {
    if (this.selection() === 'one') this.selected.set([row]);
    else if (this.isSelected(row)) this.selected.set(this.without(this.selected(), row));
    else this.selected.set([...this.selected(), row]);
  }

  protected toggleAll() {
    const found = this.keysOf(this.found());
    const others = this.selected().filter((row) => !found.has(this.keyOf(row)));
    const added = this.found().filter((row) => !this.isSelected(row));
    this.selected.set(this.allSelected() ? others : [...this.selected(), ...added]);
  }

  /** Rows that are gone can't stay selected or open; the others are known by their newest version. */
  private keepCurrent(kept: WritableSignal<readonly Row[]>, rows: readonly Row[]) {
    const before = kept();
    if (!before.length) return;
    const current = new Map(rows.map((row) => [this.keyOf(row), row]));
    const after = before.flatMap((row) => current.get(this.keyOf(row)) ?? []);
    if (after.length < before.length || after.some((row, at) => row !== before[at])) {
      kept.set(after);
    }
  }

  private keyOf(row: Row): unknown {
    const key = this.rowKey();
    return key ? row[key] : row;
  }

  private keysOf(rows: readonly Row[]): Set<unknown> {
    return new Set(rows.map((row) => this.keyOf(row)));
  }

  private without(rows: readonly Row[], gone: Row): Row[] {
    return rows.filter((row) => this.keyOf(row) !== this.keyOf(gone));
  }

  // --- What the user does -----------------------------------------------------------------------

  protected sortBy(column: string) {
    const sorting = this.sorting();
    if (sorting?.column !== column) this.sorting.set({ column, descending: false });
    else this.sorting.set(sorting.descending ? undefined : { column, descending: true });
  }

  protected ariaSort(column: DrawnColumn<Row>) {
    if (!column.definition.sort) return null;
    const sorting = this.sorting();
    if (sorting?.column !== column.id) return 'none';
    return sorting.descending ? 'descending' : 'ascending';
  }

  protected filterBy(column: string, text: string) {
    this.filters.update((filters) => ({ ...filters, [column]: text }));
  }

  protected turnTo(page: number) {
    this.wantedPage.set(page);
    this.scroller()!.nativeElement.scrollTop = 0;
  }

  protected clickCell(row: Row, column: DrawnColumn<Row>) {
    if (column.kind === 'select' || column.kind === 'detail') return;
    if (this.selection() === 'one') this.toggleSelected(row);
    this.cellClick.emit({ row, column: column.id });
  }

  private commit({ column }: CellPlace, text: string) {
    const { id, definition } = this.allColumns()[column];
    // Not by its place: the rows may have moved since, and the text belongs to this one alone.
    const edited = this.pageRows().find((row) => this.keyOf(row) === this.editedKey);
    if (!edited) return;
    const value = definition.edit === 'text' ? text : typedNumber(text, definition.decimals);
    if (value !== null && value !== columnValue(definition, edited)) {
      this.edited.emit({ row: edited, column: id, value });
    }
  }

  private enterCell({ row, column }: CellPlace) {
    this.editedKey = this.keyOf(this.pageRows()[row]);
    this.editedColumn.set(column);
    // What gets the focus must not stop below the headings, the totals or the pinned columns.
    const { style, firstElementChild: table } = this.scroller()!.nativeElement;
    const height = (part: string) => table?.querySelector<HTMLElement>(part)?.offsetHeight ?? 0;
    const pinned = this.allColumns().filter(({ left }) => left !== undefined);
    const width = pinned.reduce((all, one) => all + (one.width ?? 0), 0);
    style.scrollPadding = `${height('thead')}px 0 ${height('tfoot')}px ${width}px`;
  }

  private move(from: CellPlace, to: Direction): boolean {
    const place = this.nextEditor(from, to);
    if (!place) return false;
    // The cell may be out of view: it is drawn first, and the browser scrolls to what gets the focus.
    this.focusedRow.set(place.row);
    this.editedColumn.set(place.column);
    this.application.tick();
    this.scroller()!
      .nativeElement.querySelector<HTMLElement>(
        `[data-index="${place.row}"] > td > [data-column="${place.column}"]`,
      )
      ?.focus();
    return true;
  }

  private nextEditor({ row, column }: CellPlace, to: Direction): CellPlace | undefined {
    const rows = this.pageRows();
    const editors = this.allColumns().filter(({ kind }) => kind === 'editor');
    const free = (at: number, { definition }: DrawnColumn<Row>) => !definition.locked?.(rows[at]);
    const step = to === 'down' || to === 'next' ? 1 : -1;
    if (to === 'up' || to === 'down') {
      const editor = this.allColumns()[column];
      for (let at = row + step; rows[at]; at += step)
        if (free(at, editor)) return { row: at, column };
      return undefined;
    }
    if (step < 0) editors.reverse();
    for (let at = row; rows[at]; at += step) {
      const next = editors.find(
        (editor) => (at !== row || (editor.index - column) * step > 0) && free(at, editor),
      );
      if (next) return { row: at, column: next.index };
    }
    return undefined;
  }

  private readonly columnsById = computed(
    () => new Map(this.visibleColumns().map((column) => [columnId(column), column])),
  );

  private searchable(id: string, row: Row): string {
    const column = this.columnsById().get(id);
    return column ? cellText(column, row).toLowerCase() : '';
  }
}

function passes<Row>(column: GridColumn<Row>, row: Row, text: string): boolean {
  const filter = typeof column.filter === 'object' ? column.filter : {};
  if (filter.matches) return filter.matches(row, text);
  const shown = cellText(column, row);
  return filter.choices ? shown === text : shown.toLowerCase().includes(text.trim().toLowerCase());
}

/** What the cell will show is what it holds: further digits are rounded off. */
function typedNumber(text: string, decimals = 2): number | null {
  const number = text.trim() ? readMoney(text) : 0;
  return number && Number(number.toFixed(decimals));
}

function amountOf(value: unknown): number {
  if (typeof value === 'number') return value;
  return typeof value === 'string' ? (readMoney(value) ?? 0) : 0;
}

function classesOf<Row>({ align, format, edit, wrap }: GridColumn<Row>): string {
  const isNumber = edit === 'number' || (format && format !== 'date');
  return `${align ?? (isNumber ? 'right' : 'left')}${wrap ? ' wrap' : ''}`;
}

function control<Row>(kind: 'select' | 'detail'): PreparedColumn<Row> {
  const id = `grid ${kind}`;
  return { id, kind, caption: '', width: controlWidth, classes: 'control', definition: { id } };
}

function gapColumn<Row>(width: number, index: number): DrawnColumn<Row> {
  const id = `gap ${index}`;
  return { id, kind: 'gap', caption: '', width, classes: '', definition: { id }, index };
}

/** Pins the leading columns that ask for it, and the controls before them. */
function pin<Row>(columns: PreparedColumn<Row>[]): PreparedColumn<Row>[] {
  const last = columns.map(({ definition }) => !!definition.pinned).lastIndexOf(true);
  let left: number | undefined = 0;
  return columns.map((column, index) => {
    if (index > last || left === undefined) return column;
    const edge = index === last ? ' edge' : '';
    const pinned = { ...column, left, classes: `${column.classes} pinned${edge}` };
    left = column.width === undefined ? undefined : left + column.width;
    return pinned;
  });
}

/** What is in view, and what must be drawn all the same: pinned columns and the cell being edited. */
function rangeWith(range: Range, kept: number[]): number[] {
  const inView = defaultRangeExtractor(range);
  const others = kept.filter((index) => index < range.count && !inView.includes(index));
  return others.length ? [...inView, ...others].sort((a, b) => a - b) : inView;
}
