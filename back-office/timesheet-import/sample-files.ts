import { dayText } from '../dates.ts';
import { rateText } from '../employees/find.ts';
import { isOnUnpaidLeave } from '../ledger/payee.ts';
import type { Client } from '../model.ts';
import type { RunPayGroup, TimesheetRow } from '../payroll/run.ts';
import { runsIn } from '../payroll/runs.ts';
import type { World } from '../world.ts';
import { separators, type ImportLayout, type LayoutColumn } from './layouts.ts';

const headings: Record<string, string> = {
  CLOCKNO: 'Clock No.',
  EMPID: 'Employee ID',
  SSN: 'SSN',
  DATE: 'Date',
  CODEPOS: 'Code',
  HOURSPOS: 'Hours',
  AMOUNTPOS: 'Rate',
  VARPOS: 'Hours or Amount',
  DEPT: 'Department',
  DIV: 'Division',
  LOC: 'Location',
  JOB: 'Job',
  PROJ: 'Project',
  PHASE: 'Phase',
  SHIFT: 'Shift',
};

/** One after the other, each in a line of its own, where the layout has the column. */
const faults: [field: string, value: string][] = [
  ['DEPT', 'SHIP'],
  ['DEPT', 'SHIP'],
  ['LOC', 'W99'],
  ['DIV', 'EAST'],
  ['JOB', 'INTERN'],
  ['PROJ', 'P77'],
  ['PHASE', 'PH1'],
  ['SHIFT', '9'],
  ['CODEPOS', 'EXTRA'],
  ['CLOCKNO', '99001'],
  ['CLOCKNO', '99001'],
  ['EMPID', 'E00000'],
  ['DEPT', ''],
  ['DIV', ''],
  ['CODEPOS', ''],
  ['DATE', ''],
  ['DATE', '01/01/2020'],
  ['HOURSPOS', 'eight'],
  ['HOURSPOS', '-8'],
  ['AMOUNTPOS', 'high'],
];

/** The usual hours of everyone who is paid next, as a file that fits the layout. */
export function sampleFile(
  world: World,
  client: Client,
  { code, columns, delimiter }: ImportLayout,
  withFaults: boolean,
): File {
  const rows = runsIn('open', { world, client })
    .filter(({ payGroups, isOffCycle }) => payGroups.length === 1 && !isOffCycle)
    .flatMap(({ timesheets, payGroups: [period] }) =>
      timesheets
        .flatMap(({ rows }) => rows)
        .filter(({ payee }) => !isOnUnpaidLeave(payee, period))
        .map((row) => columns.map(cellOf(row, period))),
    );
  if (withFaults) {
    const possible = faults
      .map(([field, value]) => ({ column: columns.findIndex((c) => c.field === field), value }))
      .filter(({ column }) => column >= 0);
    for (const [index, { column, value }] of possible.entries()) rows[index + 1][column] = value;
  }
  const titles = columns.map(({ field, payCode }) => payCode ?? headings[field] ?? '');
  const text = [titles, ...rows].map((cells) => cells.join(separators[delimiter])).join('\r\n');
  const name = `${code.toLowerCase()}${withFaults ? '-with-exceptions' : ''}`;
  return new File([`${text}\r\n`], `${name}.${delimiter === 'Comma' ? 'csv' : 'txt'}`);
}

function cellOf({ payee }: TimesheetRow, period: RunPayGroup) {
  const { employee, employment, compensation } = payee;
  const cells: Record<string, string> = {
    CLOCKNO: employment.clockNumber,
    EMPID: employee.employeeId,
    SSN: employee.personal.ssn,
    DATE: dayText(period.end),
    CODEPOS: 'REG',
    HOURSPOS: String(compensation.standardHours),
    AMOUNTPOS: rateText(compensation.payRate),
    VARPOS: String(compensation.standardHours),
    DEPT: employment.departmentCode,
    DIV: employment.divisionCode,
    LOC: employment.worksiteCode,
    JOB: employment.jobCode,
    PROJ: employment.projectCode,
    PHASE: '10',
    SHIFT: employment.shiftCode,
  };
  return ({ field, payCode }: LayoutColumn) => (payCode === 'OT' ? '' : (cells[field] ?? ''));
}
