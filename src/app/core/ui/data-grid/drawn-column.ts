import { TemplateRef } from '@angular/core';
import { numberPad } from '../field/number-pad';
import { GridColumn, GridFilter, captionOf, columnId } from './column';
import { GridCellContext } from './templates';

/** Of virtual grids and of controls, in pixels. */
const columnWidth = 120;
const controlWidth = 48;
/** On a phone a pinned column leaves room for the others. */
const narrowWidth = 128;

/** How much larger than usual the letters are that the user has set in the browser. */
export const enlargement = () =>
  parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;

/** A column made ready for drawing, so that a cell decides nothing but its text. */
export interface DrawnColumn<Row> {
  id: string;
  /** "gap" stands for columns out of view. */
  kind: 'text' | 'link' | 'editor' | 'template' | 'select' | 'detail' | 'gap';
  caption: string;
  width?: number;
  classes: string;
  /** Of an editor for numbers, on phones */
  pad?: string;
  /** Where a pinned column stops while the others scroll. */
  left?: number;
  /** Holds what acts on the row, and stays in view at its end. */
  acts?: boolean;
  definition: GridColumn<Row>;
  filter?: GridFilter<Row>;
  cell?: TemplateRef<GridCellContext<Row>>;
  heading?: TemplateRef<unknown>;
  /** The place among all columns shown. */
  index: number;
}

type PreparedColumn<Row> = Omit<DrawnColumn<Row>, 'index'>;

/** A heading over neighbouring columns, or the room beside one. */
interface DrawnBand {
  text: string;
  columns: number;
  classes: string;
  left?: number;
}

interface ColumnLook<Row> {
  isVirtual: boolean;
  isNarrow: boolean;
  cells: ReadonlyMap<string, TemplateRef<GridCellContext<Row>>>;
  headings: ReadonlyMap<string, TemplateRef<unknown>>;
  /** The grid's own columns, before and after the others. */
  first: readonly ('select' | 'detail')[];
  last: readonly 'select'[];
}

export function drawnColumns<Row>(
  columns: readonly GridColumn<Row>[],
  look: ColumnLook<Row>,
): DrawnColumn<Row>[] {
  // Elsewhere columns grow with what they hold.
  const growth = look.isVirtual ? enlargement() : 1;
  const prepared = columns.map((column): PreparedColumn<Row> => {
    const id = columnId(column);
    const cell = look.cells.get(id);
    const hasEditor = column.edit && column.edit !== 'template';
    const width = column.width ?? (look.isVirtual ? columnWidth : undefined);
    return {
      id,
      kind: cell ? 'template' : hasEditor ? 'editor' : column.link ? 'link' : 'text',
      caption: column.caption ?? captionOf(id),
      width: width && width * growth,
      classes: classesOf(column),
      pad: column.edit === 'number' ? numberPad(column.takesMinus) : undefined,
      definition: column,
      filter: column.filter === true ? {} : column.filter || undefined,
      cell,
      heading: look.headings.get(id),
    };
  });
  const all = [...look.first.map(control<Row>), ...prepared, ...look.last.map(control<Row>)];
  const last = all.at(-1);
  const acts = last && (last.definition.acts ?? (!last.caption && !last.definition.pinned));
  if (acts) all.splice(-1, 1, { ...last, acts, classes: `${last.classes} acts` });
  return pin(all, look.isNarrow).map((column, index) => ({ ...column, index }));
}

export function gapColumn<Row>(width: number, place: number): DrawnColumn<Row> {
  const id = `gap ${place}`;
  return { id, kind: 'gap', caption: '', width, classes: '', definition: { id }, index: -1 };
}

/** Neighbours of the same band share its heading, unless only some of them are pinned. */
export function bandsOf<Row>(columns: readonly DrawnColumn<Row>[]): DrawnBand[] {
  const bands: DrawnBand[] = [];
  if (!columns.some(({ definition }) => definition.band)) return bands;
  let isPinned = false;
  for (const { definition, left, classes } of columns) {
    const text = definition.band ?? '';
    const before = bands.at(-1);
    const pinned = left === undefined ? '' : classes.slice(classes.indexOf('pinned'));
    if (before && before.text === text && isPinned === !!pinned) {
      before.columns++;
      before.classes = pinned;
    } else bands.push({ text, columns: 1, classes: pinned, left });
    isPinned = !!pinned;
  }
  return bands;
}

function classesOf<Row>(column: GridColumn<Row>): string {
  const { align, format, edit, wrap, class: own = '' } = column;
  const isNumber = edit === 'number' || (format && format !== 'date');
  return `${align ?? (isNumber ? 'right' : 'left')}${wrap ? ' wrap' : ''} ${own}`.trim();
}

function control<Row>(kind: 'select' | 'detail'): PreparedColumn<Row> {
  const id = `grid ${kind}`;
  return { id, kind, caption: '', width: controlWidth, classes: 'control', definition: { id } };
}

/** Pins the columns that ask for it, with the controls before them; on a phone only the last of them. */
function pin<Row>(columns: PreparedColumn<Row>[], isNarrow: boolean): PreparedColumn<Row>[] {
  const last = columns.map(({ definition }) => !!definition.pinned).lastIndexOf(true);
  let left: number | undefined = 0;
  return columns.map((column, index) => {
    const stays = isNarrow
      ? index === last
      : index <= last && (column.definition.pinned || column.classes === 'control');
    if (!stays || left === undefined) return column;
    const width = isNarrow ? Math.min(column.width ?? narrowWidth, narrowWidth) : column.width;
    const edge = index === last ? ' edge' : '';
    const pinned = { ...column, width, left, classes: `${column.classes} pinned${edge}` };
    left = width === undefined ? undefined : left + width;
    return pinned;
  });
}
