/*
 * Checks the reports on staff mostly by holding answers against each other: two reports must agree
 * on the same people, or a filtered answer must equal the full one filtered here. The tests ask
 * for operations by name and share one sample world with a fixed today.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readDay } from '../dates.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

/**
 * Months count from 0, so this is 15 June 2026. The dates asked for below depend on it.
 */
const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
const active = [{ status: 'A' }];

test('the census counts whom the charts of the workforce count', async () => {
  const { employeeBirthdays } = await ask('clientReportsGetBirthdays', { birthMonth: '03' });
  const filters = { employeeStatus: 'ACTIVE', employeeBirthMonth: '03' };
  const { employeeCensus } = await ask('clientReportsGetCensusReport', filters);
  // Two empty lists would pass the next comparison, so the sample must have somebody born in
  // March.
  assert.ok(employeeCensus.length);
  assert.equal(employeeCensus.length, employeeBirthdays.length);
  const women = await ask('clientReportsGetCensusReport', { ...filters, employeeGender: 'F' });
  const isWoman = ({ gender }: Reply) => gender === 'Female';
  // The filter sends a letter while the rows hold the word; the order of the rows must be the same
  // too.
  assert.deepEqual(women.employeeCensus, employeeCensus.filter(isWoman));
  const all = await ask('clientReportsGetCensusReport', { employeeStatus: 'ACTIVE' });
  const { grandTotals } = await ask('clientGetEmployeeStatusDetails');
  assert.equal(all.employeeCensus.length, grandTotals[0].activeEmployees);
});

test('joined companies are listed together, and each record is found at its own', async () => {
  const askForAll = asking(world, '1003');
  const own = await ask('clientReportsGetEmployeeListingReport', { statusArr: active });
  // The set keeps each client once, so a row of any other company would add a second entry, and an
  // empty list fails as well.
  assert.deepEqual([...new Set(own.employeesList.map((row: Reply) => row.clientId))], ['1001']);
  const { employeesList } = await askForAll('clientReportsGetEmployeeListingReport', {
    statusArr: active,
    clientJoin: true,
  });
  const { clientId, employeeId, employeeName } = employeesList.find(
    (row: Reply) => row.clientId === '1002',
  );
  const { employeeDetail } = await askForAll('clientReportsGetEmpViewListingReport', {
    clientId,
    employeeId,
  });
  // A listed name begins with the last name, which ties the detail to the person picked from the
  // list.
  assert.ok(employeeName.startsWith(employeeDetail[0].employeeLastName));
});

test('the months of a year hold all its terminations, with their pay in the totals', async () => {
  const key = 'clientReportsHRTermination';
  const year = await ask(key, { year: '2025', month: 'ALL' });
  const [footer] = year.employeeTerminationsfooter;
  assert.equal(footer.totalTerminated, year.employeeTerminations.length);
  assert.equal(footer.totalAnnualPay.toFixed(2), total(year.employeeTerminations, 'annualPay'));
  const months = Array.from({ length: 12 }, (_, month) => String(month + 1).padStart(2, '0'));
  const each = await Promise.all(months.map((month) => ask(key, { year: '2025', month })));
  // A month without terminations answers with a message and no list, so the default keeps
  // `flatMap` from adding `undefined`.
  const found = each.flatMap(({ employeeTerminations = [] }) => employeeTerminations);
  assert.equal(found.length, year.employeeTerminations.length);
  const dates = { dateStart: '01/01/2025', dateEnd: '12/31/2025' };
  // The same span given as two dates must lead to the same rows and the same footer.
  assert.deepEqual(await ask(key, dates), year);
});

test('reviews are due in their month, and open until they are held', async () => {
  const filters = {
    month: '06',
    year: '2026',
    employeeType: 'FT',
    division: 'ALL',
    department: 'ALL',
    reviewType: 'PROB',
    lowAnnual: 0,
    highAnnual: 0,
  };
  const due = await ask('clientReportsReviews', { ...filters, openReview: false });
  const open = await ask('clientReportsReviews', { ...filters, openReview: true });
  const isEarlier = ({ dateDue }: Reply) => readDay(dateDue) < new Date(2026, 5, 1);
  // Without a review due before June the comparison below could not tell the two answers apart.
  assert.ok(open.employeeReviewsReport.some(isEarlier));
  assert.deepEqual(
    due.employeeReviewsReport ?? [],
    open.employeeReviewsReport.filter((row: Reply) => !isEarlier(row)),
  );
});

test('skills are those of the chosen statuses, certified in the chosen time', async () => {
  const all = { skillCode: 'ALL', employeeStatus: [], dateStart: '', dateEnd: '' };
  const { skillTracking } = await ask('clientReportsSkillsTracking', all);
  const some = await ask('clientReportsSkillsTracking', {
    skillCode: 'FRK',
    employeeStatus: active,
    dateStart: '01/01/2025',
    dateEnd: '06/30/2025',
  });
  // Dates are written month first, so the pattern accepts January to June 2025, the span of the
  // request.
  const isAsked = ({ status, certDate }: Reply) =>
    status === 'Active' && /^0[1-6].*2025$/.test(certDate);
  assert.ok(some.skillTracking.length);
  assert.deepEqual(some.skillTracking, skillTracking.filter(isAsked));
});
