import { asPlanned } from '../employees/change-log.ts';
import { isPaidIn, payee } from '../ledger/payee.ts';
import type { Payee } from '../ledger/voucher.ts';
import type { World } from '../world.ts';
import { atHome, rated, type PayrollRun, type TimesheetRow } from './run.ts';

/**
 * An open payroll follows the records: who comes, leaves or gets a raise by its last day does so in its
 * timesheets too. Hours that somebody has entered are paid also to who left before.
 */
export function followRecords(run: PayrollRun, world: World): void {
  const known = new Set(
    run.timesheets.flatMap(({ rows }) => rows.map(({ payee }) => payee.employee)),
  );
  // Off cycle, the client chose who is paid.
  const newcomers = world.employees.filter(
    (employee) => !run.isOffCycle && employee.clientId === run.clientId && !known.has(employee),
  );
  for (const timesheet of run.timesheets) {
    const { breakValueCode, payGroupCode: payGroup } = timesheet;
    const { start, end } = run.payGroups.find(({ payGroupCode }) => payGroupCode === payGroup)!;
    const isPaid = (one: Pick<Payee, 'employment' | 'compensation'>) =>
      isPaidIn(one, { payGroup, start, end });
    timesheet.rows = [
      ...timesheet.rows
        .map((row) => withPay(row, asPlanned(world, row.payee.employee, end)))
        .filter(({ payee, isEntered }) => run.isOffCycle || isEntered || isPaid(payee)),
      ...newcomers
        .map((employee) => ({ employee, ...asPlanned(world, employee, end) }))
        .filter(isPaid)
        .filter(({ employment }) => ['', employment.worksiteCode].includes(breakValueCode))
        .map((one) => ({
          payee: { ...payee(world, one.employee), ...one },
          entries: [],
          deductions: [],
        })),
    ];
  }
}

/** Lines at home move with it. Other places and rates that were entered for this pay stay. */
function withPay(row: TimesheetRow, now: Pick<Payee, 'employment' | 'compensation'>): TimesheetRow {
  const payee = { ...row.payee, ...now };
  const before = atHome(row.payee.employment);
  const home = Object.entries(atHome(now.employment)) as [keyof typeof before, string][];
  return {
    ...row,
    payee,
    entries: row.entries.map((entry) => {
      const moved = home.filter(([at]) => entry[at] === before[at]);
      return rated(payee, { ...entry, ...Object.fromEntries(moved) });
    }),
  };
}
