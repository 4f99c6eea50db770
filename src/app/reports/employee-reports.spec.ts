/*
 * Opens employee report screens in a test page, answers their requests by hand, and compares both
 * the table shown and the data handed to the export service. The table-driven cases cover reports
 * that ask for their data on opening; vouchers and the payroll inquiry need filters first and have
 * tests of their own. A test takes a request by its endpoint key and answers it before it reads
 * the table or presses an export button. Spies stand in for the export methods, so what they were
 * called with is the result.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { EmployeeJobHistory } from './employee-job-history';
import { EmployeePayHistory } from './employee-pay-history';
import { EmployeePayrollInquiry } from './employee-payroll-inquiry';
import { EmployeeScheduledDeductions } from './employee-scheduled-deductions';
import { EmployeeStatusInquiry } from './employee-status-inquiry';
import { EmployeeVoucherDetail } from './employee-voucher-detail';

/**
 * The employee id comes from the path that `open` visits and the client id from the session it
 * fills, so a request that carries both proves that the two sources are joined.
 */
const employee = { employeeId: '31', clientId: '7' };

/**
 * The session is filled before the page opens because a screen may read the pay right while its
 * fields are initialised, as `EmployeeVoucherDetail` does; setting it afterwards would leave the
 * columns as they were.
 */
function open<Screen>(component: Type<Screen>, showsPay = true): Promise<OpenReport<Screen>> {
  // Has to precede the first `inject`, after which TestBed takes no further configuration.
  provideReport(component);
  const session = TestBed.inject(AuthService);
  session.setEmployeeClientId('7');
  session.setShowPayRate(showsPay);
  return OpenReport.at<Screen>('employee/31/report');
}

/** The titles and the first row of a spreadsheet. */
async function sheet(report: OpenReport<unknown>) {
  const service = TestBed.inject(PrintingReportService);
  // Must be in place before the button is pressed, or the real download would run.
  const download = vi.spyOn(service, 'onDownload').mockResolvedValue();
  await report.press('Download XLSX');
  // Reads the first recorded download, so a test should call this helper once, after its reply has
  // been answered.
  const { titles, rows } = download.mock.calls[0][0].data;
  return [titles, rows[0]];
}

/**
 * Values arrive as text. The empty rate before shows as an empty cell and exports as null, while
 * the change of '0' shows as $0.0000 and exports as 0, so empty and zero stay apart. '1,020.50'
 * shows as $1,020.5000 and exports as the number 1020.5.
 */
const raise = {
  reason: 'Merit Increase',
  effectiveDate: '03/01/2026',
  payRateBefore: '',
  payPeriodBefore: 'H',
  payRate: '1,020.50',
  payPeriod: 'W',
  standardHoursBefore: '40',
  standardHours: '38.5',
  changePercent: '3.125',
  changeAmount: '0',
};
/**
 * Mixes text that looks like numbers: the amount '1,085.00' exports as 1085 and the periods '24'
 * as 24, but the limit stays the text '100' and the account '0040' keeps its zeros.
 */
const deduction = {
  deductionCode: 'MED',
  description: 'Medical',
  amount: '1,085.00',
  periods: '24',
  benefitPlan: 'Valley',
  limit: '100',
  maximum: '',
  basis: '',
  trackArrears: 'N',
  startDate: '01/01/2026',
  stopDate: '',
  glOverrideAccount: '0040',
};

/**
 * `table` holds the titles followed by the rows as shown; `sheetCells` is the pair that `sheet`
 * returns, with titles in capitals. The two Per columns of the pay history differ in a sheet by
 * their trailing spaces alone, one against two, so those spaces count. The status date 'soon'
 * checks that text which is no date comes through unchanged.
 */
const cases: [
  what: string,
  component: Type<unknown>,
  showsPay: boolean,
  key: EndpointKey,
  reply: object,
  table: string[][],
  sheetCells: unknown[][],
][] = [
  [
    'pay history',
    EmployeePayHistory,
    true,
    'employeeReportsPayHistory',
    { compensationHistory: [raise] },
    [
      [
        ...['Reason', 'Effective Date', 'Rate of Pay Before', 'Per', 'Rate of Pay After', 'Per'],
        ...['Standard Hours Before', 'Standard Hours After', 'Change Percent', 'Change Amount'],
      ],
      [
        ...['Merit Increase', '03/01/2026', '', 'H', '$1,020.5000', 'W'],
        ...['40', '38.5', '3.125', '$0.0000'],
      ],
    ],
    [
      [
        ...['REASON', 'EFFECTIVE DATE', 'PAY RATE BEFORE', 'PER ', 'RATE OF PAY AFTER', 'PER  '],
        ...['STANDARD HOURS BEFORE', 'STANDARD HOURS AFTER', 'CHANGE PERCENT', 'CHANGE AMOUNT'],
      ],
      ['Merit Increase', '03/01/2026', null, 'H', 1020.5, 'W', 40, 38.5, '3.125', 0],
    ],
  ],
  [
    'pay history without the right to see pay rates',
    EmployeePayHistory,
    false,
    'employeeReportsPayHistory',
    { compensationHistory: [raise] },
    [
      [
        ...['Reason', 'Effective Date', 'Per', 'Per'],
        ...['Standard Hours Before', 'Standard Hours After', 'Change Percent'],
      ],
      ['Merit Increase', '03/01/2026', 'H', 'W', '40', '38.5', '3.125'],
    ],
    [
      [
        ...['REASON', 'EFFECTIVE DATE', 'PER ', 'PER  '],
        ...['STANDARD HOURS BEFORE', 'STANDARD HOURS AFTER', 'CHANGE PERCENT'],
      ],
      ['Merit Increase', '03/01/2026', 'H', 'W', 40, 38.5, '3.125'],
    ],
  ],
  [
    'jobs',
    EmployeeJobHistory,
    false,
    'employeeReportsJobHistory',
    { jobHistory: [{ date: '03/01/2026', jobCode: '0042', jobTitle: 'Baker' }] },
    [
      ['Date', 'Job Code', 'Job Title'],
      ['03/01/2026', '0042', 'Baker'],
    ],
    [
      ['DATE', 'JOB CODE', 'JOB TITLE'],
      ['03/01/2026', '0042', 'Baker'],
    ],
  ],
  [
    'status',
    EmployeeStatusInquiry,
    false,
    'employeeReportsStatusInquiry',
    {
      StatusInquiryData: [
        {
          date: 'soon',
          statusCode: 'A',
          statusDescription: 'Active',
          typeCode: 'FT',
          typeCodeDescription: 'Full Time',
        },
      ],
    },
    [
      ['Date', 'Status Code', 'Status Description', 'Type Code', 'Type Description'],
      ['soon', 'A', 'Active', 'FT', 'Full Time'],
    ],
    [
      ['DATE', 'STATUS CODE', 'STATUS DESCRIPTION', 'TYPE CODE', 'TYPE DESCRIPTION'],
      ['soon', 'A', 'Active', 'FT', 'Full Time'],
    ],
  ],
  [
    'scheduled deductions, with amounts for everyone',
    EmployeeScheduledDeductions,
    false,
    'employeeScheduledDeductions',
    { scheduledDeductions: [deduction] },
    [
      [
        ...['Deduction Code', 'Description', 'Amount', 'Periods', 'Benefit Plan', 'Limit'],
        ...['Maximum', 'Basis', 'Track Arrears', 'Start Date', 'Stop Date', 'GL Override Account'],
      ],
      ['MED', 'Medical', '$1,085.00', '24', 'Valley', '100', '', '', 'N', '01/01/2026', '', '0040'],
    ],
    [
      [
        ...['DEDUCTION CODE', 'DESCRIPTION', 'AMOUNT', 'PERIODS', 'BENEFIT PLAN', 'LIMIT'],
        ...['MAXIMUM', 'BASIS', 'TRACK ARREARS', 'START DATE', 'STOP DATE', 'GL OVERRIDE ACCOUNT'],
      ],
      ['MED', 'Medical', 1085, 24, 'Valley', '100', '', '', 'N', '01/01/2026', '', '0040'],
    ],
  ],
];

it.each(cases)(
  'shows and exports the %s of an employee at once',
  async (_, component, showsPay, key, reply, table, cells) => {
    const report = await open(component, showsPay);
    // Nothing has been pressed yet, so if the screen had not asked on opening, this destructuring
    // would throw and fail the test.
    const [{ fields, answer }] = report.calls(key);
    expect(fields).toEqual(employee);
    await answer(reply);
    expect(report.table()).toEqual(table);
    expect(await sheet(report)).toEqual(cells);
  },
);

// The reply includes a gross pay of '1.00' although the user may not see pay, and the expected row
// has no place for it. Fields that the reply lacks show as empty cells.
it('shows the vouchers between two days, without the pay that the user may not see', async () => {
  const report = await open(EmployeeVoucherDetail, false);
  const { dates } = report.screen['report'].filters;
  // Months count from 1 here: month 3 becomes '03' in the request, not April as with a JavaScript
  // `Date`.
  dates.choose('start', { year: 2026, month: 3, day: 1 });
  dates.choose('end', { year: 2026, month: 3, day: 31 });
  await report.press('View Report');
  const [{ fields, answer }] = report.calls('sharedReportsVoucherDetail');
  expect(fields).toEqual({ dateStart: '03/01/2026', dateEnd: '03/31/2026', ...employee });
  await answer({
    voucherDetailReport: [{ employeeName: 'Reed, Ann', regularHours: '80.5', grossPay: '1.00' }],
  });
  // Index 0 holds the titles, so index 1 is the first voucher.
  expect(report.table()[1]).toEqual(['Reed, Ann', '', '', '', '', '80.50', '', '']);
  const [titles, row] = await sheet(report);
  // Eight columns remain without pay. The sixth cell holds the regular hours, shown as 80.50 but
  // exported as the text '80.5' that came.
  expect([titles.length, row.slice(0, 6).at(-1)]).toEqual([8, '80.5']);
});

it('tells a period in four lists, which a spreadsheet holds below each other', async () => {
  const report = await open(EmployeePayrollInquiry);
  const year = String(new Date().getFullYear());
  // Two requests go to the same endpoint key, so their order tells them apart: years first, then
  // periods.
  const [years, periods] = report.calls('clientAvailableCodes');
  await years.answer({ availableClientYears: [{ year, yearDescription: year }] });
  await periods.answer({
    PeriodData: [{ periodCodes: [{ periodCode: 'Q1', periodValue: 'First Quarter' }] }],
  });
  const { filters } = report.screen['report'];
  filters.year.choose(year);
  await report.settle();
  // A year without a period is not enough to run the report.
  expect(report.button('View Report').disabled).toBe(true);
  filters.period.choose('Q1');
  await report.press('View Report');
  const [{ fields, answer }] = report.calls('employeeReportsPayrollInquiry');
  expect(fields).toEqual({ ...employee, year, period: 'Q1' });
  // Leaves the earnings empty and the taxes out altogether; the headings of both lists are still
  // expected in the table.
  await answer({
    summaryData: [{ summaryDetails: [{ summaryDetail: 'Gross', periodAmount: '1,234.50' }] }],
    earningData: [{ earningDetails: [] }],
    deductionsData: [{ deductionsDetails: [{ deductionDetail: 'Dental', periodAmount: '6' }] }],
  });
  // `arrayContaining` accepts further rows and any order, so this checks that the rows are there,
  // not where they stand.
  expect(report.table()).toEqual(
    expect.arrayContaining([
      ['Summary', 'Amount'],
      ['Gross', '$1,234.50'],
      ['Earnings Detail', 'Amount'],
      ['Dental', '$6.00'],
      ['Tax Detail', 'Amount'],
    ]),
  );

  const service = TestBed.inject(PrintingReportService);
  const pdf = vi.spyOn(service, 'printOrDownloadPDFMultiDataProvider').mockResolvedValue();
  const sheets = vi.spyOn(service, 'onDownloadMulti').mockResolvedValue();
  await report.press('PRINT');
  // The filter line shows the period's text, First Quarter, while the request carried its code,
  // Q1.
  expect(pdf.mock.calls[0][0]).toMatchObject({
    print: true,
    filterText: `Year: ${year}  Period: First Quarter\n`,
  });
  await report.press('Download CSV');
  const [{ sections, separators }] = sheets.mock.calls[0];
  // Sections follow the order summary, earnings, deductions, so index 2 holds the Dental row. Its
  // titles are those of the summary; the list's own heading is in `separators[3]`, one index
  // further on.
  expect(sections[2]).toMatchObject({ titles: ['SUMMARY', 'AMOUNT'], rows: [['Dental', 6]] });
  expect(separators[3]).toEqual(['DEDUCTIONS DETAIL', 'AMOUNT']);
});

it('Pay History shows a raise by a part of a cent in a workbook, too', async () => {
  const report = await open(EmployeePayHistory);
  await report.calls('employeeReportsPayHistory')[0].answer({ compensationHistory: [raise] });
  const service = TestBed.inject(PrintingReportService);
  const download = vi.spyOn(service, 'onDownload').mockResolvedValue();
  await report.press('Download XLSX');
  const { titles, formats } = download.mock.calls[0][0].data;
  // `formats` runs parallel to `titles`. The format '0.00##' prints two to four decimals: 1020.5
  // appears as 1020.50, and 10.0525 keeps its part of a cent.
  expect(titles.filter((_, index) => formats![index] === '0.00##')).toEqual([
    'PAY RATE BEFORE',
    'RATE OF PAY AFTER',
    'CHANGE AMOUNT',
  ]);
});

// MED comes before DEN in the reply. Sorting by code turns the rows round on the page, while the
// sheet must still begin with MED.
it('Scheduled Deductions are saved in the order in which they came, however they are sorted', async () => {
  const report = await open(EmployeeScheduledDeductions);
  await report.calls('employeeScheduledDeductions')[0].answer({
    scheduledDeductions: [deduction, { ...deduction, deductionCode: 'DEN' }],
  });
  await report.press('Deduction Code');
  expect(report.table()[1][0]).toBe('DEN');
  expect((await sheet(report))[1][0]).toBe('MED');
});
