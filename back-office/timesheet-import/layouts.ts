import type { Client } from '../model.ts';
import { keepEach } from '../world.ts';

/** What the columns of a client's timesheet files mean. */
export interface ImportLayout {
  code: string;
  description: string;
  delimiter: 'Comma' | 'Tab' | 'Pipe';
  /** The line with which the hours begin, counted from 1 below the headings */
  firstRow: number;
  takesSalaried: boolean;
  columns: LayoutColumn[];
  /** Told to the user before an import. */
  warning?: string;
  /** The codes that took the place of unknown ones, by exception type and value. */
  translations: Record<string, string>;
}

export interface LayoutColumn {
  /** As the portal names it, in capitals: "CLOCKNO", "HOURSPOS" … */
  field: string;
  /** What hours and amounts are paid as, when the file doesn't say it. */
  payCode?: string;
}

export const separators = { Comma: ',', Tab: '\t', Pipe: '|' };

export const importLayouts = keepEach((_, { clientId }: Client): ImportLayout[] =>
  clientId === '1004' ? [codes()] : [codes(), clock(), pieces()],
);

/** Everything that can be wrong in a file can be wrong in one of these. */
const codes = () =>
  layout('HOURS', 'Hours With Codes', 'Comma', [
    ...['CLOCKNO', 'DATE', 'CODEPOS', 'HOURSPOS', 'AMOUNTPOS', 'DEPT', 'DIV', 'LOC'],
    ...['JOB', 'PROJ', 'PHASE', 'SHIFT'],
  ]);

const clock = () =>
  layout('CLOCK', 'Time Clock', 'Tab', [
    'EMPID',
    'DATE',
    { field: 'HOURSPOS', payCode: 'REG' },
    { field: 'HOURSPOS', payCode: 'OT' },
  ]);

const pieces = () => ({
  ...layout('PIECES', 'Bonus and Mileage', 'Pipe', ['EMPID', 'CODEPOS', 'VARPOS', 'SKIP']),
  warning:
    'Files with this layout hold no dates: everything is paid on the last day of the period.',
});

export function layout(
  code: string,
  description: string,
  delimiter: ImportLayout['delimiter'],
  columns: (string | LayoutColumn)[],
): ImportLayout {
  return {
    code,
    description,
    delimiter,
    firstRow: 1,
    takesSalaried: true,
    columns: columns.map((column) => (typeof column === 'string' ? { field: column } : column)),
    translations: {},
  };
}
