import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { garnishments } from '../ledger/garnishments.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import type { Employee } from '../model.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { requestsOf } from '../tasks/requests.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

const ask = asking(world, world.openSession(world.account('mona.many')!, '1001'));

function transfer({ employeeId, clientId }: Employee, toClientId: string) {
  const work = {
    toJobCode: 'MANAGER',
    toLocationCode: 'W01',
    toDepartmentCode: 'ADMN',
    toDivisionCode: 'NRTH',
    toProjectCode: '',
    toPayGroup: 'WK',
    toPayMethod: 'S',
    toPayRate: '52000.00',
    toPayRateUnitOfMeasure: 'Year',
    toStandardHours: '32',
  };
  const details = {
    toClientId,
    toEmployeeLastHireDate: '06/15/2026',
    toEmployeeType: 'FT',
    toEmployeeNumber: '',
    toEmployeeClockNumber: '',
    toEmployeeSupervisor: '',
  };
  return ask('clientUpdEmployeeShareDetail', {
    clientId,
    employeeId,
    employeeTransferFlag: true,
    employeeSecondCompanyDetails: [details],
    employmentSecondCompanyDetails: [work],
    deductionsSecondCompanyDetails: [{ toBenefitGroup: 'FT' }],
  });
}

const employments = ({ employeeId }: Employee) =>
  world.employees
    .filter((employee) => employee.employeeId === employeeId)
    .map(({ clientId, employment }) => `${clientId} ${employment.statusCode}`);

test('a transfer moves the employment, and waits where the company approves terminations', async () => {
  const [first, second] = ['1001', '1002'].map((id) =>
    world.employees.find((one) => one.clientId === id && one.employment.statusCode === 'A')!,
  );
  await transfer(first, '1002');
  assert.deepEqual(employments(first), ['1001 TM', '1002 A']);
  assert.equal(world.employees.at(-1)!.compensation.payRate, 31.25);

  const { recordUpdateStatus } = await transfer(second, '1001');
  assert.deepEqual(recordUpdateStatus, ['The transfer waits for approval.']);
  assert.deepEqual(employments(second), ['1002 A']);
  requestsOf(world, world.client('1002')).at(-1)!.make();
  assert.deepEqual(employments(second), ['1002 TM', '1001 A']);

  const { supportCaseReport } = await transfer(world.employees.at(-1)!, '1003');
  assert.deepEqual(supportCaseReport, [{ supportCaseFlag: true }]);
});

test('each garnishment is taken from its first day on, by a check of its own to the payee', () => {
  const isDue = new Set<boolean>();
  for (const { employee, docketNumber, payeeId, startDate, amount } of garnishments(world)) {
    const checks = paymentsTo(world, employee)
      .flatMap(({ voucher }) => voucher.deductions)
      // A void takes its check back.
      .filter((line) => line.docket?.docketNumber === docketNumber && line.amount > 0);
    isDue.add(checks.length > 0);
    assert.equal(checks.length > 0, new Date(startDate) <= world.today);
    assert.equal(new Set(checks.map((line) => line.docket!.checkNumber)).size, checks.length);
    assert.ok(checks.every((line) => line.docket!.payeeId === payeeId && line.amount <= amount));
  }
  assert.equal(isDue.size, 2);
});
