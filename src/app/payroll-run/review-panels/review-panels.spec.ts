/*
 * Drives the review panels through a small host component and answers their back-office calls by
 * hand. Before each test the screen is opened and the code lookup answered, which leaves the quick
 * summary in view with its own request still waiting. One table of cases checks what several
 * panels ask for, show and print. The tests after it cover outdated answers, sorting without a new
 * request, a batch without codes, and refusals.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../../reporting/report-screen/test-report';
import { ReviewPanels } from './review-panels';

@Component({
  imports: [ReviewPanels],
  template: `<app-review-panels [timesheets]="timesheets()" />`,
})
class Host {
  /**
   * A signal, so that a test can change the selection after the host has been created.
   */
  readonly timesheets = signal<{
    batchNumber: string;
    breakTypeCode?: string;
    payGroupCode?: string;
  }>({ batchNumber: '7', breakTypeCode: 'W01', payGroupCode: 'WK' });
}

/**
 * The codes as they are named in the requests: the input breakTypeCode goes out as
 * breakTypeValueCode.
 */
const codes = { breakTypeValueCode: 'W01', payGroupCode: 'WK' };
const one = { employeeId: '31', employeeName: 'Reed, Ann' };

let report: OpenReport<Host>;

beforeEach(async () => {
  provideReport(Host);
  // Has to come before the screen opens, because ReviewPanel asks for this once, when a panel is
  // created. With false, the money columns would be marked as hidden.
  vi.spyOn(TestBed.inject(AuthService), 'getShowPayRate').mockReturnValue(true);
  // The test browser draws nothing.
  Element.prototype.scrollIntoView = () => undefined;
  report = await OpenReport.at('report');
  // One department is enough to offer "Bakery" in the "Show" list once "Department" is chosen.
  await report.calls('clientAvailableCodes')[0].answer({
    availableCompanyDepartments: [{ departmentCode: 'B', departmentDescription: 'Bakery' }],
  });
});

/** In the list of this name, such as "Sort 2" */
async function choose(list: string, text: string) {
  await report.settle();
  // A field may carry its name in an aria-label or in a label element, so both are compared. If
  // none matches, the click below throws and the test fails there.
  const field = [...report.page.querySelectorAll('input')].find((input) =>
    [input.ariaLabel, ...[...input.labels!].map((l) => l.textContent.trim())].includes(list),
  )!;
  field.click();
  await report.settle();
  // Searched in the whole document, since a list of options need not be drawn inside the page
  // element.
  const option = [...document.querySelectorAll<HTMLElement>('[role=option]')].find(
    ({ textContent }) => textContent.trim() === text,
  )!;
  option.click();
  await report.settle();
}

/**
 * Counts the checkboxes from 0, so the one beside "Sort 4" has place 3.
 */
async function tick(place: number) {
  report.page.querySelectorAll<HTMLInputElement>('fieldset input[type=checkbox]')[place].click();
  await report.settle();
}

/**
 * Puts a spy in place of the writer before pressing PRINT, so no file is written, and returns the
 * first argument the writer got.
 */
async function printed(writer: 'printOrDownloadPDF' | 'printOrDownloadQuickSummaryPDF') {
  const write = vi.spyOn(TestBed.inject(PrintingReportService), writer).mockResolvedValue();
  await report.press('PRINT');
  return write.mock.calls[0][0];
}

it.each<{
  panel: string;
  key: EndpointKey;
  /**
   * Given for the panels with sort fields. Their first run is answered before anything is chosen,
   * and "View Report" starts the second.
   */
  choices?: () => Promise<void>;
  /** To the run before */
  earlier?: object;
  /**
   * Compared with toEqual, so a field too many fails the test as well as a missing one.
   */
  asked: object;
  /**
   * The one-time deductions bring two awkward cases. Two UNI entries, '1,000.345' and 12, must add
   * up to $1,012.345 in one column. The other deduction code is called 'location', and its column
   * must not disturb the employee's own location, Reno.
   */
  reply: object;
  /**
   * The first row of the table as the cells show it, after formatting.
   */
  row: string[];
  heading: string;
}>([
  {
    panel: 'Time Off Over Limit',
    key: 'clientPayrollGetTimeSheetPtoOverLimitReport',
    asked: { batchNumber: '7', ...codes },
    reply: {
      ptoOverLimitData: [
        { ...one, regType: 'Vacation', currAvail: '', amtEntered: '1,200.00', amtOver: '1,200.00' },
      ],
    },
    row: ['31', 'Reed, Ann', 'Vacation', '', '1,200.00', '1,200.00'],
    heading: 'Batch : 7 - WK - W01\n',
  },
  {
    panel: 'Pay Code Detail Summary',
    key: 'clientPayrollGetPayCodeDetailSummary',
    asked: { batchNumber: '7', ...codes },
    reply: {
      payCodeSummaryDetail: [
        { payCode: 'REG', payCodeDescription: 'Regular', paidUnits: '', paidAmount: '1,234.50' },
      ],
    },
    row: ['REG', 'Regular', '', '', '', '$1,234.50'],
    heading: 'Batch : 7 - WK - W01\n',
  },
  {
    panel: 'One Time Deductions',
    key: 'clientPayrollGetOneTimeDeductionsReport',
    // The first place stays empty.
    choices: async () => {
      // The request closes the gaps: "Sort 2" goes out as sortOrder1, "Sort 4" as sortOrder2, and
      // the checkbox of "Sort 4" as subTotal2. The heading keeps the places 2 and 4 as they were
      // on the screen.
      await choose('Sort 2', 'Home Division');
      await choose('Sort 4', 'Home Project Code');
      await tick(3);
    },
    asked: { batch: '7', ...codes, sortOrder1: 'DIV', sortOrder2: 'PROJ', subTotal2: true },
    earlier: {
      clientAvailableDeductionCodes: [
        { deductionCode: 'UNI', deductionCodeDescription: 'Uniform' },
        { deductionCode: 'location', deductionCodeDescription: 'Rent' },
      ],
    },
    reply: {
      oneTimeDeductions: [
        {
          ...one,
          location: 'Reno',
          project: 'FAIR',
          detailDeductions: [
            { deductionCode: 'UNI', deductionAmount: '1,000.345' },
            { deductionCode: 'UNI', deductionAmount: 12 },
          ],
        },
      ],
    },
    row: ['31', 'Reed, Ann', 'Reno', '', '', 'FAIR', '$1,012.345', '$0.00'],
    heading:
      'For Batch 7 - WK - W01\n' +
      'Home Division Order: 2   Home Division Subtotal: No\n' +
      'Home Project Code Order: 4   Home Project Code Subtotal: Yes\n',
  },
  {
    panel: 'Unpaid Employees',
    key: 'clientReportsUnpaidEmployees',
    // The only choice goes out as sortOrder1. Unlike in the two panels with subtotals, the heading
    // counts it as 1 too, not by its place 3.
    choices: () => choose('Sort 3', 'Home Location'),
    asked: { batch: '7', ...codes, dateStart: '', dateEnd: '', sortOrder1: 'LOCATION' },
    reply: { unpaidEmployees: [{ ...one, checkDate: '01/05/2027', status: 'Active' }] },
    row: ['31', 'Reed, Ann', '', '', '', '01/05/2027', '', 'Active'],
    heading: 'For Batch 7 - WK - W01\nHome Location Order: 1\n',
  },
  {
    panel: 'Detail Totals By EE Defaults',
    key: 'clientPayrollDetailTotalsEEDefaults',
    // This panel starts sorted by employee, so the first place is emptied before the second is
    // filled. The request then has the work location as sort1, while the heading calls it order 2.
    choices: async () => {
      await choose('Sort 1', 'Select Sort');
      await choose('Sort 2', 'Work Location');
      await tick(1);
    },
    asked: { batchNumber: '7', ...codes, sort1: 'WORK.LOCN', subTotal1: true },
    reply: {
      timeSheetDetailsByEmployeeDefaults: [{ ...one, hours: '0.00', payRate: 25, totalPay: 0 }],
    },
    row: ['31', 'Reed, Ann', '', '', '0.00', '', '', '$25.0000', '', '', '', '', '', '', ''],
    heading: 'For Batch 7 - WK - W01\nWork Location Order: 2   Work Location Subtotal: Yes\n',
  },
])('$panel asks for what was chosen, and prints it', async (test) => {
  await report.press(test.panel);
  if (test.choices) {
    await report.calls(test.key)[0].answer(test.earlier ?? {});
    await test.choices();
    await report.press('View Report');
  }
  // The run answered above is no longer in this list, so the first entry is the one that "View
  // Report" started.
  const [{ fields, answer }] = report.calls(test.key);
  expect(fields).toEqual(test.asked);
  await answer(test.reply);
  // Row 0 is the header.
  expect(report.table()[1]).toEqual(test.row);
  expect((await printed('printOrDownloadPDF')).filterText).toBe(test.heading);
});

it('narrows the summary to a category at every choice, with the latest answer', async () => {
  const key = 'clientPayrollGetTimeSheetQuickSummaryReport';
  // Held back on purpose, to be answered only after a newer request has gone out.
  const everything = report.calls(key)[0];
  expect(everything.fields).toMatchObject({ ...codes, sortType: '', sortValue: '' });
  await choose('Sort By', 'Department');
  // This answer is outdated by now, so nothing of it may appear.
  await everything.answer({ earningsSummary: [{ payCodeDescription: 'All Hours' }] });
  expect(report.page.textContent).not.toContain('All Hours');
  // Matching the whole array also checks its length. Choosing a category resets "Show" as well,
  // yet only one request may result.
  expect(report.calls(key).map(({ fields }) => fields)).toMatchObject([
    { sortType: 'Department', sortValue: 'All' },
  ]);
  await choose('Show', 'Bakery');
  const [{ fields, answer }] = report.calls(key);
  expect(fields).toMatchObject({ sortType: 'Department', sortValue: 'B' });

  await answer({
    earningsSummary: [
      {
        payCodeDescription: 'Miles',
        fixedRateUnit: '1,200.00',
        fixedRateAmount: '0.655',
        amount: '786.00',
      },
    ],
    deductionsSummary: [
      { deductionCode: 'UNI', deductionCodeDescription: 'Uniform', amount: '1,012.5' },
    ],
  });
  expect(report.table()).toContainEqual(['Miles', '', '', '1,200.00', '$0.6550', '$786.00']);
  expect(report.table()).toContainEqual(['Uniform', '$1,012.50']);
  const summary = await printed('printOrDownloadQuickSummaryPDF');
  // Guards the order in the column definition, where the spread of the money settings comes before
  // 'rate'.
  expect(summary.columns.find(({ title }) => title === 'Amount')?.valueType).toBe('rate');
  expect(summary).toMatchObject({
    filterText: 'Batch : 7 - WK - W01\nDepartment : Bakery\n',
    filterLineCount: 2,
    rows: [{ payCode: 'Miles' }],
    second: { rows: [{ PayCode: 'Uniform', Amount: 1012.5 }] },
  });
});

it('orders time off without asking again, each order within the one before', async () => {
  await report.press('Time Off Over Limit');
  const key = 'clientPayrollGetTimeSheetPtoOverLimitReport';
  // A refusal must not be kept as the answer, so "Try again" has to send a new request, which is
  // the one answered below.
  await report.calls(key)[0].answer({ errorMessage: ['Please wait a moment.'] });
  await report.press('Try again');
  const row = (employeeName: string, department: string, division: string) => ({
    employeeName,
    department,
    division,
    location: '',
  });
  await report.calls(key)[0].answer({
    ptoOverLimitData: [
      row('Birch', 'Bakery', 'West'),
      row('Ash', 'Sales', 'West'),
      row('Cox', 'Sales', 'East'),
      row('Dunn', 'Bakery', 'West'),
    ],
  });
  const names = () => {
    // Leaves out the header and takes the second column, the employee's name.
    const [, ...rows] = report.table();
    return rows.map(([, name]) => name);
  };
  expect(names()).toEqual(['Birch', 'Ash', 'Cox', 'Dunn']);
  await choose('Select Sort Code', 'Department');
  await choose('Select Sort Code', 'Division');
  // By department the order is Birch, Dunn, Ash, Cox. Sorting that by division moves Cox of East
  // to the front and leaves the three of West as they stood.
  expect(names()).toEqual(['Cox', 'Birch', 'Dunn', 'Ash']);
  // Neither choice has caused another request.
  expect(report.calls(key)).toEqual([]);
});

it('names no break and no pay group where all of a batch are shown', async () => {
  report.screen.timesheets.set({ batchNumber: '7' });
  await report.press('Detail Totals By EE Defaults');
  const [{ fields }] = report.calls('clientPayrollDetailTotalsEEDefaults');
  // An empty string for either code would fail here, while toEqual lets a field that is undefined
  // pass.
  expect(fields).toEqual({ batchNumber: '7', sort1: 'EMPLOYEE' });
});

it('shows the lines of the timesheets, or only why there are none', async () => {
  await report.press('Detail Totals By EE Defaults');
  const [{ fields, answer }] = report.calls('clientPayrollDetailTotalsEEDefaults');
  expect(fields).toEqual({ batchNumber: '7', ...codes, sort1: 'EMPLOYEE' });
  // In place of rows comes a refusal. Its message has to be shown, and the button to run the
  // report must be gone.
  await answer({ errorMessage: ['Batch 7 is closed.'] });
  expect(report.page.textContent).toContain('Batch 7 is closed.');
  expect(report.button('View Report')).toBeUndefined();
});
