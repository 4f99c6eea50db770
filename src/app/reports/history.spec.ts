/*
 * Drives the history reports through their screens and stands in for the back office with prepared
 * answers. `open` sets up the session and opens a component at a url; `run` answers the code
 * lists, makes the choices and starts the report. A test then answers the report's own call and
 * compares the fields sent, the table, the PDF and the spreadsheet with what is expected. The
 * cases in the tables hold what the reports have in common, and the tests after them cover single
 * reports with rules of their own.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { exportsOf } from '../../test-exports';
import { DeductionCodeSummary } from './deduction-code-summary';
import { PayAndJobOverrides } from './pay-and-job-overrides';
import { PersonalChange } from './personal-change';
import { RetirementSavings, RetirementSavingsByDate } from './retirement-savings';
import { StatusDownload } from './status-download';
import { TimeOffHoursTaken } from './time-off-hours-taken';
import { UnemploymentWages } from './unemployment-wages';
import { VoucherSummary } from './voucher-summary';
import { WebChanges } from './web-changes';

/**
 * What a call carries in addition when the report is opened for an employee. The ids match the
 * client set in `open` and the 31 in the url 'employee/31/report'.
 */
const employee = { clientId: '7', employeeId: '31' };
/**
 * The whole of May as the calls carry it. It has to agree with the days that `run` chooses.
 */
const dates = { dateStart: '05/01/2026', dateEnd: '05/31/2026' };

/**
 * Typed loosely, so that the filters of different reports can be driven by name.
 */
interface Filters {
  choose: (...choice: unknown[]) => void;
}

/**
 * The component is provided before the session is injected, because a TestBed can no longer be
 * configured once something has been taken from it. `showsPay` is set before the component is
 * created, as reports may read it while their fields are being set.
 */
async function open(component: Type<unknown>, url = 'report', showsPay = true) {
  provideReport(component);
  const session = TestBed.inject(AuthService);
  session.setEmployeeClientId('7');
  session.setClientId('7');
  session.setShowPayRate(showsPay);
  session.set401kContribution(false);
  return OpenReport.at<{ report: { filters: Record<string, Filters> } }>(url);
}

type Report = Awaited<ReturnType<typeof open>>;

/** Answers for the code lists, chooses what is given and the whole of May. */
async function run(report: Report, codes: object, choices: Record<string, string> = {}) {
  // The lists are answered before the choices are made, since those pick from them. For a report
  // that asks for no lists the loop does nothing.
  for (const { answer } of report.calls('clientAvailableCodes')) await answer(codes);
  const { filters } = report.screen.report;
  for (const [name, code] of Object.entries(choices)) filters[name].choose(code);
  // Not every report has a filter for dates, hence the optional call. Months count from 1 here, so
  // 5 is May, whereas the `Date` that sets the clock below counts from zero.
  filters['dates']?.choose('start', { year: 2026, month: 5, day: 1 });
  filters['dates']?.choose('end', { year: 2026, month: 5, day: 31 });
  // A report without this button is left as it is.
  if (report.button('View Report')) await report.press('View Report');
}

/**
 * Used for both reports on retirement savings. The amounts are text with commas and are expected
 * as numbers, so '51,234.50' becomes 51234.5 and '0.00' becomes 0; the fields left out here are
 * expected as undefined.
 */
const savings = {
  employeeId: '0031',
  employeeName: 'Fox, Alma',
  baseEarnings: '51,234.50',
  eePreTaxContribution: '2,561.73',
  erSafeHarborMatch: '0.00',
};

describe('The history report', () => {
  // Only `Date` is faked, so real timers still run while a test waits. The clock stands at 1 June
  // 2026, as month 5 of a `Date` is June. The case of the yearly savings needs it: with 2032, 2026
  // and 2025 on offer and nothing chosen, 2026 is the year expected in the request.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => vi.useRealTimers());

  // Written out as a tuple because the cases differ in the shape of their codes, choices and
  // replies. `cells` is the one row expected in the spreadsheet, with undefined where the reply
  // left a field out. An undefined `filterText` means that the report exports none.
  it.each<
    [
      component: Type<unknown>,
      key: EndpointKey,
      codes: object,
      choices: Record<string, string>,
      fields: object,
      reply: object,
      cells: unknown[],
      filterText: string | undefined,
    ]
  >([
    [
      PersonalChange,
      'clientReportsGetEmployeePersonalChange',
      {},
      {},
      dates,
      { employeePersonalChange: [{ employeeName: 'Fox', fieldName: 'City', afterValue: 'Tempe' }] },
      ['Fox', 'City', undefined, 'Tempe', undefined],
      'Date Range: 05/01/2026 - 05/31/2026\nEmployee: All Employees - ALL \n',
    ],
    [
      UnemploymentWages,
      'clientReportsUnemployementWages',
      { availableTaxStateCodes: [{ taxCode: 'SUTA-AZ', stateDescription: 'Arizona' }] },
      { state: 'All' },
      { ...dates, taxCode: 'All' },
      {
        unemploymentWages: [
          { employeeId: '0031', grossWages: '8,000.00', overLimit: '0', sutaWages: 0 },
        ],
      },
      [undefined, undefined, undefined, '0031', undefined, 8000, 0, null],
      'Employee: ALL \nStart Date: 05/01/2026\nEnd Date: 05/31/2026\n',
    ],
    [
      DeductionCodeSummary,
      'clientReportsDeductionCodeSummary',
      {},
      { deduction: 'ALL' },
      { ...dates, deductionCode: 'ALL' },
      { deductionSummary: [{ deductionCode: '0040', deductionAmount: '1,234.50' }] },
      ['0040', undefined, undefined, undefined, 1234.5],
      'Deduction Type: ALL\nStart Date: 05/01/2026  End Date: 05/31/2026\nClient: 7',
    ],
    [
      PayAndJobOverrides,
      'sharedReportsPayJobOverrides',
      {},
      {},
      {},
      { payJobCodeOverrides: [{ clientId: '0007', standardPayRate: '', payRate: '12.5' }] },
      [undefined, '0007', ...Array(4).fill(undefined), null, undefined, undefined, 12.5, null],
      undefined,
    ],
    [
      WebChanges,
      'sharedReportsWebChanges',
      { availableStatusTypes: [{ statusType: 'A', statusDescription: 'Active' }] },
      { status: 'A' },
      { ...dates, employeeStatus: 'A' },
      { webChanges: [{ userName: 'Clara', changeType: 'Job', newValue: '2', oldValue: '1' }] },
      ['Clara', ...Array(6).fill(undefined), 'Job', '2', '1'],
      'Status Type: Active\nStart Date: 05/01/2026  End Date: 05/31/2026\n',
    ],
    [
      RetirementSavings,
      'clientReportsGet401KSummary',
      {
        availableClientYears: [2032, 2026, 2025].map((year) => ({
          year,
          yearDescription: `${year}`,
        })),
      },
      {},
      { requestYear: '2026' },
      { employees401kSummaryReport: [savings] },
      ['0031', 'Fox, Alma', 51234.5, 2561.73, ...Array(5).fill(undefined), 0, undefined],
      'Selected Year: 2026\n',
    ],
    [
      RetirementSavingsByDate,
      'clientReportsGet401KSummaryByDate',
      {},
      {},
      dates,
      { employees401kSummaryReportByDate: [savings] },
      ['0031', 'Fox, Alma', 51234.5, 2561.73, ...Array(5).fill(undefined), 0, undefined],
      'The figures shown are for date range of 05/01/2026 to 05/31/2026\n',
    ],
    [
      TimeOffHoursTaken,
      'sharedReportsPtoHoursTaken',
      { availableAbsenceCodes: [{ absenceCode: 'VAC', absenceCodeDescription: 'Vacation' }] },
      { absence: 'All' },
      { ...dates, absenceCode: 'All' },
      { ptoHoursTaken: [{ absenceCode: 'VAC', employeeID: '0031', hours: '7.5' }] },
      ['VAC', '0031', undefined, undefined, undefined, 7.5],
      'Absence Code: ALL\nReport Period: 05/01/2026 - 05/31/2026\n',
    ],
    [
      VoucherSummary,
      'clientReportsGetVoucherSummaryReport',
      {},
      {},
      dates,
      { voucherSummaryReport: [{ employeeName: 'Fox', regularHours: '', grossPay: '' }] },
      ['Fox', ...Array(4).fill(undefined), 0, 0, ...Array(7).fill(null), 0],
      'Start Date: 05/01/2026  End Date: 05/31/2026\n',
    ],
  ])(
    '%o asks, shows and exports the same for the company and for one employee',
    async (component, key, codes, choices, fields, reply, cells, filterText) => {
      // Both urls go through the same case, so the request may differ in nothing but the
      // employee's ids.
      for (const [url, about] of [
        ['report', {}],
        ['employee/31/report', employee],
      ] as const) {
        // The second pass sets up a TestBed of its own, which is possible only after a reset.
        TestBed.resetTestingModule();
        const report = await open(component, url);
        await run(report, codes, choices);
        // Taking the first call and expecting no others shows that one press leads to one request.
        const [call, ...others] = report.calls(key);
        expect(others).toEqual([]);
        // `toEqual` passes over members that are undefined, so a field sent as undefined does not
        // fail here.
        expect(call.fields).toEqual({ ...fields, ...about });
        await call.answer(reply);
        const { sheet, pdf } = await exportsOf(report);
        expect(sheet.data.rows).toEqual([cells]);
        expect([sheet.filterText, pdf.filterText]).toEqual([filterText, filterText]);
      }
    },
  );

  // The last entry is the number of columns left without pay. In the cases above, with pay shown,
  // Unemployment Wages has 8 cells in a row, Pay And Job Overrides 11 and Voucher Summary 15; here
  // they are down to 5, 8 and 8.
  it.each([
    [
      UnemploymentWages,
      { availableTaxStateCodes: [{ taxCode: '1' }] },
      'state',
      'clientReportsUnemployementWages',
      'unemploymentWages',
      5,
    ],
    [PayAndJobOverrides, {}, '', 'sharedReportsPayJobOverrides', 'payJobCodeOverrides', 8],
    [VoucherSummary, {}, '', 'clientReportsGetVoucherSummaryReport', 'voucherSummaryReport', 8],
  ] as const)(
    '%o hides pay from those who may not see it',
    async (component, codes, choice, key, member, columns) => {
      const report = await open(component, 'report', false);
      await run(report, codes, choice ? { [choice]: 'All' } : {});
      await report.calls(key)[0].answer({ [member]: [{ employeeName: 'Fox', grossPay: '1' }] });
      // Row 0 of the table is its heading. The spreadsheet's titles are counted as well, so that a
      // column hidden on the screen cannot return in the export.
      expect(report.table()[0]).toHaveLength(columns);
      const { sheet } = await exportsOf(report);
      expect(sheet.data.titles).toHaveLength(columns);
    },
  );

  it('Voucher Summary ends with the same totals on the screen, on paper and in a spreadsheet', async () => {
    const report = await open(VoucherSummary);
    await run(report, {});
    // Both vouchers share the hours and weeks, so the totals are 80.00 and 2.00. The gross pay of
    // 1,234.50 and .07 adds up to 1,234.57, which also covers an amount written without a leading
    // zero.
    const voucher = { employeeName: 'Fox', regularHours: '40', weeksWorked: '1.00' };
    await report.calls('clientReportsGetVoucherSummaryReport')[0].answer({
      voucherSummaryReport: [
        { ...voucher, grossPay: '1,234.50' },
        { ...voucher, grossPay: '.07' },
      ],
    });
    const screen = report.table().at(-1)!;
    expect([screen[0], screen[5], screen[7], screen[14]]).toEqual([
      ...['Report Totals', '80.00', '$1,234.57', '2.00'],
    ]);
    const { pdf, sheet } = await exportsOf(report);
    // On paper the totals are a third row after the two vouchers. The spreadsheet keeps its two
    // rows and carries the totals in its footer text instead.
    expect(pdf.rows).toHaveLength(3);
    expect(pdf.rows[2]).toMatchObject({
      empName: 'Report Totals',
      regHours: 80,
      grossPay: 1234.57,
    });
    expect(sheet.data.rows).toHaveLength(2);
    // The separator is a slash followed by a t, as written, not a tab character. The amounts have
    // no comma and no currency sign here, unlike those on the screen.
    expect(sheet.footerText).toBe(
      'Report Totals : /t/t/t/t/t80.00/t0.00/t1234.57/t0.00/t0.00/t0.00/t0.00/t0.00/t0.00/t2.00',
    );
  });

  it('Deduction Code Summary covers one year of the company, and two of an employee', async () => {
    // The range chosen below runs from 1 January 2024 to 1 January 2026. That is beyond the one
    // year of the company, and two years to the day are already too long for an employee, so each
    // url is expected to refuse with its own message.
    for (const [url, text] of [
      ['report', 'End Date must be less than 1 Year from Start Date.'],
      ['employee/31/report', 'Date Range Must Be Within Two Years.'],
    ]) {
      TestBed.resetTestingModule();
      const report = await open(DeductionCodeSummary, url);
      await report.calls('clientAvailableCodes')[0].answer({});
      const { deduction, dates } = report.screen.report.filters;
      deduction.choose('ALL');
      dates.choose('start', { year: 2024, month: 1, day: 1 });
      dates.choose('end', { year: 2026, month: 1, day: 1 });
      await report.press('View Report');
      expect(document.body.textContent).toContain(text);
      // The message alone is not enough: the refusal must also keep the request from going out.
      expect(report.calls('clientReportsDeductionCodeSummary')).toEqual([]);
    }
  });

  it('Status Download leaves dates of hiring open, but not out of order or unreadable', async () => {
    const report = await open(StatusDownload, 'employee/31/report');
    await report.calls('clientAvailableCodes')[0].answer({
      availableStatusCodes: [{ statusCode: 'A', statusDescription: 'Active' }],
    });
    const { status, originalHire } = report.screen.report.filters;
    // Only the end of the range is given. The button is still disabled after this because no
    // status has been chosen; once it has, the missing start no longer stands in the way.
    originalHire.choose('end', { year: 2014, month: 5, day: 1 });
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    status.choose('');
    await report.settle();
    expect(report.button('View Report').disabled).toBe(false);
    // One day after the end chosen above, so the range is out of order and the button closes
    // again.
    originalHire.choose('start', { year: 2014, month: 5, day: 2 });
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    originalHire.choose('start', null);
    await report.settle();
    // Text goes into the input itself, because `choose` takes a date that is already split into
    // year, month and day and so cannot stand for something unreadable. The first date input on
    // the page is the start of the original hire.
    const [start] = report.page.querySelectorAll<HTMLInputElement>('app-date-field input');
    start.value = '13-1';
    start.dispatchEvent(new Event('input'));
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    // Emptying the input takes the unreadable text away, and the report can run with an open
    // start.
    start.value = '';
    start.dispatchEvent(new Event('input'));
    await report.press('View Report');

    const [{ fields, answer }] = report.calls('sharedReportsStatusDownload');
    // The one date given goes out as '05/01/2014', together with the ids of the employee from the
    // url.
    expect(fields).toEqual({
      ...employee,
      employeeStatus: '',
      originalHireBeginDate: '',
      originalHireEndDate: '05/01/2014',
      lastHireBeginDate: '',
      lastHireEndDate: '',
    });
    await answer({ employeeStatusReport: [{ employeeId: '0031', annualPay: '52,000.00' }] });
    expect(report.button('PRINT')).toBeUndefined();
    // Row 1 is the first below the heading. The end of `slice` is not included, so this compares
    // cells 21 and 22: the annual pay, read from '52,000.00' and shown with its sign, and the cell
    // after it.
    expect(report.table()[1].slice(21, 23)).toEqual(['$52,000.00', '']);
  });
});
