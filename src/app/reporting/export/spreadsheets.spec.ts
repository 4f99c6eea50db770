import { TestBed } from '@angular/core/testing';
import { read, utils } from '@e965/xlsx';
import { exportProviders, PageWorker, sampleSession, type SavedFile } from './test-saved-files';
import { ExportProgress } from './export-progress';
import { PrintingReportService } from './printing-report-service';
import type { BookType, ReportColumn } from './report';

const saved: SavedFile[] = [];
/**
 * Two columns share the title "Hours" on purpose: values go by position, so neither may replace
 * the other. The hidden column must leave no gap between them.
 */
const columns: ReportColumn[] = [
  { title: 'Clock\nNumber', dataKey: 'clock' },
  { title: 'Hours', dataKey: 'regular', dataType: 'number' },
  { title: 'Secret', dataKey: 'secret', hideColumn: true },
  { title: 'Hours', dataKey: 'overtime', dataType: 'number' },
];
/**
 * The same text "00123" stands in two columns: as a clock number it keeps its zeros, and in the
 * number column it becomes 123. No column names `id`, so it must not show up.
 */
const rows = [{ clock: '00123', regular: '1,040.50', secret: 'x', overtime: '00123', id: 9 }];
const format = (bookType: BookType, extension = '.xlsx') => ({ bookType, extension });
const xlsx = format('xlsx');

describe('Spreadsheets', () => {
  let service: PrintingReportService;

  beforeEach(() => {
    // Has to be in place before an export starts, as no real worker could reach `saved`.
    vi.stubGlobal('Worker', PageWorker);
    // Only `Date` stands still, so promises and timers go on as usual. Months count from 0: 6 is
    // July, which the heading prints as 07/03/2026.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 6, 3, 14, 15) });
    // Emptied in place, because the providers keep a reference to this very array.
    saved.length = 0;
    TestBed.configureTestingModule({ providers: exportProviders(saved) });
    service = TestBed.inject(PrintingReportService);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  /** The rows of the file that was saved last, from the top. */
  async function savedRows(): Promise<unknown[][]> {
    // With `header: 1` each row is an array by position, and `blankrows` keeps the empty ones, so
    // that an index here is the row of the sheet less one.
    const { SheetNames, Sheets } = read(await saved.at(-1)!.file.arrayBuffer());
    return utils.sheet_to_json(Sheets[SheetNames[0]], { header: 1, blankrows: true });
  }

  // Two kinds of workbook share the extension ".xls", so the kind can't be told from the file
  // name.
  it.each([
    ['xlsx', '.xlsx'],
    ['biff8', '.xls'],
    ['xlml', '.xls'],
    ['csv', '.csv'],
  ] as const)('hold heading, titles and rows as %s', async (bookType, extension) => {
    const data = service.updateDataProvider(rows, columns);
    await service.onDownload({ format: format(bookType, extension), title: 'Hours', data });

    // The clock stands still, so `Date.now()` gives the same number here as it gave during the
    // export.
    expect(saved[0].name).toBe(`Hours_export_${Date.now()}${extension}`);
    const all = await savedRows();
    expect(all.map((row) => [...row])).toEqual([
      ['ACME BOLTS (7001)'],
      [],
      ['mlopez'],
      ['Hours Report'],
      ['Report generated on 07/03/2026 at 2:15 PM'],
      [],
      ['CLOCK\nNUMBER', 'HOURS', 'HOURS'],
      // A reader takes the digits of a CSV file for a number.
      [bookType === 'csv' ? 123 : '00123', 1040.5, 123],
    ]);
  });

  // A text that can't be read as a number stays as it came, and so do the empty text and null: a
  // wrong guess would lose data.
  it.each([
    ['12.50', 12.5],
    ['-3', -3],
    ['3 day advance', '3 day advance'],
    ['N/A', 'N/A'],
    ['', ''],
    [null, null],
  ])('turn %j in a number column into %j', (value, written) => {
    const column: ReportColumn = { title: 'Value', dataKey: 'value', dataType: 'number' };
    expect(service.updateDataProvider([{ value }], [column]).rows).toEqual([[written]]);
  });

  // Rows count from 1. Five heading rows and a gap put the titles in row 7, an employee in row 8,
  // and two filter lines in row 9 (6 + 2 rows above). In the last case the count of 1 would leave
  // 7 rows, but five heading rows, the employee and two lines need 8: the longer one wins, and
  // nothing is overwritten.
  it.each([
    ['', '', undefined, 7],
    ['Reed, Ann - 31', '', undefined, 8],
    ['', 'Batch : 1\nYear : 2026\n', 2, 9],
    ['Reed, Ann - 31', 'Batch : 1\nYear : 2026\n', 2, 9],
    ['Reed, Ann - 31', 'Batch : 1\nYear : 2026\n', 1, 9],
  ])(
    'with employee "%s" and filters %j of %s lines have the titles in row %i',
    async (employee, filterText, filterLineCount, titleRow) => {
      vi.spyOn(sampleSession, 'getEmployeeNameandId').mockReturnValue(employee);
      const data = service.updateDataProvider(rows, columns);
      await service.onDownload({ format: xlsx, title: 'Hours', data, filterText, filterLineCount });
      const all = await savedRows();
      expect(all[titleRow - 1][1]).toBe('HOURS');
      const lines = [employee && `Employee: ${employee}`, ...filterText.split('\n')];
      // Whatever stands between the fifth row and the titles is the employee and the filters, in
      // that order; empty rows vanish in `flat`.
      expect(all.slice(5, titleRow - 1).flat()).toEqual(lines.filter((line) => line));
    },
  );

  it('are as wide as their texts, but for the heading, and show amounts with two decimals', async () => {
    const columns: ReportColumn[] = [
      { title: 'Id', dataKey: 'id' },
      { title: 'Employee Name', dataKey: 'name' },
      { title: 'Notes', dataKey: 'notes' },
      { title: 'Net Pay', dataKey: 'pay', valueType: 'amount' },
      { title: 'Rate', dataKey: 'rate', valueType: 'rate' },
    ];
    const row = {
      id: '7',
      name: 'Anand, Adelaide Rosalind',
      notes: 'x'.repeat(90),
      pay: 1234.5,
      rate: 10.125,
    };
    const data = service.updateDataProvider([row], columns);
    await service.onDownload({ format: xlsx, title: 'A report with a long name', data });
    const book = read(await saved[0].file.arrayBuffer(), { cellStyles: true, cellNF: true });
    const sheet = book.Sheets['data'];
    // Two more than the longest text: "ID" gives 4 and the name of 24 characters 26, while the 90
    // of the notes stop at 40. The amount is measured as "1234.50,,", 9 characters, which gives
    // 11. Heading rows have a single cell and don't count.
    expect(sheet['!cols']!.map(({ wch }) => wch)).toEqual([4, 26, 40, 11, 9]);
    // Titles are in row 7, so row 8 holds the values. The rate shows its third decimal, since its
    // format allows up to four.
    expect([sheet['D8'].w, sheet['E8'].w]).toEqual(['1,234.50', '10.125']);
  });

  // The text before the first "/t" and the four empty ones after it are the five text cells; the
  // totals start at the sixth.
  it('end with the footer, its totals as numbers', async () => {
    await service.onDownload({
      format: xlsx,
      title: 'Hours',
      data: { titles: ['A'], rows: [] },
      footerText: 'Report Totals : /t/t/t/t/t1,040.50/t12\nEnd of report\n',
    });
    expect((await savedRows()).slice(7)).toEqual([
      [],
      // Empty cells are none: to a formula, an empty text is no number.
      ['Report Totals : ', ...Array(4), 1040.5, 12],
      ['End of report'],
    ]);
  });

  // The empty "Tax" section still uses up its separator: headings are found by the section's
  // index, so "Pay" and "Fee" get their own.
  it('put each later section under its own heading and leave out the empty ones', async () => {
    const section = (name: string, ...amounts: string[]) => ({
      name,
      columns: [
        { title: 'Summary', dataKey: 'name' },
        { title: 'Amount', dataKey: 'amount' },
      ],
      rows: amounts.map((amount) => ({ name, amount })),
    });
    const sections = [
      section('Net', '1'),
      section('Tax'),
      section('Pay', '2'),
      section('Fee', '3'),
    ];
    await service.onDownloadMulti({
      format: xlsx,
      title: 'Inquiry',
      sections: service.updateMultiDataProvider(sections),
      separators: [[' ', ' '], ...sections.map(({ name }) => [name.toUpperCase(), 'AMOUNT'])],
    });
    expect((await savedRows()).slice(6)).toEqual([
      ['SUMMARY', 'AMOUNT'],
      ['Net', '1'],
      [' ', ' '],
      ['PAY', 'AMOUNT'],
      ['Pay', '2'],
      [' ', ' '],
      ['FEE', 'AMOUNT'],
      ['Fee', '3'],
    ]);
  });

  // One header row is filled up with empty ones, so the titles stand in row 7 here too.
  it('begin with the rows of a caller that has no session heading', async () => {
    await service.onDownloadPreSession({
      format: xlsx,
      title: 'Users',
      data: { titles: ['User'], rows: [['ann']] },
      headerRows: [['User Security']],
    });
    expect((await savedRows()).flat()).toEqual(['User Security', 'User', 'ann']);
    expect((await savedRows())[6]).toEqual(['User']);
  });

  // Plain negative numbers, percentages and a lone dash stay as they are; a phone number or "-5-3"
  // would be calculated and gets an apostrophe. The shorter row is filled up to six cells.
  it('keep texts from running as formulas and sums in a CSV file', async () => {
    const cells = [
      ['=HYPERLINK("x")', '+cmd|x', '-\ncmd|x', '-12.5', '-4.5%', '-'],
      ['+1-555-123-4567', '-5-3', -3],
    ];
    await service.saveAsExcelFile({ format: format('csv', '.csv'), title: 'Names', cells });
    expect((await saved[0].file.text()).replace('\uFEFF', '')).toBe(
      `"'=HYPERLINK(""x"")",'+cmd|x,"'-\ncmd|x",-12.5,-4.5%,-\n'+1-555-123-4567,'-5-3,-3,,,`,
    );
  });

  // The first text has 304 characters after its control character became a space: more than the
  // 255 of the old format, so the workbook is written as XML and nothing is lost. The second keeps
  // 32,767 - 50 = 32,717 characters, and 40,000 less those are the 7,283 it reports.
  it.each([
    ['biff8', `One\u000b${'x'.repeat(300)}`, `One ${'x'.repeat(300)}`],
    ['xlsx', 'x'.repeat(40_000), `${'x'.repeat(32_717)}… and 7283 more characters`],
  ] as const)('hold long texts, or tell how much is missing, as %s', async (kind, text, saved) => {
    await service.saveAsExcelFile({ format: format(kind), title: 'Notes', cells: [[text]] });
    expect(await savedRows()).toEqual([[saved]]);
  });

  it('hold a CSV for other programs as it came', async () => {
    const options = { format: format('csv', '.csv'), title: 'Ledger', isForPrograms: true };
    await service.saveAsExcelFile({ ...options, cells: [['=A', '+b', 'Café', true]] });
    // Compares bytes, as decoding may drop a mark at the start of the file without a trace.
    expect([...new Uint8Array(await saved[0].file.arrayBuffer())].slice(0, 3)).toEqual(
      [...'=A,'].map((sign) => sign.charCodeAt(0)),
    );
    expect(await saved[0].file.text()).toBe('=A,+b,Café,TRUE');
  });

  it('say so when the kind of file is too small for the report', async () => {
    // One row more than the old format holds.
    const cells = Array.from({ length: 65_537 }, () => ['x']);
    vi.spyOn(console, 'error').mockReturnValue();
    await service.saveAsExcelFile({ format: format('biff8', '.xls'), title: 'Big', cells });
    expect(saved).toEqual([]);
    // The refusal doesn't reject the call: it stays in the list of exports, under the title of the
    // report.
    expect(TestBed.inject(ExportProgress).running()).toEqual([
      { title: 'Big', failure: expect.stringContaining('too large') },
    ]);
  });
});
