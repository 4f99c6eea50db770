/*
 * Draws a heading, any number of tables, a footnote and footers into one PDF, measured in points.
 * The height `end` runs through it all: the heading returns it, each table starts from it and
 * moves it on, and the footnote goes below the last one. Texts are formatted and fitted before the
 * table library lays them out. Footers come last, since they print the number of pages.
 */
import type { jsPDF } from 'jspdf';
import type { CellDef, Row, Styles, Table, UserOptions } from 'jspdf-autotable';
import { formatMoney, readMoney } from '../../core/money/money';
import { fitTable } from './fit-table';
import { todaysDate } from './heading';
import { newPdf } from './new-pdf';
import type { CellFormat, PdfDocument, PdfTable, RowLook } from './pdf-document';
import type { Cell } from './report';

/**
 * Free space at the left and right of everything, and below the footnote.
 */
const margin = 20;
/** Where tables go on when a page is full, and where they stop. */
const pageEdge = 40;
/**
 * Height of a line as a multiple of its font size.
 */
const lineHeight = 1.15;

export async function writePdf(document: PdfDocument): Promise<ArrayBuffer> {
  const { heading, orientation, tables, footnote } = document;
  const [pdf, { autoTable }] = await Promise.all([
    newPdf(heading.report, { orientation, unit: 'pt' }, { x: 10, y: 15, width: 200, height: 50 }),
    import('jspdf-autotable'),
  ]);
  // Distance of the date from the right edge, by page. A page that two tables share has one entry
  // and so gets one footer, placed as the later table asks.
  const footers = new Map<number, number>();
  let pagesOfFirstTable = 0;
  let end = drawHeading(pdf, document);

  for (const table of tables) {
    const startY = startTable(pdf, table, end);
    // Counted after `startTable`, which may have added a page.
    const firstPage = pdf.getNumberOfPages();
    autoTable(pdf, {
      ...tableOptions(pdf, table),
      startY,
      // By now the library has measured the rows but placed none, so blocks can still be kept
      // together.
      willDrawPage: (page) => {
        if (table.keepsBlocks && page.pageNumber === 1) keepBlocks(pdf, table, page.table);
      },
      // Runs for every page of the table; the value of the last page remains.
      didDrawPage: ({ cursor }) => {
        end = cursor?.y ?? end;
      },
    });
    // Set after the first table only: a page count is never 0.
    pagesOfFirstTable ||= pdf.getNumberOfPages();
    for (let page = firstPage; table.footerDate && page <= pdf.getNumberOfPages(); page++) {
      footers.set(page, table.footerDate);
    }
  }
  if (footnote) drawFootnote(pdf, footnote, document.footnoteOnOwnPage ? undefined : end);

  // With `countsFirstTableOnly`, pages that later tables or the footnote add don't raise the
  // total.
  const total = document.countsFirstTableOnly ? pagesOfFirstTable : pdf.getNumberOfPages();
  for (const [page, dateFromRight] of footers) {
    pdf.setPage(page);
    const { title, page: text } = heading.foot;
    const pageText = text.replace('{{page}}', `${page}`).replace('{{total}}', `${total}`);
    drawFooter(pdf, [title, pageText, todaysDate()], dateFromRight);
  }
  return pdf.output('arraybuffer');
}

/** Returns the height at which the heading ends: what follows makes room for long lines. */
function drawHeading(pdf: jsPDF, { heading, filterTextSize }: PdfDocument): number {
  const width = pdf.internal.pageSize.width - 2 * margin;
  let end = 0;
  // Each text stands at its usual height unless the one before reaches too far down. A client name
  // of two lines at size 14 starts at 90 and ends at 90 + 16.1 + 2.8 = 108.9, so the user moves
  // from 105 to 118.9.
  const write = (text: string, size: number, style: string, usualY: number) => {
    // A blank text takes no room: `end` stays where it was.
    if (!text.trim()) return;
    pdf.setFont('helvetica', style).setFontSize(size);
    const lines: string[] = pdf.splitTextToSize(text.trimEnd(), width);
    const y = Math.max(usualY, end + size);
    pdf.text(lines, margin, y);
    end = y + (lines.length - 1) * size * lineHeight + size / 5;
  };
  pdf.setTextColor(40);
  write(heading.client, 14, 'bold', 90);
  write(heading.user, 10, 'italic', 105);
  write(heading.report, 12, 'bold', 120);
  write(heading.generated, 12, 'normal', 135);
  write(heading.employee, 12, 'normal', 150);
  write(heading.filterText, filterTextSize, 'normal', heading.employee ? 165 : 150);
  return end;
}

function drawFooter(pdf: jsPDF, [title, page, date]: string[], dateFromRight: number): void {
  const { width, height } = pdf.internal.pageSize;
  pdf.setFont('helvetica', 'normal').setFontSize(10).setTextColor(40);
  pdf.text(title, margin, height - 10);
  pdf.text(page, width / 2, height - 10);
  pdf.text(date, width - dateFromRight, height - 10);
}

/** Below `end`, or without it at the top of a page of its own. */
function drawFootnote(pdf: jsPDF, footnote: string, end?: number): void {
  const { width, height } = pdf.internal.pageSize;
  pdf.setFont('helvetica', 'normal').setFontSize(7).setTextColor(40);
  const lines: string[] = pdf.splitTextToSize(footnote, width - 2 * margin);
  // The last line has to stay above the margin. On a page 595 high, a footnote from 540 on may
  // reach 575: three lines end at 574.15 and fit, four don't.
  const fits = end && end + 10 + lines.length * 7 * lineHeight < height - margin;
  if (!fits) pdf.addPage();
  pdf.text(lines, margin, fits ? end + 10 : 20);
}

/** Draws the caption and returns where the table begins; nothing covers what stands above. */
function startTable(pdf: jsPDF, { start, caption, ...table }: PdfTable, end: number): number {
  // On a page of its own the table needs no regard for what was drawn before.
  if (start === 'newPage') {
    pdf.addPage();
    return 15;
  }
  const onPageOne = 'y' in start;
  // A start with `y` is a fixed height on the page; otherwise it is a distance below what was
  // drawn last.
  let startY = onPageOne ? start.y : end + start.below;
  const headLines = Math.max(1, ...table.columns.map(({ title }) => title.split('\n').length));
  // Room for the heading and one line of the body, so that a heading doesn't stand alone at the
  // foot of a page. Two heading lines and a body of size 10 need 30 * 1.15 + 20 = 54.5.
  const leastHeight = (headLines * table.headSize + table.bodySize) * lineHeight + margin;
  if (startY + leastHeight > pdf.internal.pageSize.height - pageEdge) {
    pdf.addPage();
    startY = pageEdge;
    // Nothing stands above on the new page, so the caption and the table needn't give way.
    end = 0;
  }
  if (!caption) return Math.max(startY, end);

  const { text, size, bold, y } = caption;
  // Beside a fixed start, the caption's `y` is a height on the page as well; otherwise it counts
  // from the same point as `below`, also after a page break.
  const usualY = onPageOne ? y : startY - start.below + y;
  // Moves down if it would touch what stands above, and then pushes the table down too. With `end`
  // at 160, a caption of size 10 meant for 150 goes to 175, and a table meant for 170 starts at
  // 183.
  const captionY = usualY < end + size ? end + 1.5 * size : usualY;
  pdf
    .setFont('helvetica', bold ? 'bold' : 'normal')
    .setFontSize(size)
    .setTextColor(40);
  pdf.text(text, margin, captionY);
  return startY < captionY + size / 3 ? captionY + size * 0.8 : startY;
}

/** The library asks a row whether it fits on the page: the first one of a block answers for all. */
function keepBlocks(pdf: jsPDF, { looks }: PdfTable, { head, body }: Table): void {
  const heightOf = (rows: Row[]) => rows.reduce((sum, { height }) => sum + height, 0);
  // What a full page offers to the body: the heading is printed again on each page.
  const room = pdf.internal.pageSize.height - 2 * pageEdge - heightOf(head);
  let start = 0;
  for (const { index } of body) {
    // A "group" row closes a block, which began after the previous one. Rows after the last such
    // row belong to no block and flow freely.
    if (!looks[index]?.includes('group')) continue;
    // A block too high for a whole page keeps the library's own check for single rows, and so
    // breaks across pages.
    const height = heightOf(body.slice(start, index + 1));
    // A block that just fills a page may be a trace of a binary fraction too high for it.
    if (height < room - 1) body[start].canEntireRowFit = (space) => height <= space;
    start = index + 1;
  }
}

/**
 * Options of one table for the library. Body rows become texts first, because `fitTable` has to
 * measure what will be printed. The caller's styles of a column are spread last and win over the
 * alignment and width worked out here.
 */
function tableOptions(pdf: jsPDF, table: PdfTable): UserOptions {
  const { columns, looks } = table;
  const body = table.rows.map((row) =>
    row.map((value, index) => cellText(value, columns[index].format)),
  );
  const fit = fitTable(pdf, table, body, pdf.internal.pageSize.width - 2 * margin);
  return {
    head: [
      columns.map(({ title, alignRight }) => ({
        content: title,
        styles: { halign: alignRight && !table.leftHeads ? 'right' : 'left' },
      })),
    ],
    body: body.map((row, index) => (looks[index] ? styledRow(row, looks[index]) : row)),
    theme: 'plain',
    margin: { left: margin, right: margin, top: pageEdge, bottom: pageEdge },
    tableWidth: fit.tableWidth,
    rowPageBreak: 'avoid',
    styles: { cellPadding: fit.cellPadding, textColor: 20, fontSize: fit.bodySize },
    headStyles: { fontSize: fit.headSize, ...headStyles[table.headLook] },
    bodyStyles: {
      // Lines that fit by the measure of `fitTable` stay whole. If one doesn't, the whole cell is
      // split again, at the fitted font size and with a point to spare.
      overflow: (text, width) => {
        const lines = [text].flat();
        return lines.every((line) => fit.fits(line, width))
          ? lines
          : pdf.splitTextToSize(lines.join('\n'), width + 1, { fontSize: fit.bodySize });
      },
    },
    columnStyles: Object.fromEntries(
      columns.map(({ alignRight, styles }, index) => [
        index,
        {
          halign: alignRight ? 'right' : 'left',
          minCellWidth: fit.minCellWidths[index],
          ...styles,
        },
      ]),
    ),
  };
}

function styledRow(row: string[], looks: RowLook[]): CellDef[] {
  // Of two looks that set the same style, the later one in the list wins.
  const styles = Object.assign({}, ...looks.map((look) => rowStyles[look]));
  return row.map((content) => ({ content, styles }));
}

const headStyles: Record<PdfTable['headLook'], Partial<Styles>> = {
  grey: { fontStyle: 'bold', fillColor: [153, 153, 153], textColor: 255 },
  plain: { fontStyle: 'bolditalic' },
};

/**
 * A style of the cell goes before that of the body, so these rows are broken by the library itself
 * and not by the `overflow` function: they are bold, which the function doesn't measure.
 */
const boldText: Partial<Styles> = { fontStyle: 'bold', overflow: 'linebreak' };

const rowStyles: Record<RowLook, Partial<Styles>> = {
  group: { fillColor: [215, 215, 215] },
  changed: { fillColor: [181, 185, 194] },
  heading: { fillColor: [229, 114, 0], textColor: 255, ...boldText },
  subheading: { textColor: [0, 128, 0], ...boldText },
};

/** Texts that are no amount, such as labels, stay as they are. */
function cellText(value: Cell, format?: CellFormat): string {
  // Zero and false are values and get printed.
  const empty = value === null || value === undefined || value === '';
  if (!format || typeof value === 'boolean') return empty ? '' : String(value);
  // Only "dollars" prints an empty cell as zero; in the other formats it stays empty.
  const amount = empty && format === 'dollars' ? 0 : readMoney(value);
  if (amount === null) return empty ? '' : String(value);
  // Four decimals and no separators: 1234.5 reads "$1234.5000".
  if (format === 'rate') return formatMoney(amount, 4).replaceAll(',', '');
  // Rounded first, so the decimals that are cut off are zeros: 1233.6 becomes "$1,234.00" and then
  // "1,234".
  if (format === 'count') return formatMoney(Math.round(amount)).replace(/\$|\.00$/g, '');
  const text = formatMoney(amount);
  return format === 'number' ? text.replace('$', '') : text;
}
