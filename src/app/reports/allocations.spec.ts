/*
 * Drives the allocation reports from their filters to the table, the print and the saved file. A
 * test opens a screen at an address, answers or fails its calls in the order in which the screen
 * depends on them, and then checks the fields sent, the rows shown or the arguments given to
 * mocked services. At the address of an approval the report is requested as soon as the call for
 * its defaults has ended; at the plain address it waits for View Report.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../core/session/auth-service';
import { Dialog } from '../core/ui/dialog/dialog';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { CheckJournal } from './check-journal';
import { ClientAllocation, ClientAllocationCheckNumber } from './client-allocation';
import { GlCodesDetail } from './gl-codes-detail';
import { PayrollAllocation } from './payroll-allocation';

/**
 * The range is written twice: as the parts that the filter takes, and in dates as the texts that
 * the request must carry. It fills exactly one quarter, which the GL codes test later oversteps.
 */
const start = { year: 2026, month: 1, day: 1 };
const end = { year: 2026, month: 3, day: 31 };
const dates = { dateStart: '01/01/2026', dateEnd: '03/31/2026' };
/**
 * Names the batch and its dates, so the screen can run without any choice of the user. The printed
 * filter text repeats them.
 */
const handedOver =
  'report?requestSource=payrollApproval&batchId=42&batchYear=2026' +
  '&payDate=05/08/2026&periodStart=04/27/2026&periodEnd=05/03/2026';

/**
 * The longest list has two entries, so the check fills two lines, and its closing row makes three.
 */
const check = {
  sortByDetail: [{ sortBy: 'Acosta, Maria' }],
  payDetail: [
    { payDescription: 'Regular', payHours: '40.00', payRate: '62.50', payAmount: '2,500.00' },
  ],
  deductionDetail: [
    { deductionDescription: 'Medical', deductionAmount: '85.00' },
    { deductionDescription: 'Dental', deductionAmount: '' },
  ],
};

describe('The allocation', () => {
  // Fakes the date and leaves timers real, so that waiting still works. Months count from 0 here:
  // the screens see June 1, 2026.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => vi.useRealTimers());

  // Without pay rates both the rate and the pay amount are left out, which moves Medical from the
  // sixth cell to the fourth.
  it.each([
    [true, ['Acosta, Maria', 'Regular', '40.00', '$62.5000', '$2,500.00', 'Medical', '$85.00']],
    [false, ['Acosta, Maria', 'Regular', '40.00', 'Medical', '$85.00']],
  ])(
    'Check Journal of an approval begins with stored sorts (pay rates: %s)',
    async (rates, line) => {
      provideReport(CheckJournal);
      TestBed.inject(AuthService).setShowPayRate(rates);
      const report = await OpenReport.at<CheckJournal>(handedOver);
      // The report has to wait for the stored sorts, or it would run without them.
      expect(report.calls('clientReportsCheckJournal')).toEqual([]);
      expect(report.page.textContent).not.toContain('once you have run it');
      // The one stored sort belongs in the second slot. The request numbers the filled slots
      // without gaps, so it goes out as sort1, while the print still calls it order 2.
      const checkJournalDefaults = [{ sortNumber: '2', sortField: 'DIVISION', subTotal: true }];
      await report.calls('clientAvailableCodes')[0].answer({ checkJournalDefaults });
      const [{ fields, answer }] = report.calls('clientReportsCheckJournal');
      expect(fields).toEqual({ batchNumber: '42', sort1: 'DIVISION', subTotal1: true });
      await answer({ checkJournal: [check, null] });
      // Headings, two lines and the closing row; the null adds nothing.
      expect(report.table().length).toBe(1 + 2 + 1);
      expect(report.table()[1].slice(0, line.length)).toEqual(line);
      const search = report.page.querySelector<HTMLInputElement>('[type=search]')!;
      // The name keeps all three rows of its check, the closing one included, while a deduction
      // keeps just the line it stands in.
      for (const [text, lines] of [
        ['acosta', 3],
        ['dental', 1],
      ] as const) {
        // Setting the value from code raises no event, so the input event is sent by hand.
        search.value = text;
        search.dispatchEvent(new Event('input'));
        await report.settle();
        expect(report.table().length).toBe(1 + lines);
      }

      // Position 1 is the second slot, where the stored sort sits. The break must reach both the
      // list of page breaks and the filter text.
      report.screen['report'].filters.sorts.choose(1, { pageBreak: true });
      const print = vi
        .spyOn(
          TestBed.inject(PrintingReportService),
          'printOrDownloadCheckJournalPDFMultiplePageBreak',
        )
        .mockResolvedValue();
      await report.press('PRINT');
      expect(print.mock.calls[0][0]).toMatchObject({
        pageBreaks: ['Division'],
        filterLineCount: 5,
        filterText:
          'Batch: 42\nPay Date: 05/08/2026\nPay Period: 04/27/2026 to 05/03/2026\n' +
          'Division Order: 2   Division Subtotal: Yes   Division Pagebreak: Yes\n',
      });
      expect(report.button('View Report').disabled).toBe(false);
    },
  );

  it('Check Journal of an approval runs without the stored sorts when they cannot be had', async () => {
    // Keeps the failure that this test causes out of the test output.
    vi.spyOn(console, 'error').mockReturnValue();
    provideReport(CheckJournal);
    const report = await OpenReport.at<CheckJournal>(handedOver);
    await report.calls('clientAvailableCodes')[0].fail();
    // The batch goes out alone: failed defaults cost the sorts, not the report.
    expect(report.calls('clientReportsCheckJournal')[0].fields).toEqual({ batchNumber: '42' });
  });

  it('Payroll Allocation takes stored choices, and totals every sort of a summary', async () => {
    const notice = vi.spyOn(Dialog.prototype, 'notice').mockResolvedValue();
    provideReport(PayrollAllocation);
    const report = await OpenReport.at<PayrollAllocation>('report');
    // Picked by its fields, so it doesn't matter which other calls the screen sends to the same
    // place.
    const [defaults] = report
      .calls('clientAvailableCodes')
      .filter(({ fields }) => fields['payrollAllocationFormats']);
    // The stored type is in capitals, and must still select the choice whose code is in small
    // letters.
    await defaults.answer({
      payrollAllocationReportDefaults: [{ reportType: 'DETAIL', suppressMiscBilling: true }],
    });
    const { filters } = report.screen['report'];
    filters.dates.choose('start', start);
    filters.dates.choose('end', end);
    await report.press('View Report');
    // With dates but no sort the user gets a notice, and no request goes out: the first one found
    // below is that of the summary.
    expect(notice).toHaveBeenCalledWith('Please select atleast one sort option');

    filters.sorts.choose(0, { sort: 'Pay method' });
    filters.type.choose('summary');
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsPayrollAllocation');
    // Nobody ticked the subtotal; the summary sets it for the chosen sort. The billing choice
    // comes from the stored defaults.
    expect(fields).toEqual({
      ...dates,
      suppressMiscBilling: true,
      reportType: 'summary',
      sort1: 'Pay method',
      subTotal1: true,
    });
    await answer({ payrollAllocation: [check] });
    expect(report.table()[1].slice(0, 4)).toEqual([
      'Acosta, Maria',
      'Regular',
      '40.00',
      '$2,500.00',
    ]);
    // Going back to detail takes away the subtotal that the summary had set.
    filters.type.choose('detail');
    expect(filters.sorts.value()[0].subtotal).toBe(false);
  });

  /** A reply with as many columns, one of them of check numbers, one of a sort. */
  function wide(columnCount: number) {
    // The reply has two columns more than asked for: wide(14) gives Division, CheckNumber and C0
    // to C13.
    const ids = [
      'Division',
      'CheckNumber',
      ...Array.from({ length: columnCount }, (_, i) => `C${i}`),
    ];
    // The columns come in reverse and their order is a text, so the screen has to sort them as
    // numbers; as texts, "10" would come before "2". Where the name is null, the id serves as the
    // heading.
    return {
      clientAllocationReport: [Object.fromEntries(ids.map((id) => [id, '1,234.50']))],
      columnNameList: ids
        .map((columnId, index) => ({
          columnId,
          columnName: columnId === 'C0' ? 'Gross Pay' : null,
          columnOrder: String(index + 1),
          columnFormat: columnId.startsWith('C') && columnId !== 'CheckNumber' ? 'Dollars' : null,
        }))
        .reverse(),
    };
  }

  // The rows lie on both sides of the limits. On the first screen, headings of code and
  // description can be printed up to 16 columns, codes alone up to 20. Beyond that both sizes are
  // null, which stands for no printing and no PDF.
  it.each([
    [ClientAllocation, 14, 'D', 7, 7],
    [ClientAllocation, 15, 'D', 6.5, 5.5],
    [ClientAllocation, 16, 'D', 6, 5],
    [ClientAllocation, 16, 'CD', 4.8, 5],
    [ClientAllocation, 17, 'C', 5.5, 4.5],
    [ClientAllocation, 17, 'D', 4.8, 4.5],
    [ClientAllocation, 17, 'CD', null, null],
    [ClientAllocation, 20, 'C', 4.5, 3.5],
    [ClientAllocation, 21, 'C', null, null],
    [ClientAllocationCheckNumber, 16, 'CD', 4.5, 5.25],
    [ClientAllocationCheckNumber, 20, 'D', 3, 3.5],
    [ClientAllocationCheckNumber, 21, 'D', null, null],
  ])('%o of %i columns with the headings %s is printed at %s and saved at %s', async (...row) => {
    const [screen, columnCount, header, printed, saved] = row;
    provideReport(screen);
    const service = TestBed.inject(PrintingReportService);
    const pdf = vi.spyOn(service, 'printOrDownloadPDFMultiplePageBreak').mockResolvedValue();
    const sheet = vi.spyOn(service, 'onDownload').mockResolvedValue();
    const report = await OpenReport.at<ClientAllocation>(handedOver);
    await report.calls('clientAvailableCodes')[0].answer({
      clientAllocationFormats: [{ allocationFormat: 'STANDARD' }],
      availableClientAllocationSortCodes: [
        { clientAllocationSortCode: 'DIV', clientAllocationSortDesc: 'Division' },
      ],
      clientAllocationReportDefaults: [
        { reportType: 'summary', allocationColumnDisplay: header, suppressMiscBilling: false },
      ],
    });
    // No button is pressed: answering the defaults starts the report. The stored
    // allocationColumnDisplay goes out as columnHeaderFormat.
    const [{ fields, answer }] = report.calls('clientReportsClientAllocation');
    expect(fields).toEqual({
      batchNumber: '42',
      reportType: 'summary',
      columnHeaderFormat: header,
      suppressMiscBilling: false,
      allocationFormat: 'STANDARD',
    });
    const showsChecks = screen === ClientAllocationCheckNumber;
    // The count in the table of cases is that of the columns shown. The plain screen leaves out
    // Division and CheckNumber, the other one just Division, so it needs one C column fewer: 16
    // shown come from wide(15), whose 17 columns lose Division.
    await answer(wide(columnCount - Number(showsChecks)));
    expect(report.table()[0].length).toBe(columnCount);
    expect(report.table()[0][0]).toBe(showsChecks ? 'CheckNumber' : 'Gross Pay');
    expect(report.table()[1][1]).toBe('$1,234.50');

    if (printed) {
      await report.press('PRINT');
      await report.press('Download PDF');
      // Both buttons end in the same mocked method, so the order of the calls tells the printed
      // size from the saved one.
      expect(pdf.mock.calls.map(([{ fontSize }]) => fontSize)).toEqual([printed, saved]);
    } else {
      expect(report.button('PRINT')).toBeUndefined();
      expect(report.button('Download PDF')).toBeUndefined();
      // Nothing was pressed here: a report too wide for paper goes to a spreadsheet by itself,
      // with its titles in capitals.
      expect(sheet.mock.calls[0][0].data.titles).toContain('GROSS PAY');
    }
  });

  it('Client Allocation shows the fields of its rows where the reply names no columns', async () => {
    provideReport(ClientAllocation);
    const report = await OpenReport.at<ClientAllocation>(handedOver);
    await report.calls('clientAvailableCodes')[0].answer({});
    await report.calls('clientReportsClientAllocation')[0].answer({
      clientAllocationReport: [{ Name: 'Acosta, Maria', GrossPay: '1,234.50' }],
    });
    // No column says that GrossPay is money, so the amount is shown as it came, without a dollar
    // sign.
    expect(report.table().slice(0, 2)).toEqual([
      ['Name', 'GrossPay'],
      ['Acosta, Maria', '1,234.50'],
    ]);
  });

  it('Client GL Codes Detail puts the GL code first when only totals are wanted', async () => {
    const notice = vi.spyOn(Dialog.prototype, 'notice').mockResolvedValue();
    const warning = vi.spyOn(Dialog.prototype, 'confirm').mockResolvedValue(undefined);
    provideReport(GlCodesDetail);
    const session = TestBed.inject(AuthService);
    session.setAvailableClients(JSON.stringify([{ clientId: '7' }, { clientId: '8' }]));
    const report = await OpenReport.at<GlCodesDetail>('report');
    await report.calls('clientReportGLBatchesAndSortCodes')[0].answer({
      clientGlBatches: [{ BatchNumber: '42', BatchDescription: 'Weekly' }],
      GlSortCodes: [
        { GlSortCode: 'DEPT', GlSortCodeDescription: 'Department' },
        { GlSortCode: 'CLIENT.GL.CODE', GlSortCodeDescription: 'GL Code' },
      ],
      deptDisplayFlag: [{ deptFlag: false }],
    });
    const { filters } = report.screen['report'];
    filters.dates.choose('start', start);
    filters.dates.choose('end', end);
    // GL Code is chosen third, and asking for totals only must bring it to the front. Department
    // is chosen again afterwards, for the second slot. The request then has two sorts and no
    // sortThree, so GL Code isn't sent twice.
    filters.sorts.choose(0, { sort: 'Department' });
    filters.sorts.choose(2, { sort: 'GL Code' });
    filters.totalsOnly.choose(true);
    filters.sorts.choose(1, { sort: 'Department' });
    // Combining employees depends on the associated clients: taking those back must also untick
    // it, so both go out as false.
    filters.associated.choose(true);
    filters.combined.choose(true);
    filters.associated.choose(false);
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportGLCodesDetail');
    expect(fields).toMatchObject({
      ...dates,
      includeAssociatedClients: false,
      combineEmployeesTogether: false,
      totalsOnly: true,
      sortOne: 'CLIENT.GL.CODE',
      subTotalOne: true,
      sortTwo: 'DEPT',
    });
    expect(fields).not.toHaveProperty('sortThree');
    await answer({ generalCodesDetailReport: [{ clientNumber: '7', debitAmount: '1,234.50' }] });
    // Fields that the reply leaves out become empty cells, and the debit keeps its place.
    expect(report.table()[1]).toEqual(['7', '', '', '', '', '$1,234.50', '']);

    // Totals only without GL Code brings a warning, but the button stays usable.
    filters.sorts.choose(0, { sort: '' });
    await report.press('View Report');
    expect(warning).toHaveBeenLastCalledWith(
      expect.objectContaining({
        title: 'Warning',
        message: 'GL Code should be selected in sort options',
      }),
    );
    expect(report.button('View Report').disabled).toBe(false);
    filters.totalsOnly.choose(false);
    // April 4 lies in the second quarter, so the range now touches two. This time the button is
    // locked as well.
    filters.dates.choose('end', { year: 2026, month: 4, day: 4 });
    await report.press('View Report');
    expect(notice.mock.lastCall![0]).toContain('Within One Quarter');
    expect(report.button('View Report').disabled).toBe(true);

    // A batch takes the place of the dates, so the range that was refused no longer counts and
    // isn't sent.
    filters.mode.choose('By Batch');
    filters.batch.choose('42');
    await report.press('View Report');
    // The request answered earlier isn't listed again, so the first one here is new. It also shows
    // that the two refused attempts sent nothing.
    const [byBatch] = report.calls('clientReportGLCodesDetail');
    expect(byBatch.fields).toMatchObject({ batchNumber: '42', totalsOnly: false });
    expect(byBatch.fields).not.toHaveProperty('dateStart');
  });

  // An error message takes the filters away and leaves the way back; an information leaves them
  // usable. The flag is checked against the message on the page and against the missing View
  // Report button.
  it.each([
    ['nothing to fill in when its lists are refused', { errorMessage: ['No ledger yet.'] }, true],
    ['its filters when one of them has only an information', { responseInfo: 'No codes.' }, false],
  ])('Client GL Codes Detail shows %s', async (_, reply, isRefused) => {
    provideReport(GlCodesDetail);
    const report = await OpenReport.at<GlCodesDetail>('report');
    await report.calls('clientReportGLBatchesAndSortCodes')[0].answer(reply);
    expect(report.page.textContent.includes('No ledger yet.')).toBe(isRefused);
    expect(report.button('BACK')).toBeTruthy();
    expect(!report.button('View Report')).toBe(isRefused);
  });
});
