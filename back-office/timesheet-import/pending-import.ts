import { fullName } from '../employees/find.ts';
import { dayText } from '../dates.ts';
import { cents, sum } from '../ledger/money.ts';
import type { Client } from '../model.ts';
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
  isSent?: boolean;
}

/** By user: what they began last */
const pendingImports = keep(() => new Map<string, PendingImport>());

/** Keeps an import for the steps that follow. */
export function begin(call: Call<unknown>, file: ImportFile, run?: PayrollRun): PendingImport {
  const pending = { ...file, client: call.client, run };
  pendingImports(call.world).set(call.session.account.userId, pending);
  return pending;
}

export function pendingOf({ world, session, client }: Call<unknown>): PendingImport {
  const pending = pendingImports(world).get(session.account.userId);
  if (pending?.client !== client) throw new Refusal('Please start the import again.');
  if (pending.isSent) throw new Refusal('This import was already sent to the timesheets.');
  return pending;
}

export function check(file: ImportFile & { run?: PayrollRun }, call: Call<unknown>): CheckedLine[] {
  const { client, world } = call;
  const employees = world.employees.filter(({ clientId }) => clientId === client.clientId);
  return checkFile(file, client, employees, runsFor(file, call));
}

function runsFor({ run }: { run?: PayrollRun }, call: Call<unknown>): PayrollRun[] {
  return run ? [run] : runsIn('open', call);
}

export type ReadyLine = CheckedLine & { place: Place };

export function isReady(line: CheckedLine): line is ReadyLine {
  return !line.exceptions.length && !!line.place;
}

/** What a line brings takes the place of what its employee had. */
export function fill(lines: ReadyLine[]): void {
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
  const payable = runsFor(pending, call).flatMap(({ timesheets }) =>
    timesheets.flatMap(({ rows }) => rows.map(({ payee }) => payee.employee)),
  );
  return {
    timeSheetImportStatus: [
      {
        batchNumber: batchNumbers(lines),
        importDefinition: pending.layout.description,
        recordCount: ready.length,
        errorCount: lines.length - ready.length,
        totalPayAmount: totalPay.toFixed(2),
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

export function batchNumbers(lines: CheckedLine[]): string {
  const numbers = lines.flatMap(({ place }) => place?.run.batchNumber ?? []);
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
