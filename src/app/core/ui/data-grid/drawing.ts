import { Signal, afterNextRender, computed, signal } from '@angular/core';
import {
  Range,
  defaultKeyExtractor,
  defaultRangeExtractor,
  injectVirtualizer,
} from '@tanstack/angular-virtual';
import { CellPlace } from './grid-keyboard';
import { DrawnColumn, enlargement, gapColumn } from './drawn-column';
import { RowSet } from './row-set';

/** Of a virtual grid's rows, in pixels, as in the styles: it must be known before anything is drawn. */
const rowHeight = 40;

/** So many rows are drawn at once where a grid isn't virtual. */
const portion = 100;

interface DrawingSettings<Row> {
  readonly virtual: Signal<boolean>;
  readonly scroller: Signal<HTMLElement | undefined>;
  readonly columns: Signal<readonly DrawnColumn<Row>[]>;
  /** The rows of the page. */
  readonly rows: Signal<readonly Row[]>;
  readonly opened: RowSet<Row>;
}

interface DrawnRow<Row> {
  key: unknown;
  row: Row;
  /** The place among the rows of the page. */
  index: number;
  /** Height of the rows out of view before this one. */
  gap: number;
}

/**
 * Which rows and columns of the page are drawn: in a virtual grid those in view, else all columns, and the
 * rows as far down as the user has come.
 */
export class GridDrawing<Row> {
  /** What is in view comes first; what surrounds it, for those who scroll, once that is painted. */
  private readonly isPainted = signal(false);

  /** On paper everything is in view. */
  readonly isPrinting = signal(false);
  private readonly isVirtual = computed(() => this.grid.virtual() && !this.isPrinting());
  private readonly rowHeight = computed(() => rowHeight * enlargement());

  constructor(private readonly grid: DrawingSettings<Row>) {
    afterNextRender(() => requestAnimationFrame(() => setTimeout(() => this.isPainted.set(true))));
  }

  /** The row with the focus and the cell being edited stay drawn, however far one scrolls. */
  private readonly keptKey = signal<unknown>(undefined);
  private readonly keptRow = computed(() => {
    const key = this.keptKey();
    return this.grid.rows().findIndex((row) => this.grid.opened.keyOf(row) === key);
  });
  private readonly keptColumn = signal<number | undefined>(undefined);

  keepRow(row: number) {
    this.keptKey.set(this.grid.opened.keyOf(this.grid.rows()[row]));
    this.limit.update((limit) => Math.max(limit, row + 1));
  }

  keepCell({ row, column }: CellPlace) {
    this.keepRow(row);
    this.keptColumn.set(column);
  }

  /** Who edits a list goes on at its end, or at the first row that lacks something. */
  private readonly isEdited = computed(() =>
    this.grid.columns().some(({ definition }) => definition.edit),
  );
  private readonly limit = signal(portion);
  readonly hasMore = computed(
    () => !this.grid.virtual() && !this.isEdited() && this.grid.rows().length > this.limit(),
  );

  drawMore() {
    this.limit.update((limit) => limit + portion);
  }

  private readonly columnsInView = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const columns = this.grid.columns();
    const kept = columns.filter(
      ({ left, acts, index }) => left !== undefined || acts || index === this.keptColumn(),
    );
    return {
      enabled: this.grid.virtual(),
      horizontal: true,
      count: columns.length,
      getItemKey: (index) => columns[index].id,
      estimateSize: (index) => columns[index].width ?? 0,
      rangeExtractor: (range) =>
        rangeWith(
          range,
          kept.map(({ index }) => index),
        ),
      scrollElement: this.grid.scroller(),
      overscan: this.isPainted() ? 1 : 0,
    };
  });

  /** An open row has a key, and so a height, of its own. */
  private readonly keyInView = computed(() => {
    const { opened } = this.grid;
    if (!opened.rows().length) return defaultKeyExtractor;
    const rows = this.grid.rows();
    return (index: number) => (opened.has(rows[index]) ? `open ${index}` : index);
  });

  private readonly rowsInView = injectVirtualizer<HTMLElement, HTMLElement>(() => {
    const kept = this.keptRow();
    return {
      enabled: this.grid.virtual(),
      count: this.grid.rows().length,
      getItemKey: this.keyInView(),
      estimateSize: this.rowHeight,
      rangeExtractor: (range) => rangeWith(range, kept < 0 ? [] : [kept]),
      scrollElement: this.grid.scroller(),
      overscan: this.isPainted() ? 4 : 0,
    };
  });

  readonly columns = computed(() => {
    const columns = this.grid.columns();
    if (!this.isVirtual()) return columns;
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
  readonly width = computed(() => (this.grid.virtual() ? this.columnsInView.getTotalSize() : null));

  readonly rows = computed<DrawnRow<Row>[]>(() => {
    const { opened } = this.grid;
    const rows = this.grid.rows();
    if (!this.isVirtual()) {
      const drawn = this.hasMore() ? rows.slice(0, this.limit()) : rows;
      return drawn.map((row, index) => ({ key: opened.keyOf(row), row, index, gap: 0 }));
    }
    let end = 0;
    return this.rowsInView.getVirtualItems().map(({ index, start, end: next }) => {
      const gap = start - end;
      end = next;
      return { key: opened.keyOf(rows[index]), row: rows[index], index, gap };
    });
  });
  readonly gapBelow = computed(() =>
    this.isVirtual()
      ? this.rowsInView.getTotalSize() - (this.rowsInView.getVirtualItems().at(-1)?.end ?? 0)
      : 0,
  );

  /** Tells how high the detail below a row is. */
  measureDetail(row: number, height: number) {
    this.rowsInView.resizeItem(row, this.rowHeight() + height);
  }
}

/** What is in view, and what must be drawn all the same: pinned columns and the cell being edited. */
function rangeWith(range: Range, kept: number[]): number[] {
  const inView = defaultRangeExtractor(range);
  const others = kept.filter((index) => index < range.count && !inView.includes(index));
  return others.length ? [...inView, ...others].sort((a, b) => a - b) : inView;
}
