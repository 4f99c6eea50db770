import { readMoney } from '../../core/money/money';
import { ExportRefusal } from './export-progress';
import { textLines, type Heading } from './heading';
import type {
  BookType,
  Cell,
  ReportColumn,
  ReportRows,
  ReportTable,
  SheetReport,
  SheetRows,
  SheetSectionsReport,
} from './report';

/** The whole worksheet, row by row from the top left corner. */
type SheetCells = Cell[][];

const moneyFormats: Record<string, string | undefined> = { amount: '#,##0.00', rate: '0.00##' };

export function sheetRows(rows: ReportRows, columns: readonly ReportColumn[]): SheetRows {
  const shown = columns.filter((column) => !column.hideColumn);
  return {
    titles: shown.map(({ title }) => title.toUpperCase()),
    formats: shown.map(({ valueType }) => moneyFormats[valueType ?? '']),
    rows: rows.map((row) =>
      shown.map(({ dataKey, dataType }) => {
        const value = (row as Record<string, Cell>)[dataKey];
        return dataType === 'number' && typeof value === 'string'
          ? (readMoney(value) ?? value)
          : value;
      }),
    ),
  };
}

/** Sections keep their columns and values as they are. */
export function sheetSection({ rows, columns }: ReportTable): SheetRows {
  return sheetRows(
    rows,
    columns.map(({ title, dataKey, valueType }) => ({ title, dataKey, valueType })),
  );
}

export function reportCells(heading: Heading, report: SheetReport): SheetCells {
  const filterLines = textLines(heading.filterText);
  const head = headingCells(heading);
  if (heading.employee) head.push([heading.employee]);
  head.push(...filterLines.map((line) => [line]));
  const titleRow = Math.max(head.length, getOriginPoistion(heading, report.filterLineCount));
  return [
    ...below(head, titleRow, report.data),
    ...(report.footerText ? [[], ...textLines(report.footerText).map(footerCells)] : []),
  ];
}

export function sectionCells(
  heading: Heading,
  { sections, separators }: SheetSectionsReport,
): SheetCells {
  const [blank = [], ...headings] = separators;
  const rows = sections.flatMap((section, index) =>
    index && section.rows.length ? [blank, headings[index], ...section.rows] : section.rows,
  );
  return below(headingCells(heading), 6, { titles: sections[0]?.titles ?? [], rows });
}

/** Index of the row that holds the column titles. */
export function getOriginPoistion(
  { employee, filterText }: Pick<Heading, 'employee' | 'filterText'>,
  filterLineCount = 0,
): number {
  if (filterText) return 6 + filterLineCount;
  return employee ? 7 : 6;
}

/** Fills up with empty rows to the row of the titles. */
export function below(head: SheetCells, titleRow: number, { titles, rows }: SheetRows): SheetCells {
  const gap = Array.from({ length: titleRow - head.length }, () => []);
  return [...head, ...gap, titles, ...rows];
}

function headingCells({ client, user, report, generated }: Heading): SheetCells {
  return [[client], [], [user], [report], [generated]];
}

/** The writer would cut off what is too much for the kind of file. */
export function refuseTooLarge(cells: SheetCells, bookType: BookType): void {
  const [mostRows, mostColumns] = bookType === 'biff8' ? [65_536, 256] : [1_048_576, 16_384];
  if (bookType === 'csv') return;
  if (cells.length > mostRows || cells.some((row) => row.length > mostColumns)) {
    throw new ExportRefusal(
      'This report is too large for the chosen kind of file. Please choose another one.',
    );
  }
}

/** "/t" separates the cells of a total line, whose first five are texts. */
function footerCells(line: string): Cell[] {
  return line.split('/t').map((piece, index) => (index < 5 ? piece : (readMoney(piece) ?? piece)));
}
