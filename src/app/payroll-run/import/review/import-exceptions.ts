import { filled, type Sparse } from '../../../core/back-office/filled';
import { joined } from '../../../core/ui/text/texts';
import { noExceptionLine, type ImportExceptionLine } from '../import-replies';
import type { FixListName } from './fix-lists';

/** How an exception can be corrected: from a list, or by typing. */
export type Fix = FixListName | 'dates' | 'employees' | 'text' | 'number';

interface ExceptionLine extends ImportExceptionLine {
  /** As it came, and goes back with its correction */
  stored: Sparse<ImportExceptionLine>;
}

/** What has to be corrected once: a value in all its lines, or something in one line. */
export interface ImportException {
  /** Tells it apart from all others, also in later replies. */
  key: string;
  /** Else one of an employee */
  isClientCode: boolean;
  /** Without one it can't be corrected here, and is left out of the import. */
  fix?: Fix;
  /** As in the file's reply; the first one stands for the others. */
  lines: readonly ExceptionLine[];
}

/** The first word that the exception type contains decides. */
const clientCodeFixes: [word: string, fix: Fix][] = [
  ['LOCATION', 'locationCodes'],
  ['DEPARTMENT', 'departmentCodes'],
  ['DIVISION', 'divisionCodes'],
  ['JOB CODE', 'jobCodes'],
  ['PROJECT PHASE', 'text'],
  ['PROJECT', 'projectCodes'],
  ['SHIFT', 'shiftCodes'],
  ['PAY CODE', 'payCodes'],
];

const unknownClock = 'CLOCK # NOT FOUND';

const employeeFixes: Record<string, Fix | undefined> = {
  [unknownClock]: 'employees',
  'DEPARTMENT REQUIRED': 'departmentCodes',
  'DIVISION REQUIRED': 'divisionCodes',
  'PAY CODE MISSING': 'payCodes',
  'DATE REQUIRED': 'dates',
  'INVALID DATE': 'dates',
  'INVALID RATE': 'number',
  'INVALID HOURS PAID': 'number',
  'INVALID HOURS WORKED': 'number',
};

/** A code that the client doesn't have is one exception, in however many lines it stands. */
export function clientCodeExceptions(lines: Lines): ImportException[] {
  const key = ({ errorType, importValue }: ImportExceptionLine) => `${errorType} - ${importValue}`;
  return groupedBy(
    inOrder(allRead(lines), key, (line) => line),
    key,
  ).map(([key, lines]) => ({
    key,
    isClientCode: true,
    fix: clientCodeFix(lines[0].errorType),
    lines,
  }));
}

/** Lines are corrected one by one, but for those that share an unknown clock number, not a missing one. */
export function employeeExceptions(lines: Lines): ImportException[] {
  const key = ({ lineNumber, importFieldNumber, ...line }: ImportExceptionLine) =>
    [
      line.errorMessage,
      line.importValue,
      ...(isUnknownClock(line) && !lacksClock(line) ? [] : [lineNumber, importFieldNumber]),
    ].join('\n');
  return groupedBy(allRead(lines), key).map(([key, lines]) => ({
    key,
    isClientCode: false,
    fix: employeeFixes[lines[0].errorMessage.toUpperCase()],
    lines,
  }));
}

type Lines = readonly Sparse<ImportExceptionLine>[] | null | undefined;

function allRead(lines: Lines): ExceptionLine[] {
  return (lines ?? []).map((stored) => ({ ...filled(stored, noExceptionLine), stored }));
}

/** Employees' exceptions under their types, as screens and reports list them. */
export function byType(exceptions: readonly ImportException[]): [string, ImportException[]][] {
  const type = ({ lines }: ImportException) => lines[0].errorType;
  return groupedBy(
    inOrder(exceptions, type, ({ lines }) => lines[0]),
    type,
  );
}

export function isUnknownClock({ errorMessage }: Pick<ImportExceptionLine, 'errorMessage'>) {
  return errorMessage.toUpperCase() === unknownClock;
}

/** It has no clock number at all: only the rest of the line tells whose hours it holds. */
export function lacksClock(line: Pick<ImportExceptionLine, 'errorMessage' | 'importValue'>) {
  return isUnknownClock(line) && !/\S/.test(line.importValue);
}

/** For messages, and for those who hear the page */
export function nameOf({ lines: [line] }: ImportException): string {
  const { errorType, importValue, errorMessage, lineNumber } = line;
  const value = importValue || errorMessage || '?';
  return joined(' ', errorType, value, `(line ${lineNumber || '?'})`);
}

function clientCodeFix(errorType: string): Fix {
  const type = errorType.toUpperCase();
  return clientCodeFixes.find(([word]) => type.includes(word))?.[1] ?? 'otherCodes';
}

/** By priority, then by their key, as texts without regard to case. */
function inOrder<T>(
  items: readonly T[],
  key: (item: T) => string,
  lineOf: (item: T) => ImportExceptionLine,
): T[] {
  return items
    .map((item) => ({
      item,
      order: [lineOf(item).priority, key(item)].map((text) => String(text).toLowerCase()),
    }))
    .sort(({ order: a }, { order: b }) => compare(a[0], b[0]) || compare(a[1], b[1]))
    .map(({ item }) => item);
}

function compare(a: string, b: string): number {
  return a < b ? -1 : Number(a > b);
}

function groupedBy<T>(items: readonly T[], key: (item: T) => string): [string, T[]][] {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const group = groups.get(key(item));
    if (group) group.push(item);
    else groups.set(key(item), [item]);
  }
  return [...groups];
}
