import { readMoney } from '../../core/money/money';
import type { Cell } from './report';

/** Tells spreadsheet programs that the text which follows is UTF-8. */
export const utf8Mark = '\uFEFF';

/**
 * The lines of a CSV file, each with as many values as the longest. Other programs get the texts as they are.
 */
export function csvLines(rows: readonly Cell[][], isForPrograms = false): string[] {
  const width = rows.reduce((most, { length }) => Math.max(most, length), 0);
  const textOf = isForPrograms ? plainText : shownAsText;
  return rows.map((row) =>
    Array.from({ length: width }, (_, at) => quoted(textOf(row[at]))).join(),
  );
}

/** A yes or no as spreadsheet programs write it */
function plainText(value: Cell): string {
  return typeof value === 'boolean' ? `${value}`.toUpperCase() : `${value ?? ''}`;
}

/** Without cell types, a spreadsheet program would run a name that begins with "=", and subtract in a phone number. */
function shownAsText(value: Cell): string {
  if (typeof value !== 'string' || !/^[=@+\t\r-]/.test(value)) return plainText(value);
  const isAmount = readMoney(value.replace(/ ?%$/, '')) !== null;
  return isAmount || !/[\d\p{L}]/u.test(value) ? value : `'${value}`;
}

function quoted(text: string): string {
  // A file that begins with "ID" is taken for one of another format.
  return /[",\r\n]|^ID$/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
