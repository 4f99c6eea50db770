/*
 * Runs the reports on earnings, gross to net and garnishments against answers given by hand. They
 * are opened for a whole client, for one employee or from payroll approval, and the tests compare
 * what each entry sends. A shared helper prepares the session and opens the page; after that a
 * test chooses filters, takes the calls by endpoint and reads the table, the exports or the print
 * job. Calls already taken do not appear again.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import type { PdfDocument } from '../reporting/export/pdf-document';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import type { DateRange } from '../reporting/report-screen/filters/date-range';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { exportsOf } from '../../test-exports';
import { EarningsSummary } from './earnings-summary';
import { Garnishments } from './garnishments';
import { GrossToNetSortOptions } from './gross-to-net-sort-options';
import { WagesEarnings } from './wages-earnings';

const approval = 'report?requestSource=payrollApproval&batchId=417&batchYear=2026';
const employee = { clientId: '7', employeeId: '31' };
/**
 * What the shared filters send while nobody has touched them.
 */
const all = { payCode: '', location: '', division: '', department: '' };
const may = { dateStart: '05/01/2026', dateEnd: '05/31/2026' };

/**
 * The session is filled before the page opens. The client of the session (1) and that of the
 * employee (7) differ on purpose, so a request shows which of them it used.
 */
async function open<Screen>(component: Type<Screen>, url: string, showsPay = true) {
  provideReport(component);
  const session = TestBed.inject(AuthService);
  session.setClientId('1');
  session.setEmployeeClientId('7');
  session.setShowPayRate(showsPay);
  return OpenReport.at<Screen>(url);
}

/**
 * Months count from 1 here, so this is 1 to 31 May.
 */
function chooseMay(dates: DateRange): void {
  dates.choose('start', { year: 2026, month: 5, day: 1 });
  dates.choose('end', { year: 2026, month: 5, day: 31 });
}

describe('The report', () => {
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  // Undoes the stubbed `Worker` as well, which would otherwise leak into later tests.
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  // An approval sends its batch and no dates, the client's report may leave everything empty, and
  // an employee's sends the range with the ids instead of a batch.
  it.each([
    ['of an approval', approval, { batchNumber: '417', dateStart: '', dateEnd: '' }, 'Batch: 417'],
    [
      'of all times',
      'report',
      { batchNumber: '', dateStart: '', dateEnd: '' },
      'Start Date:   End Date: \n',
    ],
    [
      'of one employee',
      'employee/31/report',
      { ...employee, ...may },
      'Start Date: 05/01/2026  End Date: 05/31/2026\n',
    ],
  ])('Earnings Summary %s', async (_, url, fields, lastLine) => {
    const report = await open(EarningsSummary, url);
    const { dates, isDetailed } = report.screen['report'].filters;
    // An approval starts out without details; elsewhere they have to be switched off to get the
    // same request.
    if (url !== approval) isDetailed.choose(false);
    if (url.startsWith('employee')) {
      // For one employee the dates are required, so the button stays disabled until both are
      // chosen.
      await report.settle();
      expect(report.button('View Report').disabled).toBe(true);
      chooseMay(dates);
    }
    if (url !== approval) await report.press('View Report');
    // The lists haven't arrived.
    const [call] = report.calls('clientReportsEarningsSummary');
    expect(call.fields).toEqual({ ...all, detailSummary: false, ...fields });
    await call.answer({
      deductionSummary: [{ employeeName: 'Fox', hoursUnits: 8.5, amountPaid: '1,234.50' }],
    });
    const { sheet } = await exportsOf(report);
    // The sheet gets numbers to reckon with: '1,234.50' becomes 1234.5.
    expect(sheet.data.rows[0].slice(-2)).toEqual([8.5, 1234.5]);
    expect(sheet.filterText).toBe(
      'Location: ALL LOCATIONS   Division: ALL DIVISIONS\n' +
        'Department: ALL DEPARTMENTS   Pay Code: ALL PAYCODES\n' +
        lastLine,
    );
  });

  it('Earnings Summary hides what was paid, and narrows to a pay code', async () => {
    const report = await open(EarningsSummary, approval, false);
    await report.calls('clientAvailableCodes')[0].answer({
      availablePayCodes: [{ payCode: 'OT', payCodeDescription: 'Overtime' }],
    });
    const { payCode } = report.screen['report'].filters;
    // Choosing the first entry anew, now that the lists are here, gives its other spelling, in
    // three words.
    payCode.choose('');
    expect(payCode.value()?.text).toBe('ALL PAY CODES');
    payCode.choose('OT');
    await report.press('View Report');
    // Skips the run that the approval started by itself, whose call has not been taken yet. The
    // second call is the one made by the press.
    const [, { fields, answer }] = report.calls('clientReportsEarningsSummary');
    expect(fields['payCode']).toBe('OT');
    await answer({ deductionSummary: [{ employeeName: 'Fox', amountPaid: '5' }] });
    // The column is missing even though the reply contains an amount.
    expect(report.table()[0]).not.toContain('Amount Paid');
  });

  it.each([
    ['report', {}],
    ['employee/31/report', employee],
  ])('Wages and Earnings at %s keeps types apart by blank rows', async (url, about) => {
    const report = await open(WagesEarnings, url);
    const { dates } = report.screen['report'].filters;
    chooseMay(dates);
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('sharedReportsWagesAndEarnings');
    expect(fields).toEqual({ ...all, ...may, totalsOnly: false, ...about });
    // Five rows of three types, with the neighbours of a type next to each other.
    await answer({
      wagesAndEarningsReport: ['1', '1', '2', '3', '3'].map((rowType) => ({
        rowType,
        rowDescription: rowType,
        grossEarnings: '1,000.00',
      })),
    });
    const details = () => report.table().map(([first]) => first);
    // A blank row stands wherever the type changes: after the second 1 and after the 2, but not at
    // either end.
    const rows = ['Details', '1', '1', '', '2', '', '3', '3'];
    expect(details()).toEqual(rows);

    // A refusal changes nothing in what is shown.
    dates.choose('start', { year: 2025, month: 5, day: 30 });
    await report.press('View Report');
    expect(document.body.textContent).toContain('less than 1 Year from Start Date.');
    // The earlier call was taken above, so an empty list proves that the refused range was never
    // sent.
    expect(report.calls('sharedReportsWagesAndEarnings')).toEqual([]);
    expect(details()).toEqual(rows);
  });

  it('Gross To Net With Sort Options numbers sorts and subtotals by their place', async () => {
    const report = await open(GrossToNetSortOptions, approval);
    const key: EndpointKey = 'clientReportsGrossToNetSortOptions';
    const asked = { clientId: '1', batchNumber: '417', zeroPay: false };
    const [first] = report.calls(key);
    // With no sort chosen, no sort fields are sent at all.
    expect(first.fields).toEqual(asked);
    await first.answer({ grossToNetWithSortOptionsReport: [{ employeeName: 'Fox' }] });
    expect(report.table()[0]).toHaveLength(17);

    const { sorts, isWithoutZeroPay } = report.screen['report'].filters;
    // Fills the first and the third place and leaves the second empty, to show how gaps are
    // treated.
    sorts.choose(0, { sort: 'Location' });
    sorts.choose(2, { sort: 'Clock No.', subtotal: true, pageBreak: true });
    isWithoutZeroPay.choose(true);
    await report.settle();
    // Changed filters leave the old rows standing until the report is run again.
    expect(report.table()[1]).toContain('Fox');
    await report.press('View Report');
    const [second] = report.calls(key);
    // The gap is closed here: the third place goes out as sort2, and its subtotal as subTotal2.
    // Labels are swapped for the names the backend uses, and the page break is not sent.
    expect(second.fields).toEqual({
      ...asked,
      zeroPay: true,
      sort1: 'HOME.LOCATION',
      sort2: 'CLOCK #',
      subTotal2: true,
    });
    await second.answer({
      grossToNetWithSortOptionsReport: [
        { clockNumber: '0042', unit: '7.5', amount: '1,234.50', totalNetPay: '' },
      ],
    });
    const [titles, row] = report.table();
    // The columns sorted by move to the front, in the order of the sorts.
    expect(titles.slice(0, 3)).toEqual(['Location', 'Clock No.', 'SSN']);
    // The clock number keeps its zeros and the units stay plain, while the amount is shown as
    // money. Fields that are empty or absent are blank.
    expect([row[1], ...row.slice(-10)]).toEqual([
      ...['0042', '7.5', '', '$1,234.50', '', '', '', '', '', '', ''],
    ]);
    // Replaced so that nothing is printed and the job can be inspected.
    const print = vi
      .spyOn(TestBed.inject(PrintingReportService), 'printOrDownloadPDFMultiplePageBreak')
      .mockResolvedValue();
    await report.press('PRINT');
    // Unlike the request, this text keeps the original places, so Clock No. is 3. Just the sort
    // with a page break is listed under pageBreaks.
    expect(print.mock.calls[0][0]).toMatchObject({
      fontSize: 5.4,
      pageBreaks: ['Clock No.'],
      filterText:
        'Batch: 417\n' +
        'Location Order: 1   Location Subtotal: No     Pagebreak: No\n' +
        'Clock No. Order: 3   Clock No. Subtotal: Yes     Pagebreak: Yes\n',
    });
  });

  it('Gross To Net With Sort Options keeps the layout of its PDF under another title', async () => {
    const written = vi.fn<(job: { pdf: PdfDocument }) => void>();
    // Stands in for the worker that would write the PDF, and records the job posted to it.
    const worker = class {
      postMessage = written;
    };
    vi.stubGlobal('Worker', worker);
    const report = await open(GrossToNetSortOptions, approval);
    const definition = report.screen['report'];
    // The title is changed before the export, to show that the layout does not hang on it.
    definition.title = 'Pay by Department';
    definition.filters.sorts.choose(0, { sort: 'Department', subtotal: true, pageBreak: true });
    await report.press('View Report');
    // The approval has already run once, so the last call belongs to the press.
    const call = report.calls('clientReportsGrossToNetSortOptions').at(-1)!;
    const vouchers = ['1', 'TOTALS: Bakery', '2', '3', 'TOTALS: Kitchen', 'GRAND TOTALS'];
    await call.answer({
      grossToNetWithSortOptionsReport: vouchers.map((voucherNumber) => ({ voucherNumber })),
    });
    await report.press('Download PDF');
    const { heading, tables } = written.mock.lastCall![0].pdf;
    expect(heading.report).toContain('Pay by Department');
    // A table ends with each subtotal: voucher 1 and Bakery make two rows. The grand totals open
    // no table of their own but join 2, 3 and Kitchen, which makes four.
    expect(tables.map(({ width, rows }) => [width, rows.length])).toEqual([
      ['wrap', 2],
      ['wrap', 4],
    ]);
  });

  describe('Garnishments', () => {
    // Names differ in case and one is null, to cover the order and the labels of the list.
    const dockets = [
      { employeeName: 'adams', docket: 'D1', employeeId: '9' },
      { employeeName: 'Baker', docket: 'D2', employeeId: '31' },
      { employeeName: 'Adams', docket: 'D3', employeeId: '8' },
      { employeeName: null, docket: 'D4', employeeId: '7' },
    ];

    async function run(url: string, about: object, showsPay = true) {
      const report = await open(Garnishments, url, showsPay);
      const [list] = report.calls('clientGetGarnishmentDropdown');
      expect(list.fields).toEqual(about);
      await list.answer({ availableDockets: dockets });
      const { docket } = report.screen['report'].filters;
      // Capitals sort before small letters, so adams comes after Baker. A docket without a name
      // shows its number alone and comes first.
      expect(docket.items().map(({ text }) => text)).toEqual([
        '(D4)',
        'Adams (D3)',
        'Baker (D2)',
        'adams (D1)',
      ]);
      // The third entry is Baker's docket D2, of employee 31.
      docket.choose(docket.items()[2].id);
      await report.press('View Report');
      // One press sends two requests, one for the terms and one for the payments.
      const [terms] = report.calls('clientReportsGarnishmentsDocketInfo');
      const [history] = report.calls('clientReportsGarnishmentsHistoryInfo');
      return { report, terms, history };
    }

    it.each([
      ['report', {}, {}, true],
      ['employee/31/report', employee, { clientId: '7' }, false],
    ])('at %s show terms and payments', async (url, about, client, showsPay) => {
      const { report, terms, history } = await run(url, about, showsPay);
      // The employee is that of the docket on both routes; the client is added just when the page
      // belongs to an employee.
      const asked = { docketNumber: 'D2', employeeId: '31', ...client };
      expect([terms.fields, history.fields]).toEqual([asked, asked]);
      // The history is answered before the terms, so neither may depend on the other having
      // arrived.
      await history.answer({
        garnishmentHistory: [
          { voucherNumber: '5', voucherDue: '1,300.00', checkAmount: '1,234.5' },
        ],
      });
      await terms.answer({ DocketInformation: [{ issuingAuthority: 'Tucson Court' }] });
      expect(report.page.textContent).toContain('Tucson Court');
      await report.press('History');
      // The amount due is shown without a dollar sign. The amount of the check has one, and its
      // column is there just for those who may see pay.
      expect(report.table()[1]).toEqual([
        ...['5', '', '1,300.00', '', '', ''],
        ...(showsPay ? ['$1,234.50'] : []),
      ]);
      const { sheet } = await exportsOf(report);
      // In the sheet the voucher number and the amount due turn into numbers, and the empty cell
      // between them is undefined.
      expect(sheet.data.rows[0].slice(0, 3)).toEqual([5, undefined, 1300]);
      expect(sheet.filterText).toBe('Baker - 31\nDocket Number: D2\n');
    });

    it('show the terms of a docket whose history is refused', async () => {
      const { report, terms, history } = await run('report', {});
      // An error in one of the two replies must stay on its own tab: the terms still appear, and
      // History shows the message in place of a table.
      await history.answer({ errorMessage: ['The history is being made.'] });
      await terms.answer({ DocketInformation: [{ issuingAuthority: 'Tucson Court' }] });
      expect(report.page.textContent).toContain('Tucson Court');
      await report.press('History');
      expect(report.page.textContent).toContain('The history is being made.');
      expect(report.table()).toEqual([]);
    });
  });
});
