import { benefits } from './benefits/operations.ts';
import { dashboard } from './dashboard/operations.ts';
import { documents } from './documents/operations.ts';
import { employees } from './employees/operations.ts';
import { hrResources } from './hr-resources/operations.ts';
import { internal } from './internal/operations.ts';
import { lookups } from './lookups/operations.ts';
import type { Rights } from './model.ts';
import type { Area, Operations } from './operation.ts';
import { onboarding } from './onboarding/operations.ts';
import { partners } from './partners/operations.ts';
import { payroll } from './payroll/operations.ts';
import { reports } from './reports/operations.ts';
import { setup } from './setup/operations.ts';
import { signIn } from './sign-in/operations.ts';
import { support } from './support/operations.ts';
import { tasks } from './tasks/operations.ts';
import { timesheetImport } from './timesheet-import/operations.ts';
import { yearEnd } from './year-end/operations.ts';

/**
 * An area is a folder that says itself what it keeps, what it serves, and what the sample users may
 * open of it; then it adds its line here:
 *
 *     const awards = keepEach((world, { employeeId }: Employee): Award[] =>
 *       world.dice(employeeId, 'awards').chance(0.2) ? [{ code: 'GOLD', day: dayText(world.today) }] : [],
 *     );
 *
 *     export const awarding: Area = {
 *       rights: { client: { EMPLOYEESHDR: { AWARDSSUB: ['/client/employees/awards'] } } },
 *       operations: [
 *         {
 *           clientEmployeeGetAwards: clientEnvelope<{ employeeId: string }>((call) => ({
 *             employeeAwards: awards(call.world, employeeOf(call)).map(withChecksum),
 *           })),
 *           clientEmployeeSetAwards: clientEnvelope<{ employeeId: string; award: Sent<Award> }>((call) => {
 *             saveRecord(awards(call.world, employeeOf(call)), 'code', call.input.award);
 *             return { recordUpdateStatus: ['The award has been saved.'] };
 *           }),
 *         },
 *       ],
 *     };
 *
 * `keep` and `keepEach` are in `world.ts`, lists with checksums in `records.ts`, request and reply
 * shapes in `operation.ts`. `clientEnvelope` refuses employees; `envelope` lets them ask as well, and
 * `employeeOf` then finds nobody but themselves. What changes an employee's job or pay goes through
 * `changeEmployee` in `employees/change-log.ts`, so that the reports of changes show it.
 */
const areas: Area[] = [
  signIn,
  lookups,
  employees,
  partners,
  dashboard,
  reports,
  payroll,
  timesheetImport,
  support,
  tasks,
  documents,
  setup,
  yearEnd,
  hrResources,
  benefits,
  onboarding,
  internal,
];

export const operations = served(areas.flatMap(({ operations }) => operations));
export const rights: Rights[] = areas.flatMap(({ rights = [] }) => rights);

/** One table of all; what stands in two would hide one of them. */
export function served(tables: Operations[]): Operations {
  const keys = tables.flatMap((table) => Object.keys(table));
  const twice = keys.filter((key, index) => keys.indexOf(key) !== index);
  if (twice.length) throw new Error(`Operations served twice: ${twice.join(', ')}.`);
  return Object.assign({}, ...tables) as Operations;
}
