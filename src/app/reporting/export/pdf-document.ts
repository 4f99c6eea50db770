import type { Styles } from 'jspdf-autotable';
import type { Heading } from './heading';
import type { Cell } from './report';

/** A PDF of tables as plain data: the layouts describe it, the writer draws it. Lengths are points. */
export interface PdfDocument {
  orientation: 'p' | 'l';
  heading: Heading;
  filterTextSize: number;
  tables: PdfTable[];
  footnote?: string;
  footnoteOnOwnPage?: boolean;
  /** The footers' total leaves out the pages that later tables add. */
  countsFirstTableOnly?: boolean;
}

export interface PdfTable {
  columns: PdfColumn[];
  rows: Cell[][];
  /** How single rows stand out, by their index; the later look wins. */
  looks: Record<number, RowLook[]>;
  /** What a grey row closes stays on one page, unless it is longer. */
  keepsBlocks?: boolean;
  start: TableStart;
  caption?: PdfCaption;
  headSize: number;
  bodySize: number;
  /** "wrap" makes the table no wider than its content. */
  width: 'auto' | 'wrap';
  headLook: 'grey' | 'plain';
  /** Titles stand on the left, also those of figures. */
  leftHeads?: boolean;
  /** Distance of the footer's date from the right edge; without it the table's pages have no footer. */
  footerDate?: number;
}

interface PdfColumn {
  title: string;
  alignRight?: boolean;
  format?: CellFormat;
  styles?: Partial<Styles>;
}

/** "dollars" reads an empty value as 0, where "amount" leaves it empty. */
export type CellFormat = 'amount' | 'dollars' | 'number' | 'rate' | 'count';

export type RowLook = 'group' | 'changed' | 'heading' | 'subheading';

/** A height on the page, a distance below the table before, or the top of a new page. */
type TableStart = { y: number } | { below: number } | 'newPage';

interface PdfCaption {
  text: string;
  size: number;
  bold: boolean;
  /** Its baseline, measured as the start of its table is. */
  y: number;
}

/** A picture of a page region under a small heading, a slice on each page. Lengths are millimetres. */
export interface PdfPicture {
  heading: Heading;
  caption?: string;
  slices: PictureSlice[];
}

export interface PictureSlice {
  png: Uint8Array;
  y: number;
  height: number;
}
