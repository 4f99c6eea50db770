import { allFilled, type Sparse } from '../../core/back-office/filled';
import { csvLines, utf8Mark } from '../../reporting/export/csv';
import { noColumn, type ExportColumn, type ExportRow } from './export-services';

/**
 * The rows as comma-separated text, a line each below the heading. Without columns, the members of the
 * rows are the columns.
 */
export function timesheetCsv(
  rows: readonly ExportRow[] = [],
  columns: readonly Sparse<ExportColumn>[] = [],
): string {
  const shown = columns.length
    ? allFilled<ExportColumn>(columns, noColumn).sort(
        (a, b) => Number(a.columnOrder) - Number(b.columnOrder),
      )
    : membersOf(rows);
  const lines = csvLines([
    shown.map(({ columnId, columnName }) => columnName ?? columnId),
    // Other programs read "true" and "false", not those of a spreadsheet.
    ...rows.map((row) => shown.map(({ columnId }) => row[columnId]?.toString())),
  ]);
  return utf8Mark + lines.map((line) => `${line}\r\n`).join('');
}

/** A later row may hold members that the first one lacks. */
function membersOf(rows: readonly ExportRow[]) {
  const names = new Set(rows.flatMap((row) => Object.keys(row)).filter(Boolean));
  return [...names].map((name) => ({ columnId: name, columnName: name }));
}
