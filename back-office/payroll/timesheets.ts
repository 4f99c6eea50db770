import { clientEnvelope } from '../client-users.ts';
import { describe, onOffer } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { asPlanned } from '../employees/change-log.ts';
import { employeeOf, fullName } from '../employees/find.ts';
import { periodOf } from '../ledger/pay-periods.ts';
import { payee } from '../ledger/payee.ts';
import type { Account, Client } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { seesPayRates } from '../sign-in/accounts.ts';
import { keepEach } from '../world.ts';
import { payCodeRule } from './pay-codes.ts';
import {
  enteredRate,
  periodFor,
  rated,
  timesheetsOf,
  usualEntry,
  type PayrollRun,
  type Timesheet,
  type TimesheetCodes,
  type TimesheetEntry,
  type TimesheetRow,
} from './run.ts';
import { runOf } from './runs.ts';

/** One employee of a save. An empty list leaves the hours, or the deductions, as they are. */
export interface SentRow {
  employeeId: string;
  detailTimeSheetEntry: (Partial<TimesheetEntry> & {
    payRate?: string | number;
    /** Stands alone: nothing is left to pay. */
    deleteDetailTimeSheetEntry?: boolean;
  })[];
  detailDeductionsEntry: { deductionCode: string; deductionAmount: string | number }[];
}

interface PayCodeView {
  userViewPayCode: string;
  userViewShowPayCode: boolean;
}

/** The columns that a user chose for timesheets. */
const views = keepEach<Account, { payCodes?: PayCodeView[] }>(() => ({}));

export const timesheetOperations: Operations = {
  clientPayrollGetEmployeesSelectedBatch: clientEnvelope<{ batchNumber: string } & TimesheetCodes>(
    (call) => {
      const { input, client } = call;
      const run = runOf('open', call, input.batchNumber);
      return {
        batchTimeSheetProfile: [
          {
            batchNumber: run.batchNumber,
            ...timesheetProfile(call),
            // Off cycle, the period of the payroll holds for everybody, whatever their pay group.
            batchPayGroups: run.isOffCycle
              ? []
              : run.payGroups.map(({ payGroupCode, start, end }) => ({
                  payGroupCode,
                  periodStartDate: dayText(start),
                  periodEndDate: dayText(end),
                })),
          },
        ],
        batchEmployeesTimeSheet: timesheetsOf(run, input)
          .flatMap(({ rows }) => rows)
          .map((row) => employeeRow(row, lastDay(run, row), client))
          .sort((a, b) => a.employeeSortName.localeCompare(b.employeeSortName)),
      };
    },
  ),

  /** All or nothing. The list may be empty: the user's choice of columns is saved as well. */
  clientPayrollSetTimeSheet: clientEnvelope<{
    batchNumber: string;
    batchEmployeesTimeSheet: SentRow[];
    userViewPayCodes?: PayCodeView[];
  }>((call) => {
    const { input, world, client, session } = call;
    const run = runOf('open', call, input.batchNumber);
    const changes = input.batchEmployeesTimeSheet.map((sent) => {
      const timesheet = run.timesheets.find(({ rows }) =>
        rows.some(({ payee }) => payee.employee.employeeId === sent.employeeId),
      );
      const row = timesheet?.rows.find(
        ({ payee }) => payee.employee.employeeId === sent.employeeId,
      );
      if (!timesheet || !row) {
        const employee = employeeOf({ ...call, input: { employeeId: sent.employeeId } });
        throw new Refusal(`${fullName(employee)} is not paid in batch ${run.batchNumber}.`);
      }
      checkOpen(timesheet);
      return {
        timesheet,
        row,
        entries: readEntries(sent, row, lastDay(run, row), client),
        sent,
      };
    });
    for (const { timesheet, row, entries, sent } of changes) {
      timesheet.status = 'saved';
      row.entries = entries;
      row.isEntered = entries.length > 0;
      const deductions = sent.detailDeductionsEntry
        .map(({ deductionCode, deductionAmount }) => {
          // Whoever wasn't told its amount sends none back.
          const untold =
            deductionAmount === '' &&
            row.deductions.find((old) => old.deductionCode === deductionCode);
          return untold || { deductionCode, deductionAmount: Number(deductionAmount) };
        })
        .filter(({ deductionAmount }) => deductionAmount);
      if (sent.detailDeductionsEntry.length) row.deductions = deductions;
    }
    if (input.userViewPayCodes?.length) {
      views(world, session.account).payCodes = input.userViewPayCodes;
    }
    return changes.length
      ? { recordUpdateStatus: ['The timesheet has been saved.'] }
      : { responseInfo: 'No timesheets were changed.' };
  }),

  clientPayrollGetClearBatchList: clientEnvelope<{ batchNumber: string } & TimesheetCodes>(
    (call) => {
      const cleared = timesheetsOf(runOf('open', call, call.input.batchNumber), call.input);
      cleared.forEach(checkOpen);
      for (const timesheet of cleared) {
        timesheet.status = 'new';
        for (const row of timesheet.rows) {
          Object.assign(row, { entries: [], deductions: [], isEntered: false });
        }
      }
      return {};
    },
  ),

  /** What an hour or a unit of a pay code is worth for an employee, from a base rate when one is given. */
  clientPayrollGetPayRate: clientEnvelope<{
    employeeId: string;
    chargeDate?: string;
    payCode: string;
    jobCode?: string;
    rate?: string | number;
  }>((call) => {
    const { input, world } = call;
    const { payCode, chargeDate, jobCode } = input;
    const employee = employeeOf(call);
    const day = chargeDate ? readDay(chargeDate) : world.today;
    // A raise within a period holds for all of it.
    const { end } = periodOf(employee.compensation.payGroup, day);
    const paid = { ...payee(world, employee), ...asPlanned(world, employee, end) };
    const usual = usualEntry(paid, payCode, 0, dayText(day));
    const { effectivePayRate } = rated(paid, {
      ...usual,
      positionCode: jobCode || usual.positionCode,
      payRate: enteredRate(paid, payCode, told(input.rate)),
    });
    return {
      employeePayRate: [
        {
          effectivePayRate: effectivePayRate.toFixed(4),
          // A rate for miles or pieces is the client's own.
          disabledBasePayRate: payCodeRule(payCode).method === 'P',
        },
      ],
    };
  }),
};

/** A rate may be 0. An empty text says nothing. */
export function told(figure: string | number | null | undefined): number | undefined {
  return figure == null || figure === '' ? undefined : Number(figure);
}

/** What was submitted is paid as it was looked through then. */
function checkOpen({ status }: Timesheet): void {
  if (status !== 'ready') return;
  throw new Refusal(
    'This timesheet was submitted. To change it, send the payroll back when it waits for your approval.',
  );
}

/** The columns of a timesheet, and which of them the user sees. */
export function timesheetProfile({ world, client, session }: Call<unknown>) {
  const payCodes = onOffer(client.payCodes);
  const defaultView = payCodes.map(({ code }) => ({
    userViewPayCode: code,
    // Who needs it adds it.
    userViewShowPayCode: code !== 'DT',
  }));
  return {
    clientAvailablePayCodes: payCodes.map(({ code, description }) => {
      const rule = payCodeRule(code);
      return {
        availPayCode: code,
        availPayCodeDescription: description,
        availUseHours: rule.isHourly,
        availPayFactor: rule.factor.toFixed(4),
        availPayMethodCode: rule.method,
        availPayReasonCode: rule.isHourly ? 'R' : 'U',
        availPayClassCode: rule.isExpense ? 'E' : 'W',
        availPayRate: rule.rate ? rule.rate.toFixed(4) : '',
        cashFlag: true,
        productivePayFlag: rule.isProductive,
      };
    }),
    userViewPayCodes: views(world, session.account).payCodes ?? defaultView,
    defaultUserViewPayCodes: defaultView,
    clientDetailAllocColumns: [
      'DIVISION',
      'POSITION',
      'DEPARTMENT',
      'LOCATION',
      'PROJECT',
      'SHIFT',
    ],
    clientAvailableDeductionCodes: client.deductionCodes.map(({ code, description }) => ({
      availDeductionCode: code,
      availDeductionCodeDescription: description,
    })),
    showPayRates: seesPayRates(session.account),
  };
}

export function employeeRow(
  { payee, entries, deductions }: TimesheetRow,
  defaultChargeDate: string,
  client: Client,
) {
  const { employee, employment, compensation } = payee;
  const { payGroup } = compensation;
  const payCodes = entries.map(({ payCode }) => payCode);
  return {
    employeeId: employee.employeeId,
    employeeSortName: fullName(employee),
    employeeFirstName: employee.personal.firstName,
    employeeLastName: employee.personal.lastName,
    defaultChargeDate,
    payRatePerHour: compensation.payRate.toFixed(4),
    // Several lines of one pay code don't fit into its one cell.
    detailViewFlag: new Set(payCodes).size < payCodes.length,
    detailTimeSheetEntry: entries.map((entry) => ({
      ...entry,
      payCodeDescription: describe(client.payCodes, entry.payCode),
      hoursOrAmount: entry.hoursOrAmount.toFixed(2),
      hoursWorked: entry.hoursWorked.toFixed(2),
      payRate: payCodeRule(entry.payCode).isHourly ? (entry.payRate?.toFixed(4) ?? '') : '1.0000',
      effectivePayRate: entry.effectivePayRate.toFixed(4),
      payFactor: payCodeRule(entry.payCode).factor.toFixed(4),
      positionDescription: describe(client.jobs, entry.positionCode),
      payDivisionDescription: describe(client.divisions, entry.payDivisionCode),
      payDepartmentDescription: describe(client.departments, entry.payDepartmentCode),
      payLocationDescription: describe(client.worksites, entry.payLocationCode),
      payProjectDescription: describe(client.projects, entry.payProjectCode),
      payShiftDescription: describe(client.shifts, entry.payShiftCode),
    })),
    detailDeductionsEntry: deductions.map(({ deductionCode, deductionAmount }) => ({
      deductionCode,
      deductionAmount: deductionAmount.toFixed(2),
    })),
    homePositionCode: employment.jobCode,
    homePositionDescription: describe(client.jobs, employment.jobCode),
    homeDivisionCode: employment.divisionCode,
    homeDivisionDescription: describe(client.divisions, employment.divisionCode),
    homeDepartmentCode: employment.departmentCode,
    homeDepartmentDescription: describe(client.departments, employment.departmentCode),
    homeLocationCode: employment.worksiteCode,
    homeLocationDescription: describe(client.worksites, employment.worksiteCode),
    homeShiftCode: employment.shiftCode,
    homeShiftDescription: describe(client.shifts, employment.shiftCode),
    homeProjectCode: employment.projectCode,
    homeProjectDescription: describe(client.projects, employment.projectCode),
    payCodePayRateOverrides: [],
    jobCodePayRateOverrides: [],
    payMethodCode: compensation.payMethodCode,
    // One letter here: F or P
    employmentTypeCode: employment.typeCode.charAt(0),
    empPerDiemRate: '',
    payGroupCode: payGroup,
    payGroupDescription: describe(client.payGroups, payGroup),
  };
}

function lastDay(run: PayrollRun, { payee }: TimesheetRow): string {
  return dayText(periodFor(run, payee.compensation.payGroup).end);
}

/** The new entries of a row: what a line doesn't say is as usual for the employee. */
export function readEntries(
  { detailTimeSheetEntry: lines }: SentRow,
  { payee, entries }: TimesheetRow,
  chargeDate: string,
  client: Client,
): TimesheetEntry[] {
  if (!lines.length) return entries;
  const left = [...entries];
  return lines
    .filter(({ deleteDetailTimeSheetEntry }) => !deleteDetailTimeSheetEntry)
    .map((line) => {
      const index = left.findIndex(
        (old) =>
          old.payCode === (line.payCode ?? '') &&
          (['chargeDate', 'positionCode'] as const).every(
            (at) => !line[at] || line[at] === old[at],
          ),
      );
      const [stored] = index < 0 ? [] : left.splice(index, 1);
      return { ...line, stored };
    })
    .map((line, _, sent) => {
      if (line.stored) return line;
      const isAlike = (one: { payCode?: string; positionCode?: string }) =>
        one.payCode === line.payCode && one.positionCode === line.positionCode;
      const gone = left.filter(isAlike);
      const moved = sent.filter((one) => !one.stored && isAlike(one));
      // Moved to another day: new lines come last. If one was removed as well, nobody knows which.
      return gone.length > moved.length ? line : { ...line, stored: gone[moved.indexOf(line)] };
    })
    .map(({ stored, payRate, payCode = '', hoursOrAmount, ...line }) => {
      // Whoever wasn't told a figure sends none back.
      if (stored && told(hoursOrAmount) === undefined) {
        return { ...stored, chargeDate: line.chargeDate || stored.chargeDate };
      }
      const own = entries.find((old) => old.payCode === payCode)?.payCode;
      if (!onOffer(client.payCodes, own).some(({ code }) => code === payCode)) {
        throw new Refusal(`${fullName(payee.employee)}: there is no pay code "${payCode}".`);
      }
      const amount = told(hoursOrAmount) ?? NaN;
      if (!Number.isFinite(amount)) {
        throw new Refusal(`${fullName(payee.employee)}: "${hoursOrAmount ?? ''}" is not a number.`);
      }
      const usual = usualEntry(payee, payCode, amount, chargeDate);
      const said = Object.entries(line).filter(([name, value]) => name in usual && value !== '');
      const entry: TimesheetEntry = {
        ...usual,
        ...Object.fromEntries(said),
        hoursWorked: told(line.hoursWorked) ?? usual.hoursWorked,
      };
      // Who may not see pay rates says nothing of them, and changes none.
      const isUntold = payRate === undefined && line.effectivePayRate === undefined;
      const { effectivePayRateOverrideFlag = false, effectivePayRate } = isUntold
        ? (stored ?? usual)
        : line;
      const calculated = rated(payee, {
        ...entry,
        payRate: isUntold ? stored?.payRate : enteredRate(payee, payCode, told(payRate)),
        effectivePayRateOverrideFlag: false,
      });
      if (!effectivePayRateOverrideFlag) return calculated;
      const entered = told(effectivePayRate) ?? stored?.effectivePayRate;
      return {
        ...calculated,
        effectivePayRateOverrideFlag,
        effectivePayRate: entered ?? calculated.effectivePayRate,
      };
    });
}
