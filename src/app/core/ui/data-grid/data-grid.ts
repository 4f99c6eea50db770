import { NgTemplateOutlet } from '@angular/common';
import {
  ApplicationRef,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  afterEveryRender,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  contentChild,
  contentChildren,
  effect,
  inject,
  input,
  model,
  output,
  signal,
  untracked,
} from '@angular/core';
import { readMoney } from '../../money/money';
import { NothingHere } from '../card/nothing-here';
import { Dialog } from '../dialog/dialog';
import { Pointer } from '../field/pointer';
import { Icon } from '../icon/icon';
import { Near } from '../near';
import { plainSigns } from '../text/texts';
import { inserted, WORDS } from '../words';
import { cellText, numberText } from './cell-text';
import { GridCellClick, GridColumn, GridEdit, GridSorting, columnId, columnValue } from './column';
import { DrawnColumn, bandsOf, drawnColumns } from './drawn-column';
import { GridDrawing } from './drawing';
import { GridFit } from './fit';
import { CellPlace, Direction, GridKeyboard } from './grid-keyboard';
import { GridPager } from './grid-pager';
import { Height } from './height';
import { RowSet } from './row-set';
import { GridRows } from './rows';
import { GridSelection } from './selection';
import { GridCell, GridDetail, GridHeading } from './templates';

/** In narrower windows, in pixels, a pinned column leaves more room to the others. */
const narrow = 576;

/**
 * The table of every screen: searching, filtering, sorting, paging, selecting, opening and editing rows.
 * The rows belong to the screen; to show a change, give the grid a new list. What is marked `gridTools`
 * stands beside the search box.
 *
 *     <app-data-grid #grid label="People" [rows]="people()" [columns]="columns" rowKey="employeeId" search>
 *       <a *appGridCell="let person of people(); column: 'name'" [routerLink]="person.employeeId">
 *         {{ person.name }}
 *       </a>
 *       <app-pay-lines *appGridDetail="let person of people()" [employee]="person" />
 *     </app-data-grid>
 *     <button type="button" (click)="download(grid.found())">Download what is left of all pages</button>
 *
 *     columns: GridColumn<Person>[] = [
 *       { field: 'name', sort: true, filter: true, pinned: true },
 *       { field: 'lastHire', format: 'date' },
 *       { field: 'rate', caption: 'Pay\nRate', format: 'currency', decimals: 4, band: 'Pay' },
 *       { field: 'salary', format: 'currency', total: true, band: 'Pay' },
 *     ];
 *
 * A row becomes a group by its `lines`. Its cells are drawn like all others, so a cell template gives it
 * controls of its own:
 *
 *     <app-data-grid label="Faults" [rows]="groups()" [lines]="linesOf" [columns]="columns" rowKey="key" search>
 *       <ng-container *appGridCell="let row of groups(); column: 'fix'">
 *         @if (row.lines) {
 *           <app-select-box label="Fix" [options]="codes()" (picked)="fix(row, $event)" />
 *         }
 *       </ng-container>
 *     </app-data-grid>
 */
@Component({
  selector: 'app-data-grid',
  imports: [GridPager, Height, Icon, Near, NgTemplateOutlet, NothingHere],
  templateUrl: './data-grid.html',
  styleUrl: './data-grid.scss',
  host: {
    '(window:beforeprint)': 'drawForPrint(true)',
    '(window:afterprint)': 'drawForPrint(false)',
  },
})
export class DataGrid<Row> {
  readonly rows = input.required<readonly Row[] | null | undefined>();
  readonly columns = input.required<readonly GridColumn<Row>[]>();
  /** The field that tells which row is which when the screen replaces rows by newer versions. */
  readonly rowKey = input<keyof Row & string>();
  /**
   * Makes those rows groups for which it returns lines. They stand below the group while it is among
   * the `opened`; the search and the filters look into them too.
   */
  readonly lines = input<(row: Row) => readonly Row[] | undefined>();
  /** What the table holds, for those who hear it. */
  readonly label = input.required<string>();

  readonly loading = input(false, { transform: booleanAttribute });
  /** Search, filters, order and pages rest, as they could take away the row in which the user is busy. */
  readonly held = input(false, { transform: booleanAttribute });
  /** Stands in an empty grid. Without it nothing does until there is a list: it may have failed to load. */
  readonly emptyText = input<string>();
  /** Classes of the page, or "subtotal" for rows that sum up others. */
  readonly rowClass = input<(row: Row, index: number) => string>();

  /** Offers the search box. */
  readonly search = input(false, { transform: booleanAttribute });
  /** Shorter texts don't search. */
  readonly searchFrom = input(1);
  readonly searchText = model('');
  /** What stands in the filter boxes, by column; `{}` clears them. */
  readonly filters = model<Readonly<Record<string, string>>>({});
  readonly sorting = model<GridSorting>();
  /** What the user has hidden with `app-column-chooser`. */
  readonly hiddenColumns = input<readonly string[]>([]);

  /** Rows on a page; all rows stand on one page when absent. */
  readonly pageSize = input<number>();
  /** What the user may choose from, `Infinity` for all rows; an empty list offers no choice. */
  readonly pageSizes = input<readonly number[]>([10, 20, 50, 100]);
  readonly pager = input<'below' | 'above' | 'both'>('below');

  /** "many" by check boxes, "one" by a click on the row. */
  readonly selection = input<'one' | 'many'>();
  readonly selectAll = input(true, { transform: booleanAttribute });
  readonly selectionColumn = input<'first' | 'last'>('first');
  /** The selected rows in the order in which they were chosen. */
  readonly selected = model<readonly Row[]>([]);

  /** Whether opening a row closes the one opened before. */
  readonly detail = input<'one' | 'many'>('many');
  /** The button that opens a row; screens with a button of their own call `toggleDetail`. */
  readonly detailButton = input(true, { transform: booleanAttribute });
  /** The rows that show their detail, and the groups that show their lines. */
  readonly opened = model<readonly Row[]>([]);

  readonly headings = input(true, { transform: booleanAttribute });
  /** Rows as cards with the caption above each value, where the grid is narrow or too wide for a phone. */
  readonly cards = input<'narrow'>();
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
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly dialog = inject(Dialog);
  private readonly pointer = inject(Pointer);
  protected readonly words = inject(WORDS);
  private readonly cellTemplates = contentChildren<GridCell<Row>>(GridCell);
  private readonly headingTemplates = contentChildren(GridHeading);
  // It would be sought in all cells again at every row drawn.
  protected readonly detailTemplate = contentChild<GridDetail<Row>>(GridDetail, {
    descendants: false,
  });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private keyboard?: GridKeyboard;
  private fit?: GridFit;
  /** Not a view query: at every row drawn, that would look through all cells. */
  private readonly scroller = signal<HTMLElement | undefined>(undefined);

  protected readonly cellText = cellText;

  // --- Columns --------------------------------------------------------------------------------

  private readonly shownColumns = computed(() => {
    const hidden = this.hiddenColumns();
    return this.columns().filter(
      (column) => column.visible !== false && !hidden.includes(columnId(column)),
    );
  });

  private readonly isNarrow = signal(innerWidth < narrow);
  private readonly allColumns = computed(() => {
    const opener = this.detailButton() && (this.detailTemplate() || this.lines());
    const box = this.selection() === 'many' && this.selectionColumn();
    return drawnColumns(this.shownColumns(), {
      isVirtual: this.virtual(),
      isNarrow: this.isNarrow(),
      cells: new Map(this.cellTemplates().map((cell) => [cell.appGridCellColumn(), cell.template])),
      headings: new Map(
        this.headingTemplates().map((heading) => [heading.appGridHeading(), heading.template]),
      ),
      first: [
        ...(box === 'first' ? (['select'] as const) : []),
        ...(opener ? (['detail'] as const) : []),
      ],
      last: box === 'last' ? ['select'] : [],
    });
  });
  protected readonly hasFilters = computed(() => this.allColumns().some(({ filter }) => filter));
  protected readonly isActing = computed(() => !!this.allColumns().at(-1)?.acts);
  /** Before the rows are there, $0.00 would look like their total. */
  protected readonly hasTotals = computed(
    () => !!this.rows() && this.allColumns().some(({ definition }) => definition.total),
  );

  /** Tells whose row it is: where no column says so, the last of those that stay in view. */
  protected readonly naming = computed(
    () =>
      this.allColumns().findLast(({ definition }) => definition.names) ??
      this.allColumns().findLast(({ definition, caption }) => definition.pinned && caption),
  );

  protected nameOf(row: Row) {
    const column = this.naming();
    return column && cellText(column.definition, row);
  }

  protected hasHeading({ kind, caption, heading }: DrawnColumn<Row>) {
    return kind === 'select' ? this.selectAll() : !!(caption || heading);
  }

  // --- Parts ----------------------------------------------------------------------------------

  private readonly keyOf = (row: Row) => {
    const key = this.rowKey();
    return key ? row[key] : row;
  };
  private readonly selectedRows = new RowSet<Row>(this.selected, this.keyOf);
  private readonly openedRows = new RowSet<Row>(this.opened, this.keyOf);
  /** Of the row that holds the focus. */
  private readonly focusedKey = signal<unknown>(undefined);

  protected readonly list = new GridRows<Row>({
    rows: this.rows,
    lines: this.lines,
    rowKey: this.rowKey,
    columns: this.shownColumns,
    searchText: this.searchText,
    searchFrom: this.searchFrom,
    filters: this.filters,
    sorting: this.sorting,
    pageSize: this.pageSize,
    opened: this.openedRows,
    kept: this.focusedKey,
  });
  protected readonly choice = new GridSelection<Row>({
    selection: this.selection,
    selected: this.selectedRows,
    rows: this.list,
  });
  protected readonly drawing = new GridDrawing<Row>({
    virtual: this.virtual,
    scroller: this.scroller,
    columns: this.allColumns,
    rows: this.list.onPage,
    opened: this.openedRows,
  });
  protected readonly bands = computed(() => bandsOf(this.drawing.columns()));

  protected readonly sizeChoices = computed(() => {
    const first = this.pageSize();
    const sizes = this.pageSizes();
    return first && !sizes.includes(first) ? [...sizes, first].sort((a, b) => a - b) : sizes;
  });

  protected readonly isEmpty = computed(
    () => !this.list.onPage().length && !this.loading() && !!(this.rows() || this.emptyText()),
  );

  /** What the search and the filters leave on all pages, in its order; a group stands before its lines. */
  readonly found = this.list.found;
  /** Brings rows into the order that the user has chosen, also those that the search has left out. */
  readonly inOrder = this.list.inOrder;
  /** Counted from 0; a screen may keep it, and `turnTo` it when the user comes back. */
  readonly page = this.list.page;

  /** It scrolls sideways, and holds nothing by which the keyboard could get there. */
  protected readonly needsFocus = signal(false);

  constructor() {
    effect(() => {
      const rows = this.rows();
      if (rows) untracked(() => this.keepCurrent(rows));
    });

    const end = new AbortController();
    inject(DestroyRef).onDestroy(() => end.abort());
    afterNextRender(() => {
      const scroller = this.host.querySelector<HTMLElement>('[data-grid]')!;
      this.fit = new GridFit(scroller.parentElement!, scroller, end.signal);
      this.scroller.set(scroller);
      const actions = {
        enterRow: (row: number) => this.enterRow(row),
        leaveRows: () => this.leaveRows(),
        enterCell: (place: CellPlace) => this.enterCell(place),
        beginTyping: (place: CellPlace, text: string) => this.beginTyping(place, text),
        endTyping: (place: CellPlace, text?: string) => this.endTyping(place, text),
        refuse: (editor: HTMLInputElement, text: string) => this.refuse(editor, text),
        refuseLocked: (place: CellPlace, editor: HTMLInputElement) =>
          this.refuseLocked(place, editor),
        draw: () => this.application.tick(),
        find: (from: CellPlace, to: Direction) => this.findCell(from, to),
        follow: (from: CellPlace, to: Direction) => this.follow(from, to),
        leave: () => this.leave(),
        chooseRow: (row: number) => this.choice.toggle(this.list.onPage()[row]),
      };
      this.keyboard = new GridKeyboard(scroller, actions, end.signal);
    });
    afterEveryRender({ read: () => this.keyboard?.redrawn() });
    addEventListener('resize', () => this.isNarrow.set(innerWidth < narrow), {
      signal: end.signal,
    });

    afterRenderEffect({
      read: () => {
        // The columns of a virtual grid are as wide as they are told to be.
        if (!this.virtual()) this.drawing.rows();
        if (this.scroller()) this.fit!.measure(this.allColumns());
      },
    });
    afterRenderEffect({
      read: () => {
        this.drawing.columns();
        this.drawing.rows();
        this.isNarrow();
        const scroller = this.scroller();
        this.needsFocus.set(
          !!scroller &&
            !scroller.querySelector('a, button, input, select, [tabindex]') &&
            scroller.scrollWidth > scroller.clientWidth,
        );
      },
    });
  }

  /** The browser prints what is there when this returns. */
  protected drawForPrint(isPrinting: boolean) {
    if (!this.virtual()) return;
    this.drawing.isPrinting.set(isPrinting);
    this.application.tick();
  }

  private keepCurrent(rows: readonly Row[]) {
    const linesOf = this.lines();
    const all = linesOf ? rows.flatMap((row) => [row, ...(linesOf(row) ?? [])]) : rows;
    this.selectedRows.keepCurrent(all);
    this.openedRows.keepCurrent(all);
  }

  /** Opens or closes what belongs to a row: its detail, or the lines of a group. */
  toggleDetail(row: Row) {
    this.list.toggle(row, this.detail() === 'one');
  }

  /** The sum of a column over all rows found. */
  total(column: string): number {
    return this.list.total(column);
  }

  protected totalText({ id, definition }: DrawnColumn<Row>): string {
    const { total, format, decimals = 2 } = definition;
    if (typeof total === 'string') return total;
    if (!total) return '';
    return numberText(
      format === 'currency' ? format : 'fixedPoint',
      Math.min(decimals, 2),
      this.total(id),
    );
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

  turnTo(page: number) {
    this.list.turnTo(page);
    const scroller = this.scroller();
    if (scroller) scroller.scrollTop = 0;
  }

  /** Heard once for a whole row: a listener in each cell would cost as much as its text. */
  protected clickRow(row: Row, { currentTarget, target }: Event) {
    const cells = [...(currentTarget as HTMLTableRowElement).cells];
    const at = cells.findIndex((cell) => cell.contains(target as Node));
    const column = this.drawing.columns()[at];
    if (!column || !['text', 'link', 'template'].includes(column.kind)) return;
    if (this.selection() === 'one') this.choice.toggle(row);
    this.cellClick.emit({ row, column: column.id });
  }

  private enterRow(row: number) {
    this.drawing.keepRow(row);
    this.focusedKey.set(this.keyOf(this.list.onPage()[row]));
  }

  private leaveRows() {
    this.focusedKey.set(undefined);
    this.hasTyped = false;
  }

  private enterCell(place: CellPlace) {
    this.drawing.keepCell(place);
    // What gets the focus must not stop below the headings, the totals or the pinned columns.
    const scroller = this.scroller()!;
    const { tHead, tFoot } = scroller.querySelector('table')!;
    const pinned = [...tHead!.querySelectorAll<HTMLElement>('.headings > .pinned')];
    const width = pinned.reduce((all, { offsetWidth }) => all + offsetWidth, 0);
    const acts = tHead!.querySelector<HTMLElement>('.headings > .acts');
    const end = this.allColumns()[place.column].acts ? 0 : (acts?.offsetWidth ?? 0);
    scroller.style.scrollPadding = `${tHead!.offsetHeight}px ${end}px ${tFoot?.offsetHeight ?? 0}px ${width}px`;
  }

  /** Not by its place: the rows may have moved since, and the text belongs to this one alone. */
  private editedRow(): Row | undefined {
    return this.list.onPage().find((row) => this.keyOf(row) === this.focusedKey());
  }

  /** Since the focus came into the rows of this page */
  private hasTyped = false;
  private typing?: { seen?: Row; column: number; text: string };

  private beginTyping({ column }: CellPlace, text: string) {
    this.typing = { seen: this.editedRow(), column, text };
    this.hasTyped = true;
  }

  /** Rows that were read again must not mix with what is being typed. */
  protected editorText(column: DrawnColumn<Row>, row: Row): string {
    return this.isTypingIn(column, row) ? this.typing!.text : cellText(column.definition, row);
  }

  /** Until the cell is left it isn't locked either: the next digits would be another number. */
  protected isTypingIn({ index }: DrawnColumn<Row>, row: Row): boolean {
    return this.typing?.column === index && this.keyOf(row) === this.focusedKey();
  }

  private endTyping({ column }: CellPlace, text?: string): boolean {
    const seen = this.typing?.seen;
    this.typing = undefined;
    this.changeDetector.markForCheck();
    if (text === undefined || !seen) return true;
    const { id, definition } = this.allColumns()[column];
    const typed = plainSigns(text);
    const value = definition.edit === 'text' ? typed : typedNumber(typed, definition.decimals);
    if (value === null) return false;
    const edited = this.editedRow();
    if (!edited) {
      // The list is just being drawn without this row: what was typed in it is for the screen to tell.
      setTimeout(() => this.edited.emit({ row: seen, seen, column: id, value }));
    } else if (value !== columnValue(definition, edited)) {
      this.edited.emit({ row: edited, seen, column: id, value });
    }
    return true;
  }

  private refuse(editor: HTMLInputElement, text: string) {
    // Whoever leaves the cell by a click on Save would save what it held before.
    const clicks = new AbortController();
    const drop = (click: Event) => {
      click.preventDefault();
      click.stopImmediatePropagation();
    };
    addEventListener('click', drop, { capture: true, signal: clicks.signal });
    const tell = () => {
      clicks.abort();
      editor.focus();
      const cell = editor.ariaLabel ?? '';
      this.dialog.notice(inserted(this.words().txt_bad_cell, { cell, text }));
    };
    // The next cell takes the focus first; the notice gives it back to the one to correct.
    setTimeout(() => this.pointer.afterwards(tell));
  }

  private refuseLocked({ row, column }: CellPlace, { ariaLabel }: HTMLInputElement) {
    const why = this.allColumns()[column].definition.locked?.(this.list.onPage()[row]);
    const text = inserted(this.words().txt_locked_cell, { cell: ariaLabel ?? '' });
    this.dialog.notice(typeof why === 'string' ? `${text}\n\n${why}` : text);
    // Before the next digit
    this.application.tick();
  }

  private findCell(from: CellPlace, to: Direction): HTMLElement | undefined {
    const place = this.nextCell(from, to);
    const column = this.allColumns()[from.column];
    // From the button that opens the detail, it is the next thing. What is typed along the rows is for the next one.
    const isLeaving = column?.kind === 'detail' || place?.row !== from.row;
    const leadsIn = to === 'next' && isLeaving && !column?.definition.edit;
    const detail = leadsIn ? this.rowAt(from.row)?.nextElementSibling : undefined;
    if (detail?.matches('.detail')) return (detail as HTMLTableRowElement).cells[0];
    return place && this.drawnCell(place);
  }

  /** The cell may be out of view: it is drawn first, and the browser scrolls to what gets the focus. */
  private drawnCell({ row, column }: CellPlace): HTMLElement | undefined {
    this.drawing.keepCell({ row, column });
    this.application.tick();
    // Another page's rows are counted first.
    if (!this.rowAt(row)) this.application.tick();
    return [...(this.rowAt(row)?.cells ?? [])].find(
      ({ dataset }) => dataset['column'] === String(column),
    );
  }

  private rowAt(index: number): HTMLTableRowElement | undefined {
    const { tBodies } = this.scroller()!.querySelector('table')!;
    return [...tBodies[0].rows].find(({ dataset }) => dataset['index'] === String(index));
  }

  private nextCell({ row, column }: CellPlace, to: Direction): CellPlace | undefined {
    const rows = this.list.onPage();
    const columns = this.allColumns();
    // Passing over a locked editor would give each further number on a paper list to the next person.
    const isStop = (at: number, { kind, definition }: DrawnColumn<Row>) =>
      kind === 'editor' || !definition.locked?.(rows[at]);
    const step = to === 'down' || to === 'right' || to === 'next' ? 1 : -1;
    if (to === 'up' || to === 'down') {
      for (let at = row + step; rows[at]; at += step) {
        if (isStop(at, columns[column])) return { row: at, column };
      }
      return undefined;
    }
    const isEditing = to === 'next' || to === 'previous';
    const reached = columns.filter(({ kind, definition }) =>
      isEditing ? definition.edit : kind !== 'text',
    );
    if (step < 0) reached.reverse();
    // Arrows stay in their row.
    const end = isEditing ? undefined : row + step;
    for (let at = row; reached.length && rows[at] && at !== end; at += step) {
      const next = reached.find(
        (one) => (at !== row || (one.index - column) * step > 0) && isStop(at, one),
      );
      if (next) return { row: at, column: next.index };
    }
    return undefined;
  }

  private follow({ column }: CellPlace, to: Direction) {
    const isTab = to === 'next';
    if (this.held() || !(isTab ? this.hasTyped : to === 'up' || to === 'down')) return undefined;
    const rows = this.list.onPage();
    const next = to === 'up' ? this.list.beside(rows[0], -1) : this.list.beside(rows.at(-1)!, 1);
    if (!next) return undefined;
    return () => {
      this.turnTo(this.list.pageOf(next));
      const first = this.list.onPage().findIndex((one) => this.keyOf(one) === this.keyOf(next));
      if (isTab) return this.findCell({ row: first, column: -1 }, to);
      return this.drawnCell({ row: first, column });
    };
  }

  /** The next key of the browser's own leads on from behind the rows, not through what they still hold. */
  private leave() {
    if (this.allColumns().some(({ definition }) => definition.edit)) {
      const end = this.scroller()!.nextElementSibling as HTMLElement;
      end.focus({ preventScroll: true });
    }
  }
}

/** What the cell will show is what it holds: further digits are rounded off. */
function typedNumber(text: string, decimals = 2): number | null {
  const number = text.trim() ? readMoney(text) : 0;
  return number && Number(number.toFixed(decimals));
}
