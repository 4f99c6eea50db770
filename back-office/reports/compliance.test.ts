/*
 * Tests the property report and the certified payroll through their operations, in a sample world
 * whose day is 15 June 2026. The property test compares filtered lists with the full one. The
 * certified payroll test sends its own requests, as that operation uses a plain body and reply.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { operations } from '../areas.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, type Reply } from '../asking.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');

test('property is found by its dates and codes, and stands in the order asked for', async () => {
  // The fields given come last and so override the empty sort. When nothing is found the member is
  // absent, hence undefined.
  const list = async (fields: object) =>
    (await ask('clientPropertyTrackingRpt', { sort: '', ...fields }))
      .employeePropertyAssignmentReport as Reply[] | undefined;
  const all = (await list({ status: '', propertyCode: '' }))!;
  const laptops = await list({ propertyCode: 'LAP', sort: 'DEPT' });
  assert.ok(laptops?.length && laptops.length < all.length);
  const departments = laptops.map(({ sortedBy }) => sortedBy);
  assert.deepEqual(departments, departments.toSorted());
  // In a single department any order would pass as sorted.
  assert.ok(new Set(departments).size > 1);

  // filter keeps the order of the full list, so this checks the order along with the dates.
  const year = { issueBeginDate: '01/01/2024', issueEndDate: '12/31/2024' };
  assert.deepEqual(
    await list(year),
    all.filter(({ issueDate }) => issueDate.endsWith('2024')),
  );
  const returned = { returnBeginDate: '01/01/2024', returnEndDate: '12/31/2024' };
  assert.equal(await list(returned), undefined);
});

test('a certified payroll needs a project that has one, and a week with pay', async () => {
  // asking() wraps fields in JSONIN and unwraps JSONOUT, which this operation does not use, so the
  // session is opened by hand.
  const account = world.account('clara.client')!;
  const { token: sessionToken } = world.openSession(account, '1001');
  const certified = async (projectCode: string, workWeekEndingDate: string): Promise<Reply> => {
    const projectsPayNumbersEntry = [{ projectCode, payrollNumber: '7' }];
    const body = JSON.stringify({ sessionToken, workWeekEndingDate, projectsPayNumbersEntry });
    const request = new Request('http://back-office', { method: 'POST', body });
    return (await operations.getCertifiedReportData!(request, world)).json();
  };
  assert.deepEqual(await certified('GEN', '06-07-2026'), {
    errorMessage: [{ message: 'Project General has no certified payroll.' }],
  });
  // The project is accepted, but no paid period holds this week end, which lies after the world's
  // day.
  assert.deepEqual(await certified('EXP', '06-21-2026'), { response: null });
  const { response } = await certified('EXP', '06-07-2026');
  // latin1 maps each byte to one character, so the signature at the start of the PDF can be
  // matched as text.
  assert.match(Buffer.from(response, 'base64').toString('latin1'), /^%PDF/);
});
