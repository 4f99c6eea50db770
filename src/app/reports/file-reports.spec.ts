/*
 * Checks reports that end in a saved file instead of a table: the check register and the
 * accounting download. The first group drives the screens, from choosing a year and a batch or
 * invoice to the request, its failure or reply, and the file handed to the export service. The
 * second group calls `accountingFile` directly and compares the cells that each layout gives.
 * Saved files are caught in an array that `open` empties, so a screen test must open its screen
 * before it looks there.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../core/session/auth-service';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import type { CellsReport } from '../reporting/export/report';
import { sheetRows } from '../reporting/export/sheet';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { AccountingDownload } from './accounting-download';
import { accountingFile } from './accounting-file';
import { CheckRegisterDownload } from './check-register-download';

/**
 * Taken from the clock, so the year offered in the reply is the current one whenever the tests
 * run.
 */
const year = String(new Date().getFullYear());
const years = { availableClientYears: [{ year, yearDescription: year }] };
const register = 'reportsCheckRegisterDownload';

describe('A report that is a file', () => {
  let saved: CellsReport[];

  // The spies are set before the page opens. The client id '1001' turns up again in the title of
  // the saved file, and `query` lets a test arrive as payroll approval does, with a batch already
  // named.
  async function open<Screen>(screen: new () => Screen, query = '') {
    provideReport(screen);
    vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue('1001');
    saved = [];
    // Catches the finished cells in place of writing a workbook; `void` drops the number that
    // `push` returns.
    vi.spyOn(TestBed.inject(PrintingReportService), 'saveAsExcelFile').mockImplementation(
      async (report) => void saved.push(report),
    );
    return OpenReport.at<Screen>(`report${query}`);
  }

  it('is asked for when its format is chosen, once for each batch chosen', async () => {
    const report = await open(CheckRegisterDownload);
    await report.calls('clientAvailableCodes')[0].answer(years);
    const { batch } = report.screen['report'].filters;
    batch.chooseYear(year);
    // Runs pending effects so that the choice of a year sends the request for its batches, which
    // is answered next.
    TestBed.tick();
    await report.calls('clientBatchsByYear')[0].answer({});
    batch.chooseBatch('42');
    await report.settle();
    report.button('Download XLSX').click();
    // The second click comes before anything has settled, and still one request may go out.
    report.button('Download XLSX').click();
    await report.settle();
    // The batch has been asked for, so the button stays disabled until a batch is chosen again.
    expect(report.button('Download').disabled).toBe(true);
    const [{ fields, answer }, ...others] = report.calls(register);
    expect(others).toEqual([]);
    expect(fields).toEqual({ batchNumber: '42', registerType: 'P' });
    // The two rows differ in the fields they have, and `secret` belongs to no column, so it must
    // not widen the file.
    await answer({
      employeeInformation: [
        { lastName: 'Reed', checkNumber: '0077', location: '0012', grossPay: '', hours: '1,040.5' },
        { lastName: 'Soto', checkNumber: '0078', location: '12', '401K': '5.00', secret: 'x' },
      ],
    });
    const [{ title, cells, isForPrograms }] = saved;
    expect([title, isForPrograms]).toEqual(['Check Register Download -1001', true]);
    // Finds a column by its title and drops the title row, so the expectations do not depend on
    // positions.
    const column = (name: string) => cells.map((row) => row[cells[0].indexOf(name)]).slice(1);
    // The title row and both employees have 35 cells, however few fields an employee came with.
    expect(cells.map(({ length }) => length)).toEqual([35, 35, 35]);
    expect(column('CHECK#')).toEqual(['0077', '0078']);
    // A leading zero keeps '0012' as text, while '12' becomes the number 12. Check numbers stay
    // text.
    expect(column('LOCATION')).toEqual(['0012', 12]);
    expect(column('HOURS')).toEqual([1040.5, undefined]);
    // An empty value stays an empty text; a missing one is undefined.
    expect(column('GROSS PAY')).toEqual(['', undefined]);
    expect(column('401 K')).toEqual([undefined, 5]);

    // Choosing the same batch again counts as a new choice and frees the button.
    batch.chooseBatch('42');
    await report.settle();
    expect(report.button('Download').disabled).toBe(false);
  });

  // Here the batch comes from the query, so there is nothing to choose anew; the button has to
  // work again after every outcome.
  it('of payroll approval can be had again, also after a failure', async () => {
    const query = '?requestSource=payrollApproval&batchId=42&batchYear=2026';
    const report = await open(CheckRegisterDownload, query);
    // Opening the page alone asks for nothing, even though the batch is known.
    expect(report.calls(register)).toEqual([]);
    await report.press('Download CSV');
    expect(report.button('Download').disabled).toBe(true);
    await report.calls(register)[0].fail();
    await vi.waitFor(() => expect(report.page.textContent).toContain('Something went wrong.'));

    // An error message in the reply is shown as it is. A missing list and a null list are both
    // told as no data.
    for (const [reply, told] of [
      [{ errorMessage: ['Not now'] }, 'Not now'],
      [{}, 'No data found for the selected batch'],
      [{ employeeInformation: null }, 'No data found for the selected batch'],
    ] as const) {
      await report.press('Download CSV');
      await report.calls(register)[0].answer(reply);
      await vi.waitFor(() => expect(report.page.textContent).toContain(told));
    }
    // None of the four attempts, one failed request and three replies without employees, may leave
    // a file.
    expect(saved).toEqual([]);
  });

  it('comes also once its page is left, unless the company is', async () => {
    const query = '?requestSource=payrollApproval&batchId=42&batchYear=2026';
    const report = await open(CheckRegisterDownload, query);
    await report.press('Download CSV');
    const [{ answer }] = report.calls(register);
    await report.goTo('employee/31/report');
    // The reply arrives when another page is already open, and the file is saved all the same.
    await answer({ employeeInformation: [{ lastName: 'Reed' }] });
    expect(saved).toHaveLength(1);

    await report.goTo(`report${query}`);
    await report.press('Download CSV');
    // Stands for leaving the company: the request under way must be cancelled, so its reply can no
    // longer become a file.
    TestBed.inject(AuthService).cachesDropped.next();
    expect(report.calls(register)[0].isCancelled()).toBe(true);
  });

  it('is made of an invoice of the chosen year', async () => {
    const report = await open(AccountingDownload);
    await report.calls('clientAvailableCodes')[0].answer(years);
    const { filters } = report.screen['report'];
    filters.year.choose(year);
    TestBed.tick();
    await report.calls('clientReportsInvoicesByYear')[0].answer({ errorMessage: ['Not now'] });
    expect(report.page.textContent).toContain('Not now');
    // Choosing the same year again repeats the request and takes the old message away.
    filters.year.choose(year);
    TestBed.tick();
    expect(report.page.textContent).not.toContain('Not now');
    const [invoices] = report.calls('clientReportsInvoicesByYear');
    expect(invoices.fields).toEqual({ batchYear: year });
    await invoices.answer({ invoicesByYear: [{ InvoiceNumber: '9', BatchNumber: '5' }] });
    filters.invoice.choose('9');
    await report.press('Download XLSX');
    await report.calls('clientReportsAccountingDownload')[0].fail();
    await vi.waitFor(() => expect(report.button('Try again')).toBeDefined());
    report.button('Try again').click();
    // A double click on the retry must not send two requests either.
    report.button('Try again').click();
    await report.settle();
    const [{ fields, answer }, ...others] = report.calls('clientReportsAccountingDownload');
    expect([fields, others]).toEqual([{ invoiceNumber: '9' }, []]);
    await answer({
      accountingType: [{ accountingTypeName: 'GP' }],
      downloadData: [{ glAccount: '10-WAGES', amount: '7.50' }],
    });
    // Index 0 holds the titles, so this is the first ledger line.
    expect(saved[0].cells[1]).toContain('10-WAGES');

    filters.invoice.choose('9');
    await report.press('Download XLSX');
    const [later] = report.calls('clientReportsAccountingDownload');
    // A reply without an accounting type falls back on the layout of the download before it, here
    // GP.
    await later.answer({ accountingType: null, downloadData: [{ glAccount: '20-FEES' }] });
    expect(saved[1].cells[1], 'in the former layout').toContain('20-FEES');

    filters.invoice.choose('9');
    await report.press('Download XLSX');
    await report.calls('clientReportsAccountingDownload')[0].fail();
    await vi.waitFor(() => expect(report.button('Try again')).toBeDefined());
    // Choosing a year drops the chosen invoice, so neither a retry of its failed download nor a
    // new download may be offered.
    filters.year.choose(year);
    await report.settle();
    expect(report.button('Try again')).toBeUndefined();
    expect(report.button('Download').disabled).toBe(true);
  });
});

describe('The ledger lines of an invoice', () => {
  const column = (columnId: string, columnOrder: string, columnFormat = 'Text') => ({
    columnId,
    columnName: columnId,
    columnOrder,
    columnFormat,
  });
  // The columns are listed out of order on purpose. Their positions are text, and compared as text
  // '10' would come before '2'; the expected order amount, then memo needs them compared as
  // numbers. The accounts have two and three parts.
  const reply = {
    columnNameList: [
      column('memo', '10'),
      column('amount', '2', 'AMOUNT'),
      column('glAccount', '1'),
    ],
    downloadData: [
      {
        transactionDate: '01/02/2026',
        accountNumber: '10,WAGES',
        accountCount: '2',
        glAccount: '0012',
        amount: '1,234.50',
        memo: '7',
      },
      { accountNumber: '100,10,FEES' },
    ],
  };

  // Gives the titles and rows as a sheet would hold them, with empty text for missing cells, or
  // the message text when no file could be made.
  function cellsOf(accountingTypeName: string, showsAmounts = true) {
    const file = accountingFile(
      { ...reply, accountingType: [{ accountingTypeName }] },
      showsAmounts,
    );
    if (!('rows' in file)) return file.text;
    const { titles, rows } = sheetRows(file.rows, file.columns);
    return [titles, ...rows].map((row) => row.map((cell) => cell ?? ''));
  }

  // '10,WAGES' fills two account columns and leaves the third empty; '100,10,FEES' fills all
  // three. The account count becomes a number, while the parts and the amount stay text.
  it('fill a column with each part of their accounts', () => {
    const expected = [
      [
        'TRANS DATE',
        'REFERENCE',
        'DESCRIPTION',
        'ACCOUNT COUNT',
        'ACCT NO',
        'ACCT NO2',
        'ACCT NO3',
        'AMOUNT',
      ],
      ['01/02/2026', '', '', 2, '10', 'WAGES', '', '1,234.50'],
      ['', '', '', '', '100', '10', 'FEES', ''],
    ];
    expect(cellsOf('GE')).toEqual(expected);
    // This layout hides no amounts.
    expect(cellsOf('PT', false)).toEqual(expected);
  });

  it.each([
    [
      'QB',
      'ACCT NO,ACCT NO2,ACCT NO3,TRANS DATE,O TRANS DATE,JOURNAL TYPE,REFERENCE,DESCRIPTION,JOURNAL REF,TRANS NO',
      ',AMOUNT',
    ],
    ['GP', 'BATCH ID,PAYPERIODENDDATE,G/L ACCOUNT', ',AMOUNT,COMPANY,DESCRIPTION'],
  ])('in the layout %s show amounts to those who may see pay', (layout, first, rest) => {
    // `toString` joins the titles with commas, so one string checks their names and their order.
    expect(cellsOf(layout)[0].toString()).toBe(first + rest);
    // Without the right to see pay, the amount column is gone altogether and the others keep their
    // order.
    expect(cellsOf(layout, false)[0].toString()).toBe(first + rest.replace(',AMOUNT', ''));
  });

  it('follow the client’s own template in its order, with numbers where it says so', () => {
    // The amount shows although `showsAmounts` is false. Its AMOUNT format makes '1,234.50' the
    // number 1234.5; the memo '7' has the Text format and stays text.
    expect(cellsOf('CUST', false).slice(0, 2)).toEqual([
      ['GLACCOUNT', 'AMOUNT', 'MEMO'],
      ['0012', 1234.5, '7'],
    ]);
    const accountingType = [{ accountingTypeName: 'CUST' }];
    // An empty template gives a warning instead of a file without columns.
    expect(accountingFile({ ...reply, accountingType, columnNameList: [] }, true)).toEqual({
      type: 'warning',
      text: 'Custom column names are not defined.',
    });
  });

  it('tell of a layout that nobody knows', () => {
    // `cellsOf` returns the message itself here, so `toContain` looks for a part of that text.
    expect(cellsOf('XX')).toContain('Something went wrong.');
  });
});
