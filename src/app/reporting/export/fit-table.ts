import type { jsPDF } from 'jspdf';
import type { PdfTable } from './pdf-document';

const cellPadding = 5;
/** Longer ones wrap when the page is full. In parts of the font size. */
const longFigure = 10;
const longText = 5;

/** Sizes with which a table fits the page and no figure is broken in two. Lengths are points. */
interface TableFit {
  headSize: number;
  bodySize: number;
  cellPadding: number;
  tableWidth: number;
  /** Of each column with figures; undefined for texts. */
  minCellWidths: (number | undefined)[];
  /** Whether a line of the body stands in a cell without being wrapped. */
  fits(line: string, width: number): boolean;
}

export function fitTable(
  pdf: jsPDF,
  { columns, headSize, bodySize, width }: PdfTable,
  body: string[][],
  available: number,
): TableFit {
  const bodyWidth = textWidth(pdf, 'normal');
  const headWidth = textWidth(pdf, 'bold');
  const widest = columns.map(
    (_, index) => body.reduce((most, row) => Math.max(most, bodyWidth(row[index])), 0) * bodySize,
  );
  const least = columns.map(
    ({ alignRight }, index) =>
      Math.min(widest[index], (alignRight ? longFigure : longText) * bodySize) + 2 * cellPadding,
  );
  const scale = Math.min(1, available / sum(least));
  const whole = columns.map(
    ({ title }, index) =>
      Math.max(widest[index], ...title.split('\n').map((line) => headWidth(line) * headSize)) +
      2 * cellPadding,
  );
  return {
    headSize: headSize * scale,
    bodySize: bodySize * scale,
    cellPadding: cellPadding * scale,
    tableWidth: width === 'wrap' ? Math.min(available, sum(whole)) : available,
    minCellWidths: columns.map(({ alignRight }, index) =>
      alignRight ? least[index] * scale : undefined,
    ),
    fits: (line, room) => bodyWidth(line) * bodySize * scale <= room,
  };
}

/** Measures in parts of the font size, sign by sign: much faster than the library does. */
function textWidth(pdf: jsPDF, style: string): (text: string) => number {
  const font = pdf.setFont('helvetica', style).getFont();
  const widths: Record<string, number> = {};
  return (text) => {
    let width = 0;
    for (const sign of text) width += widths[sign] ??= pdf.getStringUnitWidth(sign, { font });
    return width;
  };
}

function sum(widths: number[]): number {
  return widths.reduce((all, width) => all + width, 0);
}
