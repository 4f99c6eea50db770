import { getMMDDYYYY, readDay } from '../../dates/calendar-day';
import { readMoney } from '../../money/money';
import { GridColumn, GridFormat, columnValue } from './column';

/** The text of a cell as the user reads it. */
export function cellText<Row>(column: GridColumn<Row>, row: Row): string {
  const value = columnValue(column, row);
  if (value === null || value === undefined || value === '') return '';
  if (column.edit === 'number') return editorText(value, column.decimals ?? 2);
  if (column.format === 'date' || value instanceof Date) return dateText(value);
  if (column.format) {
    const number = numberOf(value);
    if (number !== null) return numberText(column.format, column.decimals ?? 2, number);
  }
  return String(value);
}

/** What a column is sorted by; empty cells have none and stay last. */
export function sortValue<Row>(column: GridColumn<Row>, row: Row): number | string | undefined {
  if (column.sortBy) return column.sortBy(row);
  const value = columnValue(column, row);
  if (value === null || value === undefined || value === '') return undefined;
  if (column.format === 'date' || value instanceof Date) {
    return readDay(dateText(value))?.getTime() ?? String(value);
  }
  return numberOf(value) ?? String(value);
}

function numberOf(value: unknown): number | null {
  return typeof value === 'number' || typeof value === 'string' ? readMoney(value) : null;
}

/** Dates are calendar days: they are read as they are written, whatever the time zone. */
function dateText(value: unknown): string {
  if (value instanceof Date) return getMMDDYYYY(value);
  const text = String(value);
  if (/^\d{4}-\d\d-\d\d/.test(text)) return getMMDDYYYY(text);
  const written = /^(\d{1,2})\/(\d{1,2})\/(\d{4})\b/.exec(text);
  return written ? `${pad(written[1])}/${pad(written[2])}/${written[3]}` : text;
}

function pad(part: number | string): string {
  return String(part).padStart(2, '0');
}

const formats = new Map<string, Intl.NumberFormat>();

export function numberText(
  format: Exclude<GridFormat, 'date'> | 'editor',
  decimals: number,
  number: number,
): string {
  const name = format + decimals;
  let found = formats.get(name);
  if (!found) {
    found = new Intl.NumberFormat('en-US', {
      ...(format === 'currency' && { style: 'currency', currency: 'USD' }),
      ...(format === 'percent' && { style: 'percent' }),
      minimumFractionDigits: format === 'editor' ? 0 : decimals,
      maximumFractionDigits: decimals,
      // What rounds to zero has no minus.
      signDisplay: 'negative',
    });
    formats.set(name, found);
  }
  return found.format(number);
}

function editorText(value: unknown, decimals: number): string {
  const number = numberOf(value);
  if (number === null) return String(value);
  // Small whole numbers fill most timesheet cells; formatting them costs more than drawing them.
  if (Number.isInteger(number) && Math.abs(number) < 1000) return String(number);
  return numberText('editor', decimals, number);
}

const collator = new Intl.Collator('en', { numeric: true, sensitivity: 'base' });

/** The order of two sort values. */
export function compareValues(one: number | string, other: number | string): number {
  return typeof one === 'number' && typeof other === 'number'
    ? one - other
    : collator.compare(String(one), String(other));
}
