import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { asking, total, type Reply } from '../asking.ts';
import { dayText, readDay } from '../dates.ts';
import { planChange } from '../employees/change-log.ts';
import { batches, paymentsTo } from '../ledger/ledger.ts';
import { payee } from '../ledger/payee.ts';
import type { Employee } from '../model.ts';
import type { Call } from '../operation.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { newRequest, requestsOf, timeOffSubject } from '../tasks/requests.ts';
import type { Session, World } from '../world.ts';
import { usualEntry } from './run.ts';
import { payrollRuns } from './runs.ts';
import { readEntries } from './timesheets.ts';

let world: World;
let sessions: Record<string, Session>;

beforeEach(() => {
  world = sampleWorld({ today: new Date(2026, 5, 15) });
  sessions = {};
});

async function ask(key: EndpointKey, fields: object = {}, user = 'clara.client'): Promise<Reply> {
  const account = world.account(user);
  assert.ok(account);
  sessions[user] ??= world.openSession(account, account.clientIds[0]);
  return asking(world, sessions[user])(key, fields);
}

const year = '2025';
const wholeYear = { dateStart: `01/01/${year}`, dateEnd: `12/31/${year}` };

test('register, invoice and pay stubs tell the same figures', async () => {
  const { clientBatchesByYear } = await ask('clientBatchsByYear', { batchYear: year });
  const { BatchNumber: batchNumber } = clientBatchesByYear[0];
  const { grossToNetByLastNameReport: register } = await ask('clientReportsGrossNetLastName', {
    batchNumber,
  });
  const { invoiceSummaryTotal } = await ask('clientPayrollInvoiceSummaryDetail', { batchNumber });
  const [{ grossPayrollTotal, totalInvoiceTotal }] = invoiceSummaryTotal;
  assert.equal(total(register, 'amount'), grossPayrollTotal);
  assert.equal(total(register, 'totalGrossPay'), grossPayrollTotal);

  const { invoicesByYear } = await ask('clientReportsInvoicesByYear', { batchYear: year });
  const invoice = invoicesByYear.find((row: Reply) => row.BatchNumber === batchNumber);
  assert.equal(total([invoice], 'InvoiceAmount'), totalInvoiceTotal);

  const { employeeId, voucherNumber, totalNetPay } = register.find((row: Reply) =>
    world.employees.some((one) => one.employeeId === row.employeeId && one.deposits.length),
  );
  const stub = () => ask('employeeReportsPayStubSummary', { employeeId, voucherNumber });
  const { stubDetails, stubDirectDeposit } = await stub();
  assert.equal(stubDetails[0].netPay, total([{ totalNetPay }], 'totalNetPay'));
  assert.equal(total(stubDirectDeposit, 'depositAmount'), stubDetails[0].netPay);
  world.employees.find((one) => one.employeeId === employeeId)!.deposits.splice(0);
  assert.deepEqual((await stub()).stubDirectDeposit, stubDirectDeposit);
});

test('nobody is paid for days before they came, or after they left', () => {
  const isEmployed = ({ employment }: Employee, day: Date) =>
    readDay(employment.lastHireDate) <= day &&
    (employment.statusCode !== 'TM' || day <= readDay(employment.statusDate));
  for (const { batchNumber, periodStart, periodEnd, vouchers } of batches(world)) {
    const days = [periodStart, periodEnd].map(readDay);
    const others = vouchers.filter(
      ({ employee }) => !days.every((day) => isEmployed(employee, day)),
    );
    assert.deepEqual(
      others.map(({ employee }) => employee.employeeId),
      [],
      batchNumber,
    );
  }
});

test("an employee's time off, 401(k) and benefits agree with the pay stubs and reports", async () => {
  const { employee401kSummary, ...one } = await someoneWithSavings();
  const { clientId, employeeId } = one;
  const { payStubInfo } = await ask('employeeReportsPayStubs', {
    ...one,
    payStubInfo: true,
    year,
  });
  const stub = async ({ voucherNumber }: Reply) =>
    ask('employeeReportsPayStubSummary', { clientId, employeeId, voucherNumber });
  const last = await stub(payStubInfo[0]);
  const saved = last.stubYtdDeductions.find((line: Reply) =>
    line.ytdDeductionDescription.includes('401'),
  );
  assert.equal(total(employee401kSummary, 'eePreTaxContribution'), saved.ytdDeductionAmount);

  const { employeeBenefitsSummary: plans } = await ask('clientEmployeeBenefitDetail', one);
  const charged = last.stubDeductions.map((line: Reply) => line.deductionDescription);
  assert.ok(plans.every(({ planType }: Reply) => charged.includes(planType)));

  const { employeePtoSummary: balances } = await ask('clientEmployeePTO', one);
  const { employeePtoDetails: moves } = await ask('clientEmployeePTOViewDetail', one);
  assert.equal(total(moves, 'hoursAbsent'), total(balances, 'hoursTaken'));
  assert.equal(total(moves, 'hoursAccrued'), total(balances, 'hoursAccrued'));
  assert.equal(total(moves, 'hoursCarriedOver'), total(balances, 'carryOver'));
  const { ptoAbsenceSummary } = await ask('clientReportsPtoAbsenceSummary', {
    statusArr: [{ status: 'ALL' }],
  });
  const reported = ptoAbsenceSummary.filter((row: Reply) => row.EmployeeID === employeeId);
  assert.equal(total(reported, 'YTDAvailable'), total(balances, 'hoursAvailable'));
});

async function someoneWithSavings() {
  for (const { clientId, employeeId } of world.employees) {
    const { employee401kSummary } = await ask('clientEmployee401KSummary', {
      clientId,
      employeeId,
      year,
    });
    if (employee401kSummary.length) return { clientId, employeeId, employee401kSummary };
  }
  throw new Error('Nobody saves for retirement.');
}

test('filters filter', async () => {
  const bill = async (dates: object) =>
    (await ask('clientReportsWCBillingHistoryReport', dates))
      .workersCompensationBillingHistoryReport;
  const halves = [
    await bill({ ...wholeYear, dateEnd: `06/30/${year}` }),
    await bill({ ...wholeYear, dateStart: `07/01/${year}` }),
  ];
  assert.equal(total(halves.flat(), 'grossWages'), total(await bill(wholeYear), 'grossWages'));

  const hours = async (fields: object, user?: string) =>
    (await ask('clientReportsAverageHours', { ...wholeYear, ...fields }, user)).averageHours;
  const terminated = await hours({ employeeStatus: 'TM' });
  assert.ok(terminated.every((row: Reply) => row.status === 'Terminated'));
  assert.ok(terminated.length < (await hours({ employeeStatus: 'All' })).length);
  const joined = await hours({ employeeStatus: 'All', clientJoin: true }, 'mona.many');
  assert.deepEqual([...new Set(joined.map((row: Reply) => row.clientId))].sort(), [
    '1001',
    '1002',
    '1003',
  ]);

  const { employeeBirthdays } = await ask('clientReportsGetBirthdays', { birthMonth: '07' });
  assert.ok(employeeBirthdays.every((row: Reply) => row.birthDate.startsWith('07/')));
  assert.ok(
    (await ask('clientReportsGetBirthdays', { birthMonth: '07' }, 'emma.employee')).errorMessage,
  );
});

test('a sorted report ends each group with its subtotal, and itself with the grand total', async () => {
  const { ptoAbsenceSummary: rows } = await ask('clientReportsPtoAbsenceSummary', {
    statusArr: [{ status: 'ALL' }],
    absenceCode: 'VAC',
    sort1: 'DEPT',
    subTotal1: true,
    sort2: 'DIV',
    subTotal2: false,
  });
  const captions: string[] = rows
    .map((row: Reply) => row.EmployeeID)
    .filter((text: string) => text.includes('TOTALS'));
  assert.deepEqual(captions, [
    'SUBTOTALS: DEPARTMENT Administration',
    'SUBTOTALS: DEPARTMENT Bakery',
    'SUBTOTALS: DEPARTMENT Packing',
    'SUBTOTALS: DEPARTMENT Sales',
    'GRAND TOTALS',
  ]);
  const subtotals = rows.filter((row: Reply) => row.EmployeeID.startsWith('SUBTOTALS'));
  assert.equal(total(subtotals, 'YTDUsed'), total([rows.at(-1)], 'YTDUsed'));
  const firstGroup = rows.slice(0, rows.indexOf(subtotals[0]));
  assert.ok(firstGroup.every((row: Reply) => row.department === 'Administration'));
});

test('a payroll goes from its timesheets through approval to the ledger, or back', async () => {
  const openBatch = async () => (await ask('clientPayrollGetOpenBatches')).openTimesheetBatches[0];
  const { batchNumber, breakTypeValueCode, payGroupCode, payDate } = await openBatch();
  const roster = { batchNumber, breakTypeValueCode, payGroupCode };
  const submit = (codes: object) => ask('clientPayrollGetTimeSheetSubmitBatch', codes);
  const approval = () => ask('clientGetPayrollApprovalBatch', { batchNumber });
  const decide = async (fields: object) =>
    ask('clientUpdPayrollApprovalBatch', {
      batchNumber,
      recordChecksum: (await approval()).pendingApprovalBatch[0].recordChecksum,
      ...fields,
    });

  const [row] = (await ask('clientPayrollGetEmployeesSelectedBatch', roster))
    .batchEmployeesTimeSheet;
  const save = (...employeeIds: string[]) =>
    ask('clientPayrollSetTimeSheet', {
      batchNumber,
      batchEmployeesTimeSheet: employeeIds.map((employeeId) => ({
        employeeId,
        detailTimeSheetEntry: [{ payCode: 'REG', hoursOrAmount: 7 }],
        detailDeductionsEntry: [{ deductionCode: 'LOAN', deductionAmount: 5 }],
      })),
    });
  assert.ok((await save(row.employeeId, 'nobody')).errorMessage);
  await save(row.employeeId);

  await submit(roster);
  assert.match((await save(row.employeeId)).errorMessage[0], /was submitted/);
  assert.equal((await openBatch()).payrollStatusCode, 'TS.READY', 'others are still to come');
  await submit({ batchNumber, breakTypeValueCode: 'SUBMITALL', payGroupCode: 'SUBMITALL' });
  assert.notEqual((await openBatch()).batchNumber, batchNumber);
  assert.ok((await approval()).errorMessage, 'it is still being calculated');
  world.moveClock(2);

  await decide({ approvePayroll: false, denyComment: 'Too early' });
  assert.equal((await openBatch()).batchNumber, batchNumber);
  await submit({ batchNumber, breakTypeValueCode: 'SUBMITALL', payGroupCode: 'SUBMITALL' });
  world.moveClock(2);
  assert.equal((await approval()).approvalBatchNotesHistory[0].denyComment, 'Too early');
  assert.ok((await decide({ approvePayroll: true, recordChecksum: 'old' })).errorMessage);
  const byStaff = world.openSession(world.account('clara.client')!, '1001');
  byStaff.staff = world.account('stan.staff');
  sessions['clara.client'] = byStaff;
  await decide({ approvePayroll: true });
  const { initializedTimesheetBatches } = await ask('clientPayrollApprovalBatches');
  assert.equal(initializedTimesheetBatches[0].approvedBy, 'Stan Staff');

  const { clientBatchesByYear } = await ask('clientBatchsByYear', { batchYear: payDate.slice(6) });
  assert.ok(clientBatchesByYear.some((batch: Reply) => batch.BatchNumber === batchNumber));
  const { grossToNetByLastNameReport } = await ask('clientReportsGrossNetLastName', {
    batchNumber,
  });
  const paid = grossToNetByLastNameReport.filter(
    (line: Reply) => line.employeeId === row.employeeId,
  );
  assert.deepEqual(
    paid.map((line: Reply) => [line.description, line.unit]),
    [['Regular', '7']],
  );
});

test('an open payroll follows the records of those whom it pays', async () => {
  const sheet = async () => {
    const { openTimesheetBatches } = await ask('clientPayrollGetOpenBatches');
    const roster = openTimesheetBatches.find((row: Reply) => row.breakTypeValueCode === 'W02');
    const { batchEmployeesTimeSheet } = await ask('clientPayrollGetEmployeesSelectedBatch', roster);
    return new Map<string, Reply>(
      batchEmployeesTimeSheet.map((row: Reply) => [row.employeeId, row]),
    );
  };
  const paid = [...(await sheet()).values()].filter((row) => row.detailTimeSheetEntry.length);
  const [raised, gone] = paid.map(({ employeeId }) =>
    world.employees.find((one) => one.clientId === '1001' && one.employeeId === employeeId)!,
  );
  raised.compensation.payRate = 99;
  Object.assign(gone.employment, { statusCode: 'TM', statusDate: '03/05/2024' });
  const joined = structuredClone({ ...raised, employeeId: 'E19999' });
  world.employees.push(joined);

  const rows = await sheet();
  const [entry] = rows.get(raised.employeeId).detailTimeSheetEntry;
  assert.equal(entry.effectivePayRate, '99.0000');
  assert.ok(!rows.has(gone.employeeId));
  assert.deepEqual(rows.get(joined.employeeId).detailTimeSheetEntry, []);
});

test('a payroll of next week knows a planned raise, and pays hours saved for someone who left', async () => {
  world = sampleWorld({ today: new Date(2026, 5, 20) });
  const { openTimesheetBatches } = await ask('clientPayrollGetOpenBatches');
  const roster = openTimesheetBatches.find(
    (row: Reply) => row.periodStartDate === '06/22/2026' && row.payrollStatusCode === 'TS.NEW',
  );
  const { batchNumber } = roster;
  const rows = async (): Promise<Reply[]> =>
    (await ask('clientPayrollGetEmployeesSelectedBatch', roster)).batchEmployeesTimeSheet;
  const [raised, paid, gone] = (await rows()).map(({ employeeId }) =>
    world.employees.find((one) => one.clientId === '1001' && one.employeeId === employeeId)!,
  );
  const session = world.openSession(world.account('clara.client')!, '1001');
  const about = { effectiveDate: '06/22/2026' };
  planChange({ world, session } as Call<object>, raised, 'compensation', { payRate: 61.5 }, about);
  const { employeeId } = paid;
  const detailTimeSheetEntry = [{ payCode: 'PTO', hoursOrAmount: 12 }];
  await ask('clientPayrollSetTimeSheet', {
    batchNumber,
    batchEmployeesTimeSheet: [{ employeeId, detailTimeSheetEntry, detailDeductionsEntry: [] }],
  });
  for (const { employment } of [paid, gone]) {
    Object.assign(employment, { statusCode: 'TM', statusDate: '06/19/2026' });
  }
  const [first, second, third] = await rows();
  assert.equal(first.detailTimeSheetEntry[0].effectivePayRate, '61.5000');
  assert.equal(second.detailTimeSheetEntry[0].hoursOrAmount, '12.00');
  assert.notEqual(third.employeeId, gone.employeeId);
});

test('days off of December count in its year, and as paid, though they are paid in January', async () => {
  world = sampleWorld({ today: new Date(2025, 11, 29) });
  const client = world.client('1001');
  const [{ batchNumber }] = (await ask('clientPayrollApprovalBatches')).pendingApprovalBatches;
  const run = payrollRuns(world).find((run) => run.batchNumber === batchNumber)!;
  const [row] = run.timesheets[0].rows.filter(({ entries }) =>
    entries.some(({ payCode }) => payCode === 'PTO'),
  );
  const { employee } = row.payee;
  const line = row.entries.find(({ payCode }) => payCode === 'PTO')!;
  const hours = line.hoursOrAmount;
  row.entries.push({ ...line });
  const days = ['12/22/2025', '12/23/2025', '12/29/2025'].map((day) => ({
    day,
    hours,
    voucher: '',
  }));
  const subject = timeOffSubject(employee, 'SICK', days);
  const request = newRequest(subject, { userId: '', by: '' }, world.now(), 99);
  requestsOf(world, client).push({ ...request, status: 'Approved' });
  const sickDays = async () => {
    const { employeeId } = employee;
    const { employeePtoSummary } = await ask('clientEmployeePTO', { employeeId });
    return employeePtoSummary.find((row: Reply) => row.ptoType === 'SICK');
  };
  const before = await sickDays();
  const { pendingApprovalBatch } = await ask('clientGetPayrollApprovalBatch', { batchNumber });
  const [{ recordChecksum, payDate }] = pendingApprovalBatch;
  assert.equal(payDate, '01/02/2026');
  const decision = { batchNumber, recordChecksum, approvePayroll: true };
  await ask('clientUpdPayrollApprovalBatch', decision);

  const { batch, voucher } = paymentsTo(world, employee).at(-1)!;
  assert.equal(batch.batchNumber, batchNumber);
  assert.deepEqual(
    request.leave!.days.map((day) => day.voucher),
    [voucher.voucherNumber, voucher.voucherNumber, ''],
  );
  const after = await sickDays();
  assert.equal(Number(after.hoursTaken), Number(before.hoursTaken) + 2 * hours);
  assert.equal(after.accruedThruDate, '12/28/2025');
});

test('hours without a day are for the last one of the pay period of their employee', async () => {
  const run = payrollRuns(world).find(({ payGroups }) => payGroups.length > 1)!;
  assert.notEqual(run.payGroups[0].end.getTime(), run.payGroups[1].end.getTime());
  const { batchNumber, timesheets } = run;
  const batchEmployeesTimeSheet = timesheets.map(({ rows: [{ payee }] }) => ({
    employeeId: payee.employee.employeeId,
    detailTimeSheetEntry: [{ payCode: 'REG', hoursOrAmount: 7 }],
    detailDeductionsEntry: [],
  }));
  await ask('clientPayrollSetTimeSheet', { batchNumber, batchEmployeesTimeSheet });
  assert.deepEqual(
    timesheets.map(({ rows: [{ entries }] }) => entries[0].chargeDate),
    run.payGroups.map(({ end }) => dayText(end)),
  );
});

test('a timesheet keeps the rates that its user may not see', async () => {
  const { openTimesheetBatches } = await ask('clientPayrollGetOpenBatches');
  const begun = openTimesheetBatches.find((row: Reply) => row.payrollStatusCode === 'TS.REMOTE');
  const overtime = async () => {
    const { batchEmployeesTimeSheet } = await ask('clientPayrollGetEmployeesSelectedBatch', begun);
    const entries = batchEmployeesTimeSheet.flatMap((row: Reply) =>
      row.detailTimeSheetEntry.map((entry: Reply) => ({ employeeId: row.employeeId, ...entry })),
    );
    return entries.find((entry: Reply) => entry.effectivePayRateOverrideFlag);
  };
  const { employeeId, payCode, chargeDate, positionCode, effectivePayRate } = await overtime();
  const detailTimeSheetEntry = [{ payCode, chargeDate, positionCode, hoursOrAmount: 5 }];
  await ask(
    'clientPayrollSetTimeSheet',
    {
      batchNumber: begun.batchNumber,
      batchEmployeesTimeSheet: [{ employeeId, detailTimeSheetEntry, detailDeductionsEntry: [] }],
    },
    'rhea.rateless',
  );
  const saved = await overtime();
  assert.deepEqual([saved.hoursOrAmount, saved.effectivePayRate], ['5.00', effectivePayRate]);
});

test('a line that was moved to another day keeps the rate that its user may not see', () => {
  const paid = payee(world, world.employees[0]);
  const stored = [31, 32, 33].map((payRate) => ({
    ...usualEntry(paid, 'OT', 2, `06/0${payRate - 30}/2026`),
    payRate,
  }));
  for (const [days, rates] of [
    ['1 2 5', '31 32 33'],
    ['5 2 6', '31 32 33'],
    ['5 2 3 6', '31 32 33 usual'],
    // One of the first two was removed.
    ['5 3', 'usual 33'],
  ]) {
    const detailTimeSheetEntry = days.split(' ').map((day) => ({
      payCode: 'OT',
      chargeDate: `06/0${day}/2026`,
      positionCode: paid.employment.jobCode,
      hoursOrAmount: 2,
    }));
    const sent = { employeeId: '', detailTimeSheetEntry, detailDeductionsEntry: [] };
    const row = { payee: paid, entries: stored, deductions: [] };
    const entries = readEntries(sent, row, '06/07/2026', world.client('1001'));
    assert.equal(entries.map(({ payRate }) => payRate ?? 'usual').join(' '), rates);
  }
});

test('open timesheets are reviewed with the figures with which they are paid', async () => {
  const [{ batchNumber, breakTypeValueCode }] = (await ask('clientPayrollGetOpenBatches'))
    .openTimesheetBatches;
  const summary = async (fields: object = {}) =>
    (await ask('clientPayrollGetTimeSheetQuickSummaryReport', { batchNumber, ...fields }))
      .earningsSummary;
  const all = await summary();
  const { payCodeSummaryDetail } = await ask('clientPayrollGetPayCodeDetailSummary', {
    batchNumber,
  });
  assert.equal(total(payCodeSummaryDetail, 'paidAmount'), total(all, 'amount'));
  assert.notEqual(total(await summary({ breakTypeValueCode }), 'amount'), total(all, 'amount'));

  const { timeSheetDetailsByEmployeeDefaults: lines } = await ask(
    'clientPayrollDetailTotalsEEDefaults',
    { batchNumber, sort1: 'WORK.DEPT', subTotal1: true },
  );
  assert.equal(total([lines.at(-1)], 'totalPay'), total(all, 'amount'));
  const sales = lines.filter((line: Reply) => line.department === 'Sales');
  const ofSales = await summary({ sortType: 'Department', sortValue: 'SALE' });
  assert.equal(total(sales, 'totalPay'), total(ofSales, 'amount'));

  await ask('clientPayrollGetTimeSheetSubmitBatch', {
    batchNumber,
    breakTypeValueCode: 'SUBMITALL',
    payGroupCode: 'SUBMITALL',
  });
  world.moveClock(2);
  const { grossToNetByLastNameReport } = await ask('clientReportsGrossNetLastName', {
    batchNumber,
  });
  assert.equal(total(grossToNetByLastNameReport, 'amount'), total(all, 'amount'));
});

test('a client has one off-cycle batch at a time, with the employees chosen', async () => {
  const date = (await ask('clientPayrollGetOpenBatches')).openTimesheetBatches[0].payDate;
  const create = () =>
    ask('clientPayrollSetOffCycleBatch', {
      description: 'Forgotten hours',
      checkDate: date,
      periodStartDate: date,
      periodEndDate: date,
      frequency: 'W',
      employeeIds: 'E10001,E10007',
    });
  const [{ batchNumber }] = (await create()).OffCycleBatchCreationStatus;
  assert.ok((await create()).errorMessage);
  const roster = { batchNumber, breakTypeValueCode: '', payGroupCode: '' };
  assert.equal(
    (await ask('clientPayrollGetEmployeesSelectedBatch', roster)).batchEmployeesTimeSheet.length,
    2,
  );
  assert.match(
    (await ask('clientPayrollGetTimeSheetSubmitBatch', roster)).errorMessage[0],
    /nothing to pay/,
  );
});

test('a manual check is recorded once, as it was calculated, and a number is used once', async () => {
  const employeeId = 'E10001';
  const dates = {
    manualCheckDate: `02/06/${year}`,
    periodStartDate: `01/26/${year}`,
    periodEndDate: `02/01/${year}`,
  };
  const calculate = async (fields: object) =>
    (
      await ask('clientPayrollCalculateManualCheck', {
        employeeId,
        detailPayEntry: [{ payCode: 'REG', hoursOrAmount: 20 }],
        deductionPeriod: '',
        detailDeductionsEntry: [{ deductionCode: 'LOAN', deductionAmount: 12.5 }],
        ...dates,
        ...fields,
      })
    ).manualCheckRequestReport?.[0];
  const record = (check: object, manualCheckNumber: string) =>
    ask('clientPayrollSetManualCheckSubmit', { ...dates, ...check, manualCheckNumber });

  const check = await calculate({});
  assert.equal(check.deductions, '12.50');
  assert.ok((await calculate({ deductionPeriod: '1' })).deductionDataTable.length > 1);
  assert.match((await record({ ...check, netPay: '9,000.00' }, '5001')).errorMessage[0], /differs/);
  assert.match((await record(check, '5001')).recordUpdateStatus[0], /5001/);
  assert.match((await record(check, '5002')).errorMessage[0], /recorded before/);
  assert.match((await record(await calculate({}), '5001')).errorMessage[0], /used before/);

  const { payStubInfo } = await ask('employeeReportsPayStubs', {
    employeeId,
    payStubInfo: true,
    year,
  });
  const stub = payStubInfo.find((row: Reply) => row.checkNumber === '5001');
  assert.equal(total([stub], 'netPay'), total([check], 'netPay'));
});

test('a manual check pays a planned raise from its day on, and a rate that was entered', async () => {
  const [employee] = world.employees;
  const { employeeId, compensation } = employee;
  const session = world.openSession(world.account('clara.client')!, '1001');
  const about = { effectiveDate: '06/22/2026' };
  planChange(
    { world, session } as Call<object>,
    employee,
    'compensation',
    { payRate: 61.5 },
    about,
  );
  const today = compensation.payRate.toFixed(4);
  for (const [periodEndDate, payRate, paid] of [
    ['06/21/2026', today, today],
    ['06/28/2026', today, '61.5000'],
    ['06/28/2026', '44', '44.0000'],
  ]) {
    const { manualCheckRequestReport } = await ask('clientPayrollCalculateManualCheck', {
      employeeId,
      detailPayEntry: [{ payCode: 'REG', hoursOrAmount: 8, payRate }],
      detailDeductionsEntry: [],
      manualCheckDate: periodEndDate,
      periodStartDate: periodEndDate,
      periodEndDate,
    });
    assert.equal(manualCheckRequestReport[0].payDataTable[0].payRate, paid);
  }
});

test('employees see their own pay, and a year is what its pay stubs add up to', async () => {
  const user = 'dora.dockets';
  const employeeId = world.account(user)!.employeeIds['1001'];
  const { availableEmployeeYears } = await ask(
    'compensationPaySummaryYears',
    { employeeId, employeeYears: true },
    user,
  );
  const [{ employeeYear }] = availableEmployeeYears;
  const { payStubInfo } = await ask(
    'compensationEEPayStubData',
    { employeeId, payStubInfo: true, year: employeeYear },
    user,
  );
  const { employeeAnnualPaySummary, employeeDeductionsSummary } = await ask(
    'compensationPaySummaryDetails',
    { employeeId, employeeYear },
    user,
  );
  assert.equal(
    total([employeeAnnualPaySummary.at(-1)], 'employeeSummaryAmount'),
    total(payStubInfo, 'netPay'),
  );
  assert.equal(
    total([employeeAnnualPaySummary[1]], 'employeeSummaryAmount'),
    total(employeeDeductionsSummary, 'employeeDeductionsAmount'),
  );

  const { availableDockets } = await ask('compensationGarnishmentDropdown', {}, user);
  assert.deepEqual(
    availableDockets.map((docket: Reply) => docket.employeeId),
    [employeeId, employeeId],
  );
  const { errorMessage } = await ask('dashboardMyPaySummary', { employeeId }, 'emma.employee');
  assert.ok(errorMessage);
});
