/*
 * Turns a report and its heading into a `PdfDocument`, plain data that is drawn elsewhere. A
 * layout has `table` pick the shown columns, cells and row looks, spreads its own start, sizes and
 * footer over the result, and wraps the tables with `pdf`. What is set after the spread replaces
 * the default, so that order matters. The first table's height comes from `getYposition`; later
 * tables stand below the one before or on a new page.
 */
import type { Heading } from './heading';
import { checkJournalGroups, payrollAllocationGroups, subtotalGroups } from './page-groups';
import type { CellFormat, PdfDocument, PdfTable, RowLook } from './pdf-document';
import type {
  Cell,
  PdfCaptionedReport,
  PdfCaseReport,
  PdfImportErrorReport,
  PdfLayoutOptions,
  PdfPageBreakReport,
  PdfQuickSummary,
  PdfReport,
  PdfSectionsReport,
  ReportColumn,
  ReportTable,
} from './report';

/*
 * What stands where in each kind of PDF. A layout describes the document; `write-pdf.ts` draws it.
 */

type Layout<Report> = (report: Report, heading: Heading) => PdfDocument;

/** One table, as most reports have it. */
export const tableLayout: Layout<Omit<PdfReport, 'print'>> = (report, heading) =>
  pdf(report, heading, [
    { ...table(report, report), start: { y: getYposition(heading, report) }, footerDate: 70 },
  ]);

/** Several lists, each directly below the one before; their columns are never hidden. */
export const listsLayout: Layout<PdfSectionsReport> = (report, heading) =>
  pdf(
    report,
    heading,
    report.sections
      .filter(({ columns }) => columns.length)
      .map(({ rows, columns }, index) => ({
        ...table(
          report,
          { rows, columns: columns.map((column) => ({ ...column, hideColumn: false })) },
          { amount: 'dollars' },
        ),
        start: index ? { below: 0 } : { y: getYposition(heading, report) },
        bodySize: 8,
        width: 'auto',
        footerDate: 80,
      })),
  );

/** A captioned table for each list that has rows; the fields of its first row are its columns. */
export const sectionsLayout: Layout<PdfSectionsReport> = (report, heading) => {
  const filled = report.sections.filter(({ rows }) => rows.length);
  // When every section is empty, the first is kept, so that its column titles are still printed.
  const sections = filled.length ? filled : report.sections.slice(0, 1);
  // Only "number" values get a format here. For later sections both distances count from the table
  // before: the caption's baseline at 20 and the table at 25 leave 5 points between them.
  return pdf(
    report,
    heading,
    sections.map(({ name, rows, columns }, index) => ({
      ...table(
        report,
        { rows, columns: rows.length ? fieldColumns(rows[0], columns) : columns },
        { number: 'number' },
      ),
      ...(index
        ? { start: { below: 25 }, caption: { text: name, size: 8, bold: true, y: 20 } }
        : {
            start: { y: getYposition(heading, report) + 10 },
            caption: { text: name, size: 8, bold: false, y: heading.filterText ? 185 : 172 },
            footerDate: 80,
          }),
    })),
  );
};

/**
 * Columns come from the row's own keys, where `hideColumn` has no say, so these are left out by
 * name.
 */
const unprintedFields = ['carryOverExpiresDate', 'ptoDescription', 'ptoType'];

/**
 * The first row decides: its key order is the column order, and a field that only later rows have
 * is not printed. The declared columns lend just their `valueType`, which puts figures on the
 * right.
 */
function fieldColumns(row: object, columns: readonly ReportColumn[]): ReportColumn[] {
  return Object.keys(row)
    .filter((key) => !unprintedFields.includes(key))
    .map((key) => ({
      title: unCamelCase(key),
      dataKey: key,
      valueType: columns.find((column) => column.dataKey === key)?.valueType,
    }));
}

/** "carryOverHours" as "CARRY OVER HOURS" */
function unCamelCase(key: string): string {
  // The first step parts a small letter from a capital, the second a run of capitals from the word
  // after it: "balancePTOHours" becomes "balance PTOHours", then "balance PTO Hours".
  return key
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/\b([A-Z]+)([A-Z][a-z])/, '$1 $2')
    .toUpperCase();
}

export const pageBreakLayout: Layout<PdfPageBreakReport> = (report, heading) =>
  pdf(report, heading, pageTables(report, heading, subtotalGroups));

export const payrollAllocationLayout: Layout<PdfPageBreakReport> = (report, heading) =>
  pdf(report, heading, checkTables(report, heading, payrollAllocationGroups));

/**
 * `checkJournalGroups` ignores which breaks were chosen, but `pageTables` calls it only if there
 * is one: any choice splits at every subtotal.
 */
export const checkJournalLayout: Layout<PdfPageBreakReport> = (report, heading) =>
  pdf(report, heading, checkTables(report, heading, checkJournalGroups));

/** Each check is a block of lines that side by side tell of pay, deductions and contributions. */
function checkTables(...table: Parameters<typeof pageTables>): PdfTable[] {
  return pageTables(...table).map((table) => ({ ...table, bodySize: 8, keepsBlocks: true }));
}

function pageTables(
  report: PdfPageBreakReport,
  heading: Heading,
  split: typeof subtotalGroups,
): PdfTable[] {
  const { rows, columns, pageBreaks, totalsIn } = report;
  // Without chosen breaks all rows form one table. A split of no rows also gives one empty group,
  // so there is always a first table.
  const groups = pageBreaks.length ? split(rows, pageBreaks, totalsIn) : [rows];
  return groups.map((group, index) => {
    // Row looks are kept by index within their table, so `table` has to be given the group, not
    // the whole report.
    return {
      ...table(report, { rows: group, columns }),
      start: index ? 'newPage' : { y: getYposition(heading, report) },
      footerDate: 80,
    };
  });
}

export const quickSummaryLayout: Layout<PdfQuickSummary> = (report, heading) => ({
  ...pdf(report, heading, [
    { ...table(report, report), start: { y: getYposition(heading, report) }, footerDate: 80 },
    ...captionedTables({ ...report, tables: [report.second] }),
  ]),
  countsFirstTableOnly: true,
});

export const manualCheckLayout: Layout<PdfCaptionedReport> = (report, heading) =>
  pdf(report, heading, captionedTables(report, getYposition(heading, report, true), 170));

export const importErrorsLayout: Layout<PdfCaptionedReport> = (report, heading) =>
  pdf(report, heading, captionedTables(report, getYposition(heading, report, true) + 10, 210));

export const importErrorLayout: Layout<PdfImportErrorReport> = (report, heading) => {
  const start = getYposition(heading, report) + 10;
  // The report is itself the one table, with its own caption, rows and columns.
  const [only] = captionedTables({ ...report, tables: [report] }, start, 210);
  return pdf(report, heading, [{ ...only, footerDate: 70 }]);
};

/** The first table stands at `start` when given, every other one below the table before. */
function captionedTables(report: PdfCaptionedReport, start?: number, captionY = 0): PdfTable[] {
  // Without `start`, the first table too is placed below another, as the quick summary needs for
  // its second table.
  return report.tables.map((each, index) => {
    const caption = { text: each.caption, size: 12, bold: true };
    return {
      ...table(report, each),
      ...(start && !index
        ? { start: { y: start }, caption: { ...caption, y: captionY } }
        : { start: { below: 40 }, caption: { ...caption, y: 30 } }),
    };
  });
}

/** The legal disclaimer of the programme's report needs a page of its own. */
export const pppLayout: Layout<PdfReport> = (report, heading) => {
  const document = tableLayout(report, heading);
  return {
    ...document,
    tables: document.tables.map((table) => ({ ...table, leftHeads: true })),
    filterTextSize: 7,
    footnoteOnOwnPage: true,
  };
};

/** What a user has submitted, to go with the support case. */
export const caseLayout: Layout<PdfCaseReport> = (report, heading) => {
  const document = tableLayout(report, heading);
  const [submitted] = document.tables;
  // Replaces the looks that `table` found. The order counts, as the later look wins: a changed row
  // that is also a heading has "heading" after "changed".
  const looks = rowLooks(report.rows, ({ main_heading, sub_heading, valueChange }: CaseMarks) => [
    valueChange === 'YES' && 'changed',
    !!main_heading && 'heading',
    !!sub_heading && 'subheading',
  ]);
  // Leaves out `alignRight` and `format`, so figures are treated as the texts around them.
  const columns = submitted.columns.map(({ title, styles }) => ({ title, styles }));
  return { ...document, tables: [{ ...submitted, columns, looks, headLook: 'plain' }] };
};

interface CaseMarks {
  main_heading?: unknown;
  sub_heading?: unknown;
  valueChange?: unknown;
}

function pdf(report: Partial<PdfLayoutOptions>, heading: Heading, tables: PdfTable[]): PdfDocument {
  return {
    orientation: report.orientation === 'p' ? 'p' : 'l',
    heading,
    filterTextSize: 10,
    tables,
    footnote: report.footnote,
  };
}

/**
 * Callers replace this map as a whole: with `{ amount: 'dollars' }`, a "rate" has no format,
 * though it still stands on the right, because `table` aligns by `valueType` alone.
 */
const usualFormats: Partial<Record<string, CellFormat>> = {
  amount: 'amount',
  number: 'number',
  rate: 'rate',
  count: 'count',
};

function table(
  { fontSize = 10, columnStyles, tableWidth = 'auto' }: Partial<PdfLayoutOptions>,
  { rows, columns }: ReportTable,
  formats = usualFormats,
): PdfTable {
  const shown = columns.filter((column) => !column.hideColumn);
  // The default covers only a missing size; this also turns 0 or less into 10.
  const size = fontSize > 0 ? fontSize : 10;
  // Cells are picked in the order of `shown`, so that a cell and its column share an index. The
  // `start` is a placeholder that each layout overrides.
  return {
    columns: shown.map((column) => ({
      title: column.title.toUpperCase(),
      alignRight: !!column.valueType,
      format: formats[column.valueType ?? ''],
      styles: columnStyles?.[column.dataKey],
    })),
    rows: rows.map((row) => shown.map(({ dataKey }) => (row as Record<string, Cell>)[dataKey])),
    looks: rowLooks(rows, ({ rowType, rowBackgroupColor }: GroupMarks) => [
      (rowType === 'GROUP-HEADER' || rowBackgroupColor === 'GREY') && 'group',
    ]),
    start: { below: 0 },
    headSize: size,
    bodySize: size,
    width: tableWidth,
    headLook: 'grey',
  };
}

interface GroupMarks {
  rowType?: unknown;
  /** Spelled so by all who set it. */
  rowBackgroupColor?: unknown;
}

function rowLooks<Marks extends object>(
  rows: readonly Marks[],
  looksOf: (row: Marks) => (RowLook | false)[],
): Record<number, RowLook[]> {
  const looks: Record<number, RowLook[]> = {};
  rows.forEach((row, index) => {
    // Drops the marks that do not apply and keeps the order of the others, on which the winning
    // look depends.
    const own = looksOf(row).filter((look) => look !== false);
    if (own.length) looks[index] = own;
  });
  return looks;
}

/** Where the first table begins, below the heading of page 1. */
function getYposition(
  { employee, filterText }: Pick<Heading, 'employee' | 'filterText'>,
  { filterLineCount: count }: Pick<PdfLayoutOptions, 'filterLineCount'>,
  extraLine = false,
): number {
  // True for an employee with filter text, and for no employee unless `extraLine` is set. An
  // employee and two filter lines give 165 + 20 = 185; neither employee nor filter gives 150.
  if (employee ? filterText : !extraLine) {
    const top = employee ? 165 : 150;
    return filterText ? top + 10 * (count ?? 0) : top;
  }
  // Reached by an employee without filter text, or by `extraLine` without an employee. A count of
  // 0 is not the same as none: it gives 170, not 165.
  return count === undefined ? 165 : 170 + 10 * count;
}
