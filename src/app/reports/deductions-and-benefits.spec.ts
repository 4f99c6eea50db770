/*
 * Opens each report on deductions, benefits, loans and vouchers through its route, answers its
 * backend calls by hand and checks what was asked, shown and exported. A test usually follows the
 * same path: provide the report, set up the session if it matters, open the page, take a call by
 * its endpoint, answer it, then read the table or the exports. Calls that a test has taken are not
 * listed again, so an empty list means that nothing new was sent.
 */
import { TestBed } from '@angular/core/testing';
import { exportsOf } from '../../test-exports';
import { AuthService } from '../core/session/auth-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { BenefitsBilling } from './benefits-billing';
import { BenefitsPayrollRegister } from './benefits-payroll-register';
import { ClientBenefitSummary } from './client-benefit-summary';
import { DeductionCodeDetails } from './deduction-code-details';
import { DeductionsInArrears } from './deductions-in-arrears';
import { EmployeeBenefitsRegister } from './employee-benefits-register';
import { Loans } from './loans';
import { VoucherDetail } from './voucher-detail';

describe('The report', () => {
  // Fakes the date alone, so timers still run and awaited steps can finish. Months count from 0
  // here, which makes this 1 June 2026.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => vi.useRealTimers());

  // Without the right to see pay, the three amount columns are gone altogether, not just emptied.
  it.each([
    [true, ['$1,500.00', '$20.50', '']],
    [false, []],
  ])('Loans shows amounts to those who may see pay: %s', async (showsPay, amounts) => {
    provideReport(Loans);
    // Set before the page opens, so the report knows it from the start.
    TestBed.inject(AuthService).setShowPayRate(showsPay);
    const report = await OpenReport.at('report');
    const loan = { employeeName: 'Acosta', ssn: '1', loanReason: '12', deductionFrequency: 'All' };
    // The amounts come in three forms: '1,500.00' becomes $1,500.00, '20.5' becomes $20.50, and a
    // balance of 0 leaves its cell blank.
    await report.calls('clientReportsLoans')[0].answer({
      employeeLoans: [{ ...loan, paybackAmount: '1,500.00', paidToDate: '20.5', balance: 0 }],
    });
    expect(report.table()[1]).toEqual(['Acosta', '1', '', '12', 'All', ...amounts]);
    expect(report.page.textContent).not.toContain('Report generated on');
    expect((await exportsOf(report)).sheet.data.rows[0]).toHaveLength(showsPay ? 8 : 5);
  });

  it('Payroll Deduction In Arrears reads the amounts as soon as it is opened', async () => {
    provideReport(DeductionsInArrears);
    const report = await OpenReport.at('report');
    // The second row lacks an id and has an empty amount. Both must end up as blank cells, not as
    // $0.00.
    await report.calls('clientReportsDeductionArrears')[0].answer({
      deductionsInArrears: [{ employeeId: '31', arrearsAmount: '1,234.56' }, { arrearsAmount: '' }],
    });
    expect(report.table().map((row) => [row[0], row.at(-1)])).toEqual([
      ['Employee Id', 'Amount In Arrears'],
      ['31', '$1,234.56'],
      ['', ''],
    ]);
  });

  it('Voucher Detail names the batch by its description', async () => {
    provideReport(VoucherDetail);
    const report = await OpenReport.at<VoucherDetail>('report');
    // The report is a protected member; access by brackets lets the test reach it and still keeps
    // its type.
    const { batch } = report.screen['report'].filters;
    const years = [{ year: '2026', yearDescription: '2026' }];
    await report.calls('clientAvailableCodes')[0].answer({ availableClientYears: years });
    batch.chooseYear('2026');
    // Lets the choice of a year take effect, so that the call for its batches exists when the next
    // line looks for it.
    TestBed.tick();
    await report.calls('clientBatchsByYear')[0].answer({
      clientBatchesByYear: [
        { BatchNumber: '42', BatchDate: '05/01/2026', BatchDescription: 'Weekly' },
      ],
    });
    batch.chooseBatch('42');
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('sharedReportsVoucherDetail');
    // The year and the date of the batch serve the screen and the export text; the number alone is
    // sent.
    expect(fields).toEqual({ batchNumber: '42' });
    await answer({ voucherDetailReport: [{ regularHours: '40', grossPay: '1,000.00' }] });
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf.filterText).toBe('Year: 2026  Batch: Weekly\nBatch Date: 05/01/2026\n');
    // An empty cell is undefined in the sheet, hence the mapping of ''. The hours '40' become the
    // number 40, and the gross pay from the reply appears in none of the eight cells.
    expect(sheet.data.rows).toEqual([
      ['', '', '', '', '', 40, '', ''].map((cell) => cell || undefined),
    ]);
  });

  it('Deduction Code Details narrows the batch of payroll approval and runs again', async () => {
    provideReport(DeductionCodeDetails);
    const url = 'report?requestSource=payrollApproval&batchId=42&batchYear=2026';
    const report = await OpenReport.at<DeductionCodeDetails>(url);
    // Nothing has been pressed yet: the batch in the URL makes the report run when it opens.
    const [first] = report.calls('clientReportsDeductionCodeDetails');
    expect(first.fields).toEqual({ batchId: '42', division: '', department: '', location: '' });
    await first.answer({ deductionDetails: [{ deductionCode: 'MED', deductionAmount: '' }] });
    expect(report.table()[1].at(-1)).toBe('$0.00');
    const { pdf, sheet } = await exportsOf(report);
    // There is no Pay Date line, because the batch was handed over.
    expect(pdf.filterText).toBe(
      'Batch Number: 42\n' +
        'Division: ALL DIVISIONS   Department: ALL DEPARTMENTS   Location: ALL LOCATIONS\n',
    );
    // Titles in the sheet are in capitals and lose their line breaks without a space in their
    // place, so 'Deduction\nCode' turns into DEDUCTIONCODE.
    expect(sheet.data.titles.slice(0, 3)).toEqual([
      'DEDUCTIONCODE',
      'DEDUCTIONDESCRIPTION',
      'LOCATION',
    ]);

    // The lists arrive after the first run, which did not need them.
    await report.calls('clientAvailableCodes')[0].answer({
      availableCompanyDivisions: [{ divisionCode: 'N', divisionDescription: 'North' }],
    });
    // Nothing has changed since the last run, so there is nothing to run again. Choosing a
    // division frees the button.
    expect(report.button('View Report').disabled).toBe(true);
    report.screen['report'].filters.division.choose('All');
    await report.press('View Report');
    const [second] = report.calls('clientReportsDeductionCodeDetails');
    // The division now goes out as 'All', while the untouched department is still ''.
    expect(second.fields).toMatchObject({ batchId: '42', division: 'All', department: '' });
  });

  it('Deduction Code Details offers no void batches', async () => {
    provideReport(DeductionCodeDetails);
    const report = await OpenReport.at<DeductionCodeDetails>('report');
    report.screen['report'].filters.batch.chooseYear('2026');
    TestBed.tick();
    // An exact match: the year is the one field sent, with nothing that asks for voids.
    expect(report.calls('clientBatchsByYear')[0].fields).toEqual({ batchYear: '2026' });
    // The batch filter and the three lists share one lookup.
    expect(report.calls('clientAvailableCodes')).toHaveLength(1);
  });

  // Both routes run without a press. A period handed over by payroll approval fills both dates and
  // takes the filters away; without it the dates are sent empty.
  it.each([
    ['report', '', true],
    [
      'report?requestSource=payrollApproval&periodStart=05/01/2026&periodEnd=05/01/2026',
      '05/01/2026',
      false,
    ],
  ])('Benefits Billing asks at once, at %s', async (url, day, hasFilters) => {
    provideReport(BenefitsBilling);
    const report = await OpenReport.at(url);
    const [{ fields, answer }] = report.calls('clientReportsBenefitsBilling');
    expect(fields).toEqual({ dateStart: day, dateEnd: day });
    expect(!!report.button('View Report')).toBe(hasFilters);
    await answer({ benefitsBillingInfo: [{ benefitPlan: 'Dental', premiumAmount: '1,234.50' }] });
    expect((await exportsOf(report)).pdf.filterText).toBe(`Start Date: ${day}  End Date: ${day}\n`);
  });

  it('Client Benefit Summary takes one day within the years of reports', async () => {
    provideReport(ClientBenefitSummary);
    const report = await OpenReport.at<ClientBenefitSummary>('report');
    const { effectiveDate } = report.screen['report'].filters;
    // Months count from 1 here, unlike in `Date`: month 5 is sent as 05. The year 2019 lies too
    // far back and keeps the button disabled.
    effectiveDate.choose({ year: 2019, month: 5, day: 1 });
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    effectiveDate.choose({ year: 2026, month: 5, day: 1 });
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsGetBenifitSummary');
    expect(fields).toEqual({ effectivdate: '05/01/2026' });
    await answer({ clientBenefitSummaryReport: [{ checkEmployeePremium: '1,012.50' }] });
    // Column 15 holds the one premium that was answered; the next is blank because the reply has
    // no value for it.
    expect(report.table()[1].slice(15, 17)).toEqual(['$1,012.50', '']);
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf).toMatchObject({ title: 'Client Benefit Summary', fontSize: 4 });
    expect(pdf.filterText).toBeUndefined();
    expect(sheet.data.titles.at(-1)).toBe('MONTH TTI PREMIUM');
  });

  it('Employee Benefits Register marks the employees of Hawaii and keeps codes as they are', async () => {
    provideReport(EmployeeBenefitsRegister);
    const report = await OpenReport.at('report');
    await report.calls('clientReportsGetEmployeeBenifitRegister')[0].answer({
      employeeBenefitsRegisterReport: [
        { benefitGroup: '0012', hawaiiMedical: true },
        { hawaiiMedical: false },
      ],
    });
    // True reads Yes and false is left blank, so the marked employees stand out.
    expect(report.table().map((row) => row.at(-1))).toEqual(['Hawaii 1.5%', 'Yes', '']);
    const { pdf, sheet } = await exportsOf(report);
    expect([pdf.filterLineCount, sheet.filterLineCount]).toEqual([2, 1]);
    // The code must stay text, since as a number it would lose its leading zeros.
    expect(sheet.data.rows[0][2]).toBe('0012');
  });

  it('Benefits Payroll Register keeps to a month, and checks that before it sorts anew', async () => {
    provideReport(BenefitsPayrollRegister);
    const session = TestBed.inject(AuthService);
    // Two clients are set before the page opens. They are what the Client Join line of the export
    // lists at the end.
    session.setAvailableClients(JSON.stringify([{ clientId: '7' }, { clientId: '8' }]));
    const report = await OpenReport.at<BenefitsPayrollRegister>('report');
    const { dates, sort, clientJoin } = report.screen['report'].filters;
    const asked = () => report.calls('clientReportsGetBenefitsPayrollRegisterReport');
    dates.choose('start', { year: 2025, month: 5, day: 1 });
    dates.choose('end', { year: 2025, month: 5, day: 31 });
    sort.choose(3);
    await report.settle();
    // Before the first run, a new sort changes the headings of the empty table but sends nothing.
    expect(asked()).toEqual([]);
    expect(report.table()[0][0]).toBe('Job');
    await report.press('View Report');
    const [first] = asked();
    const month = { dateStart: '05/01/2025', dateEnd: '05/31/2025' };
    expect(first.fields).toEqual({ ...month, sortType: 'Job', showSubTotals: false });
    const reply = { benefitsPayrollRegisterReport: [{ job: 'Baker', totalTaken: '' }] };
    await first.answer(reply);
    expect(report.table()[0].slice(0, 3)).toEqual(['Job', 'Employee \nName', 'Client ID']);

    // Once a report has been run, a new sort asks again by itself, without a press.
    sort.choose(1);
    await report.settle();
    const [second] = asked();
    expect(second.fields).toMatchObject({ sortType: 'Department' });
    await second.answer(reply);

    // May 2025 to May 2026 has the same month at both ends but is not a single month. The new sort
    // is thus refused before any call, and the old rows give way to the opening hint.
    dates.choose('end', { year: 2026, month: 5, day: 31 });
    sort.choose(2);
    await report.settle();
    expect(asked()).toEqual([]);
    expect(document.body.textContent).toContain('falls within a single month.');
    expect(report.page.textContent).toContain('The report will appear here once you have run it.');

    // With the clients joined, the very range that was just refused is accepted.
    clientJoin.choose(true);
    await report.press('View Report');
    const [joined] = asked();
    expect(joined.fields).toMatchObject({ dateEnd: '05/31/2026', clientJoin: true });
    await joined.answer(reply);
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf.filterText).toBe(
      'Report Date From 05/01/2025 To 05/31/2026\nClient Join: Y  Clients: 7,8\n',
    );
    expect([pdf.filterLineCount, sheet.filterLineCount]).toEqual([2, 1]);
  });
});
