/*
 * Runs several workforce reports through their screens: choosing filters, pressing the button,
 * answering the service call, and checking the request, the table and the exports. Each test
 * registers a screen with `provideReport` before opening it, and answers its calls by hand. The
 * dates at the top are shared, once as picked and once as sent.
 */
import { TestBed } from '@angular/core/testing';
import { exportsOf } from '../../test-exports';
import { AuthService } from '../core/session/auth-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { EmployeeChange } from './employee-change';
import { EmployeeStatistics } from './employee-statistics';
import { EventTracking } from './event-tracking';
import { I9VerificationStatus } from './i9-verification-status';
import { SupervisorByDepartment } from './supervisor-by-department';
import { TurnOver } from './turn-over';
import { W2AddressChange } from './w2-address-change';

const start = { year: 2026, month: 1, day: 1 };
const end = { year: 2026, month: 3, day: 31 };
/**
 * The text form of `start` and `end`, as the requests are expected to carry it.
 */
const dates = { dateStart: '01/01/2026', dateEnd: '03/31/2026' };

describe('The report', () => {
  // The clock stands at 1 June 2026, since months count from 0 in `Date`. Faking `Date` alone
  // leaves real timers running, so waiting for the page still works.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => vi.useRealTimers());

  // An entry holds the screen, the key of its call, the reply, and the first three cells and
  // export titles expected.
  it.each([
    [
      EmployeeStatistics,
      'clientReportsEmployeeStatistics',
      { employeeStatistics: [{ employeeStatus: 'Active', employeeType: 'Full', count: '12' }] },
      ['Active', 'Full', '12'],
      ['EMPLOYEE STATUS', 'EMPLOYEE TYPE', 'COUNT'],
    ],
    [
      SupervisorByDepartment,
      'clientReportsGetSupervisorDeptReport',
      { supervisorByDepartment: [{ departmentId: '007', departmentName: 'Sales' }] },
      ['007', 'Sales', ''],
      ['DEPT ID', 'DEPT NAME', 'STATUS'],
    ],
    [
      W2AddressChange,
      'clientReportsW2AddressChange',
      { employeeAddresses: [{ employeeId: '31', employeeName: 'Acosta', address1: '1 Mill' }] },
      ['31', 'Acosta', '1 Mill'],
      [' EMPLOYEE ID', ' EMPLOYEE NAME', ' ADDRESS LINE 1'],
    ],
  ] as const)('%o shows at once, without a time', async (screen, key, reply, row, titles) => {
    provideReport(screen);
    const report = await OpenReport.at('report');
    // No button was pressed, so finding a call here shows that the report ran on opening.
    await report.calls(key)[0].answer(reply);
    // Row 0 holds the headings, so row 1 is the first with data. A field left out of the reply,
    // such as the supervisor report's status, must show as an empty cell.
    expect(report.table()[1].slice(0, 3)).toEqual(row);
    expect(report.page.textContent).not.toContain('Report generated on');
    expect((await exportsOf(report)).sheet.data.titles.slice(0, 3)).toEqual(titles);
  });

  it('Turn Over has a column for the departments that it was run by', async () => {
    provideReport(TurnOver);
    // Has to come before the screen opens, because `TurnOver` reads the setting once, on creation.
    TestBed.inject(AuthService).setShowPayRate(true);
    const report = await OpenReport.at<TurnOver>('report');
    // Bracket notation reaches the protected `report` field, which TypeScript would refuse with a
    // dot.
    const { filters } = report.screen['report'];
    filters.dates.choose('start', start);
    filters.dates.choose('end', end);
    filters.type.choose('DEPARTMENT');
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportTurnOver');
    expect(fields).toEqual({ ...dates, reportType: 'DEPARTMENT' });
    // Stands for a subtotal line, with counts and a percentage but no employee or pay.
    const total = { partOfYearWorked: '12', terminationCount: '2', subTotalTermPercent: '12.5' };
    await answer({ turnOverReport: [{ payRate: '1,020.5' }, total] });
    // These positions hold only while Department is shown; hidden, it would shift the others left.
    // They also check the formats: "1,020.5" becomes "$1,020.5000" and "12.5" becomes "12.50%".
    expect(report.table().map((row) => [row[0], row[5], row[8], row[10]])).toEqual([
      ['Department', 'Pay Rate', 'Total #EE', 'Term Percent'],
      ['', '$1,020.5000', '', ''],
      ['', '', '12', '12.50%'],
    ]);
    // Changed after the run and not run again: the export must still name DEPARTMENT, the type its
    // rows were fetched with.
    filters.type.choose('LOCATION');
    expect((await exportsOf(report)).pdf.filterText).toBe(
      'Start Date: 01/01/2026  End Date: 03/31/2026\nReport Type: DEPARTMENT\n',
    );
  });

  it('Employee Change covers a year; a longer range is no run', async () => {
    provideReport(EmployeeChange);
    const report = await OpenReport.at<EmployeeChange>('report');
    const { filters } = report.screen['report'];
    // January 2024 to March 2026 is more than two years, well past the limit.
    filters.dates.choose('start', { ...start, year: 2024 });
    filters.dates.choose('end', end);
    filters.dateType.choose(false);
    await report.press('View Report');
    // Looks in the whole body, as the message may be placed outside the report's own element.
    expect(document.body.textContent).toContain('End Date must be less than 1 Year');
    expect(report.page.textContent).not.toContain('Report generated on');
    // The button stays usable, so the limit acts when it is pressed and not by disabling it.
    expect(report.button('View Report').disabled).toBe(false);

    filters.dates.choose('start', start);
    await report.press('View Report');
    // This first recorded call carries the corrected dates, which proves that the refused press
    // sent nothing.
    const [{ fields, answer }] = report.calls('clientReportsGetEmployeeChange');
    expect(fields).toEqual({ ...dates, dateType: false });
    await answer({ employeeChanges: [{ employeeId: '31' }] });
    expect((await exportsOf(report)).pdf.filterText).toBe(
      'Entry Dates From 01/01/2026 To 03/31/2026\n',
    );

    // Keeps the heading of the good run to compare with after another refusal.
    const stamp = report.page.querySelector('app-report-heading')!.textContent;
    filters.dates.choose('start', { ...start, year: 2024 });
    await report.press('View Report');
    // A refused run clears the old rows but leaves the heading as it was.
    expect(report.table()[1]).not.toContain('31');
    expect(report.page.querySelector('app-report-heading')!.textContent).toBe(stamp);
  });

  it('Event Tracking looks back as far as events go', async () => {
    provideReport(EventTracking);
    const report = await OpenReport.at<EventTracking>('report');
    const codes = [{ eventCode: 'TRN', eventDescription: 'Training' }];
    await report.calls('clientAvailableCodes')[0].answer({ availableEventCodes: codes });
    const { filters } = report.screen['report'];
    filters.event.choose('All');
    // The two dates are swapped on purpose: a start after the end must keep the button disabled.
    filters.dates.choose('start', end);
    filters.dates.choose('end', start);
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    // A range of 27 years is accepted here, unlike in Employee Change.
    filters.dates.choose('start', { ...start, year: 1999 });
    await report.press('View Report');
    const [{ fields }] = report.calls('clientReportsEventTracking');
    expect(fields).toEqual({ eventCode: 'All', dateStart: '01/01/1999', dateEnd: '01/01/2026' });
  });

  it('I-9 Verification Status needs a place, a department and a day', async () => {
    provideReport(I9VerificationStatus);
    const report = await OpenReport.at<I9VerificationStatus>('report');
    // Both lists are fetched under the same key, so they are told apart by order: locations first,
    // then departments.
    const [locations, departments] = report.calls('clientAvailableCodes');
    await locations.answer({
      availableCompanyLocations: [{ locationCode: '1', locationDescription: 'Mill' }],
    });
    const { filters } = report.screen['report'];
    await departments.answer({ availableCompanyDepartments: [] });
    // An empty list from the service still leaves the entry for all departments to choose.
    expect(filters.department.items()).toEqual([
      { departmentCode: 'All', departmentDescription: 'ALL DEPARTMENTS' },
    ]);
    filters.location.choose('All');
    filters.renewalDate.choose(end);
    await report.settle();
    // A place and a day are set but no department, and that alone must block the run.
    expect(report.button('View Report').disabled).toBe(true);
    filters.department.choose('All');
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsI9VerificationStatus');
    expect(fields).toEqual({ location: 'All', department: 'All', dateRenewal: '03/31/2026' });
    await answer({ employeeI9VerificationStatus: [{ location: '007' }] });
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf.filterText).toBe(
      'Renewal Date: 03/31/2026 \t Location: ALL LOCATIONS\t Department: ALL DEPARTMENTS\n',
    );
    // The code must reach the spreadsheet as text; as a number, "007" would turn into 7.
    expect(sheet.data.rows[0][0]).toBe('007');
  });
});
