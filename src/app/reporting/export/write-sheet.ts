import type { BookType, Cell } from './report';

export interface Sheet {
  cells: Cell[][];
  bookType: BookType;
  columnWidths?: { wch: number }[];
  isForPrograms?: boolean;
}

/** Writes a workbook of one worksheet; the library is loaded when the first one is written. */
export async function writeSheet({
  cells,
  bookType,
  columnWidths,
  isForPrograms,
}: Sheet): Promise<ArrayBuffer> {
  const { utils, write } = await import('@e965/xlsx');
  if (bookType === 'csv') {
    const safe = isForPrograms ? cells : cells.map((row) => row.map(withoutFormula));
    const sheet = utils.aoa_to_sheet(safe, { dense: true });
    const text = utils.sheet_to_csv(sheet, { rawNumbers: true });
    // The mark tells spreadsheet programs that the text is UTF-8.
    return new TextEncoder().encode(isForPrograms ? text : `\uFEFF${text}`).buffer;
  }
  const sheet = utils.aoa_to_sheet(cells.map(withoutBlanks), { dense: true });
  if (columnWidths) sheet['!cols'] = columnWidths;
  const book = utils.book_new();
  utils.book_append_sheet(book, sheet, 'data');
  return write(book, { type: 'array', bookType, compression: true });
}

/** A CSV file has no cell types: spreadsheet programs would run a name that begins with "=". */
function withoutFormula(value: Cell): Cell {
  return typeof value === 'string' && /^[=@\t\r]|^[+-].*[a-z]/is.test(value) ? `'${value}` : value;
}

/** To a formula, an empty text is no number: such a cell is left out. */
function withoutBlanks(row: Cell[]): Cell[] {
  return row.map((value) => (value === '' ? undefined : value));
}
