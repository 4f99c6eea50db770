import type { Client } from '../model.ts';
import { keepEach } from '../world.ts';

/** What the columns of a client's timesheet files mean. */
export interface ImportLayout {
  code: string;
  description: string;
  delimiter: keyof typeof separators;
  /** The row of the file with which the data begins, counted from 1 */
  firstRow: number;
  takesSalaried: boolean;
  columns: LayoutColumn[];
  /** Told to the user before an import. */
  warning?: string;
  /** The codes that took the place of unknown ones, by exception type and value. */
  translations: Record<string, string>;
}

export interface LayoutColumn {
  field: ImportField;
  /** For hours and amounts, when the file names no pay code. */
  payCode?: string;
}

export const separators = { Comma: ',', Tab: '\t', Pipe: '|' };

/** As the portal names them. */
const fields = [
  ...['SKIP', 'DATE', 'SSN', 'EMPID', 'CLOCKNO', 'CODEPOS', 'HOURSPOS', 'AMOUNTPOS', 'VARPOS'],
  ...['DEPT', 'DIV', 'SHIFT', 'Loc', 'PROJ', 'PHASE', 'JOB', 'CLIENTGL', 'TIPSALES'],
] as const;
