import { isPaidIn, payee } from '../ledger/sample-ledger.ts';
import type { World } from '../world.ts';
import { payCodeRule } from './pay-codes.ts';
import type { PayrollRun, TimesheetRow } from './run.ts';

/** An open payroll follows the records: who comes, leaves or gets a raise does so in its timesheets too. */
export function followRecords(run: PayrollRun, world: World): void {
  for (const timesheet of run.timesheets) timesheet.rows = timesheet.rows.map(withCurrentPay);
  // The client chose who is paid off cycle.
  if (run.isOffCycle) return;
  const known = new Set(
    run.timesheets.flatMap(({ rows }) => rows.map(({ payee }) => payee.employee)),
  );
  const newcomers = world.employees.filter(
    (employee) => employee.clientId === run.clientId && !known.has(employee),
  );
  for (const timesheet of run.timesheets) {
    const { breakValueCode, payGroupCode: payGroup } = timesheet;
    const { start, end } = run.payGroups.find(({ payGroupCode }) => payGroupCode === payGroup)!;
    const period = { payGroup, start, end };
    timesheet.rows = [
      ...timesheet.rows.filter(({ payee }) => isPaidIn(payee, period)),
      ...newcomers
        .filter((employee) => isPaidIn(employee, period))
        .filter(({ employment }) => ['', employment.worksiteCode].includes(breakValueCode))
        .map((employee) => ({ payee: payee(world, employee), entries: [], deductions: [] })),
    ];
  }
}

/** Rates that were entered for this pay stay. */
function withCurrentPay({ payee, entries, deductions }: TimesheetRow): TimesheetRow {
  const employment = { ...payee.employee.employment };
  const compensation = { ...payee.employee.compensation };
  return {
    payee: { ...payee, employment, compensation },
    entries: entries.map((entry) => {
      const { isHourly, factor } = payCodeRule(entry.payCode);
      const isOwn = entry.effectivePayRateOverrideFlag || entry.payRate !== undefined || !isHourly;
      return isOwn ? entry : { ...entry, effectivePayRate: compensation.payRate * factor };
    }),
    deductions,
  };
}
