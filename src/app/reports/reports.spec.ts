/*
 * Tests report screens from the outside: each test opens a screen, answers its calls by hand and
 * checks what was sent, shown, printed or downloaded. The order inside a test matters, since
 * lookup codes have to be answered before a filter can be chosen from them, and the report's own
 * call exists only after it has run. Spies on the printing service take the place of real output.
 * The clock is fixed, because some screens choose or drop entries by today's date.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../core/session/auth-service';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { AverageHours } from './average-hours';
import { Birthdays } from './birthdays';
import { EmployeeListing } from './employee-listing';
import { GrossToNetByLastName } from './gross-to-net-by-last-name';
import { TimeOffAbsenceSummary } from './time-off-absence-summary';
import { WcBillingHistory } from './wc-billing-history';

/**
 * The same two days as the date filter takes them and, in `dates`, as the requests must carry
 * them. Change both together.
 */
const start = { year: 2026, month: 1, day: 1 };
const end = { year: 2026, month: 3, day: 31 };
const dates = { dateStart: '01/01/2026', dateEnd: '03/31/2026' };

describe('The report', () => {
  // Months count from 0 here, so this is 1 June 2026. Faking nothing but `Date` leaves real timers
  // running, which awaited steps may need.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  // Without this the fixed date would leak into whatever runs next in the same worker.
  afterEach(() => vi.useRealTimers());

  /** What PRINT hands over. */
  async function printed(
    report: OpenReport<unknown>,
    writer: 'printOrDownloadPDF' | 'printOrDownloadPDFMultiplePageBreak' = 'printOrDownloadPDF',
  ) {
    // The spy has to be in place before PRINT is pressed. It resolves at once, so no PDF is made,
    // and the first argument of its first call is the document the tests compare.
    const write = vi.spyOn(TestBed.inject(PrintingReportService), writer).mockResolvedValue();
    await report.press('PRINT');
    return write.mock.calls[0][0];
  }

  it('WC Billing History reads amounts with their commas', async () => {
    provideReport(WcBillingHistory);
    const report = await OpenReport.at<WcBillingHistory>('report');
    report.screen['report'].filters.dates.choose('start', start);
    report.screen['report'].filters.dates.choose('end', end);
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsWCBillingHistoryReport');
    // Equality, not a partial match: a further filter with a value in this request would fail the
    // test.
    expect(fields).toEqual(dates);
    await answer({
      workersCompensationBillingHistoryReport: [
        {
          employeeName: 'Acosta, Maria',
          grossWages: '12,340.50',
          billableWages: '12,000.00',
          effectiveRate: '1.25',
          amountBilled: '',
        },
      ],
    });
    // '12,340.50' must come out whole; a parser that stops at the comma would show $12.00. The
    // empty `amountBilled` stays blank and does not become $0.00.
    expect(report.table()[1]).toEqual(['Acosta, Maria', '$12,340.50', '$12,000.00', '$1.25', '']);
  });

  it('Birthdays runs for this month when the months have arrived, and keeps the zeros of ZIP codes', async () => {
    provideReport(Birthdays);
    const report = await OpenReport.at<Birthdays>('report');
    // No report call may go out yet, as there is no month to ask for.
    expect(report.calls('clientReportsGetBirthdays')).toEqual([]);
    const monthCodes = ['05', '06'].map((monthCode) => ({
      monthCode,
      monthDescription: monthCode,
    }));
    await report.calls('clientAvailableCodes')[0].answer({ availableMonths: [{ monthCodes }] });
    const [{ fields, answer }] = report.calls('clientReportsGetBirthdays');
    // '05' comes first in the list, so '06' shows that the choice follows the fixed June date and
    // not the order of the entries.
    expect(fields['birthMonth']).toBe('06');
    await answer({
      employeeBirthdays: [{ employeeId: '31', zip: '02134', birthDate: '06/09/1980' }],
    });
    // Fields left out of the answer show as empty cells, so the columns keep their places.
    expect(report.table()[1]).toEqual(['31', '', '', '', '', '', '02134', '06/09/1980']);

    const download = vi.spyOn(TestBed.inject(PrintingReportService), 'onDownload');
    download.mockResolvedValue();
    await report.press('Download XLSX');
    // The ZIP code must reach the spreadsheet as text. As a number, '02134' would turn into 2134.
    expect(download.mock.calls[0][0].data.rows[0]).toContain('02134');
  });

  it('says why there is nothing to choose from', async () => {
    // The failure below is expected, so its error is kept out of the test output.
    vi.spyOn(console, 'error').mockReturnValue();
    provideReport(GrossToNetByLastName);
    const report = await OpenReport.at<GrossToNetByLastName>('report');
    const [years] = report.calls('clientAvailableCodes');
    // The years are still unanswered here, so the page has to show that it is loading.
    expect(report.page.querySelector('app-telvaro-loader [role=status]')).toBeTruthy();
    await years.fail();
    expect(report.page.textContent).toContain('Something went wrong.');
    // After a failed call there is no year to choose, so a hint to choose one first would send the
    // user nowhere. The same holds below for an empty list.
    expect(report.page.textContent).not.toContain('First choose');
    await report.press('Try again');
    // An answer with no years is not an error: it has its own message, unlike the failed call
    // above.
    await report.calls('clientAvailableCodes')[0].answer({ availableClientYears: [] });
    expect(report.page.textContent).toContain('No Batches Available');
    expect(report.page.textContent).not.toContain('First choose');
  });

  it('calls a status without a text by its code, and never takes one without a code for chosen', async () => {
    provideReport(AverageHours);
    const report = await OpenReport.at<AverageHours>('report');
    // Each entry lacks one half: the first has no code, the second no text.
    const availableStatusCodes = [{ statusDescription: 'Active' }, { statusCode: 'T' }];
    await report.calls('clientAvailableCodes')[0].answer({ availableStatusCodes });
    const { status } = report.screen['report'].filters;
    // Nothing is chosen yet, so the chosen code is missing, and so is the code of 'Active'.
    // Comparing the two carelessly would match them and take 'Active' as chosen.
    expect(status.value()).toBeUndefined();
    status.choose('T');
    expect(status.value()?.statusDescription).toBe('T');
  });

  it('promises no choice of employees where their statuses were refused', async () => {
    provideReport(EmployeeListing);
    const report = await OpenReport.at<EmployeeListing>('report');
    const statuses = report.calls('clientAvailableCodes')[0];
    // A refusal arrives as an ordinary answer with an `errorMessage`, not as a failed call, so it
    // takes a different path from `fail()`.
    await statuses.answer({ errorMessage: ['Closed for today.'] });
    expect(report.page.textContent).toContain('Closed for today.');
    expect(report.page.textContent).not.toContain('There is nothing to choose from.');
    await report.press('Try again');
    // An empty list means there really are no statuses. Now the refusal must disappear and the
    // other message take its place.
    await report.calls('clientAvailableCodes')[0].answer({ availableStatusCodes: [] });
    expect(report.page.textContent).not.toContain('Closed for today.');
    expect(report.page.textContent).toContain('There is nothing to choose from.');
  });

  it('asks again for the batches of a year that could not be had', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    provideReport(GrossToNetByLastName);
    const report = await OpenReport.at<GrossToNetByLastName>('report');
    const { batch } = report.screen['report'].filters;
    batch.chooseYear('2026');
    // Choosing a year changes state; the tick lets the effects run that ask for its batches, so
    // that the call exists on the next line.
    TestBed.tick();
    await report.calls('clientBatchsByYear')[0].fail();
    expect(report.page.textContent).toContain('Something went wrong.');
    // The year is the same as before. The screen must still ask again, so a choice that merely
    // compares old and new value would leave the user stuck after a failure.
    batch.chooseYear('2026');
    TestBed.tick();
    // A batch may come without date or description. Its number alone must then fill the field,
    // with no 'null' in it.
    await report.calls('clientBatchsByYear')[0].answer({
      clientBatchesByYear: [{ BatchNumber: '42', BatchDate: null, BatchDescription: null }],
    });
    expect(report.page.textContent).not.toContain('Something went wrong.');
    batch.chooseBatch('42');
    await report.settle();
    const fields = report.page.querySelectorAll<HTMLInputElement>('[role=combobox]');
    expect(fields[1].value).toBe('42');
    // The nulls have become empty strings by the time the filter hands the batch on.
    expect(batch.value()).toMatchObject({ BatchDate: '', BatchDescription: '' });
  });

  // Each case gives a name, the URL, the printed filter text and the expected amounts. The amounts
  // serve three ends: their keys are the headings, their values the cells, and having any at all
  // stands for the right to see pay rates. Their order must therefore be that of the columns.
  it.each([
    [
      'of a chosen batch',
      'report',
      'Year: 2026   Batch: 42\nPay Date: 05/01/2026  Batch Description: Weekly\n',
      // Without the right to see pay rates, nothing but the units.
      {},
    ],
    [
      'that payroll approval hands over',
      'report?requestSource=payrollApproval&batchId=42&batchYear=2026',
      'Batch: 42',
      {
        'Unit Rate': '$25.00',
        Amount: '$1,000.00',
        'Total Gross Pay': '$1,100.00',
        'Total Expenses': '$30.00',
        'Gross Earnings': '$1,130.00',
        'Total Deductions': '$40.00',
        'Total Taxes': '$200.00',
        'Total Net Pay': '$890.00',
      },
    ],
  ])('Gross To Net shows the vouchers %s', async (_, url, filterText, amounts) => {
    provideReport(GrossToNetByLastName);
    // Has to be set before the screen opens. The first case has no 'Amount', so it runs without
    // the right.
    TestBed.inject(AuthService).setShowPayRate('Amount' in amounts);
    const report = await OpenReport.at<GrossToNetByLastName>(url);
    if (url === 'report') {
      const years = ['2026', '2019'].map((year) => ({ year, yearDescription: year }));
      await report.calls('clientAvailableCodes')[0].answer({ availableClientYears: years });
      const { batch } = report.screen['report'].filters;
      // With the clock in 2026, the year 2019 is answered but must not be offered.
      expect(batch.years().map(({ year }) => year)).toEqual(['2026']);
      batch.chooseYear('2026');
      TestBed.tick();
      const [batches] = report.calls('clientBatchsByYear');
      expect(batches.fields).toMatchObject({ batchYear: '2026', includeVoids: true });
      await batches.answer({
        clientBatchesByYear: [
          { BatchNumber: '42', BatchDate: '05/01/2026', BatchDescription: 'Weekly' },
        ],
      });
      // A year alone is not enough: the report stays locked until a batch is chosen.
      expect(report.button('View Report').disabled).toBe(true);
      batch.chooseBatch('42');
      await report.press('View Report');
    } else {
      // Here the batch comes from the URL, so the screen asks for no codes, offers no button and
      // runs by itself.
      expect(report.calls('clientAvailableCodes')).toEqual([]);
      expect(report.button('View Report')).toBeUndefined();
    }
    const [{ fields, answer }] = report.calls('clientReportsGrossNetLastName');
    expect(fields['batchNumber']).toBe('42');
    await answer({
      grossToNetByLastNameReport: [
        {
          employeeId: '31',
          unit: '40',
          unitRate: '25.00',
          amount: '1,000.00',
          totalGrossPay: '1,100.00',
          totalExpenses: '30.00',
          grossEarnings: '1,130.00',
          totalDeductions: '40.00',
          totalTaxes: '200.00',
          totalNetPay: '890.00',
        },
      ],
    });
    // Both cases get the same answer with all amounts in it. Without the right, the headings and
    // cells end at Units, so the amounts have to be dropped on the screen. Units show four
    // decimals: '40' becomes 40.0000.
    expect(report.table()).toEqual([
      ['Emp ID', 'Employee Name', 'Voucher', 'Description', 'Units', ...Object.keys(amounts)],
      ['31', '', '', '', '40.0000', ...Object.values(amounts)],
    ]);
    expect(await printed(report)).toMatchObject({ filterText });
  });

  it('Time Off Absence Summary sorts and breaks pages as it was asked to', async () => {
    provideReport(TimeOffAbsenceSummary);
    TestBed.inject(AuthService).setShowPayRate(true);
    const report = await OpenReport.at<TimeOffAbsenceSummary>('report');
    await report.calls('clientAvailableCodes')[0].answer({
      availableStatusCodes: [{ statusCode: 'A', statusDescription: 'Active' }],
    });
    const { status, sorts } = report.screen['report'].filters;
    status.choose('ALL');
    sorts.choose(0, { sort: 'Department', subtotal: true, pageBreak: true });
    // Index 2 is the third sort; the second is left empty on purpose.
    sorts.choose(2, { sort: 'Job code' });
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsPtoAbsenceSummary');
    // The request closes that gap: the job code goes out as `sort2`. The printed text further down
    // still calls it Order 3, the place where the user put it.
    expect(fields).toEqual({
      statusArr: [{ status: 'ALL' }],
      sort1: 'DEPT',
      subTotal1: true,
      sort2: 'JOB',
      subTotal2: false,
    });
    await answer({
      ptoAbsenceSummary: [
        {
          EmployeeID: '31',
          startDate: '01/01/2026',
          jobCode: '0042',
          CarryOver: '0.00',
          YTDAvailable: '5.00',
          hourlyRate: '',
        },
        { EmployeeID: '30', startDate: '01/03/2021', YTDAvailable: '3.00' },
        { EmployeeID: 'GRAND TOTALS', YTDAvailable: '8.00' },
      ],
    });
    // The sorted fields move to the front in sort order, which makes the employee ID the third
    // column.
    expect(report.table()[0].slice(0, 3)).toEqual(['Department', 'Job Code', 'EMP ID']);
    expect(report.table()[0].at(-1)).toBe('Amount Available');

    // On the screen only: a subtotal stays below its rows.
    const ids = () =>
      report
        .table()
        .slice(1)
        .map((cells) => cells[2]);
    // Compared as text, '01/01/2026' would come before '01/03/2021'. Employee 30 first shows that
    // real dates are compared.
    await report.press('Start Date');
    expect(ids()).toEqual(['30', '31', 'GRAND TOTALS']);
    await report.press('YTD Available');
    await report.press('YTD Available');
    // The second press turns the order round, so 5.00 stands above 3.00. The grand total of 8.00
    // would lead if it were sorted along, yet it keeps its place at the end.
    expect(ids()).toEqual(['31', '30', 'GRAND TOTALS']);
    // Changed after the run and printed without running again: the page break must follow the
    // filter as it is now.
    sorts.choose(0, { pageBreak: false });
    // '0.00' becomes the number 0 while an empty rate becomes null, so a real zero and a missing
    // value stay apart. The empty object matches any third row, but the number of rows still has
    // to be three.
    expect(await printed(report, 'printOrDownloadPDFMultiplePageBreak')).toMatchObject({
      rows: [{ iD: '31', carryOver: 0, hourlyRate: null }, { iD: '30' }, {}],
      fontSize: 6.5,
      filterLineCount: 5,
      pageBreaks: [],
      filterText:
        'Employee Status: ALL EMPLOYEES\nAbsence Code: \n' +
        'Department Order: 1   Department Subtotal: Yes   Department Pagebreak: No\n' +
        'Job code Order: 3   Job code Subtotal: No   Job code Pagebreak: No\n',
    });

    // Taking away a sort makes the table out of date, so a single cell asking for a run replaces
    // the rows.
    sorts.choose(2, { sort: '' });
    await report.settle();
    expect(report.table()[1]).toEqual([expect.stringContaining('once you have run it')]);
  });

  it.each([
    ['the client', 'report', { employeeStatus: 'All', clientJoin: true }, 'Employee Status: ALL\n'],
    [
      'one employee',
      'employee/31/report',
      { employeeStatus: 'All', employeeId: '31', clientId: '7' },
      '',
    ],
  ])('Average Hours covers %s', async (_, url, asked, statusLine) => {
    provideReport(AverageHours);
    const session = TestBed.inject(AuthService);
    // Two clients are available, so joining them differs from asking for client 7 alone.
    session.setAvailableClients(JSON.stringify([{ clientId: '7' }, { clientId: '8' }]));
    session.setEmployeeClientId('7');
    const report = await OpenReport.at<AverageHours>(url);
    // The page bears its stamp before the report has run.
    expect(report.page.textContent).toContain('Report generated on');
    await report
      .calls('clientAvailableCodes')[0]
      .answer({ availableStatusCodes: [{ statusCode: 'A' }] });
    const { filters } = report.screen['report'];
    filters.dates.choose('start', start);
    filters.dates.choose('end', end);
    filters.clientJoin.choose(true);
    // The status filter need not be offered on every route. Where it isn't, the choice is skipped,
    // and the request must carry 'All' all the same.
    if (filters.status.isOffered()) filters.status.choose('All');
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsAverageHours');
    expect(fields).toEqual({ ...dates, ...asked });
    await answer({ averageHours: [{ clientId: '8', weeksWorked: '52', hoursWorked: '2,080.00' }] });
    // Plain numbers get two decimals and no currency sign: '52' becomes 52.00.
    expect(report.table()[1]).toEqual(['8', '', '', '', '', '', '', '52.00', '2,080.00', '']);
    expect(await printed(report)).toMatchObject({
      filterText: `Start Date: 01/01/2026  End Date: 03/31/2026\n${statusLine}Client Join: Y  Clients: 7,8\n`,
    });
  });
});
