import { rateText } from './find.ts';
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { dayText, readDay } from '../dates.ts';
import { annualPay } from '../ledger/pay-periods.ts';
import type { Employee } from '../model.ts';
import type { Call } from '../operation.ts';
import { checksum } from '../records.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { decide, makeOrRequest, requestsOf } from '../tasks/requests.ts';
import { asPlanned, changeEmployee, changeLog, payHistory } from './change-log.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

function callAt(clientId: string): Call<object> {
  const account = world.accounts.find((account) => account.clientIds.includes(clientId))!;
  const session = world.openSession(account, clientId);
  return { world, session, client: world.client(clientId), input: { typeCode: 'SE' }, origin: '' };
}

/** What the dialog "Pay Rate Change" sends: all that it has read, but for what was changed. */
async function changePay(employee: Employee, changes: object): Promise<string[]> {
  const { employeeId, clientId, employment, compensation } = employee;
  const reply = await asking(world, clientId)('clientEmployeeSetPayRateChange', {
    employeeId,
    clientId,
    employeeComRecordChecksum: checksum(employment),
    employeePayRecordChecksum: checksum(compensation),
    newPayRate: rateText(compensation.payRate),
    newPayPerCode: 'H',
    newStandardHours: compensation.standardHours,
    newDefaultTimeSheetHours: compensation.timeSheetHours,
    newPayMethodCode: compensation.payMethodCode,
    newNextPayReview: compensation.nextPayReview,
    newLastPerformanceReview: compensation.lastReviewDate,
    newNextPerformanceReview: compensation.nextPerformanceReview,
    newSupervisorId: employment.supervisorId,
    payRateEffectiveDate: '',
    newJobCode: employment.jobCode,
    jobChangeStartDate: employment.jobDate,
    ...changes,
  });
  return reply.errorMessage ?? reply.recordUpdateStatus;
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
  const employee = world.employees.findLast(({ clientId }) => clientId === '1002')!;
  const { employment, compensation } = employee;
  const before = structuredClone({ employment, compensation });
  await changePay(employee, {
    newPayRate: compensation.payRate + 1,
    newJobCode: 'NEW',
    jobChangeStartDate: '06/01/2026',
  });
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

test('pay for more than an hour comes to the same in a year, whatever hours somebody works', async () => {
  for (const [payGroup, newStandardHours] of [
    ['WK', 24],
    ['BW', 48],
  ] as const) {
    const employee = world.employees.find(
      ({ clientId, compensation }) => clientId === '1001' && compensation.payGroup === payGroup,
    )!;
    for (const [newPayPerCode, newPayRate] of Object.entries({
      H: 25,
      W: 600,
      B: 1200,
      S: 1300,
      M: 2600,
      Y: 31200,
    })) {
      employee.compensation.payRate = 1;
      await changePay(employee, { newPayRate, newPayPerCode, newStandardHours });
      assert.equal(annualPay(employee.compensation).toFixed(2), '31200.00', newPayPerCode);
    }
  }
});

test('a planned raise ends with the old rate from its day on, not with other hours', async () => {
  const employee = world.employees.findLast(({ clientId }) => clientId === '1001')!;
  const { compensation } = employee;
  Object.assign(compensation, { payRate: 20, standardHours: 40 });
  const payRateEffectiveDate = '07/06/2026';
  const planned = () => {
    const { payRate, standardHours } = asPlanned(
      world,
      employee,
      readDay(payRateEffectiveDate),
    ).compensation;
    return [payRate, standardHours];
  };
  await changePay(employee, { newPayRate: 25, payRateEffectiveDate });
  await changePay(employee, { newStandardHours: 32, payRateEffectiveDate });
  await changePay(employee, { newDefaultTimeSheetHours: 32, payRateEffectiveDate });
  assert.deepEqual(planned(), [25, 32]);
  await changePay(employee, { newStandardHours: 36 });

  const taken = await changePay(employee, { payRateEffectiveDate });
  assert.deepEqual(taken, [
    'The pay rate change has been saved.',
    'It replaces the planned pay rate of 25.00.',
  ]);
  assert.deepEqual(planned(), [20, 36]);
  assert.deepEqual(await changePay(employee, { payRateEffectiveDate }), ['Nothing was changed.']);
  const changes = payHistory(world, employee).map((change) =>
    [
      change.rateOfPayBefore,
      change.standardHoursBefore,
      change.rateOfPay,
      change.standardHours,
    ].join(' '),
  );
  assert.deepEqual(changes.slice(0, 4), [
    '25.00 32 20.00 36',
    // What is changed today goes on from today's pay.
    '20.00 40 20.00 36',
    '20.00 40 20.00 32',
    '20.00 40 25.00 40',
  ]);
});

test('who plans another job is told which one it replaces, or will once it is approved', async () => {
  for (const [clientId, replaces] of [
    ['1001', 'It replaces'],
    ['1002', 'Once approved, it replaces'],
  ] as const) {
    const employee = world.employees.findLast((one) => one.clientId === clientId)!;
    const [first, second] = world.client(clientId).jobs;
    employee.pendingJob = { jobCode: first.code, jobDate: '07/06/2026' };
    const plan = { newJobCode: second.code, jobChangeStartDate: '07/13/2026' };
    const [, told] = await changePay(employee, plan);
    assert.equal(told, `${replaces} the change to ${first.description} on 07/06/2026.`);
  }
});
