import type { Styles } from 'jspdf-autotable';

/** One column of an export, in the order of the list. */
export interface ReportColumn {
  /** Printed in capitals; a newline starts another heading line. */
  title: string;
  /** Name of the value in each row. */
  dataKey: string;
  /**
   * Aligns the column to the right. An amount reads "$1,234.50", a number "1,234.50", a rate "$18.5000"
   * and a count, which is a whole number, "1,234". The others stay as they come.
   */
  valueType?: 'amount' | 'number' | 'rate' | 'count' | 'percent' | 'align';
  /** Spreadsheets get numbers instead of texts. Not for codes: their leading zeros would go. */
  dataType?: 'number';
  /** Leaves the column out of every export. */
  hideColumn?: boolean;
}

/** Rows are read by the `dataKey` of each column; everything else in them stays behind. */
export type ReportRows = readonly object[];

export interface ReportTable {
  rows: ReportRows;
  columns: readonly ReportColumn[];
}

export interface CaptionedTable extends ReportTable {
  caption: string;
}

/** One of several lists in a report, such as the earnings of a payroll inquiry. */
export interface ReportSection extends ReportTable {
  name: string;
}

/** What every PDF operation takes. */
export interface PdfOptions {
  /** Heads the first page, stands in every footer and names the file. */
  title: string;
  /** True opens the file for printing: call the operation in the click itself. False saves it. */
  print: boolean;
  /** The chosen filters, a line each. */
  filterText?: string;
  /** Lines that are kept free for them above the table. */
  filterLineCount?: number;
  /** Styles of single columns by their `dataKey`, such as a fixed `cellWidth`. */
  columnStyles?: Record<string, Partial<Styles>>;
}

/** What most PDF operations let the caller choose as well. */
export interface PdfLayoutOptions extends PdfOptions {
  /** In points; 10 when not given. */
  fontSize?: number;
  /** Landscape unless "p". */
  orientation?: 'p' | 'l';
  /** Printed after the last table. */
  footnote?: string;
  /** "wrap" makes the table no wider than its content. */
  tableWidth?: 'auto' | 'wrap';
}

export interface PdfReport extends PdfLayoutOptions, ReportTable {
  /** Heads the first page with the client's legal name instead of the one it trades under. */
  useLegalName?: boolean;
  /** It opens above any page: the employee who is shown there has nothing to do with it. */
  isForAllPages?: boolean;
}

export interface PdfSectionsReport extends Omit<PdfLayoutOptions, 'columnStyles'> {
  sections: readonly ReportSection[];
}

/** Several tables, each under its caption. */
export interface PdfCaptionedReport extends PdfOptions {
  tables: readonly CaptionedTable[];
}

export interface PdfQuickSummary extends PdfOptions, ReportTable {
  second: CaptionedTable;
}

export interface PdfImportErrorReport extends Omit<PdfLayoutOptions, 'fontSize'>, CaptionedTable {}

/** The data of a support case; the operation hands the file back. */
export type PdfCaseReport = Omit<PdfReport, 'print' | 'useLegalName'>;

export interface PdfPageBreakReport extends PdfLayoutOptions, ReportTable {
  /** Names of the sorts whose subtotals end a page; at most three. */
  pageBreaks: readonly string[];
  /** The `dataKey` under which the rows name their totals, where it isn't `EmployeeName`: each ends a page. */
  totalsIn?: string;
}

/** An entry of the download menu. */
export type DownloadOption = { id: string; name: string } & (PdfFormat | SheetFormat);

interface PdfFormat {
  bookType: 'pdf';
  extension: string;
}

export interface SheetFormat {
  bookType: BookType;
  extension: string;
}

/** Excel 97 to 2003 as a workbook or as XML, today's workbook, and comma-separated text. */
export type BookType = 'biff8' | 'xlml' | 'xlsx' | 'csv';

export type Cell = string | number | boolean | null | undefined;

/** Rows ready for a spreadsheet: by position, so that columns with equal titles keep their values. */
export interface SheetRows {
  titles: string[];
  rows: Cell[][];
  /** How the numbers of each column show, where they are money. */
  formats?: readonly (string | undefined)[];
}

export interface SheetOptions {
  format: SheetFormat;
  title: string;
  /** Fitted to the texts when absent. */
  columnWidths?: { wch: number }[];
}

export interface SheetReport extends SheetOptions {
  /** From `updateDataProvider`. */
  data: SheetRows;
  filterText?: string;
  filterLineCount?: number;
  /** Lines after the rows; "/t" separates cells, and from the sixth on they are numbers. */
  footerText?: string;
  useLegalName?: boolean;
  isForAllPages?: boolean;
}

export interface SheetSectionsReport extends SheetOptions {
  /** From `updateMultiDataProvider`. */
  sections: readonly SheetRows[];
  /** The row before each later section's heading, then the heading of every section in turn. */
  separators: readonly Cell[][];
}

export interface PreSessionReport extends SheetOptions {
  data: SheetRows;
  /** Stand where other reports have their heading. */
  headerRows?: Cell[][];
}

export interface CellsReport extends SheetOptions, Pick<SheetRows, 'formats'> {
  cells: Cell[][];
  /** Other programs read the file: a CSV holds nothing but the texts as they are. */
  isForPrograms?: boolean;
}

export interface PictureReport {
  elementId: string;
  title: string;
  /** True opens the file for printing: call the operation in the click itself. False saves it. */
  print: boolean;
  /** Width in pixels at which the element is laid out for the picture. */
  width?: number;
  filterText?: string;
  /** Stands above the picture. */
  caption?: string;
}
