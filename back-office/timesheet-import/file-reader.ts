import { read, SSF, utils, type CellObject, type WorkBook } from '@e965/xlsx';
import { Refusal } from '../operation.ts';

/** Stands at the end of every line that the reader writes; the portal takes it out. */
const lineMark = '\u21B5';

/** Comma-separated text of whatever was sent: text, a workbook, or a workbook as XML. */
export function readFile(base64: string): { header: string; content: string } {
  const bytes = Buffer.from(base64, 'base64');
  const book = isWorkbook(bytes.subarray(0, 2).toString('latin1'))
    ? read(bytes, { type: 'buffer', cellNF: true })
    : read(textOf(bytes), { type: 'string', raw: true, cellNF: true });
  const [header, ...lines] = utils.sheet_to_csv(firstSheet(book)).trimEnd().split('\n');
  if (!lines.length) throw new Refusal('We found no hours in this file.');
  const ended = (line: string) => `${line}${lineMark}\r\n`;
  return { header: ended(header), content: lines.map(ended).join('') };
}

/** The cells of separated text line by line, or those of a workbook with a character for each byte. */
export function readCells(text: string, separator: string): string[][] {
  const book = isWorkbook(text)
    ? read(text, { type: 'binary', cellNF: true })
    : read(text, { type: 'string', raw: true, FS: separator });
  return utils.sheet_to_json(firstSheet(book), { header: 1, raw: false, defval: '' });
}

function isWorkbook(start: string): boolean {
  return start.startsWith('PK') || start.startsWith('\xD0\xCF');
}

/**
 * With its days as texts that all layouts know, and its numbers with all their digits, however the cells
 * show them. What is filled up with zeros is no number but a code.
 */
function firstSheet({ Sheets, SheetNames }: WorkBook) {
  const sheet = Sheets[SheetNames[0]];
  for (const cell of Object.values(sheet) as CellObject[]) {
    if (cell.t !== 'n') continue;
    const format = String(cell.z ?? '');
    const isCode = /(^|[^.0#,+])00/.test(format);
    if (SSF.is_date(format)) {
      // Below 1 it is a time.
      if (Number(cell.v) >= 1) cell.w = SSF.format('mm/dd/yyyy', cell.v);
    } else if (!isCode) cell.w = String(Number(Number(cell.v).toPrecision(15)));
  }
  return sheet;
}

/** Texts of one byte a character come as they are, all others as UTF-8. */
function textOf(bytes: Buffer): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return bytes.toString('latin1');
  }
}
