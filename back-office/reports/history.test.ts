/*
 * Compares report answers with one another and with the sample world behind them. One world, dated
 * June 15, 2026, and one ask helper for client 1001 serve the three tests, which send operation
 * names with input and read rows out of the replies. The first two tests only read. The last one
 * changes a nickname in the shared world, so a test added after it sees the changed record.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readDay } from '../dates.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
const year = { dateStart: '01/01/2025', dateEnd: '12/31/2025' };

// Each money figure is reached by two routes, so an error in one report shows up as a mismatch
// with another.
test('the year of a company and of one employee agrees in all reports', async () => {
  const { employees401kSummaryReport: savers } = await ask('clientReportsGet401KSummary', {
    requestYear: '2025',
  });
  // Someone with a Roth contribution is picked so that the Roth comparison for one employee isn't
  // merely zero against zero.
  const { employeeId } = savers.find((row: Reply) => row.eeRothContribution !== '0.00');
  const own = savers.filter((row: Reply) => row.employeeId === employeeId);
  // The first pass asks for the whole client, the second for one employee, whose expected rows are
  // cut from the company's answer.
  for (const [about, expected] of [
    [{}, savers],
    [{ clientId: '1001', employeeId }, own],
  ]) {
    const { voucherSummaryReport: vouchers } = await ask('clientReportsGetVoucherSummaryReport', {
      ...year,
      ...about,
    });
    const { deductionSummary: deductions } = await ask('clientReportsDeductionCodeSummary', {
      ...year,
      ...about,
      deductionCode: 'ALL',
    });
    assert.equal(total(deductions, 'deductionAmount'), total(vouchers, 'payrollDeductions'));

    const { employees401kSummaryReportByDate: saved } = await ask(
      'clientReportsGet401KSummaryByDate',
      { ...year, ...about },
    );
    // Asking for the year 2025 and for 01/01/2025 to 12/31/2025 has to give the same rows in the
    // same order.
    assert.deepEqual(saved, expected);
    const roth = deductions.filter((row: Reply) => row.deductionCode === 'ROTH');
    assert.equal(total(saved, 'eeRothContribution'), total(roth, 'deductionAmount'));

    const { unemploymentWages: wages } = await ask('clientReportsUnemployementWages', {
      ...year,
      ...about,
      taxCode: 'All',
    });
    // The sum is put back into two decimals because adding fractions drifts: 0.1 + 0.2 only equals
    // "0.30" as text after toFixed(2).
    assert.equal(
      total(wages, 'grossWages'),
      (Number(total(wages, 'overLimit')) + Number(total(wages, 'sutaWages'))).toFixed(2),
    );
  }
});

test('codes, statuses and dates narrow the history reports', async () => {
  const { availableTaxStateCodes: states } = await ask('clientAvailableCodes', {
    taxStateCodes: true,
  });
  const { taxCode } = states.find((state: Reply) => state.stateCode === 'AZ');
  const { unemploymentWages } = await ask('clientReportsUnemployementWages', { ...year, taxCode });
  // An empty list would pass the check with every() below, so the length is asserted first.
  assert.ok(unemploymentWages.length);
  assert.ok(unemploymentWages.every((row: Reply) => row.taxDesc === 'AZ Unemployment'));

  const { ptoHoursTaken } = await ask('sharedReportsPtoHoursTaken', {
    ...year,
    absenceCode: 'SICK',
  });
  assert.ok(ptoHoursTaken.length);
  assert.ok(
    ptoHoursTaken.every(
      (row: Reply) => row.absenceCode === 'SICK' && row.absenceDate.endsWith('2025'),
    ),
  );

  const everybody = {
    employeeStatus: '',
    originalHireBeginDate: '',
    originalHireEndDate: '',
    lastHireBeginDate: '',
    lastHireEndDate: '',
  };
  const { employeeStatusReport: all } = await ask('sharedReportsStatusDownload', everybody);
  const { employeeStatusReport: recent } = await ask('sharedReportsStatusDownload', {
    ...everybody,
    lastHireBeginDate: '01/01/2024',
  });
  const since = all.filter((row: Reply) => readDay(row.lastHireDate) >= new Date(2024, 0, 1));
  // The hire date has to drop some people and keep others, or a filter that did nothing would pass
  // too.
  assert.ok(recent.length && recent.length < all.length);
  assert.deepEqual(recent, since);
});

test('a change in the record of an employee is reported at once', async () => {
  const { employeeId, clientId, personal } = world.employees.find(
    (employee) => employee.clientId === '1001' && employee.employment.statusCode === 'A',
  )!;
  const about = { employeeId, clientId };
  const { employeePersonalDetails } = await ask('clientEmployeeDetail', about);
  // The old nickname is taken out before the update, so the comparison doesn't depend on whether
  // the record is changed in place.
  const [before, after] = [personal.nickName, 'Pip'];
  // The details go back as they were read except for the nickname, so that is the change to
  // expect.
  await ask('clientEmployeeDetailUpdate', {
    ...about,
    employeePersonalDetails: [{ ...employeePersonalDetails[0], nickName: after }],
  });

  const dates = { dateStart: '06/15/2026', dateEnd: '12/31/2099' };
  const { employeePersonalChange } = await ask('clientReportsGetEmployeePersonalChange', {
    ...dates,
    ...about,
  });
  const [{ fieldName, beforeValue, afterValue }] = employeePersonalChange;
  assert.deepEqual([fieldName, beforeValue, afterValue], ['Nick Name', before, after]);
  const changes = async (employeeStatus: string) =>
    (await ask('sharedReportsWebChanges', { ...dates, employeeStatus })).webChanges;
  const [{ changeType, oldValue, newValue }] = await changes('A');
  assert.deepEqual([changeType, oldValue, newValue], ['Nick Name', before, after]);
  // The employee is active, so asking for status T finds nothing, and the field is then undefined
  // rather than an empty list.
  assert.equal(await changes('T'), undefined);
});
