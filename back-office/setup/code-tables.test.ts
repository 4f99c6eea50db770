/*
 * Retires a division in one sample world and follows what becomes of it in the codes on offer and
 * in an employee's record; the steps build on each other.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { sampleWorld } from '../sample/sample-world.ts';

/**
 * A fixed day keeps the sample people the same on every run.
 */
const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');

test('a retired code is no longer on offer, but stays with those who have it', async () => {
  const [north] = (await ask('clientSetupGetDivision')).companyDivisions;
  const retired = { ...north, divisionObsolete: true };
  assert.ok((await ask('clientSetupSetDivision', retired)).recordUpdateStatus);
  // Sends the first reading again, which the retirement has made outdated.
  assert.match((await ask('clientSetupSetDivision', north)).errorMessage[0], /someone else/);

  const offered = (await ask('clientAvailableCodes', { division: true })).availableCompanyDivisions;
  assert.deepEqual(
    offered.map(({ divisionCode }: { divisionCode: string }) => divisionCode),
    ['STH'],
  );
  const inNorth = world.employees.find(({ employment }) => employment.divisionCode === 'NRTH')!;
  const { employmentDetailsSection } = await ask('clientEmployeeEmployment', {
    employeeId: inNorth.employeeId,
    clientId: inNorth.clientId,
  });
  // The description is still found for a code no longer offered.
  assert.equal(employmentDetailsSection[0].homeDivisionDescription, 'North');
});
