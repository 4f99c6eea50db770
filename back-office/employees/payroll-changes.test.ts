/*
 * Checks how entries for loans, time off, rates, deductions and departments show up in the pays
 * that follow. The tests send entries through ask, then compare replies and ledger vouchers with
 * expected amounts. They share one sample world and change it, so order matters: the loan entered
 * first belongs to the employee whom the second test leaves out. The last test takes an open batch
 * from time sheet to approval and reads the stubs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { asking, type Reply } from '../asking.ts';
import { addDays } from '../dates.ts';
import { recurringDeductions } from '../ledger/deductions.ts';
import { paymentsTo } from '../ledger/ledger.ts';
import { loans } from '../ledger/loans.ts';
import { payPeriods } from '../ledger/pay-periods.ts';
import { payCodeOverrides } from '../ledger/pay-rates.ts';
import { payee } from '../ledger/payee.ts';
import { sampleEarnings } from '../ledger/sample-ledger.ts';
import { timeOffEnrollments } from '../ledger/time-off.ts';
import { writeVoucher } from '../ledger/voucher.ts';
import type { Employee } from '../model.ts';
import { checksum } from '../records.ts';
import { sampleWorld } from '../sample/sample-world.ts';

/** A Monday: nobody is paid today. */
const today = new Date(2026, 5, 15);
const world = sampleWorld({ today });
const clientId = '1001';
/**
 * Has no loan yet, so the first one entered below gets the number 1 that the loan test looks for.
 * If nobody fits, the non-null assertion hides an undefined and the next statement throws before
 * any test runs.
 */
const employee = world.employees.find(
  (employee) =>
    employee.clientId === clientId &&
    employee.employment.statusCode === 'A' &&
    paymentsTo(world, employee).length > 60 &&
    !loans(world, employee).length,
)!;

/**
 * The employee chosen above is the default subject; calls about somebody else pass their own
 * employeeId.
 */
const ask = asking(world, clientId, { employeeId: employee.employeeId, clientId });

test('a loan is taken from the coming pays until it is repaid', async () => {
  const loan = {
    loanId: '',
    recordChecksum: '0',
    loanDate: '06/15/2026',
    loanReason: 'Car',
    loanAmount: 100,
    loanPaymentAmount: 30,
    loanPaybackAmount: 100,
    loanPaymentFrequencyCode: 1,
  };
  assert.ok((await ask('clientEmployeeSetLoans', loan)).recordUpdateStatus);
  const paid = payee(world, employee);
  // These vouchers are only worked out, not paid, which is why the loan still shows 0 repaid
  // further down. Pays that take nothing for loan 1 give an empty list and vanish in flat().
  const taken = payPeriods(paid.compensation.payGroup, today, addDays(today, 100)).map((period) =>
    writeVoucher(
      '1',
      paid,
      world.client(clientId),
      period,
      sampleEarnings(world, paid, period),
    ).deductions.flatMap(({ loanId, amount }) => (loanId === '1' ? amount : [])),
  );
  // Three payments of 30 make 90, so the fourth takes the 10 left of 100 and later pays take
  // nothing.
  assert.deepEqual(taken.flat(), [30, 30, 30, 10]);

  const { employeeLoanItems } = await ask('clientEmployeeGetLoans');
  assert.equal(employeeLoanItems[0].loanRepaidAmount, 0);
  // A checksum that does not fit the stored loan stands for a save by somebody else in between.
  const stale = { ...loan, loanId: '1', recordChecksum: 'old' };
  assert.match((await ask('clientEmployeeSetLoans', stale)).errorMessage[0], /changed by/);
});

test('what earlier payrolls took for a loan counts as repaid', () => {
  // The loan of the first test begins today, so no earlier payroll has taken anything for it and
  // the check for more than 0 would fail.
  const borrowers = world.employees.filter((one) => one !== employee && loans(world, one).length);
  assert.ok(borrowers.length);
  for (const borrower of borrowers) {
    const [{ loanPaybackAmount }] = loans(world, borrower);
    const taken = paymentsTo(world, borrower)
      .flatMap(({ voucher }) => voucher.deductions)
      .reduce((sum, { loanId, amount }) => sum + (loanId === '1' ? amount : 0), 0);
    // The margin of 0.001 absorbs the rounding errors of adding amounts in floating point.
    assert.ok(taken > 0 && taken <= loanPaybackAmount + 0.001, `${taken} ${loanPaybackAmount}`);
  }
});

test('an adjustment counts in the balance and its details, not in a stub of before', async () => {
  // Reads the vacation balance from three places: the summary, the sum of the detail lines and the
  // stub of the latest payroll. It runs before and after the adjustment so that the differences
  // can be compared.
  const read = async () => {
    const [vacation] = (await ask('clientEmployeePTO')).employeePtoSummary;
    const { employeePtoDetails } = await ask('clientEmployeePTOViewDetail');
    const { voucher } = paymentsTo(world, employee).at(-1)!;
    const { voucherNumber } = voucher;
    const stub = await ask('employeeReportsPayStubSummary', { voucherNumber });
    const lines = employeePtoDetails.filter(
      ({ absenceCode }: { absenceCode: string }) => absenceCode === vacation.ptoType,
    );
    const sum = (name: string) =>
      lines.reduce((sum: number, line: Record<string, string>) => sum + Number(line[name]), 0);
    return {
      available: Number(vacation.hoursAvailable),
      listed: sum('hoursAccrued') + sum('hoursCarriedOver') - sum('hoursAbsent'),
      printed: Number(stub.stubPaidTimeOff[0].ptoAvailable),
    };
  };
  const before = await read();
  const adjustment = {
    ptoRegisterType: 'VAC',
    effectiveDate: '06/01/2026',
    accruedHours: 8,
    carryOverHours: 2,
    accruedThruDate: '',
    comment: '',
  };
  await ask('clientEmployeeSetPTORegisterAdjustments', adjustment);
  const after = await read();
  // 8 accrued and 2 carried over hours raise the balance by 10.
  assert.equal((after.available - before.available).toFixed(2), '10.00');
  assert.equal(after.listed.toFixed(2), after.available.toFixed(2));
  // The stub was issued before the adjustment was entered, so its balance stays although the
  // effective date lies in the past.
  assert.equal(after.printed, before.printed);
});

test('a newcomer earns time off from the enrollment on, beside the hours that came with it', async () => {
  const newcomer = world.employees.find(
    (one) =>
      one.clientId === clientId &&
      !timeOffEnrollments(world, one).length &&
      paymentsTo(world, one).length > 2,
  )!;
  const { employeeId } = newcomer;
  assert.deepEqual((await ask('clientEmployeePTO', { employeeId })).employeePtoSummary, []);
  // The enrollment is accrued through the pay date of the first of these two pays, which leaves
  // only the second to earn hours on top.
  const [before, last] = paymentsTo(world, newcomer).slice(-2);
  const enrollment = {
    employeeId,
    registerType: 'VAC',
    benefitPlan: 'VACSTD',
    benefitStartDate: '06/15/2026',
    yearEndDate: '12/31/2026',
    carryOverHours: '10',
    ytdHoursAccrued: '5.5',
    ytdHoursTaken: '20',
    accruedThroughDate: before.batch.payDate,
    carryOverExpiresOn: '',
  };
  assert.ok((await ask('clientEmployeeSetPtoEnrollment', enrollment)).recordUpdateStatus);
  const [vacation] = (await ask('clientEmployeePTO', { employeeId })).employeePtoSummary;
  const earned = last.voucher.earnings
    .filter(({ payCode }) => ['REG', 'HOL'].includes(payCode))
    .reduce((sum, { units }) => sum + units * 0.05, 0);
  // The hours brought along come to 10 + 5.5 - 20 = -4.5. With 80 regular hours at 0.05 each, 4
  // are earned and the balance is -0.50, so it may fall below zero.
  assert.equal(Number(vacation.hoursAvailable).toFixed(2), (earned - 4.5).toFixed(2));
  assert.match(
    (await ask('clientEmployeeSetPtoEnrollment', enrollment)).errorMessage[0],
    /already/,
  );
});

test('what was entered for somebody is on the stub of the payroll that is open', async () => {
  const { openTimesheetBatches } = await ask('clientPayrollGetOpenBatches');
  const roster = openTimesheetBatches.find((row: Reply) => row.payGroupCode === 'BW');
  const { batchNumber } = roster;
  const rows: Reply[] = (await ask('clientPayrollGetEmployeesSelectedBatch', roster))
    .batchEmployeesTimeSheet;
  // One person for each row of the table. Those in SALE are skipped because the fourth is moved
  // there, and finding Sales on the stub would prove nothing for somebody who was there already.
  const [once, inJob, onOvertime, moved, away, rewarded] = rows
    .filter(({ homeDepartmentCode }) => homeDepartmentCode !== 'SALE')
    .map(({ employeeId }) =>
      world.employees.find((one) => one.clientId === clientId && one.employeeId === employeeId)!,
    );
  // The checksum is taken while the table is built and still fits on saving, because each person
  // gets a single entry.
  const parking = (one: Employee) => ({
    deductionCodePosition: '',
    deductionCode: 'PARK',
    deductionAmount: '15',
    recordChecksum: checksum(recurringDeductions(world, one)),
  });
  const recordChecksum = checksum(moved.employment);
  const home = { locationCode: 'W01', departmentCode: 'SALE', recordChecksum };
  // The job rate of 50 has to win over the payRate sent with the hours, and the override of 40
  // prints as 60 for overtime, one and a half times as much. Parking is taken from time off pay
  // but not from a bonus alone; that pattern needs the s flag, or its lookahead would stop at the
  // end of the first line.
  const table: { one: Employee; hours: object; key: EndpointKey; entry: object; line: RegExp }[] = [
    {
      one: once,
      hours: { payCode: 'REG' },
      key: 'clientEmployeeSetPayrollRecurringDeductions',
      entry: { ...parking(once), oneTimeDeductionType: true },
      line: /Parking 15\.00/,
    },
    {
      one: inJob,
      hours: { payCode: 'REG', positionCode: 'CLERK', payRate: inJob.compensation.payRate },
      key: 'clientEmployeeSetJobRates',
      entry: { jobCode: 'CLERK', standardRate: 50, recordChecksum: '0', jobRateLineItems: [{}] },
      line: /Regular 50\.0000 Office Clerk/,
    },
    {
      one: onOvertime,
      hours: { payCode: 'OT' },
      key: 'clientEmployeeSetPayCodeOverrides',
      entry: {
        overrideLineItems: [{ payCode: 'OT', payRate: 40 }],
        recordChecksum: checksum(payCodeOverrides(world, onOvertime)),
      },
      line: /Overtime 60\.0000/,
    },
    {
      one: moved,
      hours: { payCode: 'REG' },
      key: 'clientEmployeeSetAllocations',
      entry: {
        employeeCompanyHomeAllocations: home,
        employeeWorkShiftAllocation: { recordChecksum },
      },
      line: /Regular .* Sales/,
    },
    {
      one: away,
      hours: { payCode: 'PTO' },
      key: 'clientEmployeeSetPayrollRecurringDeductions',
      entry: { ...parking(away), deductionPeriods: '12345' },
      line: /Parking 15\.00/,
    },
    {
      one: rewarded,
      hours: { payCode: 'BON' },
      key: 'clientEmployeeSetPayrollRecurringDeductions',
      entry: { ...parking(rewarded), deductionPeriods: '12345' },
      line: /^Bonus(?!.*Parking)/s,
    },
  ];
  // The hours go in before the entries are saved, so the stubs show that later entries still reach
  // a time sheet already filled in.
  await ask('clientPayrollSetTimeSheet', {
    batchNumber,
    batchEmployeesTimeSheet: table.map(({ one: { employeeId }, hours }) => ({
      employeeId,
      detailTimeSheetEntry: [{ hoursOrAmount: 40, ...hours }],
      detailDeductionsEntry: [],
    })),
  });
  for (const { one, key, entry } of table) {
    const { employeeId } = one;
    assert.ok((await ask(key, { employeeId, ...entry })).recordUpdateStatus, key);
  }
  await ask('clientPayrollGetTimeSheetSubmitBatch', { batchNumber });
  world.moveClock(2);
  const { pendingApprovalBatch } = await ask('clientGetPayrollApprovalBatch', { batchNumber });
  await ask('clientUpdPayrollApprovalBatch', { ...pendingApprovalBatch[0], approvePayroll: true });

  // After the approval this payroll is the latest payment of each person, so at(-1) finds its
  // voucher.
  for (const { one, key, line } of table) {
    const { voucherNumber } = paymentsTo(world, one).at(-1)!.voucher;
    const stub = { employeeId: one.employeeId, voucherNumber, payStubDetail: true };
    const { payStubDetail } = await ask('employeeReportsPayStubs', stub);
    const { stubDeductions } = await ask('employeeReportsPayStubSummary', stub);
    // The patterns rely on this order within a line: description, rate, job, department.
    const lines = [
      ...payStubDetail.map((line: Reply) =>
        [line.payCodeDesc, line.payRate, line.job, line.department].join(' '),
      ),
      ...stubDeductions.map((line: Reply) =>
        [line.deductionDescription, line.deductionAmount].join(' '),
      ),
    ];
    assert.match(lines.join('\n'), line, key);
  }
});
