import { someOf } from '../../src/app/core/ui/text/texts.ts';
import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { plain, Refusal, type Call, type Operations } from '../operation.ts';
import { payCodeRule } from '../payroll/pay-codes.ts';
import { runsIn } from '../payroll/runs.ts';
import type { ImportFile } from './check.ts';
import { readCells, readFile } from './file-reader.ts';
import { importLayouts, separators, type ImportLayout } from './layouts.ts';
import {
  begin,
  check,
  enteredMeanwhile,
  exceptionLists,
  exceptionsReply,
  fill,
  isReady,
  nextFile,
  pendingOf,
  type ImportReference,
  type ReadyLine,
} from './pending-import.ts';

export interface SentFile {
  importFileLayout: string;
  importFile: string;
}

/** A corrected exception, as it comes back. */
interface Corrected {
  errorType: string;
  errorMessage: string;
  importFieldNumber: string;
  importValue: string;
  lineNumber: string;
  newValue: string;
}

export const importOperations: Operations = {
  clientPayrollTSImportPreCheckWarning: clientEnvelope<SentFile>((call) => {
    const { warning = '' } = layoutOf(call, call.input.importFileLayout);
    const begun = runsIn('open', call).filter(
      ({ isOffCycle, timesheets }) =>
        !isOffCycle && timesheets.some(({ status }) => status === 'saved'),
    );
    // With their totals, the text tells also of what comes in later.
    const batches = begun.map(({ batchNumber, timesheets }) => {
      const entries = timesheets.flatMap(({ rows }) => rows).flatMap((row) => row.entries);
      const total = (isHourly: boolean) => {
        const counted = entries.filter(({ payCode }) => payCodeRule(payCode).isHourly === isHourly);
        return amountText(sum(counted, ({ hoursOrAmount }) => hoursOrAmount));
      };
      return `${batchNumber} (hours ${total(true)}, other amounts ${total(false)})`;
    });
    const loss = begun.length
      ? `Hours or amounts were already entered or imported into batch ${batches.join(', ')}. For everyone whom a new file names, all of them will be replaced, bonuses included.`
      : '';
    const precheckWarning = [loss, warning].filter(Boolean).join('\n\n');
    return { timeSheetPrecheckWarning: precheckWarning ? [{ precheckWarning }] : [] };
  }),

  clientPayrollTimesheetImportFilereader: plain<SentFile>(({ input }) => {
    try {
      return { success: true, data: readFile(input.importFile), message: '' };
    } catch (error) {
      const message = error instanceof Refusal ? error.message : 'We could not read this file.';
      return { success: false, data: null, message };
    }
  }),

  clientPayrollGetTimesheetImport: clientEnvelope<SentFile>((call) =>
    exceptionsReply(begin(call, readLines(call.input, call)), call),
  ),

  /** Corrections hold for this import, and translated codes for all that follow. */
  clientPayrollTimesheetImportErrorFix: clientEnvelope<
    ImportReference & {
      jobCostErrors?: Corrected[];
      employeeErrors?: Corrected[];
      jobCostTranslatedCodes?: Corrected[];
    }
  >((call) => {
    const pending = pendingOf(call);
    const { jobCostErrors = [], employeeErrors = [], jobCostTranslatedCodes = [] } = call.input;
    for (const { newValue, ...line } of [...jobCostErrors, ...employeeErrors]) {
      if (line.errorMessage === 'Clock # Not Found' && line.importValue) {
        pending.clockNumbers.set(line.importValue, newValue);
      } else {
        pending.corrections.set(`${line.lineNumber}/${+line.importFieldNumber - 1}`, newValue);
      }
    }
    for (const { errorType, importValue, newValue } of jobCostTranslatedCodes) {
      pending.layout.translations[`${errorType}|${importValue}`] = newValue;
    }
    return exceptionsReply(pending, call);
  }),

  clientPayrollTimesheetImportReview: clientEnvelope<ImportReference>((call) => {
    const pending = pendingOf(call);
    const lines = check(pending, call);
    const ready = lines.filter(isReady);
    const timeSheetImportReview = ready.flatMap(reviewLines);
    pending.reviewed = JSON.stringify(timeSheetImportReview);
    const payGroups = new Map(ready.map(({ place }) => [place.period.payGroupCode, place]));
    return {
      timeSheetImportReview,
      payGroupList: [...payGroups.values()].map(({ period, run }) => ({
        payGroup: period.payGroupCode,
        payGroupDescription: period.payGroupDescription,
        payGroupStartDate: dayText(period.start),
        payGroupEndDate: dayText(period.end),
        payGroupPayDate: dayText(run.payDate),
      })),
      ...exceptionLists(lines),
    };
  }),

  /** All or nothing: only what the user has looked through is sent. */
  clientPayrollTimesheetImportSubmit: clientEnvelope<ImportReference>((call) => {
    const pending = pendingOf(call);
    const lines = check(pending, call).filter(isReady);
    if (!lines.length) throw new Refusal('There are no hours to send.');
    if (JSON.stringify(lines.flatMap(reviewLines)) !== pending.reviewed) {
      throw new Refusal('The timesheets have changed since you reviewed this import.');
    }
    const entered = enteredMeanwhile(pending, lines);
    if (entered.length) {
      throw new Refusal(
        `Since you began this import, somebody has entered hours or amounts for ${someOf(entered)}. If you send it now, it will replace them.`,
      );
    }
    fill(lines, nextFile(pending.layout.code, call), call);
    pending.isSent = true;
    const timesheets = lines.map(({ place }) => place.timesheet);
    if (pending.run) for (const timesheet of timesheets) timesheet.isVendorImported = true;
    const newNumbers = lines.flatMap(({ employee }) =>
      [...pending.clockNumbers]
        .filter(([, employeeId]) => employeeId === employee?.employeeId)
        .map(([clockNumber]) => ({ employee, clockNumber })),
    );
    for (const { employee, clockNumber } of newNumbers) {
      if (employee) employee.employment.clockNumber = clockNumber;
    }
    return {
      recordUpdateStatus: [
        'The hours were sent to the timesheets.',
        ...(newNumbers.length
          ? ['Employee Number(s) added to employee profile successfully.']
          : []),
      ],
    };
  }),
};

export function readLines(
  { importFileLayout, importFile }: SentFile,
  { world, client }: Call<unknown>,
): ImportFile {
  const layout = layoutOf({ world, client }, importFileLayout);
  const lines = readCells(importFile, separators[layout.delimiter])
    .map((cells, index) => ({ number: index + 1, cells }))
    .slice(layout.firstRow)
    .filter(({ cells }) => cells.some((cell) => cell.trim()));
  if (!lines.length) throw new Refusal('We found no hours in this file.');
  return { layout, lines, corrections: new Map(), clockNumbers: new Map() };
}

function layoutOf({ world, client }: Pick<Call, 'world' | 'client'>, code: string): ImportLayout {
  const layout = importLayouts(world, client).find((layout) => layout.code === code);
  if (!layout) throw new Refusal(`There is no import layout "${code}".`);
  return layout;
}

/** As the timesheets will have them */
function reviewLines({ entries, place }: ReadyLine) {
  const { employee } = place.row.payee;
  return entries.map((entry) => ({
    batchNumber: place.run.batchNumber,
    employee: employee.employeeId,
    employeeName: fullName(employee),
    payCode: entry.payCode,
    hoursUnits: entry.hoursOrAmount.toFixed(2),
    hoursWorked: entry.hoursWorked ? entry.hoursWorked.toFixed(2) : '',
    payRate: entry.effectivePayRate.toFixed(4),
    chargeDate: entry.chargeDate,
    division: entry.payDivisionCode,
    department: entry.payDepartmentCode,
    externalPayCode: '',
    jobCode: entry.positionCode,
    location: entry.payLocationCode,
    payAmount: cents(entry.hoursOrAmount * entry.effectivePayRate).toFixed(2),
    project: entry.payProjectCode,
    shiftCode: entry.payShiftCode,
  }));
}
