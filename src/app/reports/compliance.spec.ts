/*
 * Tests three compliance reports through their screens: property tracking, the OSHA 300 log and
 * the certified payroll. Each test opens a report, answers its requests by hand, works the filters
 * and buttons, and checks what was sent and what the page shows. Printing and saving are replaced
 * by mocks. Requests have to be answered in the order in which the screen makes them, lists first
 * where a report has them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { endpointUrl } from '../core/settings';
import { AuthService } from '../core/session/auth-service';
import { FileService } from '../core/files/file-service';
import { Dialog } from '../core/ui/dialog/dialog';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { CertifiedPayroll } from './certified-payroll';
import { Osha300Log } from './osha-300-log';
import { PropertyTracking } from './property-tracking';

/**
 * Taken from the clock, so that the years used below stay recent however old the tests get.
 */
const thisYear = new Date().getFullYear();

// An empty reply still counts as an answer, so the report runs once. A reply with an error message
// holds it back, and no run is found.
it.each([
  ['runs once without a list of statuses', {}, 1],
  ['waits when its lists are refused', { errorMessage: ['Not today.'] }, 0],
])('Property Tracking %s', async (_, lists, runs) => {
  provideReport(PropertyTracking);
  const report = await OpenReport.at<PropertyTracking>('report');
  await report.calls('clientAvailableCodes')[0].answer(lists);
  expect(report.calls('clientPropertyTrackingRpt')).toHaveLength(runs);
});

it('Property Tracking shows all at once, and has a column for what it is sorted by', async () => {
  provideReport(PropertyTracking);
  const report = await OpenReport.at<PropertyTracking>('report');
  await report.calls('clientAvailableCodes')[0].answer({
    availableStatusCodes: [{ statusCode: 'A', statusDescription: 'Active' }],
  });
  // Each call takes the requests made since the one before, so the first entry is the run just
  // started and not an earlier one.
  const runs = () => report.calls('clientPropertyTrackingRpt');
  const rows = { employeePropertyAssignmentReport: [{ sortedBy: 'Day', employeeId: '7' }] };
  const [first] = runs();
  expect(first.fields).toEqual({ status: '', sort: '' });
  await first.answer(rows);
  expect(report.table()[0][0]).toBe('Employee ID');
  expect(report.page.textContent).not.toContain('Start Date');

  // The brackets reach a member that TypeScript would refuse after a dot, because it is protected.
  const { use, dates, sort } = report.screen['report'].filters;
  for (const [type, sent] of [
    ['Issue Date', { issueBeginDate: '01/31/1999', issueEndDate: '01/31/1999' }],
    ['Return Date', { returnBeginDate: '01/31/1999', returnEndDate: '01/31/1999' }],
  ] as const) {
    use.choose(type);
    dates.choose('start', { year: 1999, month: 1, day: 31 });
    // Clears the end that the round before has left. With a start alone the button must be
    // disabled, and the second round would not test that if the old date were still there.
    dates.choose('end', null);
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    // For "Issue Date" this looks for "Issue Start Date", so the label has to follow the type
    // chosen.
    expect(report.page.textContent).toContain(type.replace('Date', 'Start Date'));
    dates.choose('end', { year: 1999, month: 1, day: 31 });
    await report.press('View Report');
    const [{ fields, answer }] = runs();
    // Toequal allows no further fields, so this also shows that the dates of the first type are
    // gone when the second is sent.
    expect(fields).toEqual({ status: '', sort: '', ...sent });
    await answer(rows);
  }

  sort.choose('SHIFT');
  await report.settle();
  // Choosing a sort changes the columns before anything is run: the table has the new heading and,
  // in place of rows, a hint to run the report.
  expect(report.table().map(([first]) => first)).toEqual([
    'Shift',
    expect.stringContaining('once you have run it'),
  ]);
  await report.press('View Report');
  await runs()[0].answer(rows);
  expect(report.table().map(([first]) => first)).toEqual(['Shift', 'Day']);
});

/** These calls have no `JSONIN`, so they are read as they are. */
const sent = (key: Parameters<typeof endpointUrl>[0]) =>
  TestBed.inject(HttpTestingController).match(({ url }) => url === endpointUrl(key));

it('the OSHA 300 Log leaves open what no claim tells', async () => {
  provideReport(Osha300Log);
  // The spy has to be in place before PRINT is pressed. Its resolved promise stands in for the
  // real printing, and its last call is read below.
  const pdf = vi.spyOn(TestBed.inject(PrintingReportService), 'printOrDownloadPDF');
  pdf.mockResolvedValue();
  const report = await OpenReport.at<Osha300Log>('report');
  // Two years are offered, this one and the one nine years back. The filter must keep the first
  // and drop the second.
  const [year, outdated] = [thisYear, thisYear - 9].map((year) => ({
    year: String(year),
    yearDescription: `Year ${year}`,
  }));
  await report.calls('clientAvailableCodes')[0].answer({ availableClientYears: [year, outdated] });
  const { filters } = report.screen['report'];
  expect(filters.year.items()).toEqual([year]);

  const run = async (reply: object) => {
    filters.year.choose(year.year);
    await report.press('View Report');
    const [call] = sent('clientSOAPOshaLogRpt');
    // What is sent is the description, such as "Year 2030", and not the bare year that was chosen.
    expect(new URLSearchParams(call.request.body).get('year')).toBe(year.yearDescription);
    // The reply is JSON inside a string element, so the report must unwrap it before parsing.
    call.flush(`<string>${JSON.stringify(reply)}</string>`);
    await report.settle();
  };
  const claim = { claimNo: '007', claimName: 'Reed, Ann', claimDescription: 'Cut' };
  await run({
    Table: [
      { ...claim, claimDate: '2026-03-05' },
      { ...claim, claimDate: '' },
    ],
  });
  const [titles, first, second] = report.table();
  const filled = ['007', 'Reed, Ann', '', '03/05/2026', '', 'Cut'];
  // The claim fills the first six columns at most, and the rest must be empty cells. The fixture
  // has no value for the third and the fifth, which stay empty too.
  expect(first).toEqual([...filled, ...titles.slice(6).map(() => '')]);
  // A claim without a date must show an empty cell, not a badly formatted date.
  expect(second[3]).toBe('');
  expect(titles.filter((title) => title.startsWith('**'))).toHaveLength(12);
  await report.press('PRINT');
  expect(pdf.mock.lastCall![0].filterText).toContain(`YEAR : Year ${thisYear}\n`);

  // The failure below is expected to be logged. The mock keeps it out of the test output and lets
  // the last line check that it was.
  const error = vi.spyOn(console, 'error').mockReturnValue();
  await run({ Success: false });
  expect(report.page.textContent).toContain('Something went wrong.');
  expect(error).toHaveBeenCalled();
});

describe('The certified payroll', () => {
  const saved = vi.fn();

  async function open() {
    // This comes first because TestBed takes no more configuration once something has been
    // injected from it.
    provideReport(CertifiedPayroll);
    vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue('1001');
    // The one mock is shared by all tests of this group, so it is reset here to count its calls
    // from zero each time.
    TestBed.inject(FileService).convertToPdfFromBlob = saved.mockReset();
    const report = await OpenReport.at<CertifiedPayroll>('report');
    const { weekEnding, projects } = report.screen['filters'];
    weekEnding.choose({ year: thisYear, month: 3, day: 8 });
    projects.change(0, { projectCode: 'A' });
    return { report, ...report.screen['filters'] };
  }

  // Answers the one request and returns the body that was sent, so that a test can check it after
  // the screen has settled.
  const answer = async (report: OpenReport<unknown>, reply: object) => {
    const [call] = sent('getCertifiedReportData');
    call.flush(reply);
    await report.settle();
    return call.request.body;
  };

  it('is saved as it comes, and can be had again after any change', async () => {
    const { report, projects } = await open();
    projects.change(0, { payrollNumber: '7' });
    await report.press('View Report');
    expect(await answer(report, { response: 'UERG' })).toMatchObject({
      clientId: '1001',
      workWeekEndingDate: `03-08-${thisYear}`,
      processInitializedVouchers: false,
      allocateByProject: false,
      projectsPayNumbersEntry: [{ projectCode: 'A', payrollNumber: '7' }],
    });
    expect(saved).toHaveBeenCalledExactlyOnceWith('UERG', '1001 - Wh37 Report.pdf');
    // Once saved, the same input can't be run again; changing the payroll number from 7 to 8 is
    // enough to free the button.
    expect(report.button('View Report').disabled).toBe(true);
    projects.change(0, { payrollNumber: '8' });
    await report.settle();
    expect(report.button('View Report').disabled).toBe(false);
  });

  it('asks for a project in each row, and for each project once', async () => {
    const { report, projects } = await open();
    // Delete asks for confirmation, and this answers it in advance.
    vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Yes');
    // The new row has no project yet, so the first press is refused for that, and the second
    // because both rows name project A.
    await report.press('Add');
    await report.press('View Report');
    expect(report.page.textContent).toContain('Please enter valid Project Code');
    projects.change(1, { projectCode: 'A' });
    await report.press('View Report');
    expect(report.page.textContent).toContain('Same project code exist multiple times');
    await report.press('Delete');
    // The first row is left with its id, and as the last one it can't be deleted.
    expect(projects.value()).toEqual([{ id: 1, projectCode: 'A', payrollNumber: '' }]);
    expect(report.button('Delete').disabled).toBe(true);
    await report.press('View Report');
    await answer(report, { response: 'UERG' });
    expect(saved).toHaveBeenCalled();
  });

  // Each case holds the reply, the text expected and whether it is still there after seven
  // seconds. The message about a template is replaced by the general one, "Not now" is shown as it
  // came, and an info stays.
  it.each([
    [{ response: null }, 'No data returned for the selected inputs.', false],
    [{}, 'No data returned for the selected inputs.', false],
    [
      { errorMessage: [{ message: 'At least 1 template required.' }] },
      'No data returned for the selected inputs.',
      false,
    ],
    [{ errorMessage: [{ message: 'Not now' }] }, 'Not now', false],
    [{ responseInfo: 'Come back on Monday' }, 'Come back on Monday', true],
  ])('that comes as %j is told of, for a while', async (reply, text, stays) => {
    const { report } = await open();
    await report.press('View Report');
    // The timers are faked after the screen has opened but before the reply, so that the one that
    // removes the message is already a fake. Just these two functions are replaced.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    sent('getCertifiedReportData')[0].flush(reply);
    // Advancing by nothing lets waiting promises finish, and the tick then renders the message.
    await vi.advanceTimersByTimeAsync(0);
    TestBed.tick();
    expect(report.page.textContent).toContain(text);
    vi.advanceTimersByTime(7000);
    TestBed.tick();
    expect(report.page.textContent.includes(text)).toBe(stays);
    // Gives the real timers back, since the next case opens its screen with them.
    vi.useRealTimers();
    expect(saved).not.toHaveBeenCalled();
  });
});
