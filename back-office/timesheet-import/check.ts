import { readMoney } from '../../src/app/core/money/money.ts';
import { onOffer } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import type { Batch } from '../ledger/batch.ts';
import { cents } from '../ledger/money.ts';
import type { Client, Code, Employee } from '../model.ts';
import {
  enteredRate,
  periodFor,
  rated,
  usualEntry,
  type PayrollRun,
  type RunPayGroup,
  type Timesheet,
  type TimesheetEntry,
  type TimesheetRow,
} from '../payroll/run.ts';
import type { ImportLayout } from './layouts.ts';

interface FileLine {
  /** As a spreadsheet counts them */
  number: number;
  cells: string[];
}

/** Where an employee's hours go */
export interface Place {
  run: PayrollRun;
  timesheet: Timesheet;
  row: TimesheetRow;
  period: RunPayGroup;
}

export interface ImportException {
  /** Else one of the employee */
  isClientCode: boolean;
  type: string;
  message: string;
  column: number;
  value: string;
}

export interface ImportFile {
  layout: ImportLayout;
  lines: FileLine[];
  /** What the user put in place of cells, by line and column */
  corrections: Map<string, string>;
  /** Employee ids by clock numbers that nobody had */
  clockNumbers: Map<string, string>;
}

interface CodeColumn {
  field: string;
  type: string;
  codes: (client: Client) => Code[];
  /** The member of an entry that takes the code */
  member?: keyof TimesheetEntry;
  /** What is wrong with an empty cell; else the employee's usual code counts. */
  missing?: string;
}

/** There are no more in the sample company. */
const projectPhases: Code[] = ['10', '20', '30'].map((code) => ({ code, description: code }));

const codeColumns: CodeColumn[] = [
  { field: 'LOC', type: 'LOCATION', codes: (c) => c.worksites, member: 'payLocationCode' },
  {
    field: 'DEPT',
    type: 'DEPARTMENT',
    codes: (c) => c.departments,
    member: 'payDepartmentCode',
    missing: 'Department Required',
  },
  {
    field: 'DIV',
    type: 'DIVISION',
    codes: (c) => c.divisions,
    member: 'payDivisionCode',
    missing: 'Division Required',
  },
  { field: 'JOB', type: 'JOB CODE', codes: (c) => c.jobs, member: 'positionCode' },
  { field: 'PROJ', type: 'PROJECT', codes: (c) => c.projects, member: 'payProjectCode' },
  { field: 'PHASE', type: 'PROJECT PHASE', codes: () => projectPhases },
  { field: 'SHIFT', type: 'SHIFT', codes: (c) => c.shifts, member: 'payShiftCode' },
  {
    field: 'CODEPOS',
    type: 'PAY CODE',
    codes: (c) => c.payCodes,
    member: 'payCode',
    missing: 'Pay Code Missing',
  },
];

const identifiers: Record<string, (employee: Employee) => string> = {
  CLOCKNO: ({ employment }) => employment.clockNumber,
  EMPID: ({ employeeId }) => employeeId,
  SSN: ({ personal }) => personal.ssn,
};

interface Company {
  client: Client;
  byId: Map<string, Employee>;
  byIdentifier: Map<string | undefined, Employee>;
  places: Map<string, Place[]>;
  /** What was paid */
  batches: Batch[];
}

/** Finds the open timesheet of every line, and tells what keeps the others out. */
export function checkFile(
  file: ImportFile,
  client: Client,
  employees: Employee[],
  runs: PayrollRun[],
  batches: Batch[],
): CheckedLine[] {
  const identifier = file.layout.columns.find(({ field }) => field in identifiers)?.field ?? '';
  const company = {
    client,
    byId: new Map(employees.map((employee) => [employee.employeeId, employee])),
    byIdentifier: new Map(
      employees.map((employee) => [identifiers[identifier]?.(employee), employee]),
    ),
    places: placesIn(runs),
    batches,
  };
  return file.lines.map((line) => new CheckedLine(line, file, company));
}

function placesIn(runs: PayrollRun[]): Map<string, Place[]> {
  const places = runs.flatMap((run) =>
    run.timesheets.flatMap((timesheet) =>
      timesheet.rows.map((row) => ({
        run,
        timesheet,
        row,
        period: periodFor(run, row.payee.compensation.payGroup),
      })),
    ),
  );
  return Map.groupBy(places, ({ row }) => row.payee.employee.employeeId);
}

/** Whether the day was paid by an earlier payroll of the same people. */
function isBefore(batch: Batch, { run, period }: Place, day: Date): boolean {
  return (
    batch.payrollType === 'Regular' &&
    Number(batch.batchNumber) < Number(run.batchNumber) &&
    batch.payGroups.includes(period.payGroupDescription) &&
    readDay(batch.periodStart) <= day &&
    day <= readDay(batch.periodEnd)
  );
}

/** A line of the file: what it pays, or why it can't be placed. */
export class CheckedLine {
  readonly line: FileLine;
  readonly exceptions: ImportException[] = [];
  readonly employee?: Employee;
  readonly place?: Place;
  readonly entries: TimesheetEntry[];
  private readonly file: ImportFile;

  constructor(line: FileLine, file: ImportFile, company: Company) {
    this.line = line;
    this.file = file;
    this.employee = this.findEmployee(company);
    this.place = this.employee && this.findPlace(this.employee, company);
    const codes = this.readCodes(company.client);
    this.entries = this.readEntries(codes);
  }

  private findEmployee({ byId, byIdentifier }: Company): Employee | undefined {
    const { layout, clockNumbers, corrections } = this.file;
    const column = layout.columns.findIndex(({ field }) => field in identifiers);
    const value = this.cell(column);
    // A missing clock number is nobody's: the choice is for the line.
    const chosen = clockNumbers.get(value) ?? corrections.get(`${this.line.number}/${column}`);
    const employee = byId.get(chosen ?? '') ?? (value ? byIdentifier.get(value) : undefined);
    const isClock = layout.columns[column]?.field === 'CLOCKNO';
    if (!employee) {
      this.report('Employee', isClock ? 'Clock # Not Found' : 'Employee Not Found', column);
    }
    return employee;
  }

  /**
   * In the first payroll whose period holds the line's day, or in the first open one where the file has no
   * days. Others of the same days pay something else: once that one is submitted, the line is too late.
   */
  private findPlace(employee: Employee, { places, batches }: Company): Place | undefined {
    const all = places.get(employee.employeeId) ?? [];
    const open = all.filter(({ run }) => run.calculatedAt === undefined);
    if (employee.compensation.payMethodCode === 'S' && !this.file.layout.takesSalaried) {
      this.report('Employee', 'Salaried Employee');
    }
    const column = this.columnOf('DATE');
    const day = readDay(this.cell(column));
    const place =
      column < 0 ? open[0] : all.find(({ period }) => period.start <= day && day <= period.end);
    const isPaid = place && batches.some((batch) => isBefore(batch, place, day));
    if (isPaid || place?.timesheet.status === 'ready') {
      this.report('Employee', 'Timesheet Submitted');
    } else if (!place && !open.length) this.report('Employee', 'No Open Timesheet');
    else if (!place) {
      this.report('Date', this.cell(column) ? 'Invalid Date' : 'Date Required', column);
    }
    return place ?? open[0];
  }

  private readCodes(client: Client): Partial<TimesheetEntry> {
    const found: [member: string, code: string][] = [];
    for (const { field, type, codes, member, missing } of codeColumns) {
      const column = this.columnOf(field);
      if (column < 0) continue;
      const value = this.cell(column);
      const code = this.file.layout.translations[`${type}|${value}`] ?? value;
      if (!value) {
        if (missing) this.report('Codes', missing, column);
      } else if (onOffer(codes(client)).some((entry) => entry.code === code)) {
        if (member) found.push([member, code]);
      } else {
        this.report(type, `There is no such ${type.toLowerCase()}`, column, true);
      }
    }
    return Object.fromEntries(found);
  }

  /** Every column with hours or amounts pays something, unless it holds the rate of the hours. */
  private readEntries(codes: Partial<TimesheetEntry>): TimesheetEntry[] {
    const columns = this.file.layout.columns.map((column, index) => ({ ...column, index }));
    const hasHours = columns.some(({ field }) => field === 'HOURSPOS');
    const [rates, paid] = [true, false].map((isRate) =>
      columns
        .filter(({ field }) => ['HOURSPOS', 'AMOUNTPOS', 'VARPOS'].includes(field))
        .filter(({ field, payCode }) => isRate === (hasHours && field === 'AMOUNTPOS' && !payCode)),
    );
    const [rate] = rates
      .filter(({ index }) => this.cell(index))
      .map(({ index }) => Number(this.number(index, 'Invalid Rate').toFixed(4)));
    const filled = paid.filter(({ payCode, index }) => !payCode || this.cell(index));
    // Without any hours, a line would take away those of the timesheet.
    const amounts = (filled.length ? filled : paid.slice(0, 1)).map(
      ({ payCode = codes.payCode ?? '', index }) => ({
        payCode,
        amount: cents(this.number(index, 'Invalid Hours Paid', 'Invalid Hours Worked')),
      }),
    );
    if (this.exceptions.length || !this.place) return [];

    const { row, period } = this.place;
    const day = this.cell(this.columnOf('DATE'));
    const chargeDate = dayText(day ? readDay(day) : period.end);
    return amounts.map(({ payCode, amount }) => {
      const usual = usualEntry(row.payee, payCode, amount, chargeDate);
      const payRate = enteredRate(row.payee, payCode, rate || undefined);
      return rated(row.payee, { ...usual, ...codes, payCode, payRate });
    });
  }

  private number(column: number, message: string, negative = message): number {
    const number = readMoney(this.cell(column)) ?? NaN;
    if (!(number >= 0)) this.report('Hours and Rates', number < 0 ? negative : message, column);
    return number;
  }

  private columnOf(field: string): number {
    return this.file.layout.columns.findIndex((column) => column.field === field);
  }

  private cell(column: number): string {
    const { number, cells } = this.line;
    return this.file.corrections.get(`${number}/${column}`) ?? cells[column]?.trim() ?? '';
  }

  private report(type: string, message: string, column = 0, isClientCode = false): void {
    const value = this.cell(column);
    this.exceptions.push({ isClientCode, type, message, column, value });
  }
}
