/*
 * Tests a termination for tomorrow and then one for today, on the same leader. Today is fixed as
 * June 15, 2026, so the dates in the requests keep their meaning. The second step relies on the
 * first having left the employment and the team as they were.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { checksum } from '../records.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
const people = world.employees.filter(({ clientId }) => clientId === '1001');
const active = people.filter(({ employment }) => employment.statusCode === 'A');

test('who leaves later works until then; who leaves today hands over the people and the pay', async () => {
  // The supervisor is read afresh on each call, so the result follows the changes that the
  // operation makes to these same records.
  const led = (employeeId: string) =>
    active.filter(({ employment }) => employment.supervisorId === employeeId);
  // The leader needs a team, deposits and a supervisor of their own, or the checks at the end
  // would have nothing to show.
  const leader = active.find(
    ({ employeeId, deposits, employment }) =>
      led(employeeId).length && deposits.length && employment.supervisorId,
  )!;
  const { employeeId, clientId, employment, deposits } = leader;
  const followers = led(employeeId);
  const [successor] = followers;
  const supervisorBefore = employment.supervisorId;
  // The checksum is taken anew for each request, from the employment as it is by then.
  const leave = (terminationDate: string) =>
    ask('clientEmployeeSetTermination', {
      employeeId,
      clientId,
      recordChecksum: checksum(employment),
      statusCode: 'TM',
      terminationDate,
      reasonCode: 'RET',
      rehireOk: false,
      turnOffACH: true,
      supervisorId: successor.employeeId,
      qualifyingEvent: 'Termination of Employment',
      lastDayWorked: terminationDate,
    });

  await leave('06/16/2026');
  assert.deepEqual([employment.statusCode, led(employeeId)], ['A', followers]);
  await leave('06/15/2026');
  const { statusCode, statusDate, terminationReason, rehireOkay } = employment;
  assert.deepEqual(
    [statusCode, statusDate, terminationReason, rehireOkay],
    ['TM', '06/15/2026', 'Retired', 'N'],
  );
  assert.ok(deposits.every(({ depositLineStatusCode }) => depositLineStatusCode === 'ST-002'));
  // The successor was the first of the team and now leads the rest of it.
  assert.deepEqual(led(successor.employeeId), followers.slice(1));
  assert.equal(successor.employment.supervisorId, supervisorBefore);
});
