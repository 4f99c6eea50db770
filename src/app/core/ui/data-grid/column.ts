/** One column of `app-data-grid`. Lists of columns may be computed: the grid follows them. */
export type GridColumn<Row> = ColumnSettings<Row> &
  /** Columns without a field have an id; their value is computed, or a template draws them. */
  ({ field: keyof Row & string; id?: string } | { field?: undefined; id: string });

interface ColumnSettings<Row> {
  /** Computes what the cell holds, in place of reading the field. */
  value?: (row: Row) => unknown;
  /** Made from the field name when absent; "\n" starts a new line. */
  caption?: string;
  /** Only those who hear the table get the caption. */
  hideCaption?: boolean;
  format?: GridFormat;
  /** Digits after the point of numbers: 2 when absent. */
  decimals?: number;
  /** What the cell tells when the pointer rests on it: for a value that it shows in short. */
  title?: (row: Row) => string;
  /** Numbers stand right, everything else left. */
  align?: 'left' | 'center' | 'right';
  /** Long texts break into lines. */
  wrap?: boolean;
  /** Of the page, for the heading and the cells. */
  class?: string;
  /** In pixels, for letters of the usual size; fitted to the content when absent. */
  width?: number;
  visible?: boolean;
  /** Neighbours that name the same one stand together under this heading. */
  band?: string;
  /** Stays in view while the others scroll sideways, and names the row: for the first columns. */
  pinned?: boolean;
  /** Tells those who hear the table whose row it is, in place of a pinned column. */
  names?: boolean;
  /** The last column stays in view, too, as it acts on the row. One without a caption does so by itself. */
  acts?: boolean;
  /** The user may sort by this column. */
  sort?: boolean;
  /** What it is sorted by, where that isn't what the cell shows: for a day with a time. */
  sortBy?: (row: Row) => number | string | undefined;
  /** What a search finds the row by, where that isn't what the cell shows: for lines that belong together. */
  searchBy?: (row: Row) => string;
  /** Gives the column a box in the filter row. */
  filter?: boolean | GridFilter<Row>;
  /** The cell is a button that looks like a link; the grid's `cellClick` tells of it. */
  link?: boolean;
  /**
   * Every cell is an open editor; the grid's `edited` tells of changes. "template" is for a date, a
   * list or a button: the cell template holds the control, tells of its changes itself, and is reached
   * by the same keys.
   */
  edit?: 'number' | 'text' | 'template';
  /** Numbers that may be taken away */
  takesMinus?: boolean;
  /**
   * Cells that can't be edited; a text tells why to those who type there. The keys stop there as at any
   * other cell; only locked cells of a template are passed over.
   */
  locked?: (row: Row) => boolean | string;
  /** The sum stands below the column, or a text that names the sums beside it. */
  total?: boolean | string;
}

export type GridFormat = 'currency' | 'fixedPoint' | 'percent' | 'date';

export interface GridFilter<Row> {
  placeholder?: string;
  /** A list to choose from in place of free text. */
  choices?: readonly string[];
  /** Whether the row stays, in place of "the cell contains the text". */
  matches?: (row: Row, text: string) => boolean;
}

export interface GridSorting {
  /** The column's id, which is its field unless it has one of its own. */
  column: string;
  descending: boolean;
}

export interface GridCellClick<Row> {
  row: Row;
  column: string;
}

export interface GridEdit<Row> {
  row: Row;
  /** The row as the user saw it when they began to type */
  seen: Row;
  column: string;
  value: number | string;
}

export function columnId<Row>(column: GridColumn<Row>): string {
  return column.id ?? column.field ?? '';
}

export function columnValue<Row>({ field, value }: GridColumn<Row>, row: Row): unknown {
  return value ? value(row) : field && row[field];
}

/** "lastHire" reads "Last Hire", "clientID" reads "Client ID". */
export function captionOf(field: string): string {
  const words = field.replace(/([^A-Z0-9])(?=[A-Z0-9])/g, '$1 ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
