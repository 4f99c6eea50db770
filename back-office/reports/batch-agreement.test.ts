/*
 * Checks that separate reports on the same batch arrive at the same amounts, with the register by
 * last name as the yardstick. The file shares one sample world and one session of company 1001.
 * batches() runs while the file loads and adds timesheet entries to the unapproved run, so the
 * reports are asked for only after that change. Amounts are compared as text with two decimals, as
 * total() returns them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { payrollRuns } from '../payroll/runs.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

/**
 * Months count from zero, so this is 15 June 2026. The requests below ask for the year 2026 and
 * depend on this day.
 */
const world = sampleWorld({ today: new Date(2026, 5, 15) });
const ask = asking(world, '1001');

/** The lines of one kind in a report that lays them side by side, without those of the totals. */
function lines(records: Reply[], detail: string): Reply[] {
  // A record whose first sort caption contains TOTALS sums up other records; keeping it would
  // count their amounts twice.
  return records
    .filter(({ sortByDetail }) => !/TOTALS/.test(sortByDetail[0].sortBy))
    .flatMap((record) => record[detail]);
}

/**
 * Pairs a name for the test title with a batch number. Apart from looking up the batches, it
 * changes the waiting run in place, so it has to finish before a report is compared.
 */
async function batches(): Promise<[string, string][]> {
  const { clientBatchesByYear } = await ask('clientBatchsByYear', { batchYear: '2026' });
  // A run whose calculatedAt is 0 is taken as the one that waits. If the sample had none, reading
  // its timesheets would throw and no test would be registered.
  const waiting = payrollRuns(world).find(
    ({ clientId, calculatedAt }) => clientId === '1001' && calculatedAt === 0,
  )!;
  // Somebody has helped out in two other departments.
  const [{ entries }] = waiting.timesheets[0].rows;
  // Both copies are made from the first entry before push adds them, so they differ from it only
  // in the department. This gives one employee pay in several departments, which a report by
  // department must split without losing or doubling it.
  entries.push(...['SALE', 'ADMN'].map((at) => ({ ...entries[0], payDepartmentCode: at })));
  return [
    ['a paid batch', clientBatchesByYear[0].BatchNumber],
    ['the batch that waits for approval', waiting.batchNumber],
  ];
}

// The await at the top level holds back the registration of the tests until the world is ready.
for (const [name, batchNumber] of await batches()) {
  test(`all reports agree on ${name}`, async () => {
    // Shared by the two allocation reports, which take the batch number under different names:
    // batch for payroll, batchNumber for the company.
    const allocation = {
      reportType: 'detail',
      suppressMiscBilling: false,
      columnHeaderFormat: 'D',
      allocationFormat: 'STANDARD',
    };
    const { grossToNetByLastNameReport: pays } = await ask('clientReportsGrossNetLastName', {
      batchNumber,
    });
    const { checkJournal } = await ask('clientReportsCheckJournal', { batchNumber });
    const { payrollAllocation } = await ask('clientReportsPayrollAllocation', {
      ...allocation,
      batch: batchNumber,
    });
    const { clientAllocationReport } = await ask('clientReportsClientAllocation', {
      ...allocation,
      batchNumber,
    });
    // Rows without a check number are left out, so that rows of totals do not enter the sums.
    const checks = clientAllocationReport.filter(({ CheckNumber }: Reply) => CheckNumber);
    const { generalCodesDetailReport } = await ask('clientReportGLCodesDetail', {
      batchNumber,
      totalsOnly: false,
      generalLedgerCode: '',
    });
    const postings = generalCodesDetailReport.filter(({ voucherNumber }: Reply) => voucherNumber);
    const { invoiceReprint } = await ask('clientPayrollInvoiceSummaryRpt', { batchNumber });
    const invoice = invoiceReprint[0].invoiceDetail;
    const { deductionDetails } = await ask('clientReportsDeductionCodeDetails', {
      batchId: batchNumber,
      division: '',
      department: '',
      location: '',
    });
    const { deductionSummary: earnings } = await ask('clientReportsEarningsSummary', {
      batchNumber,
      detailSummary: false,
    });
    const { grossToNetWithSortOptionsReport: codeLines } = await ask(
      'clientReportsGrossToNetSortOptions',
      { batchNumber, sort1: 'HOME.DEPARTMENT', subTotal1: true },
    );
    // Taken off before the subtotals are picked, so that the grand total cannot be added to them.
    const grandTotal = codeLines.pop();
    const subtotals = codeLines.filter(({ voucherNumber }: Reply) => /TOTALS/.test(voucherNumber));

    const gross = total(pays, 'totalGrossPay');
    assert.equal(total(earnings, 'amountPaid'), gross);
    // Equal sums show that no pay is missing from the departments and none is counted in two of
    // them.
    assert.equal(total(subtotals, 'totalGrossPay'), gross);
    assert.equal(total([grandTotal], 'totalNetPay'), total(pays, 'totalNetPay'));
    assert.equal(total(lines(checkJournal, 'payDetail'), 'payAmount'), gross);
    assert.equal(total(lines(payrollAllocation, 'payDetail'), 'payAmount'), gross);
    assert.equal(total(checks, 'GrossPay'), gross);
    // The first line of the invoice carries the gross pay, the last one what is billed.
    assert.equal(total(invoice.slice(0, 1), 'valueAmount'), gross);

    // The journal and the allocation list taxes among the deductions, so the two totals of the
    // register are added first. toFixed removes what binary fractions leave behind: 0.1 + 0.2
    // becomes "0.30".
    const taken = (
      Number(total(pays, 'totalDeductions')) + Number(total(pays, 'totalTaxes'))
    ).toFixed(2);
    assert.equal(total(lines(checkJournal, 'deductionDetail'), 'deductionAmount'), taken);
    assert.equal(total(lines(payrollAllocation, 'deductionDetail'), 'deductionAmount'), taken);
    // This report has deductions without taxes, so it is held against that one total.
    assert.equal(total(deductionDetails, 'deductionAmount'), total(pays, 'totalDeductions'));

    const billed = total(invoice.slice(-1), 'valueAmount');
    assert.equal(total(checks, 'TotalCost'), billed);
    // Postings must balance: debits equal credits.
    assert.equal(total(postings, 'debitAmount'), total(postings, 'creditAmount'));
  });
}

test('an allocation is totalled by what it is sorted by, in the columns of its format', async () => {
  const { clientBatchesByYear } = await ask('clientBatchsByYear', { batchYear: '2026' });
  const { clientAllocationReport: rows, columnNameList: columns } = await ask(
    'clientReportsClientAllocation',
    {
      batchNumber: clientBatchesByYear[0].BatchNumber,
      sort1: 'DEPARTMENT',
      subTotal1: true,
      reportType: 'summary',
      suppressMiscBilling: true,
      columnHeaderFormat: 'CD',
      allocationFormat: 'BY CODE',
    },
  );
  // A summary has no lines of employees, so it opens with a subtotal.
  assert.equal(rows[0].EmployeeName, 'SUBTOTALS: DEPARTMENT Administration');
  // pop shortens rows, which leaves the subtotals to be added up and compared with the grand
  // total.
  const grandTotal = rows.pop();
  assert.equal(total(rows, 'TotalCost'), total([grandTotal], 'TotalCost'));
  assert.ok(columns.length > 20 + 7);
  // The heading format "CD" puts the code before its description.
  assert.ok(columns.some(({ columnName }: Reply) => columnName === 'REG Regular'));
  assert.ok(!columns.some(({ columnId }: Reply) => columnId === 'AdminFee'));
});

test('what an employee pays for a garnishment adds up to the deduction of their vouchers', async () => {
  const { availableDockets } = await ask('clientGetGarnishmentDropdown');
  // Any employee with a docket will do; the first one listed is taken.
  const [{ employeeId }] = availableDockets;
  // The second request narrows the list to this employee. Somebody may have several dockets, and
  // payroll's deduction covers them together.
  const own = await ask('clientGetGarnishmentDropdown', { employeeId, clientId: '1001' });
  const histories = await Promise.all(
    own.availableDockets.map(async ({ docket: docketNumber }: Reply) => {
      const asked = { docketNumber, employeeId };
      return (await ask('clientReportsGarnishmentsHistoryInfo', asked)).garnishmentHistory;
    }),
  );
  // A history can reach into other years, while the inquiry below is for 2026 alone.
  const paid = histories.flat().filter(({ voucherDate }: Reply) => voucherDate.endsWith('2026'));
  const { deductionsData } = await ask('employeeReportsPayrollInquiry', {
    employeeId,
    year: '2026',
    period: 'YR',
  });
  const withheld = deductionsData[0].deductionsDetails.filter(
    ({ deductionDetail }: Reply) => deductionDetail === 'Garnishment',
  );
  // Without this, two empty lists would agree at "0.00" and prove nothing.
  assert.notEqual(total(paid, 'checkAmount'), '0.00');
  assert.equal(total(paid, 'checkAmount'), total(withheld, 'periodAmount'));
});
