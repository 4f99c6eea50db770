/*
 * Turns the timesheets of an open payroll into tables for export, one row for each employee's
 * timesheet row. Each reply carries the rows and a separate column list, tied together by the
 * column ids, so a column must be added to both. The first export has a column for every pay code
 * of the client; the second has four slots, a pay group and a sort order chosen by the caller.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { fullName } from '../employees/find.ts';
import type { Client } from '../model.ts';
import type { Operations } from '../operation.ts';
import { timesheetsOf, type TimesheetRow } from './run.ts';
import { runOf } from './runs.ts';

/** What the custom export can sort by; its codes put several in a row: "LCDP". */
const sorts: Record<string, (row: TimesheetRow) => string> = {
  LC: ({ payee }) => payee.employment.worksiteCode,
  DV: ({ payee }) => payee.employment.divisionCode,
  DP: ({ payee }) => payee.employment.departmentCode,
  SH: ({ payee }) => payee.employment.shiftCode,
};

export const exportOperations: Operations = {
  clientPayrollTimesheetExportPayGroup: clientEnvelope<{ batchNumber: string }>((call) => {
    const { payCodes } = call.client;
    // The timesheets are flattened, so the table doesn't show where one ends and the next begins.
    const rows = timesheetsOf(runOf('open', call, call.input.batchNumber), all).flatMap(
      ({ rows }) => rows,
    );
    return {
      timeSheetExportByPayGroup: rows.map((row) => ({
        ...person(row, call.client),
        ...Object.fromEntries(payCodes.map(({ code }) => [code, hours(row, code)])),
      })),
      columnNameList: columns([
        ...personColumns,
        ...payCodes.map(({ code, description }): Column => [code, description]),
      ]),
    };
  }),

  /** A layout has room for four pay codes; the columns of those not chosen stay empty. */
  clientPayrollTimesheetCustomExport: clientEnvelope<{
    batchNumber: string;
    payGroup: string;
    sortBy?: string;
    payCodeOne?: string;
    payCodeTwo?: string;
    payCodeThree?: string;
    payCodeFour?: string;
    includeDefaultHours: boolean;
  }>((call) => {
    const { input, client } = call;
    const chosen = [input.payCodeOne, input.payCodeTwo, input.payCodeThree, input.payCodeFour];
    // The text is cut into pairs: "LCDP" sorts by worksite, then by department. A single letter
    // left at the end is ignored, and without `sortBy` only the name counts. Each pair must be a
    // key of `sorts`.
    const order = (input.sortBy?.match(/../g) ?? []).map((code) => sorts[code]);
    // The name comes last, so it decides between rows whose codes are the same.
    const key = (row: TimesheetRow) =>
      [...order.map((sort) => sort(row)), fullName(row.payee.employee)].join('\t');
    // `flatMap` makes a new array, so sorting it leaves the order inside the stored timesheets
    // alone.
    const rows = timesheetsOf(runOf('open', call, input.batchNumber), {
      ...all,
      payGroupCode: input.payGroup,
    })
      .flatMap(({ rows }) => rows)
      .sort((a, b) => key(a).localeCompare(key(b)));
    // The slots keep their place even when some are empty. If the third is not chosen, its cells
    // are empty and its heading is "column8": five person columns plus the third slot, the same
    // number as its `columnOrder`.
    return {
      customTimeSheetExport: rows.map((row) => ({
        ...person(row, client),
        ...Object.fromEntries(
          chosen.map((code, index) => [`payCode${index + 1}`, code ? hours(row, code) : '']),
        ),
        ...(input.includeDefaultHours && {
          defaultHours: row.payee.compensation.standardHours.toFixed(2),
        }),
      })),
      columnNameList: columns([
        ...personColumns,
        ...chosen.map((code, index): Column => [
          `payCode${index + 1}`,
          code ? describe(client.payCodes, code) : `column${personColumns.length + index + 1}`,
        ]),
        ...(input.includeDefaultHours ? [['defaultHours', 'Default Hours'] as Column] : []),
      ]),
    };
  }),
};

/**
 * Both exports pass this selection to `timesheetsOf`; the custom one narrows it with a pay group.
 */
const all = { breakTypeValueCode: 'SUBMITALL' };

type Column = [columnId: string, columnName: string];

/**
 * The ids must match the keys that `person` returns, and the order here is the order of the
 * columns.
 */
const personColumns: Column[] = [
  ['employeeId', 'Employee ID'],
  ['employeeName', 'Employee Name'],
  ['clockNumber', 'Clock Number'],
  ['department', 'Department'],
  ['location', 'Location'],
];

function person({ payee: { employee, employment } }: TimesheetRow, client: Client) {
  return {
    employeeId: employee.employeeId,
    employeeName: fullName(employee),
    clockNumber: employment.clockNumber,
    department: describe(client.departments, employment.departmentCode),
    location: describe(client.worksites, employment.worksiteCode),
  };
}

/**
 * Positions count from 1 and are sent as text, so they follow from the order of the list.
 */
function columns(list: Column[]) {
  return list.map(([columnId, columnName], index) => ({
    columnId,
    columnName,
    columnOrder: String(index + 1),
  }));
}

/**
 * Adds up the entries with this code: 8 and 4.5 give "12.50". No entry gives an empty text, which
 * keeps it apart from entries that add up to "0.00".
 */
function hours({ entries }: TimesheetRow, payCode: string): string {
  const found = entries.filter((entry) => entry.payCode === payCode);
  return found.length
    ? found.reduce((total, entry) => total + entry.hoursOrAmount, 0).toFixed(2)
    : '';
}
