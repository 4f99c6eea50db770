/*
 * Reports hours in two ways: the average worked per week, and the time off each employee has
 * earned, used and still has. The average comes straight from the payments that paidToEach
 * selects. The absence summary gathers two years of payments, derives one row per employee and
 * plan from them, and leaves sorting, grouping and subtotals to withTotals. Lines and totals share
 * hours() and worth(), which keeps their columns consistent.
 */
import { describe } from '../codes.ts';
import { dayText } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { amountText, cents, sum } from '../ledger/money.ts';
import { paymentsOf, weeksWorked } from '../ledger/payments.ts';
import { registersOf, timeOffBalances, type TimeOffBalance } from '../ledger/time-off.ts';
import { employeeStatuses, employeeTypes } from '../lookups/codes.ts';
import type { Operations } from '../operation.ts';
import { byName } from './payroll.ts';
import { paidToEach, type About, type Dates } from './people-asked.ts';
import { report } from './report.ts';
import { withTotals, type SortFields } from './subtotals.ts';

export const hoursReports: Operations = {
  /** For the client, for all clients of the user, or for one employee. */
  clientReportsAverageHours: report<About & Dates & { employeeStatus: string }>(
    'averageHours',
    (call) =>
      paidToEach(call)
        .filter(([{ employment }]) =>
          ['All', employment.statusCode].includes(call.input.employeeStatus),
        )
        .map(([employee, paid]) => {
          // Weeks are added up over the payments before dividing, so the result is weighted by
          // time and isn't an average of averages.
          const weeks = sum(paid, weeksWorked);
          const hoursWorked = sum(paid, ({ voucher }) =>
            sum(voucher.earnings, (e) => e.hoursWorked),
          );
          // With no weeks the average is 0.00, where a plain division would give NaN or Infinity.
          // 85.5 hours in 2 weeks make 42.75.
          return {
            clientId: employee.clientId,
            employeeId: employee.employeeId,
            lastName: employee.personal.lastName,
            firstName: employee.personal.firstName,
            status: describe(employeeStatuses, employee.employment.statusCode),
            type: describe(employeeTypes, employee.employment.typeCode),
            hireDate: employee.employment.originalHireDate,
            weeksWorked: weeks.toFixed(2),
            hoursWorked: hoursWorked.toFixed(2),
            averageHours: (weeks ? hoursWorked / weeks : 0).toFixed(2),
          };
        }),
  ),

  clientReportsPtoAbsenceSummary: report<
    { statusArr: { status: string }[]; absenceCode?: string } & SortFields
  >('ptoAbsenceSummary', ({ input, world, client }) => {
    const year = world.today.getFullYear();
    // payDate is MM/DD/YYYY, so slice(6) is its year. In 2026 payments from 2025 onwards are kept,
    // and timeOffBalances receives the earlier year along with the current one.
    const batches = clientBatches(world, client).filter(
      ({ payDate }) => Number(payDate.slice(6)) >= year - 1,
    );
    // Keyed by the employee object, which has to be the very one in world.employees for the lookup
    // further down to succeed.
    const payments = Map.groupBy(paymentsOf(batches), ({ voucher }) => voucher.employee);
    const statuses = input.statusArr.map(({ status }) => status);
    // Only a missing absenceCode means "ALL". An empty string is compared as a code.
    const { absenceCode = 'ALL' } = input;
    // filter() makes a new array, so the sort leaves the order of world.employees alone.
    const rows = world.employees
      .filter(
        ({ clientId, employment }) =>
          clientId === client.clientId &&
          (statuses.includes('ALL') || statuses.includes(employment.statusCode)),
      )
      .sort(byName)
      .flatMap((employee) => {
        // People without payments still go through timeOffBalances, with an empty list, and count
        // as accrued up to today. For the others the last payment in the list sets the date, which
        // relies on payments being in order of time.
        const paid = payments.get(employee) ?? [];
        const accruedThru = paid.at(-1)?.batch.periodEnd ?? dayText(world.today);
        // Each plan becomes a row of its own that also carries the employee's fields, as the sort
        // keys and the line below need both.
        return timeOffBalances(paid, year, registersOf(world, employee))
          .filter((plan) => absenceCode === 'ALL' || plan.absenceCode === absenceCode)
          .map((plan) => ({ ...employee, plan, accruedThru }));
      });
    // Hours left times the hourly rate: 10 hours at 20.50 are worth 205.00. Totals add up these
    // same values per row.
    const worth = ({ plan, compensation }: (typeof rows)[number]) =>
      cents(plan.available * compensation.payRate);
    return withTotals(rows, input, {
      sorts: {
        DIV: {
          name: 'Division',
          // Divisions, departments and worksites are grouped by their description, while projects,
          // jobs and shifts are grouped by the bare code.
          of: ({ employment }) => describe(client.divisions, employment.divisionCode),
        },
        DEPT: {
          name: 'Department',
          of: ({ employment }) => describe(client.departments, employment.departmentCode),
        },
        LOCN: {
          name: 'Location',
          of: ({ employment }) => describe(client.worksites, employment.worksiteCode),
        },
        PROJ: { name: 'Project', of: ({ employment }) => employment.projectCode },
        JOB: { name: 'Job code', of: ({ employment }) => employment.jobCode },
        SHIFT: { name: 'Shift', of: ({ employment }) => employment.shiftCode },
      },
      line: (row) => ({
        EmployeeID: row.employeeId,
        EmployeeName: fullName(row),
        startDate: row.employment.lastHireDate,
        AccruedThru: row.accruedThru,
        YearEnding: `12/31/${year}`,
        PlanDescription: row.plan.description,
        registerType: 'Accrual',
        accrualLevel: '1',
        ...hours([row.plan]),
        hourlyRate: row.compensation.payRate.toFixed(2),
        amountAvailable: amountText(worth(row)),
        division: describe(client.divisions, row.employment.divisionCode),
        department: describe(client.departments, row.employment.departmentCode),
        location: describe(client.worksites, row.employment.worksiteCode),
        projectCode: row.employment.projectCode,
        jobCode: row.employment.jobCode,
        shiftCode: row.employment.shiftCode,
      }),
      // A total has no employee, so its caption takes the EmployeeID column. Columns that can't be
      // added, such as the rate, are left out.
      totals: (caption, group) => ({
        EmployeeID: caption,
        ...hours(group.map(({ plan }) => plan)),
        amountAvailable: amountText(sum(group, worth)),
      }),
    });
  }),
};

/**
 * Takes a list so that one plan and a whole group are written alike: available hours of 12 and 8
 * give 20 in a total.
 */
function hours(plans: TimeOffBalance[]) {
  return {
    CarryOver: amountText(sum(plans, ({ carryOver }) => carryOver)),
    YTDAccrued: amountText(sum(plans, ({ accrued }) => accrued)),
    YTDUsed: amountText(sum(plans, ({ used }) => used)),
    YTDAvailable: amountText(sum(plans, ({ available }) => available)),
  };
}
