/*
 * Sends requests through the real operations against a sample world and checks that three ways of
 * reporting payroll costs come to the same amount. It also checks the alternate start date and
 * that a company outside the user's reach is refused.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { operations } from '../areas.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { total, type Reply } from '../asking.ts';

test('the report for lenders, the estimator and its worksheet agree on payroll', async () => {
  // A fixed day, June 15, 2026, keeps the outcome independent of when the test runs.
  const world = sampleWorld({ today: new Date(2026, 5, 15) });
  const { token: sessionToken } = world.openSession(world.account('mona.many')!, '1001');
  const clientIds = ['1001', '1002'];
  // Later fields override the shared ones, which is how the last request names another company.
  const ask = async (key: EndpointKey, fields: object): Promise<Reply> => {
    const body = JSON.stringify({ dataIn: { sessionToken, clientIds, ...fields } });
    const request = new Request('http://back-office', { method: 'POST', body });
    return (await (await operations[key]!(request, world)).json()).d;
  };
  const days = ['01/01/2021', '02/28/2021'];
  // Both ends are the same day, so it doesn't matter which of them an operation prefers.
  const period = { loanStartDate: days[0], loanEndDate: days[1], loanDesiredEndDate: days[1] };

  const text = await ask('clientCovidWhsePppRpt', { startDate: days[0], endDate: days[1] });
  const { reportData } = JSON.parse(text);
  // Two companies times two months.
  assert.equal(reportData.length, 4);
  // Earnings include the excess, so it comes off before comparing with the estimator, which leaves
  // it out.
  const counted = reportData.reduce(
    (sum: number, { earnings, totalExcessCompDeductedLoanAmount: excess }: Reply) =>
      sum + earnings - excess,
    0,
  );
  const { eligibleCosts } = (await ask('clientCovidLoanEstimatorData', period)).content[0];
  const { totalEEEarningCostsUnder100: under, totalEEEarningCostsOver100: over } = eligibleCosts[0];
  // Months are rounded one by one.
  assert.ok(under > 0 && Math.abs(counted - under - over) < 1, `${counted} is ${under} + ${over}`);
  const { worksheetData } = (await ask('clientCovidWorksheet', period)).content[0];
  const texts = worksheetData.map((row: Reply) => ({ paid: String(row.cashCompensation) }));
  // Both work out the period in one piece from the same costs, so here even the cents must match.
  assert.equal(total(texts, 'paid'), (under + over).toFixed(2));

  // Biweekly payroll may begin its next period almost two weeks after the loan.
  const loan = { loanStartDate: '04/01/2020' };
  const { alternateEligibleData } = (await ask('clientCovidGetAlternateEligibility', loan))
    .content[0];
  assert.equal(alternateEligibleData[0].alternateStartDate, '04/13/2020');

  const refused = await ask('clientCovidLoanEstimatorData', { ...period, clientIds: ['1004'] });
  assert.equal(refused.errors.length, 1);
});
