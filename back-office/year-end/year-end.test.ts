/*
 * Tests the year-end calls against one sample world whose date is fixed in January 2027. Some
 * tests call the W-2 functions directly; the others send requests through `operations`, as a
 * screen would. All share the world, so what one test saves is there for those after it. The last
 * one depends on that within itself: it saves, submits and reopens the same year step by step.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { operations } from '../areas.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { amountText, sum } from '../ledger/money.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { w2, w2Holders, w2Years } from './w2s.ts';

/**
 * Month 0 is January. 2026 is thus the latest year with W-2s, and 2027 already has payments but no
 * forms.
 */
const world = sampleWorld({ today: new Date(2027, 0, 15) });

/** Asks as a sample user, with a plain object and no envelope. */
function asking(userId: string) {
  const account = world.account(userId)!;
  const [clientId] = account.clientIds;
  const sessionToken = world.openSession(account, clientId).token;
  // `fields` is spread last, so a test can replace the session's client or token with its own.
  return async (key: EndpointKey, fields: object) => {
    const body = JSON.stringify({ sessionToken, clientId, ...fields });
    const request = new Request('http://back-office', { method: 'POST', body });
    return operations[key]!(request, world);
  };
}

test('a W-2 agrees with the pay stubs of its year', () => {
  const client = world.client('1001');
  const [[employee, vouchers]] = w2Holders(world, client, '2026');
  const stubs = paymentsTo(world, employee).filter(({ batch }) => batch.payDate.endsWith('2026'));
  // Adds up the tax by its description, while `w2` picks it by the start of its code. The two
  // agree only if both find the same lines.
  const withheld = sum(
    stubs.flatMap(({ voucher }) => voucher.taxes),
    ({ description, amount }) => (description === 'Federal Income Tax' ? amount : 0),
  );
  // If nothing was withheld, two zeros would agree and prove nothing.
  assert.ok(withheld > 0);
  const lines = w2(client, employee, '2026', vouchers, false);
  assert.ok(lines.includes(`2  Federal income tax: $${amountText(withheld)}`));
});

test('a W-2 is there once its year is over', async () => {
  const employee = world.employees.find(
    ({ employeeId }) => employeeId === world.account('emma.employee')!.employeeIds['1001'],
  )!;
  // Payments in 2027 must exist, or the missing W-2 would not show that the unfinished year is
  // held back.
  assert.ok(paymentsTo(world, employee, 2027).length);
  assert.equal(w2Years(world, employee)[0], '2026');
  assert.equal(w2Holders(world, world.client('1001'), '2027').size, 0);
});

test('a corrected W-2 takes the place of the first in the list of the company', async () => {
  const ask = asking('clara.client');
  const { results } = await (
    await ask('getDynamicW2EmpYears', { action: 'getW2EEs', taxYear: '2026' })
  ).json();
  const [corrected, regular] = [results.w2cLists, results.w2Lists].map((list: { eeId: string }[]) =>
    list.map(({ eeId }) => eeId),
  );
  // Two empty lists would have nothing in common either, so both need people before the next check
  // means anything.
  assert.ok(corrected.length && regular.length);
  assert.ok(!corrected.some((employeeId: string) => regular.includes(employeeId)));
});

test('employees get only their own forms, and nobody more than 300 at once', async () => {
  const ask = asking('emma.employee');
  const { employeeIds } = world.account('emma.employee')!;
  const form = { taxYear: '2026', w2cFlag: false };
  const own = await ask('getDynamicW2EmpPDFFormData', {
    ...form,
    employeeIds: [employeeIds['1001']],
  });
  assert.ok((await own.json()).response);
  const other = await ask('getDynamicW2EmpPDFFormData', { ...form, employeeIds: ['E10001'] });
  // These calls answer a refusal with a plain `true` here, unlike the employer's copies, which
  // list texts.
  assert.equal((await other.json()).errorMsg, true);

  // This client needs more than 300 people with a W-2 for the case of 301 to be reached.
  const askForFarm = asking('lara.large');
  const list = await askForFarm('svYEW2EmployersCopyGetEmployeeList', { formYear: '2026' });
  const ids = (await list.json()).employeeList.map(
    (row: { employeeFormId: string }) => row.employeeFormId,
  );
  // The limit itself is still allowed: 300 forms give a PDF, one more gives a refusal as JSON.
  for (const [count, type] of [
    [300, 'application/pdf'],
    [301, 'application/json'],
  ] as const) {
    const employeeFormIds = ids.slice(0, count).join();
    const copies = { year: '2026', requestType: 'W2', employeeFormIds };
    const file = await askForFarm('svYeDownloadCopies', copies);
    assert.equal(file.headers.get('Content-Type'), type);
  }
});

test('a submitted consideration is closed until it is opened again', async () => {
  const account = world.account('clara.client')!;
  const sessionToken = world.openSession(account, '1001').token;
  const ask = async (key: EndpointKey, fields: object = {}) => {
    // The consideration calls wrap request and reply in an envelope, so `asking` with its plain
    // body doesn't fit here.
    const body = JSON.stringify({ JSONIN: { sessionToken, year: 2027, ...fields } });
    const request = new Request('http://back-office', { method: 'POST', body });
    return (await (await operations[key]!(request, world)).json()).JSONOUT.responseBody;
  };
  // Each change makes the former checksum stale, so the steps below fetch a new one before they go
  // on.
  const version = async () => {
    const { w2ConsiderationsHeader } = await ask('getW2Considerations');
    return { recordChecksum: w2ConsiderationsHeader[0].recordChecksum };
  };
  const status = async (year = 2027) => {
    const { yeConsiderations } = await ask('clientYEConsiderationStatus', { year });
    return yeConsiderations[0].status;
  };
  // The empty `w2Index` makes each save a new entry instead of a change to an existing one.
  const entry = { employeeId: 'E10001', itemCode: 2, amountPaid: 5, w2Index: '' };

  assert.equal(await status(2026), 'PAST DUE');
  assert.equal(await status(), 'NOT STARTED');
  const first = await version();
  await ask('updateW2Considerations', { ...first, ...entry });
  assert.equal(await status(), 'IN PROGRESS');
  // The year is still open and the entry is valid, so only the used checksum can be the reason for
  // the refusal.
  assert.ok((await ask('updateW2Considerations', { ...first, ...entry })).errorMessage);

  await ask('submitW2Considerations', await version());
  assert.equal(await status(), 'SUBMITTED');
  // The checksum is fresh this time, which leaves the submission as the reason.
  assert.ok((await ask('updateW2Considerations', { ...(await version()), ...entry })).errorMessage);
  const again = { ...(await version()), actionType: 'MODIFY' };
  await ask('updateYEW2ConsiderationsSubmit', again);
  // Not "NOT STARTED": opening the year again keeps the rows that were submitted.
  assert.equal(await status(), 'IN PROGRESS');
});
