/*
 * Drives five report screens and one record dialog against faked HTTP replies, checking what they
 * send, show and export. A test opens a screen with OpenReport.at, answers the request for its
 * lookup lists, chooses filters, presses View Report and then answers the report's own request.
 * The order matters: choices come from the lookup reply, and session settings such as the right to
 * see pay are set before the screen is opened. A request picked out through calls is not handed
 * out again, so a later look at the same endpoint finds the newer run.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { exportsOf } from '../../test-exports';
import { AuthService } from '../core/session/auth-service';
import { endpointUrl } from '../core/settings';
import { Dialog, DialogHandle } from '../core/ui/dialog/dialog';
import { OpenEmployee } from '../employees/open-employee';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { Census } from './census';
import { EmployeeDetail } from './employee-detail';
import { EmployeeListing } from './employee-listing';
import { Reviews } from './reviews';
import { SkillsTracking } from './skills-tracking';
import { Termination } from './termination';

/**
 * Months count from 1 here, so this is 31 March and is sent as 03/31/2026.
 */
const day = { year: 2026, month: 3, day: 31 };
const statusCodes = {
  availableStatusCodes: [
    { statusCode: 'A', statusDescription: 'Active' },
    { statusCode: 'TM', statusDescription: 'Terminated' },
  ],
};

describe('The report', () => {
  // Faking Date alone leaves timers and promises running, which the awaited steps below need. The
  // month of a Date counts from 0, so today is 1 June 2026 for each test, whatever the real day.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => vi.useRealTimers());

  describe('Census', () => {
    // Months arrive nested in a group, job codes as a flat list. Code 00 is an entry for all
    // months that comes from the server, not from the screen.
    const lists = {
      availableMonths: [
        {
          monthCodes: [
            { monthCode: '00', monthDescription: 'ALL MONTHS' },
            { monthCode: '03', monthDescription: 'March' },
          ],
        },
      ],
      availableCompanyJobCodes: [{ jobCode: 'BKR', jobCodeDescription: 'Baker' }],
    };

    // Each case gives the query, the fields it adds to the request and the text it adds to the
    // export. Months are matched by description regardless of case, so both march and MARCH become
    // 03. A gender the screen doesn't know adds nothing, and the report still runs.
    it.each([
      ['', {}, ''],
      ['?reqBirthdayMonth=march', { employeeBirthMonth: '03' }, ', Birthday: March'],
      ['?reqHireDateMonth=MARCH', { employeeLastHireMonth: '03' }, ', Last Hire: March'],
      ['?reqEEGender=Female', { employeeGender: 'F' }, ', Gender: FEMALE'],
      ['?reqEEGender=Unknown', {}, ''],
    ])('opened with "%s" asks for %j', async (query, asked, text) => {
      provideReport(Census);
      const report = await OpenReport.at(`report${query}`);
      // Nothing may be asked yet: the query holds a month's name, and its code is known once the
      // lists are in.
      expect(report.calls('clientReportsGetCensusReport')).toEqual([]);
      await report.calls('clientAvailableCodes')[0].answer(lists);
      const [{ fields, answer }] = report.calls('clientReportsGetCensusReport');
      expect(fields).toEqual({ employeeStatus: 'ACTIVE', ...asked });
      await answer({ employeeCensus: [{ employeeId: '31' }] });
      // The blank after Employees stays even when nothing follows it, so the first case ends in a
      // blank.
      expect((await exportsOf(report)).pdf.filterText).toBe(
        `Selected Status: ACTIVE Employees ${text}`,
      );
    });

    // A reply that carries an error message counts as an answer, so the report runs although the
    // lists are missing. The message has to outlast a new run of the report, and goes away once
    // Try again has brought the lists.
    it('runs without its lists, and still tells why they are missing', async () => {
      provideReport(Census);
      const report = await OpenReport.at<Census>('report?reqBirthdayMonth=march');
      await report.calls('clientAvailableCodes')[0].answer({ errorMessage: ['Closed.'] });
      await report.calls('clientReportsGetCensusReport')[0].answer({ employeeCensus: [] });
      expect(report.page.textContent).toContain('Closed.');
      // The brackets reach the report field even where a screen declares it protected, as
      // Termination does.
      report.screen['report'].filters.status.choose('ALL');
      await report.press('View Report');
      expect(report.page.textContent).toContain('Closed.');
      await report.press('Try again');
      await report.calls('clientAvailableCodes')[0].answer(lists);
      expect(report.page.textContent).not.toContain('Closed.');
    });

    // Unlike a reply with an error message, a failed request holds the first run back. Running at
    // once would drop the month from the query and show employees of all birthdays.
    it('waits for the month of a chart when its lists fail at first', async () => {
      // Keeps an error logged for the provoked failure out of the test output.
      vi.spyOn(console, 'error').mockReturnValue();
      provideReport(Census);
      const report = await OpenReport.at<Census>('report?reqBirthdayMonth=march');
      await report.calls('clientAvailableCodes')[0].fail();
      expect(report.calls('clientReportsGetCensusReport')).toEqual([]);
      await report.press('Try again');
      await report.calls('clientAvailableCodes')[0].answer(lists);
      const runs = report.calls('clientReportsGetCensusReport');
      // Comparing the whole list also proves that the retry led to a single run, with March
      // already resolved to 03.
      expect(runs.map(({ fields }) => fields)).toEqual([
        { employeeStatus: 'ACTIVE', employeeBirthMonth: '03' },
      ]);
    });

    it('drops a filter by its entry for all', async () => {
      provideReport(Census);
      const report = await OpenReport.at<Census>('report?reqBirthdayMonth=march');
      await report.calls('clientAvailableCodes')[0].answer(lists);
      const { filters } = report.screen['report'];
      filters.status.choose('INACTIVE');
      filters.birthday.choose('00');
      filters.gender.choose('');
      filters.job.choose('');
      await report.press('View Report');
      // The last call is the one the button made, as the run from opening the screen was not
      // picked out before. Entry 00 sends an empty birth month, while the empty gender and job
      // leave no value at all; toEqual treats an undefined field like an absent one.
      expect(report.calls('clientReportsGetCensusReport').at(-1)!.fields).toEqual({
        employeeStatus: 'INACTIVE',
        employeeBirthMonth: '',
      });
    });

    it('exports all of its rows in the order of the grid, and leads to employees', async () => {
      provideReport(Census);
      TestBed.inject(AuthService).setShowPayRate(true);
      // The stub stands in for opening the employee, so pressing a name leaves the report open and
      // the ID passed can be checked.
      const open = vi.spyOn(TestBed.inject(OpenEmployee), 'openOfCompany').mockResolvedValue(true);
      const report = await OpenReport.at('report');
      await report.calls('clientAvailableCodes')[0].answer(lists);
      // The second row holds the edge cases: a rate of 0 must stay 0, while an empty amount must
      // become null and not 0.
      await report.calls('clientReportsGetCensusReport')[0].answer({
        employeeCensus: [
          { employeeId: '1', employeeName: 'Acosta', payRate: '20', annualPayRate: '1,041.60' },
          { employeeId: '2', employeeName: 'Boone', payRate: '0', annualPayRate: '' },
        ],
      });
      // The first press sorts ascending and the second descending, which puts Boone before Acosta,
      // the reverse of the reply.
      await report.press('Employee Name');
      await report.press('Employee Name');
      // The search narrows the grid to Acosta, so the exports below can show that they ignore it
      // but keep the sort.
      const search = report.page.querySelector<HTMLInputElement>('[type=search]')!;
      search.value = 'Acosta';
      search.dispatchEvent(new Event('input'));
      await report.settle();
      // Row 0 holds the headings. Rates show four decimals, amounts two.
      expect(report.table()[1].slice(-2)).toEqual(['$20.0000', '$1,041.60']);
      const { pdf, sheet } = await exportsOf(report);
      expect(pdf.rows).toMatchObject([
        { name: 'Boone', hourlyPayRate: 0, annualPayRate: null },
        { name: 'Acosta', annualPayRate: 1041.6 },
      ]);
      // The ID is the first cell of a sheet row; 2 before 1 is the descending order of the names.
      expect(sheet.data.rows.map(([id]) => id)).toEqual(['2', '1']);
      await report.press('Acosta');
      expect(open.mock.calls).toEqual([['1']]);
    });
  });

  it('Employee Listing shows the record of a joined company', async () => {
    provideReport(EmployeeListing);
    const session = TestBed.inject(AuthService);
    // The session takes the companies as JSON text. Two of them are needed for a join to mean
    // anything, and the names are used again in the record dialog.
    session.setAvailableClients(
      JSON.stringify([
        { clientId: '7', clientDbaName: 'Attic' },
        { clientId: '8', clientDbaName: 'Bakery' },
      ]),
    );
    const report = await OpenReport.at<EmployeeListing>('report');
    await report.calls('clientAvailableCodes')[0].answer(statusCodes);
    const { statuses, clientJoin } = report.screen['report'].filters;
    clientJoin.choose(true);
    await report.settle();
    // Joining companies doesn't make up for a missing status, so the run stays blocked.
    expect(report.button('View Report').disabled).toBe(true);

    statuses.choose(['A']);
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsGetEmployeeListingReport');
    expect(fields).toEqual({ statusArr: [{ status: 'A' }], clientJoin: true });
    // The company differs from the first one in the session, and the ZIP code starts with a zero
    // that a conversion to a number would lose.
    const listed = {
      clientId: '8',
      employeeId: '31',
      employeeName: 'Acosta',
      employeeZip: '07001',
    };
    await answer({ employeesList: [listed] });
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf.filterText).toBe('Employees: Active \nClients: 7,8\nClient Join: Y \n');
    // A joined listing leads with the company's ID, and the ZIP code reaches the sheet as text.
    expect([sheet.data.titles[0], sheet.data.rows[0][7]]).toEqual(['CLIENT ID', '07001']);

    // This spy lets the call through, so the real dialog opens and its handle can be used to close
    // it at the end.
    const open = vi.spyOn(TestBed.inject(Dialog), 'open');
    report.button('Acosta').click();
    // The record is requested some time after the click, so this polls for it. The call is
    // returned from inside the wait because asking calls for it a second time would find nothing.
    const record = await vi.waitFor(() => {
      const [call] = report.calls('clientReportsGetEmpViewListingReport');
      expect(call).toBeDefined();
      return call;
    });
    // The company sent is that of the row, which in a joined listing may differ from one row to
    // the next.
    expect(record.fields).toEqual({ employeeId: '31', clientId: '8' });
    await record.answer({
      employeeDetail: [{ w4FiledYear: '2020', federalW4Deductions: '1500', birthDate: '7/4/1975' }],
    });
    // The dialog is attached to the document, outside the element of the report, so it can't be
    // found through report.page.
    const dialog = document.querySelector('ngb-modal-window')!;
    // Bakery is found from client ID 8, 1500 gains its separator and decimals, and 7/4/1975 is
    // padded to 07/04/1975. For a W-4 filed in 2020 the multiple job line is shown and the EIC
    // status is not.
    for (const text of ['31 - Acosta', 'Bakery', '1,500.00', '07/04/1975', 'FED W4 MULTI JOB']) {
      expect(dialog.textContent).toContain(text);
    }
    expect(dialog.textContent).not.toContain('EIC STATUS');
    // Left open, the dialog would stay in the document and could be found by later tests.
    open.mock.results[0].value.close();

    // Without a new run, adding a status keeps the rows on the screen, but giving up A, the status
    // they were fetched with, takes them away.
    statuses.choose(['A', 'TM']);
    await report.settle();
    expect(report.table()[1]).toContain('Acosta');
    statuses.choose(['TM']);
    await report.settle();
    expect(report.page.textContent).not.toContain('Acosta');
  });

  // With no list of companies, the session's own company supplies the name if its ID matches. ID 9
  // matches nothing and shows a dash, not the wrong name Bakery.
  it.each([
    ['has only one', '8', 'Bakery'],
    ['looks at one whose name is missing', '9', '–'],
  ])('Employee Listing names the company in a record for who %s', async (_, clientID, name) => {
    provideReport(EmployeeListing);
    // The component is created without a dialog around it, so an empty handle satisfies its
    // injection. Overrides must come before the first inject, which fixes the providers.
    TestBed.overrideProvider(DialogHandle, { useValue: {} });
    const session = TestBed.inject(AuthService);
    session.setAvailableClients(null);
    session.setClientId('8');
    session.setClientDbaName('Bakery');
    const fixture = TestBed.createComponent(EmployeeDetail);
    const employeeListing = { clientID, employeeID: '31', name: 'Acosta' };
    // Inputs are set before the first change detection so that the first rendering, and the
    // request it leads to, already have the employee.
    fixture.componentRef.setInput('employeeListing', employeeListing);
    fixture.detectChanges();
    // This test works below the report helpers, so it has to wrap the reply in the JSONOUT
    // envelope itself.
    TestBed.inject(HttpTestingController)
      .expectOne(endpointUrl('clientReportsGetEmpViewListingReport'))
      .flush({ JSONOUT: { responseBody: { employeeDetail: [{}] } } });
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain(`CLIENT NAME${name}`);
  });

  // Each case gives the chosen codes, their text in the export and the date used for both ends.
  // Choosing both available statuses reads ALL, while choosing none leaves the text empty.
  it.each([
    [[], '', ''],
    [['TM'], 'Terminated', '03/31/2026'],
    [['A', 'TM'], 'ALL', '03/31/2026'],
  ])('Skills Tracking needs neither statuses nor dates: %j', async (codes, names, date) => {
    provideReport(SkillsTracking);
    const report = await OpenReport.at<SkillsTracking>('report');
    const skills = [{ skillCode: 'FRK', skillDescription: 'Forklift' }];
    await report.calls('clientSetupGetSkillMaintenance')[0].answer({ companySkills: skills });
    await report.calls('clientAvailableCodes')[0].answer(statusCodes);
    const { filters } = report.screen['report'];
    filters.skill.choose('ALL');
    if (codes.length) filters.statuses.choose(codes);
    // Dates may be left out together, but an end without a start blocks the run. The same day at
    // both ends is a valid range.
    if (date) {
      filters.dates.choose('end', day);
      await report.settle();
      expect(report.button('View Report').disabled).toBe(true);
      filters.dates.choose('start', day);
    }
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsSkillsTracking');
    // Each code is wrapped in an object of its own, so TM becomes a list with one status entry. No
    // choice sends an empty list, and unset dates are sent as empty strings.
    expect(fields).toEqual({
      skillCode: 'ALL',
      employeeStatus: codes.map((status) => ({ status })),
      dateStart: date,
      dateEnd: date,
    });
    await answer({ skillTracking: [{ skillCode: 'FRK' }] });
    expect((await exportsOf(report)).pdf.filterText).toBe(
      `Skill Code: ALL SKILLS\t Employee Status: ${names}\nDate Range: ${date} - ${date}\n`,
    );
  });

  it.each([true, false])(
    'Termination ends with its totals; they tell pay: %s',
    async (showsPay) => {
      provideReport(Termination);
      // Has to precede opening the screen, because Termination reads this setting once, when it is
      // created.
      TestBed.inject(AuthService).setShowPayRate(showsPay);
      const report = await OpenReport.at<Termination>('report');
      const years = ['2026', '2021'].map((year) => ({ year, yearDescription: year }));
      await report.calls('clientAvailableCodes')[0].answer({ availableClientYears: years });
      expect(report.page.textContent).toContain('Report generated on');
      const { filters } = report.screen['report'];
      // This date is left over on purpose: the request by month must not carry it, and switching
      // back must find it cleared.
      filters.dates.choose('start', day);
      filters.mode.choose('By Month');
      // With today in 2026, the year 2021 from the lookup reply is no longer offered.
      expect(filters.year.items()).toEqual([years[0]]);
      filters.year.choose('2026');
      filters.month.choose('ALL');
      await report.press('View Report');
      const [{ fields, answer }] = report.calls('clientReportsHRTermination');
      expect(fields).toEqual({ year: '2026', month: 'ALL' });
      // Amounts come as text with separators, as plain text and as numbers, and all three must end
      // up formatted alike.
      await answer({
        employeeTerminations: [{ name: 'Acosta', annualPay: '52,000.00', reHire: true }],
        employeeTerminationsfooter: [
          { totalAnnualPay: 52000, avgAnnualPay: '1234.5', totalTerminated: 1 },
        ],
      });
      const footer = showsPay
        ? 'Average Terminated Employee Annual Pay: $1,234.50\n' +
          'Total Terminated Employee Annual Pay: $52,000.00\nTotal Terminated Employees: 1'
        : 'Total Terminated Employees: 1';
      expect(report.page.querySelector('.footer')!.textContent).toBe(footer);
      // Covers the row as well as the footer, since the one employee's pay equals the total.
      expect(report.page.textContent.includes('$52,000.00')).toBe(showsPay);
      const { pdf, sheet } = await exportsOf(report);
      expect([pdf.footnote, sheet.footerText]).toEqual([footer, footer]);
      expect(pdf.filterText).toBe('For The Month Of All Months , 2026\n');
      // A line break in a heading is dropped for the sheet and the blank before it kept, hence the
      // leading blank in the second title.
      expect(sheet.data.titles.slice(2, 4)).toEqual(['EMP NAME', ' TITLE']);
      expect(sheet.data.rows[0].includes(52000)).toBe(showsPay);
      // These are the rehire and garnishment flags, ahead of the client ID in the last column. The
      // reply leaves out the second flag, which counts as N.
      expect(sheet.data.rows[0].slice(-3, -1)).toEqual(['Y', 'N']);

      // Changing the mode removes the old result with its footer and empties the dates, so the
      // start chosen earlier is gone.
      filters.mode.choose('By Date Range');
      await report.settle();
      expect(report.page.textContent).not.toContain('Total Terminated');
      expect(filters.dates.value().dateStart).toBe('');
      filters.dates.choose('start', day);
      filters.dates.choose('end', day);
      await report.press('View Report');
      const dates = { dateStart: '03/31/2026', dateEnd: '03/31/2026' };
      // The run by month was picked out before, so index 0 is the new run. It carries dates alone,
      // without year or month.
      expect(report.calls('clientReportsHRTermination')[0].fields).toEqual(dates);
    },
  );

  it('Reviews needs every choice but the location, and a range in order', async () => {
    provideReport(Reviews);
    TestBed.inject(AuthService).setShowPayRate(true);
    const report = await OpenReport.at<Reviews>('report');
    await report.calls('clientAvailableCodes')[0].answer({
      availableMonths: [{ monthCodes: [{ monthCode: '03', monthDescription: 'March' }] }],
      availableClientYears: [{ year: '2026', yearDescription: '2026' }],
      availableEmployeeTypes: [
        { employeeTypeCodes: [{ employeeTypeCode: 'FT', employeeTypeDescription: 'Full Time' }] },
      ],
      availableCompanyDepartments: [{ departmentCode: '007', departmentDescription: 'Sales' }],
      availableCompanyLocations: [{ locationCode: 'PHX', locationDescription: 'Phoenix Site' }],
      availableReviewTypes: [
        { reviewTypeCodes: [{ reviewTypeCode: 'PROB', reviewTypeDescription: 'Probation' }] },
      ],
    });
    const { filters } = report.screen['report'];
    filters.month.choose('03');
    filters.year.choose('2026');
    filters.employeeType.choose('FT');
    filters.reviewType.choose('PROB');
    filters.openReviews.choose('YES');
    // An upper bound alone is enough; the open lower end is sent as 0 below.
    filters.annualPay.choose('high', 60000);
    await report.settle();
    // Still blocked, because no department has been chosen.
    expect(report.button('View Report').disabled).toBe(true);
    filters.department.choose('007');
    filters.location.choose('PHX');
    // A lower bound of 70000 above the upper one of 60000 must block the run, even with the
    // department now chosen.
    filters.annualPay.choose('low', 70000);
    await report.settle();
    expect(report.button('View Report').disabled).toBe(true);
    filters.annualPay.choose('low', null);
    await report.press('View Report');
    const [{ fields, answer }] = report.calls('clientReportsReviews');
    // Codes go out as chosen, while YES becomes a boolean and the division nobody touched is sent
    // as ALL.
    expect(fields).toEqual({
      month: '03',
      year: '2026',
      employeeType: 'FT',
      division: 'ALL',
      department: '007',
      reviewType: 'PROB',
      openReview: true,
      lowAnnual: 0,
      highAnnual: 60000,
    });
    await answer({
      employeeReviewsReport: [
        { dept: '007', currentPay: '', lastChangeAmount: '0.005', lastChangePercent: '5.5' },
      ],
    });
    const [, row] = report.table();
    // Amounts that are empty or absent stay blank instead of showing zero. The change of 0.005
    // needs its four decimals, as two would hide it, and the percentage is filled up to 5.50.
    expect(row.slice(1, 10)).toEqual(['007', '', '', '', '', '', '', '$0.0050', '5.50']);
    const { pdf, sheet } = await exportsOf(report);
    expect(pdf.filterText).toBe(
      'Year: 2026, Month: March\nLocation: ALL LOCATIONS, Division: ALL DIVISIONS\n' +
        'Department: Sales, Type: Full Time\n' +
        'Review Type: Probation, Annual Pay Range: 0 -> 60000\nOpen Reviews: YES\n',
    );
    // The department code stays text in the sheet, so its leading zeros survive.
    expect(sheet.data.rows[0][1]).toBe('007');
  });
});
