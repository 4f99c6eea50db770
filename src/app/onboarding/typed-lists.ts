import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { DateFormatter } from '../core/dates/date-formatter';
import type { ListColumn, ListRow } from './definition';
import { isBlank, isFilled, type Entry } from './sections/rules';

const formatter = new DateFormatter();

/** The day in a cell; none while its text isn't one. */
export function dayIn(text: string): NgbDateStruct | null {
  const typed = formatter.parse(text);
  if (!typed) return null;
  const date = new Date(typed.year, typed.month - 1, typed.day);
  return date.getMonth() === typed.month - 1 && date.getDate() === typed.day ? typed : null;
}

/** Whether the user has begun a number that can't be stored like this. */
export function isPartial({ digits }: ListColumn, value: string): boolean {
  return !!digits && isFilled(value) && value.replace(/\D/g, '').length !== digits;
}

/** The columns that a row needs unless it is blank. */
export function neededOf({ list, columns }: ListRow): string[] {
  const { needed = [] } = list.section.lists[list.name] ?? {};
  return columns
    .filter(({ field, required }) => required || needed.includes(field))
    .map(({ field }) => field);
}

/** The row with another value, which is to be confirmed anew. */
export function withValue(entry: Entry, column: ListColumn, value: string): Entry {
  const { field, confirmedBy } = column;
  return { ...entry, [field]: value, ...(confirmedBy && { [confirmedBy]: '' }) };
}

/** Empties the cells that can't be right, and says why. What was `stored` before stays. */
export function takeBack(
  { columns }: ListRow,
  entries: readonly Entry[],
  stored: readonly Entry[],
): { entries: readonly Entry[]; reasons: string[] } {
  const reasons: string[] = [];
  const kept = entries.map((entry, at) =>
    columns.reduce((entry, column) => {
      const value = entry[column.field];
      if (!isFilled(value) || isIn(stored, column, value)) return entry;
      const reason = column.fault?.(value, entry, entries.toSpliced(at, 1));
      if (!reason) return entry;
      reasons.push(reason);
      return withValue(entry, column, '');
    }, entry),
  );
  return { entries: reasons.length ? kept : entries, reasons };
}

function isIn(entries: readonly Entry[], { field }: ListColumn, value: string): boolean {
  return entries.some((entry) => entry[field] === value);
}

/** Why the rows of a list can't be stored as they stand. What is `stored` like this holds nobody up. */
export function faultsOf(
  row: ListRow,
  entries: readonly Entry[],
  stored: readonly Entry[] = [],
): string[] {
  const { needed = [], start } = row.list.section.lists[row.list.name] ?? {};
  const left = stored.map((before) => JSON.stringify(before));
  const changed = entries.filter((entry) => {
    const at = left.indexOf(JSON.stringify(entry));
    return at < 0 || !left.splice(at, 1);
  });
  const lacking = entries.flatMap((entry, at) => {
    const columns = row.columns.filter(
      (column) =>
        (isPartial(column, entry[column.field]) && !isIn(stored, column, entry[column.field])) ||
        (needed.includes(column.field) && !isFilled(entry[column.field]) && !isBlank(entry, start)),
    );
    if (!columns.length || !changed.includes(entry)) return [];
    return columns.map(
      ({ field, label }) =>
        `Please complete row ${at + 1} of "${row.label}": ${label} is ${isFilled(entry[field]) ? 'incomplete' : 'missing'}.`,
    );
  });
  return [...lacking, ...[row.fault?.(changed, entries) ?? []].flat()];
}
