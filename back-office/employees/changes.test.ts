import { rateText } from './find.ts';
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { dayText } from '../dates.ts';
import type { Call } from '../operation.ts';
import { checksum } from '../records.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { decide, makeOrRequest, requestsOf } from '../tasks/requests.ts';
import { changeEmployee, changeLog, payHistory } from './change-log.ts';
import { payRateOperations } from './pay-rate.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

function callAt(clientId: string): Call<object> {
  const account = world.accounts.find((account) => account.clientIds.includes(clientId))!;
  const session = world.openSession(account, clientId);
  return { world, session, client: world.client(clientId), input: { typeCode: 'SE' }, origin: '' };
}

test('the past of all employees leads up to what they are paid today', () => {
  const raised = world.employees.filter((employee) => payHistory(world, employee).length);
  assert.ok(raised.length);
  for (const employee of raised) {
    const changes = payHistory(world, employee);
    assert.equal(changes[0].rateOfPay, rateText(employee.compensation.payRate));
    changes
      .slice(1)
      .forEach((change, index) => assert.equal(change.rateOfPay, changes[index].rateOfPayBefore));
    assert.equal(changeLog(world, employee).at(-1)!.reason, 'Hired');
  }
});

test('a change is noted, or waits where the company approves its type', () => {
  for (const [clientId, waits] of [
    ['1001', false],
    ['1002', true],
  ] as const) {
    const call = callAt(clientId);
    const employee = world.employees.find(
      ({ employment, ...employee }) =>
        employee.clientId === clientId && employment.statusCode === 'A',
    )!;
    const before = employee.employment.typeCode;
    const make = () =>
      changeEmployee(call, employee, () => (employee.employment.typeCode = 'SE'), {
        reason: 'Season',
      });
    assert.match(makeOrRequest(call, employee, 'ST', {}, make), waits ? /waits/ : /saved/);
    if (waits) {
      assert.match(makeOrRequest(call, employee, 'ST', {}, make), /earlier request.*cancelled/);
      assert.equal(employee.employment.typeCode, before);
      decide(call, requestsOf(world, call.client).at(-1)!);
    }
    const [{ effectiveDate, reason, fields }] = changeLog(world, employee);
    assert.deepEqual([effectiveDate, reason], [dayText(world.today), 'Season']);
    assert.deepEqual(fields, [{ field: 'employment.typeCode', before, after: 'SE' }]);
  }
});

test('a raise and a new job wait side by side where the company approves both', async () => {
  const call = callAt('1002');
  const { session } = call;
  const employee = world.employees.findLast(({ clientId }) => clientId === '1002')!;
  const { employeeId, clientId, employment, compensation } = employee;
  const before = structuredClone({ employment, compensation });
  const request = new Request('http://back-office', {
    method: 'POST',
    body: JSON.stringify({
      JSONIN: {
        sessionToken: session.token,
        employeeId,
        clientId,
        employeeComRecordChecksum: checksum(employment),
        employeePayRecordChecksum: checksum(compensation),
        newPayRate: compensation.payRate + 1,
        newPayPerCode: 'H',
        newStandardHours: compensation.standardHours,
        newDefaultTimeSheetHours: compensation.timeSheetHours,
        newPayMethodCode: compensation.payMethodCode,
        newNextPayReview: compensation.nextPayReview,
        newLastPerformanceReview: compensation.lastReviewDate,
        newNextPerformanceReview: compensation.nextPerformanceReview,
        newSupervisorId: employment.supervisorId,
        payRateEffectiveDate: '',
        newJobCode: 'NEW',
        jobChangeStartDate: '06/01/2026',
      },
    }),
  });
  await payRateOperations.clientEmployeeSetPayRateChange!(request, world);
  assert.deepEqual({ employment, compensation }, before);
  const waiting = requestsOf(world, call.client).slice(-2);
  assert.deepEqual(
    waiting.map(({ type }) => type),
    ['PR', 'PC'],
  );
  waiting.forEach((request) => decide(call, request));
  assert.deepEqual(
    [employment.jobCode, compensation.payRate],
    ['NEW', before.compensation.payRate + 1],
  );
});
