/*
 * Checks the reports on the workforce of one client against its sample employees and against sums
 * over the reports' own rows. All tests share one world, and the second takes a supervisor away
 * from an employee in it, so whatever runs afterwards must not count on that supervisor.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { peopleOf } from '../employees/find.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, type Reply } from '../asking.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
const people = peopleOf(world, world.client('1001'));
/**
 * The year that ends on the sample's today, with that day included.
 */
const year = { dateStart: '06/16/2025', dateEnd: '06/15/2026' };
/**
 * Turns each value into a number first, as some reports write their counts as text, and adding
 * those would join them.
 */
const count = (rows: Reply[], name: string) =>
  rows.reduce((sum, row) => sum + Number(row[name]), 0);

test('everybody is counted once, and who has left in the group that they left', async () => {
  const { employeeStatistics } = await ask('clientReportsEmployeeStatistics');
  assert.equal(count(employeeStatistics, 'count'), people.length);

  const { turnOverReport } = await ask('clientReportTurnOver', { ...year, reportType: 'LOCATION' });
  const isTotal = ({ employeeName }: Reply) => employeeName.includes('TOTALS');
  const groups = turnOverReport.filter(isTotal);
  // The grand total comes last. Taking it off leaves only the subtotals in `groups`, so that the
  // sums below do not count everybody twice.
  const all = groups.pop();
  const left = turnOverReport.filter((row: Reply) => row.terminationDate);
  assert.ok(left.length);
  assert.equal(all.terminationCount, String(left.length));
  assert.equal(count(groups, 'terminationCount'), left.length);
  // The parts of the year must add up to the number of employee rows. The grand total is no longer
  // in `groups` but still in the report, hence the 1: of 30 rows with 4 subtotals, 30 - 4 - 1 = 25
  // are employees.
  assert.equal(count(groups, 'partOfYearWorked'), turnOverReport.length - groups.length - 1);
});

test('a change of an employee is reported by its effective or its entry date', async () => {
  // The employee needs a supervisor to begin with, or there would be no change to report.
  const { employeeId, clientId, employment } = people.find(
    ({ employment }) => employment.statusCode === 'A' && employment.supervisorId,
  )!;
  const fields = { employeeId, clientId };
  const { employeeSupervisory, employeePerformanceReview } = await ask(
    'clientEmployeeGetSupervisorChange',
    fields,
  );
  // Read before the call, because the call may change this very record.
  const before = employment.supervisorId;
  await ask('clientEmployeeSetSupervisorChange', {
    ...fields,
    employeeSupervisory: { ...employeeSupervisory[0], currentSupervisorEmployeeId: '' },
    employeePerformanceReview: employeePerformanceReview[0],
  });
  // The change must be found by either kind of date. The range starts on the sample's today and
  // ends far ahead, so a later effective date would fall into it too.
  for (const dateType of [true, false]) {
    const { employeeChanges } = await ask('clientReportsGetEmployeeChange', {
      dateStart: '06/15/2026',
      dateEnd: '12/31/2099',
      dateType,
    });
    const change = employeeChanges.find((row: Reply) => row.changeType === 'Supervisor Id');
    assert.deepEqual([change.employeeId, change.valueBefore], [employeeId, before]);
  }
});

test('filters of events and I-9 forms filter, and only W-2 addresses of their own are listed', async () => {
  const { eventTracking } = await ask('clientReportsEventTracking', { ...year, eventCode: 'TRN' });
  // `every` is true for an empty list, so the length is checked first; the same goes for the forms
  // below.
  assert.ok(eventTracking.length);
  assert.ok(eventTracking.every((row: Reply) => row.eventDescription === 'Training'));

  // The request names the department by its code, while the rows carry the description.
  const forms = { location: 'All', department: 'BAKE', dateRenewal: '12/31/2027' };
  const { employeeI9VerificationStatus } = await ask('clientReportsI9VerificationStatus', forms);
  assert.ok(employeeI9VerificationStatus.length);
  assert.ok(employeeI9VerificationStatus.every((row: Reply) => row.department === 'Bakery'));

  const { employeeAddresses } = await ask('clientReportsW2AddressChange');
  // The upper limit shows that the report picks out some employees and does not simply list them
  // all.
  assert.ok(employeeAddresses.length && employeeAddresses.length < people.length / 2);
  assert.ok(employeeAddresses.every((row: Reply) => row.address1 !== row.w2Address1));

  const { supervisorByDepartment } = await ask('clientReportsGetSupervisorDeptReport');
  assert.ok(supervisorByDepartment.some((row: Reply) => row.supervisorName));
});
