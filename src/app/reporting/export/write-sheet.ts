import type { BookType, Cell, CellsReport } from './report';

export interface Sheet extends Pick<
  CellsReport,
  'cells' | 'formats' | 'columnWidths' | 'isForPrograms'
> {
  bookType: BookType;
}

/** Writes a workbook of one worksheet; the library is loaded when the first one is written. */
export async function writeSheet({
  cells,
  bookType,
  formats = [],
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
  sheet['!cols'] = columnWidths ?? widthsOf(cells, formats);
  for (const row of sheet['!data'] ?? []) {
    formats.forEach((format, column) => {
      const cell = format && row?.[column];
      if (cell && cell.t === 'n') cell.z = format;
    });
  }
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

const widest = 40;

/** Of the table: the lines above and below it stand in one cell each, and run over the next ones. */
function widthsOf(cells: Cell[][], formats: readonly unknown[]): { wch: number }[] {
  const widths: number[] = [];
  for (const row of cells) {
    if (row.length < 2) continue;
    for (let column = 0; column < row.length; column++) {
      const value = row[column] ?? '';
      const isMoney = typeof value === 'number' && formats[column];
      // Room for the separators of an amount, and for capitals, which are wider than digits.
      const { length } = isMoney ? `${value.toFixed(2)},,` : String(value);
      widths[column] = Math.max(widths[column] ?? 0, Math.min(length + 2, widest));
    }
  }
  return widths.map((wch) => ({ wch }));
}
