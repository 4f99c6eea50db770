/*
 * Runs the report service of the app from the call of a print operation to the finished file, then
 * reads the written PDF back and compares the texts on its pages. Each test starts with an emptied
 * list of saved files, a fixed clock and a fresh service. Most tests hand the promise of an export
 * to a helper that waits for it and parses the file saved last; support-case reports return their
 * file directly. The reader at the end finds the pages in the raw bytes, inflates their contents
 * and turns the text operators into texts with a height on the page.
 */
import { TestBed } from '@angular/core/testing';
import { Phrases } from '../../../texts/employee/es.json';
import { inserted, SAY, type Say } from '../../core/ui/words';
import { exportProviders, PageWorker, sampleSession, type SavedFile } from './test-saved-files';
import { PrintingReportService } from './printing-report-service';
import type { CaptionedTable, ReportColumn } from './report';

/**
 * The providers receive this same array, so it is emptied in place before each test and never
 * replaced.
 */
const saved: SavedFile[] = [];

const options = { title: 'Payroll', print: false };
const columns: ReportColumn[] = [
  { title: 'Name', dataKey: 'EmployeeName' },
  { title: 'Pay', dataKey: 'pay', valueType: 'amount' },
];
const people = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ EmployeeName: `Person ${index}`, pay: index }));

describe('PDF reports', () => {
  let service: PrintingReportService;

  beforeEach(() => {
    vi.stubGlobal('Worker', PageWorker);
    vi.stubGlobal('fetch', async () => new Response(null, { status: 404 }));
    // Only Date is faked, so timers and streams keep running while an export is awaited. Months
    // count from 0, so 6 is July, and five past midnight shows that hour 0 is printed as 12 AM.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 6, 3, 0, 5) });
    saved.length = 0;
    TestBed.configureTestingModule({ providers: exportProviders(saved) });
    service = TestBed.inject(PrintingReportService);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  /** The saved file's texts, page by page. */
  async function pages(export_: Promise<void>): Promise<Text[][]> {
    // The file is there only once the export has ended, so the wait must come before the look at
    // the list.
    await export_;
    return readPdf(saved.at(-1)!.file);
  }

  it('head the first page, number all of them and name the file', async () => {
    const filter = { filterText: 'Batch : 12\nYear : 2026\n', filterLineCount: 2 };
    vi.spyOn(sampleSession, 'getEmployeeNameandId').mockReturnValue('Reed, Ann - 31');
    const all = await pages(
      service.printOrDownloadPDF({
        ...options,
        ...filter,
        rows: people(60),
        columns,
        useLegalName: true,
      }),
    );

    // The name can be compared exactly because the faked clock stands still between saving and
    // this line.
    expect(saved[0].name).toBe(`Payroll-${Date.now()}-report.pdf`);
    // Heights are part of the expectation: heading lines lie 15 points apart, the second filter
    // line only 12 below the first, and the column titles 22 below that. Column titles come out in
    // capitals.
    expect(all[0].slice(0, 8)).toEqual([
      { text: 'ACME BOLTS HOLDING (7001)', y: 90 },
      { text: 'mlopez', y: 105 },
      { text: 'Payroll Report', y: 120 },
      { text: 'Report generated on 07/03/2026 at 12:05 AM', y: 135 },
      { text: 'Employee: Reed, Ann - 31', y: 150 },
      { text: 'Batch : 12', y: 165 },
      { text: 'Year : 2026', y: 177 },
      { text: 'NAME', y: 199 },
    ]);
    // A footer is the last three texts of a page: title, page number, date. Other tests cut it off
    // with slice(..., -3).
    expect(all.map((page) => textsOf(page).slice(-3))).toEqual([
      ['Payroll', 'Page 1 of 3', '07/03/2026'],
      ['Payroll', 'Page 2 of 3', '07/03/2026'],
      ['Payroll', 'Page 3 of 3', '07/03/2026'],
    ]);
    // Later pages repeat the column titles but not the heading.
    expect(textsOf(all[1])[0]).toBe('NAME');
  });

  it('have a head and a foot in the language of the page', async () => {
    const say: Say = (text, values) => inserted((Phrases as Record<string, string>)[text], values);
    // The service was already injected in beforeEach, and TestBed refuses new providers after
    // that. Hence the reset, and a newly injected service below instead of the shared one.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [exportProviders(saved), { provide: SAY, useValue: say }],
    });
    const title = 'Earnings Details';
    const [page] = await pages(
      TestBed.inject(PrintingReportService).printOrDownloadPDF({
        ...options,
        title,
        rows: people(1),
        columns,
      }),
    );
    expect(textsOf(page)).toContain('Informe: Detalle de ingresos');
    expect(textsOf(page).slice(-3, -1)).toEqual(['Detalle de ingresos', 'Página 1 de 1']);
  });

  it('wrap long lines of the heading, and begin the table below them', async () => {
    // The sentence with its space has 50 characters, so twelve of them make 599 after trimming.
    // With "Reason: " in front that is 607, which needs at least five lines of fewer than 130
    // characters. Trimming matters because the printed lines are joined with single spaces and
    // compared with the whole text.
    const reason = 'The benefit group differs between both companies. '.repeat(12).trim();
    const file = await service.printShareEmployeeCaseCreationPDF({
      title: 'Transfer Employee',
      orientation: 'p',
      filterLineCount: 4,
      filterText: `Subject\nReason: ${reason}\n`,
      rows: people(1),
      columns,
    });
    const [page] = await readPdf(file);
    const table = textsOf(page).indexOf('NAME');
    // The first five texts are the four fixed heading lines and "Subject"; what remains before the
    // column titles is the wrapped reason.
    const heading = page.slice(5, table);
    expect(textsOf(heading).join(' ')).toBe(`Reason: ${reason}`);
    // A line of this size holds no more on a portrait page.
    expect(Math.max(...textsOf(heading).map(({ length }) => length))).toBeLessThan(130);
    expect(page[table].y).toBeGreaterThan(heading.at(-1)!.y);
  });

  // Each row holds the type, the value and the expected text, where undefined means that the cell
  // prints nothing. 1.005 is stored as slightly less than that, so plain binary rounding to cents
  // would give $1.00 instead of $1.01. Rates keep four decimals and no thousands separator. The
  // last row shows a letter outside Windows-1252 replaced by its base letter, while ñ and the
  // curly apostrophe, which that encoding has, stay.
  it.each([
    ['amount', '1,234.5', '$1,234.50'],
    ['amount', -20, '-$20.00'],
    ['amount', 1.005, '$1.01'],
    ['amount', 0, '$0.00'],
    ['amount', null, undefined],
    ['amount', 'Sales Tax', 'Sales Tax'],
    ['number', '1234.5', '1,234.50'],
    ['rate', '0.12345', '$0.1235'],
    ['rate', 1234.5, '$1234.5000'],
    ['count', '1234', '1,234'],
    ['percent', '12.5', '12.5'],
    [undefined, 'Łukasz O’Neil (Muñoz)', 'Lukasz O’Neil (Muñoz)'],
  ] as const)('print a value of type %s, %s, as %s', async (valueType, value, printed) => {
    const [page] = await pages(
      service.printOrDownloadPDF({
        ...options,
        rows: [{ value, secret: 'secret' }],
        columns: [
          { title: 'Value', dataKey: 'value', valueType },
          { title: 'Secret', dataKey: 'secret', hideColumn: true },
        ],
      }),
    );
    const texts = textsOf(page);
    // Everything between the column title and the footer is compared, so a printed value of the
    // hidden column would fail the test too.
    expect(texts.slice(texts.indexOf('VALUE') + 1, -3)).toEqual(printed ? [printed] : []);
  });

  it('break no figure in two, however many columns there are', async () => {
    const amounts = Array.from({ length: 24 }, (_, index) => `value${index}`);
    const [page] = await pages(
      service.printOrDownloadPDF({
        ...options,
        rows: [Object.fromEntries(amounts.map((key) => [key, '1234567.89']))],
        columns: amounts.map((dataKey) => ({ title: 'Pay', dataKey, valueType: 'amount' })),
      }),
    );
    // A figure wrapped inside its cell would be read as two texts, neither equal to the whole
    // amount, and the count would fall below 24.
    expect(textsOf(page).filter((text) => text === '$1,234,567.89')).toHaveLength(24);
  });

  it('without rows hold the heading and the column titles', async () => {
    const [page, ...more] = await pages(
      service.printOrDownloadPDF({ ...options, rows: [], columns }),
    );
    expect(textsOf(page).slice(4, 6)).toEqual(['NAME', 'PAY']);
    expect(more).toEqual([]);
  });

  it('print lists directly below one another, and an empty amount as nothing owed', async () => {
    // In this layout the column marked as hidden is printed all the same, with its title and
    // value, and a null amount becomes $0.00, whereas a plain table leaves it blank. The list
    // without columns leaves no trace.
    const list = (name: string) => ({
      name,
      columns: [{ ...columns[0], title: name, hideColumn: true }, columns[1]],
      rows: [{ EmployeeName: `${name} row`, pay: null }],
    });
    const [page] = await pages(
      service.printOrDownloadPDFMultiDataProvider({
        ...options,
        sections: [list('Earnings'), { ...list('None'), columns: [] }, list('Taxes')],
      }),
    );
    expect(textsOf(page).slice(4, -3)).toEqual([
      'EARNINGS',
      'PAY',
      'Earnings row',
      '$0.00',
      'TAXES',
      'PAY',
      'Taxes row',
      '$0.00',
    ]);
  });

  it('print sections with all fields of their rows under their names', async () => {
    // Titles are made from the field names: carryOverHours becomes CARRY OVER HOURS, and the
    // capitals of SSN stay together. The expected texts hold nothing for ptoType, nor for the
    // section without rows. 1234.5 is formatted only where a column gives its type.
    const rows = [{ carryOverHours: '8', ptoType: 'V', employeeSSNNumber: '1234.5' }];
    const [page] = await pages(
      service.printOrDownloadPDFMultiTable({
        ...options,
        sections: [
          { name: 'Vacation', rows, columns: [] },
          { name: 'Sick', rows: [], columns },
          {
            name: 'Personal',
            rows,
            columns: [{ title: '', dataKey: 'employeeSSNNumber', valueType: 'number' }],
          },
        ],
      }),
    );
    const titles = ['CARRY OVER HOURS', 'EMPLOYEE SSN NUMBER'];
    expect(textsOf(page).slice(4, -3)).toEqual([
      'Vacation',
      ...titles,
      '8',
      '1234.5',
      'Personal',
      ...titles,
      '8',
      '1,234.50',
    ]);
  });

  describe('with page breaks', () => {
    const named = (...names: string[]) => names.map((EmployeeName) => ({ EmployeeName }));
    // A grey row closes a block; here those are the rows whose text starts with "end".
    const blocks = (...texts: string[]) =>
      texts.map((text) => ({
        EmployeeName: text,
        sortByCriteria: text,
        rowBackgroupColor: text.startsWith('end') ? 'GREY' : 'WHITE',
      }));

    // The last entry of each case is the number of rows on each page. In the first, "a" and its
    // subtotal fill page one; the second subtotal causes no break because the grand total follows,
    // leaving 4 rows on page two. In the block layouts the break waits for the closing grey row.
    // Payroll allocation passes over the Division subtotal that was not chosen, giving 4 and 8,
    // while the check journal breaks after the Department subtotal though only Division is chosen,
    // giving 4 and 5.
    it.each([
      [
        'after a chosen subtotal, the grand total on the last page',
        'printOrDownloadPDFMultiplePageBreak',
        ['Department'],
        named('a', 'SUBTOTALS: DEPARTMENT', 'b', 'SUBTOTALS: DEPARTMENT', 'GRAND TOTALS', 'note'),
        [2, 4],
      ],
      [
        'with two levels, the outer subtotal on the last page too',
        'printOrDownloadPDFMultiplePageBreak',
        ['Division', 'Department'],
        named('a', 'SUBTOTALS: DEPARTMENT', 'SUBTOTALS: DIVISION', 'GRAND TOTALS'),
        [4],
      ],
      [
        'after the block of a chosen subtotal',
        'printOrDownloadPayrollAllocationPDFMultiplePageBreak',
        ['Department'],
        blocks(
          ...['a', 'end a', 'SUBTOTALS: DEPARTMENT', 'end 1'],
          ...['b', 'end b', 'SUBTOTALS: DIVISION', 'end 2', 'SUBTOTALS: DEPARTMENT', 'end 3'],
          ...['GRAND TOTALS', 'end 4'],
        ),
        [4, 8],
      ],
      [
        'after the block of every subtotal',
        'printOrDownloadCheckJournalPDFMultiplePageBreak',
        ['Division'],
        blocks(
          ...['a', 'end a', 'SUBTOTALS: DEPARTMENT', 'end 1'],
          ...['b', 'SUBTOTALS: DEPARTMENT', 'end 2', 'GRAND TOTALS', 'end 3'],
        ),
        [4, 5],
      ],
      [
        'nowhere when none is chosen',
        'printOrDownloadCheckJournalPDFMultiplePageBreak',
        [],
        blocks('a', 'SUBTOTALS: DEPARTMENT', 'end 1', 'b'),
        [4],
      ],
    ] as const)('end a page %s', async (_, operation, pageBreaks, rows, rowsOnPages) => {
      const all = await pages(
        service[operation]({ ...options, rows, columns: columns.slice(0, 1), pageBreaks }),
      );
      const printed = all.map((page) => {
        const texts = textsOf(page);
        return texts.slice(texts.indexOf('NAME') + 1, -3);
      });
      expect(printed.map((page) => page.length)).toEqual(rowsOnPages);
      // Joined together, the pages must give back the rows in order, so a row lost or doubled at a
      // break is noticed.
      expect(printed.flat()).toEqual(rows.map((row) => row.EmployeeName));
    });
  });

  it('keep the lines of a check on one page, unless it is longer', async () => {
    const check = (name: string, lines: number) =>
      Array.from({ length: lines }, (_, line) => ({
        EmployeeName: `${name} ${line}`,
        rowBackgroupColor: line === lines - 1 ? 'GREY' : 'WHITE',
      }));
    // Fifteen checks named A to O; only C, with 40 lines, is too long for one page.
    const rows = [7, 9, 40, ...Array(12).fill(8)].flatMap((lines, index) =>
      check(String.fromCharCode(65 + index), lines),
    );
    const all = await pages(
      service.printOrDownloadCheckJournalPDFMultiplePageBreak({
        ...options,
        rows,
        columns: columns.slice(0, 1),
        pageBreaks: [],
      }),
    );
    const printed = all.map((page) => textsOf(page).filter((text) => /^[A-Z] \d+$/.test(text)));
    expect(printed.flat()).toEqual(rows.map(({ EmployeeName }) => EmployeeName));
    const torn = printed.slice(1).flatMap(([first]) => (first.endsWith(' 0') ? [] : first[0]));
    expect([...new Set(torn)]).toEqual(['C']);
  });

  it('begin a page for a captioned table that has no room left, without a footer', async () => {
    const table = (caption: string, rows: number): CaptionedTable => ({
      caption,
      rows: people(rows),
      columns,
    });
    const tables = [
      table('Gross Pay', 1),
      table('Pay Code', 10),
      table('Deductions', 1),
      table('Tax Code', 0),
    ];
    const all = await pages(
      service.printManualCheckPDF({ ...options, filterLineCount: 1, tables }),
    );
    const captions = all.map((page) =>
      page.filter(({ text }) => /^(Gross Pay|Pay Code|Deductions|Tax Code)$/.test(text)),
    );
    // The ten rows of Pay Code leave no room for Deductions, which moves with its caption to the
    // top of page two. A table without rows still gets its caption.
    expect(captions).toEqual([
      [
        { text: 'Gross Pay', y: 170 },
        { text: 'Pay Code', y: 253 },
      ],
      [
        { text: 'Deductions', y: 30 },
        { text: 'Tax Code', y: 113 },
      ],
    ]);
    expect(all.flat().some(({ text }) => text.startsWith('Page'))).toBe(false);
  });

  it('count only the pages of the first table in a quick summary', async () => {
    const second = { caption: 'Deductions', rows: people(20), columns };
    const all = await pages(
      service.printOrDownloadQuickSummaryPDF({ ...options, rows: people(30), columns, second }),
    );
    expect(all.map((page) => textsOf(page).find((text) => text.startsWith('Page')))).toEqual([
      'Page 1 of 2',
      'Page 2 of 2',
      undefined,
    ]);
  });

  it('give the disclaimer of the Paycheck Protection Program its own page', async () => {
    const all = await pages(
      service.printOrDownloadPPPReport_PDF({
        ...options,
        rows: people(1),
        columns,
        footnote: 'No legal advice.',
      }),
    );
    // The total includes the disclaimer's page, although that page carries no footer itself.
    expect(all[0].at(-2)?.text).toBe('Page 1 of 2');
    expect(all[1]).toEqual([{ text: 'No legal advice.', y: 20 }]);
  });

  it('go back to the caller when they belong to a support case', async () => {
    const open = vi.spyOn(window, 'open');
    const file = await service.printGSWCaseCreationPDF({ title: 'GSW', rows: people(1), columns });
    expect(file.type).toBe('application/pdf');
    expect(textsOf((await readPdf(file))[0])).toContain('Person 0');
    expect(saved).toEqual([]);
    expect(open).not.toHaveBeenCalled();
  });

  describe('to be printed', () => {
    const print = () =>
      service.printOrDownloadPDF({ ...options, print: true, rows: people(1), columns });

    // Browsers tend to block windows opened outside a user's click, so the window must open before
    // the first wait. The checks before "await done" prove that: already opened, still without an
    // address.
    it('open their window in the click and fill it later', async () => {
      const body = document.createElement('body');
      const preview = { closed: false, document: { body }, location: { href: '' } };
      vi.spyOn(window, 'open').mockReturnValue(preview as unknown as Window);
      URL.createObjectURL = () => 'blob:report';
      const done = print();
      expect(window.open).toHaveBeenCalledOnce();
      expect(preview.location.href).toBe('');
      await done;
      expect(preview.location.href).toBe('blob:report');
      expect(body.textContent).toBe('Your report download is ready to view.');
    });

    // With no window the service gets null and takes the same path as a download.
    it('are saved when the browser blocks the window', async () => {
      vi.spyOn(window, 'open').mockReturnValue(null);
      await print();
      expect(saved).toHaveLength(1);
    });
  });
});

/**
 * Within this module the name hides the DOM's global Text type.
 */
interface Text {
  text: string;
  /** Points from the top of the page. */
  y: number;
}

function textsOf(page: Text[]): string[] {
  return page.map(({ text }) => text);
}

/** What stands on each page of a written PDF. */
async function readPdf(file: Blob): Promise<Text[][]> {
  // One character stands for one byte, so positions in the string are byte positions and the
  // compressed streams survive the search.
  const source = binaryText(await file.arrayBuffer());
  const pages = source.matchAll(/\/MediaBox \[0 0 \S+ ([\d.]+)\]\s*\/Contents (\d+) 0 R/g);
  return Promise.all(
    [...pages].map(async ([, height, id]) => {
      // The line break before the number keeps object 2 from matching object 12. The 8 is the
      // length of the marker with its two line breaks, so the slice starts at the first byte of
      // data.
      const start = source.indexOf('\nstream\n', source.indexOf(`\n${id} 0 obj`)) + 8;
      const stream = source.slice(start, source.indexOf('\nendstream', start));
      return readTexts(await inflate(stream), Number(height));
    }),
  );
}

async function inflate(stream: string): Promise<ArrayBuffer> {
  const bytes = Uint8Array.from(stream, (sign) => sign.charCodeAt(0));
  // Here "deflate" means the zlib format, which is what compressed PDF streams contain.
  const inflated = new Response(bytes).body!.pipeThrough(new DecompressionStream('deflate'));
  return new Response(inflated).arrayBuffer();
}

function binaryText(bytes: ArrayBuffer): string {
  // Decoding as windows-1252 would turn some bytes from 0x80 to 0x9F into characters with higher
  // codes, and inflate could not get the bytes back with charCodeAt.
  return Array.from(new Uint8Array(bytes), (byte) => String.fromCharCode(byte)).join('');
}

/**
 * Follows only the operators needed for text and height: TL sets the line height, Td a position,
 * T* moves one line down. PDF measures from the bottom, so on a page 800 high a Td at 700 gives
 * 100, and a T* with a line height of 12 then gives 112. Td is read as an absolute position.
 */
function readTexts(content: ArrayBuffer, pageHeight: number): Text[] {
  const texts: Text[] = [];
  let y = 0;
  let lineHeight = 0;
  for (const line of new TextDecoder('windows-1252').decode(content).split('\n')) {
    if (line.endsWith(' TL')) lineHeight = parseFloat(line);
    if (line.endsWith(' Td')) y = pageHeight - parseFloat(line.split(' ')[1]);
    // This must come before the text is read, because the same line holds both the move and the
    // text it applies to.
    if (line.startsWith('T* ')) y += lineHeight;
    const [, text] = /\((.*)\) Tj$/.exec(line) ?? [];
    // Brackets and backslashes are escaped in PDF strings, so the backslash in front is dropped.
    // Empty strings are not recorded.
    if (text) texts.push({ text: text.replace(/\\(.)/g, '$1'), y: Math.round(y) });
  }
  return texts;
}
