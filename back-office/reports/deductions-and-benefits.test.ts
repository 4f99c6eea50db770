/*
 * Compares deduction and benefit reports with the register, the invoice and each other, for a paid
 * batch and for one that waits. The tests share a sample world but leave its payroll data as it
 * is. Most checks add up a column with total() and compare texts with two decimals, so a
 * difference of one cent fails.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { payrollRuns } from '../payroll/runs.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');
/**
 * A whole month that lies before the world's day.
 */
const may = { dateStart: '05/01/2026', dateEnd: '05/31/2026' };

test('reports agree on a batch, whether it was paid or waits for approval', async () => {
  const waiting = payrollRuns(world).find(
    ({ clientId, calculatedAt }) => clientId === '1001' && calculatedAt === 0,
  )!;
  const { clientBatchesByYear } = await ask('clientBatchsByYear', { batchYear: '2026' });
  for (const batchNumber of [waiting.batchNumber, clientBatchesByYear[0].BatchNumber]) {
    const vouchers = (await ask('sharedReportsVoucherDetail', { batchNumber })).voucherDetailReport;
    const register = (await ask('clientReportsGrossNetLastName', { batchNumber }))
      .grossToNetByLastNameReport;
    assert.equal(total(vouchers, 'grossPay'), total(register, 'totalGrossPay'));
    assert.equal(total(vouchers, 'netPay'), total(register, 'totalNetPay'));
    // The vouchers split taxes into four columns, the register has one. The sum is fixed to two
    // decimals again, since adding fractions can leave a remainder.
    const taxes = ['federalTax', 'ficaTax', 'stateTax', 'otherTaxes'];
    assert.equal(
      taxes.reduce((sum, tax) => sum + Number(total(vouchers, tax)), 0).toFixed(2),
      total(register, 'totalTaxes'),
    );

    // An empty text and "All" both mean no limit, so the deductions must reach the register's
    // total.
    const all = { batchId: batchNumber, division: '', department: 'All', location: '' };
    const { deductionDetails } = await ask('clientReportsDeductionCodeDetails', all);
    assert.equal(total(deductionDetails, 'deductionAmount'), total(register, 'totalDeductions'));
    const bakery = await ask('clientReportsDeductionCodeDetails', { ...all, department: 'BAKE' });
    // Asking by code must give the same rows in the same order as picking them by the description
    // from the full report.
    assert.deepEqual(
      bakery.deductionDetails,
      deductionDetails.filter(({ department }: Reply) => department === 'Bakery'),
    );
  }

  // The pay day of the waiting batch serves as both start and end, which narrows the billing to
  // that day and shows that unapproved pay is included.
  const [{ payDate }] = (
    await ask('sharedReportsVoucherDetail', { batchNumber: waiting.batchNumber })
  ).voucherDetailReport;
  const { benefitsBillingInfo } = await ask('clientReportsBenefitsBilling', {
    dateStart: payDate,
    dateEnd: payDate,
  });
  const { invoiceSummaryTotal } = await ask('clientPayrollInvoiceSummaryDetail', {
    batchNumber: waiting.batchNumber,
  });
  assert.equal(
    total(benefitsBillingInfo, 'netAmountBilled'),
    invoiceSummaryTotal[0].netBenefitsTotal,
  );
});

test('a loan is paid back, and what a pay is too small for is in arrears', async () => {
  const { employeeLoans } = await ask('clientReportsLoans');
  for (const loan of employeeLoans) {
    // With 150.00 paid and a balance of 350.00, the amount to pay back must be 500.00.
    assert.equal(
      (Number(total([loan], 'paidToDate')) + Number(total([loan], 'balance'))).toFixed(2),
      total([loan], 'paybackAmount'),
    );
  }
  const { deductionsInArrears } = await ask('clientReportsDeductionArrears');
  // every() is true for an empty list, so the length is checked first.
  assert.ok(deductionsInArrears.length);
  assert.ok(deductionsInArrears.every((line: Reply) => Number(total([line], 'arrearsAmount')) > 0));
});

test('benefits are told for a day, for the company, and beside what payroll took in a month', async () => {
  const { responseInfo } = await ask('clientReportsBenefitsBilling', {
    dateStart: '',
    dateEnd: '',
  });
  // Without dates the reply is a message that asks for them, not a list.
  assert.match(responseInfo, /date/);

  const { clientBenefitSummaryReport: enrolled } = await ask('clientReportsGetBenifitSummary', {
    effectivdate: '05/31/2026',
  });
  const { employeeBenefitsRegisterReport: register } = await ask(
    'clientReportsGetEmployeeBenifitRegister',
  );
  assert.ok(register.some(({ hawaiiMedical }: Reply) => hawaiiMedical));
  // The register lists plans whatever their dates, the summary only those in force on the day, so
  // it must be the shorter one.
  assert.ok(enrolled.length && enrolled.length < register.length);

  // The session belongs to another company. clientJoin has to bring in the others that its account
  // may see, three in all.
  const askForJoined = asking(world, '1002');
  const { benefitsPayrollRegisterReport: rows } = await askForJoined(
    'clientReportsGetBenefitsPayrollRegisterReport',
    { ...may, sortType: 'Department', showSubTotals: true, clientJoin: true },
  );
  // Holds the subtotals and, as its last row, the grand total.
  const sums = rows.filter(({ employeeName }: Reply) => employeeName.includes('TOTALS'));
  const lines = rows.filter((row: Reply) => !sums.includes(row));
  assert.equal(new Set(lines.map(({ clientId }: Reply) => clientId)).size, 3);
  assert.equal(total(lines, 'totalTaken'), total([sums.at(-1)], 'totalTaken'));
  // Lines, subtotals and grand total must agree; a line left out of its department or counted
  // twice would show here.
  assert.equal(total(sums.slice(0, -1), 'totalTaken'), total(lines, 'totalTaken'));
});
