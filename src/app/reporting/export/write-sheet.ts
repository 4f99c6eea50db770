import { csvLines, utf8Mark } from './csv';
import type { BookType, Cell, CellsReport } from './report';

export interface Sheet extends Pick<
  CellsReport,
  'cells' | 'formats' | 'columnWidths' | 'isForPrograms'
> {
  bookType: BookType;
}

/** What a cell holds in any workbook, and what is left of a longer text in one for Excel 97 to 2003 */
const [longest, longestOfOld] = [32_767, 255];

/** Writes a workbook of one worksheet; the library is loaded when the first one is written. */
export async function writeSheet({
  cells,
  bookType,
  formats = [],
  columnWidths,
  isForPrograms,
}: Sheet): Promise<ArrayBuffer> {
  if (bookType === 'csv') {
    const text = csvLines(cells, isForPrograms).join('\n');
    return new TextEncoder().encode(isForPrograms ? text : utf8Mark + text).buffer;
  }
  const { utils, write } = await import('@e965/xlsx');
  const sheet = utils.aoa_to_sheet(
    cells.map((row) => row.map(fitting)),
    { dense: true },
  );
  sheet['!cols'] = columnWidths ?? widthsOf(cells, formats);
  for (const row of sheet['!data'] ?? []) {
    formats.forEach((format, column) => {
      const cell = format && row?.[column];
      if (cell && cell.t === 'n') cell.z = format;
    });
  }
  const book = utils.book_new();
  utils.book_append_sheet(book, sheet, 'data');
  const isTooLong = (value: Cell) => typeof value === 'string' && value.length > longestOfOld;
  const isCut = bookType === 'biff8' && cells.some((row) => row.some(isTooLong));
  return write(book, { type: 'array', bookType: isCut ? 'xlml' : bookType, compression: true });
}

/** To a formula, an empty text is no number: such a cell is left out. Of a text that is too long, the end is. */
function fitting(value: Cell): Cell {
  if (typeof value !== 'string') return value;
  // Word processors end lines by control characters; a workbook of XML that holds one doesn't open.
  const text = value.replace(/[^\P{Cc}\t\r\n]/gu, ' ');
  if (text.length <= longest) return text || undefined;
  const end = longest - 50;
  return `${text.slice(0, end)}… and ${text.length - end} more characters`;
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
