import { fullName } from '../employees/find.ts';
import { dayText } from '../dates.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { cents, sum } from '../ledger/money.ts';
import type { Client, Employee } from '../model.ts';
import { Refusal, type Call } from '../operation.ts';
import type { PayrollRun } from '../payroll/run.ts';
import { runsIn } from '../payroll/runs.ts';
import { keep } from '../world.ts';
import {
  checkFile,
  type CheckedLine,
  type ImportException,
  type ImportFile,
  type Place,
} from './check.ts';

/** An import between its first step and the timesheets. */
interface PendingImport extends ImportFile {
  client: Client;
  /** The hours of a time vendor are for one payroll only. */
  run?: PayrollRun;
  /** As replies have named it: the latest may have been lost. */
  references: ImportReference[];
  /** The hours in the open timesheets when the user heard of them last */
  before: Map<string, string>;
  /** The lines that the user has looked through, as text */
  reviewed?: string;
  isSent?: boolean;
}

/** How the steps after the first name their import */
export interface ImportReference {
  batchNumber: string;
  totalPayAmount: string;
}

/** By user: what they began last */
const pendingImports = keep(() => new Map<string, PendingImport>());

/** Keeps an import for the steps that follow. */
export function begin(call: Call<unknown>, file: ImportFile, run?: PayrollRun): PendingImport {
  const rows = runsFor({ run }, call).flatMap((run) =>
    run.timesheets.flatMap(({ rows }) => rows.map((row) => hoursOf({ run, row }))),
  );
  const before = new Map(rows);
  const pending = { ...file, client: call.client, run, references: [], before };
  pendingImports(call.world).set(call.session.account.userId, pending);
  return pending;
}

export function pendingOf(call: Call<Partial<ImportReference>>): PendingImport {
  const pending = pendingImports(call.world).get(call.session.account.userId);
  if (pending?.client !== call.client) throw new Refusal('Please start the import again.');
  const { batchNumber, totalPayAmount } = call.input;
  // What a reply didn't tell can't come back.
  const isNamed = pending.references.some(
    (told) =>
      (batchNumber ?? told.batchNumber) === told.batchNumber &&
      (totalPayAmount ?? told.totalPayAmount) === told.totalPayAmount,
  );
  if (!isNamed) {
    throw new Refusal('You have begun another import since. Please start this one again.');
  }
  if (pending.isSent) throw new Refusal('This import was already sent to the timesheets.');
  return pending;
}

export function check(file: ImportFile & { run?: PayrollRun }, call: Call<unknown>): CheckedLine[] {
  const { client, world } = call;
  const employees = world.employees.filter(({ clientId }) => clientId === client.clientId);
  const batches = clientBatches(world, client);
  return checkFile(file, client, employees, runsFor(file, call), batches);
}

/** Also those that were submitted: their hours belong to no other payroll. */
function runsFor({ run }: { run?: PayrollRun }, call: Call<unknown>): PayrollRun[] {
  if (run) return [run];
  return (['approval', 'in progress', 'open'] as const)
    .flatMap((stage) => runsIn(stage, call))
    .sort((a, b) => Number(a.batchNumber) - Number(b.batchNumber));
}

function hoursOf({ run, row }: Pick<Place, 'run' | 'row'>): [whose: string, hours: string] {
  const { employeeId } = row.payee.employee;
  return [`${run.batchNumber}/${employeeId}`, JSON.stringify(row.entries)];
}

/** Whose hours somebody has entered since the import began. Told once, they may be replaced. */
export function enteredMeanwhile({ before }: PendingImport, lines: ReadyLine[]): string[] {
  return lines.flatMap(({ place }) => {
    const [whose, hours] = hoursOf(place);
    if (before.get(whose) === hours) return [];
    before.set(whose, hours);
    return fullName(place.row.payee.employee);
  });
}

export type ReadyLine = CheckedLine & { place: Place };

export function isReady(line: CheckedLine): line is ReadyLine {
  return !line.exceptions.length && !!line.place;
}

interface Download {
  file: string;
  at: Date;
  /** Whose hours came from it, or from one before that it left as they were */
  employees: Set<Employee | undefined>;
}

/** The last file of each payroll */
export const downloads = keep(() => new Map<PayrollRun, Download>());

export function nextFile(layoutCode: string, { world }: Call<unknown>): string {
  return `${layoutCode}-${downloads(world).size + 1}`;
}

/** What a line brings takes the place of what its employee had. */
export function fill(lines: ReadyLine[], file: string, { world }: Call<unknown>): void {
  for (const [run, taken] of Map.groupBy(lines, ({ place }) => place.run)) {
    const before = downloads(world).get(run)?.employees ?? [];
    const employees = new Set([...before, ...taken.map(({ employee }) => employee)]);
    downloads(world).set(run, { file, at: new Date(world.now()), employees });
  }
  for (const { place } of lines) place.row.entries = [];
  for (const { place, entries } of lines) {
    place.row.entries.push(...entries);
    place.row.isEntered = true;
    place.timesheet.status = 'saved';
  }
}

/** The reply to the first step and to every correction */
export function exceptionsReply(pending: PendingImport, call: Call<unknown>) {
  const lines = check(pending, call);
  const ready = lines.filter(isReady);
  const paid = new Set(ready.map(({ place }) => place.row.payee.employee));
  const totalPay = sum(
    ready.flatMap(({ entries }) => entries),
    ({ hoursOrAmount, effectivePayRate }) => cents(hoursOrAmount * effectivePayRate),
  );
  const payable = runsFor(pending, call)
    .flatMap(({ timesheets }) => timesheets.filter(({ status }) => status !== 'ready'))
    .flatMap(({ rows }) => rows.map(({ payee }) => payee.employee));
  const reference = { batchNumber: batchNumbers(ready), totalPayAmount: totalPay.toFixed(2) };
  pending.references.push(reference);
  return {
    timeSheetImportStatus: [
      {
        ...reference,
        importDefinition: pending.layout.description,
        recordCount: ready.length,
        errorCount: lines.length - ready.length,
      },
    ],
    timeSheetExceptionsReport: lines.flatMap(exceptionLines),
    ...exceptionLists(lines),
    employeesNotImportedReport: [...new Set(payable)]
      .filter((employee) => !paid.has(employee))
      .map((employee) => ({
        employeeId: employee.employeeId,
        employeeName: fullName(employee),
      }))
      .sort((a, b) => a.employeeName.localeCompare(b.employeeName)),
  };
}

export function exceptionLists(lines: CheckedLine[]) {
  const [jobCostErrors, employeeErrors] = [true, false].map((isClientCode) =>
    lines.flatMap((line) =>
      line.exceptions
        .filter((exception) => exception.isClientCode === isClientCode)
        .map((exception) => exceptionLine(line, exception)),
    ),
  );
  return { jobCostErrors, employeeErrors };
}

export function exceptionLines(line: CheckedLine) {
  return line.exceptions.map((exception) => exceptionLine(line, exception));
}

export function batchNumbers(lines: ReadyLine[]): string {
  const numbers = lines.map(({ place }) => place.run.batchNumber);
  return [...new Set(numbers)].sort().join(' ');
}

export function exceptionLine({ line, employee, place }: CheckedLine, exception: ImportException) {
  return {
    batchNumber: place?.run.batchNumber ?? '',
    employeeId: employee?.employeeId ?? '',
    employeeName: employee ? fullName(employee) : '',
    errorMessage: exception.message,
    errorType: exception.type,
    importFieldNumber: String(exception.column + 1),
    importLine: line.cells.join(','),
    importValue: exception.value,
    lineNumber: String(line.number),
    payGroup: place?.period.payGroupCode ?? '',
    payGroupEndDate: place ? dayText(place.period.end) : '',
    payGroupPayDate: place ? dayText(place.run.payDate) : '',
    payGroupStartDate: place ? dayText(place.period.start) : '',
    priority: exception.isClientCode ? '1' : '2',
    section: exception.isClientCode ? 'JOBCOST' : 'EMPLOYEE',
  };
}
