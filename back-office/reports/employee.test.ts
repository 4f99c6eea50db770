/*
 * Checks the employee reports by comparing what different operations say about the same pays. Both
 * tests ask one sample world, built once with a fixed day, so the periods named in them stay in
 * the past.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readDay } from '../dates.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

/**
 * Months count from zero, so 5 is June.
 */
const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
const people = world.employees.filter(({ clientId }) => clientId === '1001');

test('every pay is at the rate of its time', async () => {
  let raised = 0;
  for (const { employeeId } of people.slice(0, 30)) {
    const { compensationHistory = [] } = await ask('employeeReportsPayHistory', { employeeId });
    // The day itself is excluded: a raise has to take effect after 01/01/2024.
    const raise = compensationHistory.find(
      ({ effectiveDate }: Reply) => readDay(effectiveDate) > new Date(2024, 0, 1),
    );
    if (!raise) continue;
    raised += 1;
    const { payStubInfo } = await ask('employeeReportsPayStubs', {
      employeeId,
      payStubInfo: true,
      year: raise.effectiveDate.slice(6),
    });
    // The first stub must show the new rate and the last one the old rate, so this relies on stubs
    // coming newest first and on pays at both sides of the raise.
    const rates = [payStubInfo[0], payStubInfo.at(-1)].map(async ({ voucherNumber }) => {
      const stub = { employeeId, payStubDetail: true, voucherNumber };
      const { payStubDetail } = await ask('employeeReportsPayStubs', stub);
      return Number(payStubDetail[0].payRate).toFixed(2);
    });
    assert.deepEqual(await Promise.all(rates), [raise.payRate, raise.payRateBefore]);
  }
  // Employees without a raise are skipped above, so at least six must have been compared.
  assert.ok(raised > 5);
});

test('the vouchers and the inquiry of a quarter agree, and a person without any is told so', async () => {
  const employee = { employeeId: people[0].employeeId };
  const { summaryData } = await ask('employeeReportsPayrollInquiry', {
    ...employee,
    year: '2026',
    period: 'Q1',
  });
  const { voucherDetailReport } = await ask('sharedReportsVoucherDetail', {
    ...employee,
    dateStart: '01/01/2026',
    dateEnd: '03/31/2026',
  });
  const summary = summaryData[0].summaryDetails;
  // The numbers are positions in the summary; position 2, the taxes, is not compared.
  for (const [line, column] of [
    [0, 'grossPay'],
    [1, 'payrollDeductions'],
    [3, 'netPay'],
  ] as const) {
    assert.equal(total([summary[line]], 'periodAmount'), total(voucherDetailReport, column));
  }
  const none = { ...employee, dateStart: '01/01/2020', dateEnd: '01/31/2020' };
  assert.ok((await ask('sharedReportsVoucherDetail', none)).responseInfo);
});
