/*
 * Answers client payroll reports from the timesheets of an open run: totals by pay code and
 * deduction code, time off beyond the balance, one-time deductions, details of the entries and
 * employees without pay. Each operation gets its rows from rowsOf, except that the unpaid report
 * turns to unpaidBetween when it has no batch. Gross amounts go through pay one entry at a time,
 * so the reports agree to the cent. Where the caller chooses sorting and subtotals, sorted lays
 * out the lines, with homeSorts supplying the keys that depend on the employee's home codes.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { clientBatches, paymentsTo } from '../ledger/ledger.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { paymentsBetween } from '../ledger/payments.ts';
import { benefitPlans } from '../ledger/deductions.ts';
import { isEmployedBetween, payee } from '../ledger/payee.ts';
import { registersOf, timeOffBalances } from '../ledger/time-off.ts';
import type { Payee } from '../ledger/voucher.ts';
import { absenceTypes, employeeStatuses } from '../lookups/codes.ts';
import type { Client } from '../model.ts';
import type { Call, Operations } from '../operation.ts';
import { byName } from '../reports/payroll.ts';
import { report } from '../reports/report.ts';
import { withTotals, type Layout, type SortFields } from '../reports/subtotals.ts';
import { payCodeRule } from './pay-codes.ts';
import {
  timesheetsOf,
  type TimesheetCodes,
  type TimesheetEntry,
  type TimesheetRow,
} from './run.ts';
import { runOf } from './runs.ts';

/**
 * These are the three fields rowsOf reads. An operation whose input names the batch differently
 * must rename it before calling.
 */
type Selection = TimesheetCodes & { batchNumber: string };
/**
 * Numbered pairs such as sortOrder1 with subTotal1. They have to pass through sortsOf before
 * sorted can use them.
 */
type Sorted = Record<`sortOrder${number}`, string> & Record<`subTotal${number}`, boolean>;

/** What is in open timesheets, to be looked through before they are submitted. */
export const reviewOperations: Operations = {
  clientPayrollGetTimeSheetQuickSummaryReport: clientEnvelope<
    Selection & { sortType: string; sortValue: string }
  >((call) => {
    const { sortType, sortValue } = call.input;
    // With no sortType, or with the value All, every entry counts. A sortType that categories
    // lacks finds undefined in the entry, which equals no text, so nothing passes.
    const isWanted = (entry: TimesheetEntry) =>
      !sortType || sortValue === 'All' || entry[categories[sortType]] === sortValue;
    // The filter works on copies of the rows, so the entries in the run stay complete. A row left
    // without entries drops out along with its deductions, while a row that keeps at least one
    // entry brings all its deductions into the summary below.
    const rows = rowsOf(call)
      .map((row) => ({ ...row, entries: row.entries.filter(isWanted) }))
      .filter(({ entries }) => entries.length);
    // Groups keep the order in which their codes first turn up. As rows come by name, the codes of
    // the first employee lead.
    const earnings = Map.groupBy(
      rows.flatMap(({ entries }) => entries),
      ({ payCode }) => payCode,
    );
    const deductions = Map.groupBy(
      rows.flatMap(({ deductions }) => deductions),
      ({ deductionCode }) => deductionCode,
    );
    return {
      earningsSummary: [...earnings].map(([payCode, entries]) => {
        // The rule of the pay code decides what hoursOrAmount means. Entries of 8 and 7.5 under an
        // hourly code fill hours with the sum 15.5 and leave the three fixed rate columns to
        // blanks; under any other code the same sum goes to fixedRateUnit beside the rate of the
        // code.
        const { isHourly, rate } = payCodeRule(payCode);
        const units = amountText(sum(entries, ({ hoursOrAmount }) => hoursOrAmount));
        return {
          payCodeDescription: describe(call.client.payCodes, payCode),
          hours: isHourly ? units : '',
          hoursWorked: amountText(sum(entries, ({ hoursWorked }) => hoursWorked)),
          fixedRateUnit: isHourly ? '' : units,
          fixedRateAmount: isHourly ? '' : rate.toFixed(4),
          amount: amountText(sum(entries, pay)),
        };
      }),
      deductionsSummary: [...deductions].map(([deductionCode, entries]) => ({
        deductionCode,
        deductionCodeDescription: describe(call.client.deductionCodes, deductionCode),
        amount: amountText(sum(entries, ({ deductionAmount }) => deductionAmount)),
      })),
    };
  }),

  clientPayrollGetTimeSheetPtoOverLimitReport: report<Selection>('ptoOverLimitData', (call) => {
    const { world, client } = call;
    const year = world.today.getFullYear();
    return rowsOf(call).flatMap(({ payee, entries }) => {
      // Time off is entered under the pay code PTO but held against the balance with the absence
      // code VAC, so the two are matched here by hand.
      const off = entries.filter(({ payCode }) => payCode === 'PTO');
      if (!off.length) return [];
      const balances = timeOffBalances(
        paymentsTo(world, payee.employee, year - 1),
        year,
        registersOf(world, payee.employee),
      );
      // Whoever isn't enrolled has none.
      const available = balances.find(({ absenceCode }) => absenceCode === 'VAC')?.available ?? 0;
      // All PTO entries of the row are added up before the comparison. With 32 available, 40
      // entered is reported as 8 over, while exactly 32 isn't reported. Without a VAC balance,
      // available is 0 and any positive entry is over.
      const entered = sum(off, ({ hoursOrAmount }) => hoursOrAmount);
      if (entered <= available) return [];
      return {
        ...person(payee, client),
        regType: describe(absenceTypes, 'VAC'),
        currAvail: amountText(available),
        amtEntered: amountText(entered),
        amtOver: amountText(entered - available),
      };
    });
  }),

  clientPayrollGetPayCodeDetailSummary: report<Selection>('payCodeSummaryDetail', (call) => {
    const entries = rowsOf(call).flatMap(({ entries }) => entries);
    // Goes through the client's own codes, so lines follow the client's order and a code without
    // entries gives no line. The quick summary starts from the entries instead.
    return call.client.payCodes.flatMap(({ code, description }) => {
      const own = entries.filter(({ payCode }) => payCode === code);
      if (!own.length) return [];
      const { isHourly } = payCodeRule(code);
      const units = amountText(sum(own, ({ hoursOrAmount }) => hoursOrAmount));
      return {
        payCode: code,
        payCodeDescription: description,
        paidUnits: isHourly ? '' : units,
        paidHours: isHourly ? units : '',
        paidHoursWorked: amountText(sum(own, ({ hoursWorked }) => hoursWorked)),
        paidAmount: amountText(sum(own, pay)),
      };
    });
  }),

  clientPayrollGetOneTimeDeductionsReport: clientEnvelope<
    Sorted & TimesheetCodes & { batch: string }
  >((call) => {
    const { client, input } = call;
    // The batch arrives as batch here and is renamed for rowsOf. Rows without deductions go before
    // sorting, so they form no groups.
    const rows = rowsOf({ ...call, input: { ...input, batchNumber: input.batch } }).filter(
      ({ deductions }) => deductions.length,
    );
    return {
      clientAvailableDeductionCodes: client.deductionCodes.map(({ code, description }) => ({
        deductionCode: code,
        deductionCodeDescription: description,
      })),
      oneTimeDeductions: sorted(rows, sortsOf(input), {
        sorts: homeSorts(client),
        line: ({ payee, deductions }) => ({
          ...person(payee, client),
          detailDeductions: deductions.map(({ deductionCode, deductionAmount }) => ({
            deductionCode,
            deductionAmount: deductionAmount.toFixed(2),
          })),
        }),
        // A line lists just the deductions of its row, but a total has a column for each code of
        // the client. If two rows deduct 10 and 15 under one code, its total is 25.00, and a code
        // nobody used shows 0.00.
        totals: (employeeName, group) => ({
          employeeName,
          detailDeductions: client.deductionCodes.map(({ code }) => ({
            deductionCode: code,
            deductionAmount: sum(
              group.flatMap(({ deductions }) => deductions),
              (entry) => (entry.deductionCode === code ? entry.deductionAmount : 0),
            ).toFixed(2),
          })),
        }),
      }),
    };
  }),

  clientPayrollDetailTotalsEEDefaults: report<Selection & SortFields>(
    'timeSheetDetailsByEmployeeDefaults',
    (call) => {
      const { client, input } = call;
      // One line for each entry, not for each employee: three entries make three lines, and a row
      // without entries makes none. The payee goes along because homeSorts reads it.
      const lines = rowsOf(call).flatMap(({ payee, entries }) =>
        entries.map((entry) => ({ payee, entry })),
      );
      // Sort keys are text, while a field of an entry can also be a number, hence String.
      const work = (name: string, field: keyof TimesheetEntry) => ({
        name,
        of: ({ entry }: (typeof lines)[number]) => String(entry[field]),
      });
      return sorted(lines, input, {
        sorts: {
          ...homeSorts(client),
          'WORK.DEPT': work('Work Department', 'payDepartmentCode'),
          'WORK.JOB': work('Work Job Code', 'positionCode'),
          'WORK.DIV': work('Work Division', 'payDivisionCode'),
          'WORK.LOCN': work('Work Location', 'payLocationCode'),
          'WORK.PROJ': work('Work Project Code', 'payProjectCode'),
        },
        line: ({ payee: { employee }, entry }) => {
          // The hours column stays blank for codes that aren't hourly; hoursOrAmount carries the
          // figure in either case.
          const { isHourly } = payCodeRule(entry.payCode);
          return {
            employeeId: employee.employeeId,
            employeeName: fullName(employee),
            timesheetSource: 'Web',
            periodEndDate: entry.chargeDate,
            hours: isHourly ? amountText(entry.hoursOrAmount) : '',
            hoursWorked: amountText(entry.hoursWorked),
            hoursOrAmount: amountText(entry.hoursOrAmount),
            payRate: entry.effectivePayRate.toFixed(4),
            totalPay: amountText(pay(entry)),
            payCode: entry.payCode,
            department: describe(client.departments, entry.payDepartmentCode),
            location: describe(client.worksites, entry.payLocationCode),
            division: describe(client.divisions, entry.payDivisionCode),
            jobCode: entry.positionCode,
            projectCode: entry.payProjectCode,
          };
        },
        totals: (employeeName, group) => ({
          employeeName,
          hoursWorked: amountText(sum(group, ({ entry }) => entry.hoursWorked)),
          totalPay: amountText(sum(group, ({ entry }) => pay(entry))),
        }),
      });
    },
  ),

  /** Of a batch that is open, or in a range of pay dates. */
  clientReportsUnpaidEmployees: report<
    Sorted & TimesheetCodes & { batch?: string; dateStart: string; dateEnd: string }
  >('unpaidEmployees', (call) => {
    const { client, input } = call;
    const { batch: batchNumber } = input;
    // With a batch, unpaid means a row in the open run that has no entries. With an absent or
    // empty batch, it means no payment between the two dates. Both ways give objects with a payee,
    // which is all that the layout below needs.
    const unpaid = batchNumber
      ? rowsOf({ ...call, input: { ...input, batchNumber } }).filter(
          ({ entries }) => !entries.length,
        )
      : unpaidBetween(call);
    // One pay date serves all lines of a batch. When the batch field is absent this is undefined,
    // and each line falls back to the last payment of its own employee, or to blank if there is
    // none.
    const checkDate = batchNumber && dayText(runOf('open', call, batchNumber).payDate);
    const home = homeSorts(client);
    // Callers of this report use longer names for the sorts, which lead to the same home sorts as
    // elsewhere.
    return sorted(unpaid, sortsOf(input), {
      sorts: { DEPARTMENT: home['DEPT'], LOCATION: home['LOCN'], DIVISION: home['DIV'] },
      line: ({ payee }) => {
        const { department, division, location, ...who } = person(payee, client);
        return {
          employeeId: who.employeeId,
          employeeName: who.employeeName,
          homeDepartment: department,
          homeDivision: division,
          homeLocation: location,
          status: describe(employeeStatuses, payee.employment.statusCode),
          checkDate:
            checkDate ?? paymentsTo(call.world, payee.employee).at(-1)?.batch.payDate ?? '',
          haveBenefits: hasBenefits(payee) ? 'Yes' : 'No',
        };
      },
      totals: (employeeName) => ({ employeeName }),
    });
  }),
};

/**
 * Turns the sortType of the quick summary into the field of the entry to compare. These are the
 * places of the work itself, not the employee's home.
 */
const categories: Record<string, keyof TimesheetEntry> = {
  Department: 'payDepartmentCode',
  Job: 'positionCode',
  Location: 'payLocationCode',
  Project: 'payProjectCode',
  Division: 'payDivisionCode',
};

/** By name. Here an empty code stands for all breaks or pay groups. */
function rowsOf(call: Call<Selection>): TimesheetRow[] {
  // An empty break code is replaced by SUBMITALL before timesheetsOf sees it, while the pay group
  // goes on as it came. flatMap builds a new array, so sorting in place leaves the order of rows
  // within each timesheet alone.
  const { batchNumber, breakTypeValueCode, payGroupCode } = call.input;
  return timesheetsOf(runOf('open', call, batchNumber), {
    breakTypeValueCode: breakTypeValueCode || 'SUBMITALL',
    payGroupCode,
  })
    .flatMap(({ rows }) => rows)
    .sort((a, b) => byName(a.payee.employee, b.payee.employee));
}

/**
 * Rounds each entry before anything is added, so a total equals the sum of the lines shown. Two
 * entries of 1 hour at 10.3333 give 10.33 each and 20.66 together, where rounding only the sum
 * would give 20.67.
 */
function pay({ hoursOrAmount, effectivePayRate }: TimesheetEntry): number {
  return cents(hoursOrAmount * effectivePayRate);
}

/**
 * Location, division and department come out as descriptions, job and project as bare codes.
 * homeSorts takes its texts from here too, so groups are named just as the lines show them.
 */
function person({ employee, employment }: Payee, client: Client) {
  return {
    employeeId: employee.employeeId,
    employeeName: fullName(employee),
    location: describe(client.worksites, employment.worksiteCode),
    division: describe(client.divisions, employment.divisionCode),
    department: describe(client.departments, employment.departmentCode),
    job: employment.jobCode,
    project: employment.projectCode,
  };
}

/** They end with the employment. */
function hasBenefits({ employment, deductions }: Payee): boolean {
  // Only deductions whose code belongs to a benefit plan count; someone with other deductions
  // alone has no benefits. The status TM rules them out whatever deductions remain.
  const plans = benefitPlans.map(({ deductionCode }) => deductionCode);
  return (
    employment.statusCode !== 'TM' &&
    deductions.some(({ deductionCode }) => plans.includes(deductionCode))
  );
}

/** Whoever was employed on one of the days, and had no pay on any. */
function unpaidBetween({ world, client, input }: Call<{ dateStart: string; dateEnd: string }>) {
  const { dateStart, dateEnd } = input;
  const payments = paymentsBetween(clientBatches(world, client), dateStart, dateEnd);
  // Payments are looked up by the dates as text, but employment is compared with parsed days.
  const [start, end] = [dateStart, dateEnd].map(readDay);
  // The set compares employee objects by identity, so a voucher must refer to the same object that
  // world.employees holds.
  const paid = new Set(payments.map(({ voucher }) => voucher.employee));
  // The first filter already makes a new array, so the sort doesn't reorder the employees of the
  // world.
  return world.employees
    .filter((employee) => employee.clientId === client.clientId && !paid.has(employee))
    .filter(({ employment }) => isEmployedBetween(employment, start, end))
    .sort(byName)
    .map((employee) => ({ payee: payee(world, employee) }));
}

/**
 * Asks of a row only that it has a payee, so it fits timesheet rows, single entries with their
 * payee and the unpaid alike.
 */
function homeSorts(client: Client): Layout<{ payee: Payee }>['sorts'] {
  return {
    EMPLOYEE: { name: 'Employee', of: ({ payee }) => fullName(payee.employee) },
    DEPT: { name: 'Home Department', of: ({ payee }) => person(payee, client).department },
    JOB: { name: 'Home Job Code', of: ({ payee }) => payee.employment.jobCode },
    DIV: { name: 'Home Division', of: ({ payee }) => person(payee, client).division },
    LOCN: { name: 'Home Location', of: ({ payee }) => person(payee, client).location },
    PROJ: { name: 'Home Project Code', of: ({ payee }) => payee.employment.projectCode },
  };
}

/** Some calls name their sorts another way. */
function sortsOf(input: Sorted): SortFields {
  // For example, sortOrder1 becomes sort1, while subTotal1 and all other fields keep their names
  // and values.
  return Object.fromEntries(
    Object.entries(input).map(([name, value]) => [name.replace('sortOrder', 'sort'), value]),
  ) as SortFields;
}

/** The grand total comes with the subtotals only. */
function sorted<Row>(rows: Row[], chosen: SortFields, layout: Layout<Row>): object[] {
  // withTotals puts the grand total last, so dropping the last line removes it and nothing else.
  const lines = withTotals(rows, chosen, layout);
  const hasTotals = Object.keys(chosen).some((name) => name.startsWith('subTotal'));
  return hasTotals ? lines : lines.slice(0, -1);
}
