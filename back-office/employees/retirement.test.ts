import assert from 'node:assert/strict';
import { test } from 'node:test';
import { asking } from '../asking.ts';
import { addDays, dayText } from '../dates.ts';
import { payPeriods } from '../ledger/pay-periods.ts';
import { deferrals, retirementLoans } from '../ledger/retirement.ts';
import { payee } from '../ledger/payee.ts';
import { sampleEarnings } from '../ledger/sample-ledger.ts';
import { writeVoucher } from '../ledger/voucher.ts';
import { sampleWorld } from '../sample/sample-world.ts';

/** A Monday: nobody is paid today. */
const today = new Date(2026, 5, 15);
const world = sampleWorld({ today });
const clientId = '1001';
const employee = world.employees.find(
  (employee) =>
    employee.clientId === clientId &&
    employee.employment.statusCode === 'A' &&
    employee.compensation.payGroup === 'WK' &&
    !deferrals(world, employee).length &&
    !retirementLoans(world, employee).length,
)!;

const ask = asking(world, clientId, { employeeId: employee.employeeId, clientId });

/** What each of the coming pays takes under a code. */
function taken(code: string, weeks: number): number[] {
  const paid = payee(world, employee);
  return payPeriods('WK', today, addDays(today, 7 * weeks)).map((period) => {
    const earnings = sampleEarnings(world, paid, period);
    const { deductions } = writeVoucher('1', paid, world.client(clientId), period, earnings);
    return deductions.find(({ deductionCode }) => deductionCode === code)?.amount ?? 0;
  });
}

test('deferrals are taken from the pays between their day and the next line', async () => {
  const add = (days: number, rothAmount: number) =>
    ask('clientEmpUpd401KDeferralsData', {
      detailEffectiveDate: dayText(addDays(today, days)),
      rothAmount,
      deferralRecordChecksum: 'null',
    });
  assert.ok((await add(0, 10)).recordUpdateStatus);
  assert.ok((await add(14, 25)).recordUpdateStatus);
  assert.match((await add(14, 30)).errorMessage[0], /already/);
  assert.deepEqual(taken('ROTH', 4), [10, 10, 25, 25]);

  const { employee401kPlans: lines } = await ask('clientEmpGet401KDeferralsData');
  const stop = { ...lines[0], rothAmount: 0 };
  assert.ok((await ask('clientEmpUpd401KDeferralsData', stop)).recordUpdateStatus);
  assert.match((await ask('clientEmpUpd401KDeferralsData', stop)).errorMessage[0], /changed by/);
  assert.deepEqual(taken('ROTH', 4), [10, 10, 0, 0]);
});

test('a 401(k) loan is repaid, for a while at another rate, until it is stopped', async () => {
  const update = (loan: object) =>
    ask('clientEmpUpd401KLoansData', { employeeRetirementLoans: [loan] });
  const read = async () => (await ask('clientEmpGet401KLoansData')).employeeRetirementLoans[0];
  const loan = {
    loanDate: dayText(today),
    loanStartDate: dayText(today),
    originalLoanAmount: '100.00',
    loanPaymentAmount: '30.00',
    loanPaybackAmount: '100.00',
    tpaLoanIdentifier: '',
    overridePaymentAmount: '5.00',
    overrideFromPayDate: dayText(addDays(today, 7)),
    overrideToPayDate: dayText(addDays(today, 20)),
    retirementPlanId: '401K',
    loanRecordChecksum: '0',
    loanUpdateAction: '',
  };
  assert.ok((await update(loan)).recordUpdateStatus);
  assert.deepEqual(taken('401L', 7), [30, 5, 5, 30, 30, 0, 0]);

  assert.ok((await update({ ...(await read()), loanUpdateAction: 'stop' })).recordUpdateStatus);
  assert.equal((await read()).loanBalanceDueAmount, '0.00');
  assert.deepEqual(taken('401L', 1), [0]);
  assert.ok((await update({ ...(await read()), loanUpdateAction: 'delete' })).recordUpdateStatus);
  assert.equal(await read(), undefined);
});
