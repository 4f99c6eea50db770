/*
 * Tests the report screen from the outside: they open it at a URL, work its filters and buttons,
 * then answer or fail the requests by hand. `Loans` declares a report with a grid and exports, and
 * `LoanCount` at the end one that draws its own result. `OpenReport` drives the page, while
 * `choose` and `run` wrap the steps that most tests repeat. They share the variable `report`, so a
 * test has to assign it before calling either helper. A request stays open until the test settles
 * it, which lets choices, further runs or navigation come in between.
 */
import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { BackOffice } from '../../core/back-office/back-office';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PrintingReportService } from '../export/printing-report-service';
import { CheckBox } from './filters/check-box';
import { ClientJoin } from './filters/client-join';
import { dateLine, DateRange, refuseBeyond } from './filters/date-range';
import { Modes } from './filters/modes';
import { defineReport } from './report';
import { ReportResult } from './report-result';
import { ReportScreen } from './report-screen';
import { OpenReport, provideReport } from './test-report';

const key = 'clientReportsLoans';

/**
 * The report that most tests open. Its filters are public so that a test can set them through
 * `report.screen` as well as through the page.
 */
@Component({
  imports: [ReportScreen],
  template: '<app-report-screen [report]="report" />',
})
class Loans {
  private readonly backOffice = inject(BackOffice);
  /**
   * Choosing this box takes the place of earlier choices, so rows already shown go away. A change
   * of dates leaves them standing.
   */
  readonly paidBack = new CheckBox('Paid back only').clearing();
  /**
   * With the box ticked the dates are no longer offered, so the report can run without them.
   */
  readonly dates = new DateRange().when(() => !this.paidBack.value());
  /**
   * Off at first, so that opening the page sends no request. The test about several employees
   * turns it on.
   */
  readonly runsByItself = signal(false);

  protected readonly report = defineReport({
    title: 'Loans',
    filters: { paidBack: this.paidBack, dates: this.dates },
    // Judged when the user runs the report: 01/01/2024 to 12/31/2024 is sent, while an end of
    // 01/01/2025 brings up a notice and no request.
    refusal: ({ dates }) => refuseBeyond('one year', dates),
    runsWhen: () => this.runsByItself(),
    // `employee` adds the `employeeId` of an employee's route to the fields. At the plain `report`
    // route it adds nothing, as the exact comparison of the fields in the first test shows.
    request: ({ dates }, { employee }) =>
      this.backOffice.envelope<{ loans?: { name: string }[] }>(key, { ...dates, ...employee }),
    // The default stands in for a missing list. A reply such as `loans: 7` makes `map` throw,
    // which the screen has to turn into its default error text.
    rows: ({ loans = [] }) => loans.map(({ name }) => ({ name })),
    columns: [{ title: '\nEmployee \nName', dataKey: 'name' }],
    // The font size tells the tests which medium was asked for: printing has to arrive as 6.
    exports: ({ dates }, _, medium) => ({
      filterText: dateLine(dates),
      fontSize: medium === 'print' ? 6 : 7,
    }),
  });
}

describe('A report screen', () => {
  let report: OpenReport<Loans>;

  beforeEach(() => {
    // Fakes `Date` alone, so that real timers still drive `settle` and `vi.waitFor`. Months count
    // from 0: this is June 1, 2024, 2:05 PM, the time expected in the heading.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 5, 1, 14, 5) });
    provideReport(Loans);
  });
  // Without this the fixed clock would remain for tests that follow, such as the one outside this
  // block.
  afterEach(() => vi.useRealTimers());

  // Sets both dates, given as MM/DD/YYYY. An empty text passes null and so clears a date chosen
  // earlier; the parts split from it are ignored.
  async function choose(start: string, end: string) {
    for (const [side, text] of Object.entries({ start, end })) {
      const [month, day, year] = text.split('/').map(Number);
      report.screen.dates.choose(side as 'start' | 'end', text ? { year, month, day } : null);
    }
    await report.settle();
  }

  // Chooses dates, presses the button and hands back the request still unanswered. Index 0 relies
  // on requests taken earlier being no longer listed: a second `run` in the same test gets the new
  // one.
  async function run(start = '01/01/2024', end = '03/31/2024') {
    await choose(start, end);
    await report.press('View Report');
    return report.calls(key)[0];
  }

  it('asks only when the user has chosen something since the last run', async () => {
    report = await OpenReport.at('report');
    expect(report.calls(key)).toEqual([]);
    expect(report.page.textContent).not.toContain('Report generated on');
    expect(report.button('PRINT').disabled).toBe(true);
    expect(report.page.textContent).toContain('First choose "Start Date" above');
    await choose('01/01/2024', '');
    expect(report.page.textContent).toContain('First choose "End Date" above');

    await choose('01/01/2024', '03/31/2024');
    expect(report.page.textContent).not.toContain('First choose');
    const { fields, answer } = await run();
    expect(fields).toEqual({ dateStart: '01/01/2024', dateEnd: '03/31/2024' });
    expect(report.page.textContent).toContain('Report generated on 06/01/2024, 2:05:00 PM');
    await answer({ loans: [{ name: 'Acosta' }] });
    expect(report.table()).toEqual([['Employee \nName'], ['Acosta']]);
    expect(report.button('View Report').disabled).toBe(true);

    // The same dates as before still count as a new choice, which enables the button again.
    await choose('01/01/2024', '03/31/2024');
    expect(report.button('View Report').disabled).toBe(false);
  });

  // The first and third replies carry rows besides their message, to show that the message wins
  // over the grid.
  it.each([
    ['the first error', { errorMessage: ['Not now', 'Nor later'], loans: [{}] }, 'Not now'],
    ['the default text for an empty error', { errorMessage: [] }, 'Something went wrong.'],
    ['the information', { responseInfo: 'Nothing lent', loans: [{}] }, 'Nothing lent'],
    ['the default text for a reply that it cannot read', { loans: 7 }, 'Something went wrong.'],
    ['an empty grid', {}, 'No data'],
    ['an empty grid for a list that is null', { loans: null }, 'No data'],
  ])('shows %s', async (_, reply, text) => {
    vi.spyOn(console, 'error').mockReturnValue();
    report = await OpenReport.at('report');
    const { answer } = await run();
    await answer(reply);
    expect(report.page.textContent).toContain(text);
    // The export bar belongs to the grid, even an empty one. Under a message the button is missing
    // altogether, hence the `!!`.
    expect(!!report.button('PRINT')).toBe(text === 'No data');
  });

  it('shows the latest run, and exports it under the filters that it had', async () => {
    const service = TestBed.inject(PrintingReportService);
    const pdf = vi.spyOn(service, 'printOrDownloadPDF').mockResolvedValue();
    const sheet = vi.spyOn(service, 'onDownload').mockResolvedValue();
    report = await OpenReport.at('report');
    const overtaken = await run('01/01/2024', '01/31/2024');
    const { answer } = await run('02/01/2024', '02/29/2024');
    expect(overtaken.isCancelled()).toBe(true);
    await answer({ loans: [{ name: 'Boone' }] });

    // Leaves the form incomplete and different from the run. The export below must still carry the
    // February dates.
    await choose('05/01/2024', '');
    await report.press('PRINT');
    expect(pdf).toHaveBeenCalledWith(
      expect.objectContaining({
        print: true,
        fontSize: 6,
        rows: [{ name: 'Boone' }],
        filterText: 'Start Date: 02/01/2024  End Date: 02/29/2024\n',
      }),
    );
    await report.press('Download CSV');
    // The title '\nEmployee \nName' becomes one line in capitals for the sheet, whereas the grid
    // keeps its inner line break.
    expect(sheet.mock.calls[0][0].data).toMatchObject({
      titles: ['EMPLOYEE NAME'],
      rows: [['Boone']],
    });

    vi.spyOn(console, 'error').mockReturnValue();
    // A failed run also removes Boone's row, which the run before had shown.
    await (await run()).fail();
    expect(report.page.textContent).toContain('Something went wrong.');
    expect(report.table()).toEqual([]);
  });

  it('can be run again after a refusal', async () => {
    report = await OpenReport.at('report');
    await (await run()).answer({ errorMessage: ['Closed for the night'] });
    await report.press('Try again');
    await report.calls(key)[0].answer({ loans: [{ name: 'Acosta' }] });
    expect(report.table()[1]).toEqual(['Acosta']);
  });

  // In the first case the end date is cleared, so the form can't be run and the earlier question
  // is repeated. In the second the form is complete, and its new end date is sent.
  it.each([
    ['what it was asked before', '', '03/31/2024'],
    ['what was chosen since', '02/29/2024', '02/29/2024'],
  ])('asks after a failure for %s', async (_, chosenEnd, askedEnd) => {
    vi.spyOn(console, 'error').mockReturnValue();
    report = await OpenReport.at('report');
    await (await run('01/01/2024', '03/31/2024')).fail();
    await choose('01/01/2024', chosenEnd);
    await report.press('Try again');
    const [{ fields }] = report.calls(key);
    expect(fields).toEqual({ dateStart: '01/01/2024', dateEnd: askedEnd });
    expect(report.button('View Report').disabled).toBe(true);
  });

  // The last column counts the date fields marked as invalid. A faulty range marks both, even if
  // one date is merely missing, but an untouched pair marks none. The 2020 range is short and in
  // order, so order is not the sole rule.
  it.each([
    ['02/01/2024', '02/01/2024', 'runs', 0],
    ['01/01/2024', '12/31/2024', 'runs', 0],
    ['01/01/2024', '01/01/2025', 'is refused', 0],
    ['02/02/2024', '02/01/2024', 'waits', 2],
    ['02/02/2024', '', 'waits', 2],
    ['', '02/02/2024', 'waits', 2],
    ['', '', 'waits', 0],
    ['02/02/2020', '02/03/2020', 'waits', 2],
  ])('%s to %s %s', async (start, end, outcome, marks) => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    report = await OpenReport.at('report');
    await choose(start, end);
    const marked = report.page.querySelectorAll('app-date-field .is-invalid');
    expect(marked.length).toBe(marks);
    expect(report.button('View Report').disabled).toBe(outcome === 'waits');

    // An impatient user clicks twice.
    report.button('View Report').click();
    // Comes before the page has settled, so the button may not be disabled yet. One request at
    // most may result.
    report.button('View Report').click();
    await report.settle();
    expect(report.calls(key).length).toBe(outcome === 'runs' ? 1 : 0);
    if (outcome === 'is refused') {
      // The notice may come later than `settle`, so this polls for it.
      await vi.waitFor(() =>
        expect(notice).toHaveBeenCalledWith('End Date must be less than 1 Year from Start Date.'),
      );
      // A refused run counts as a run: it gets its time, and the button waits for another choice.
      expect(report.page.textContent).toContain('Report generated on');
      expect(report.button('View Report').disabled).toBe(true);
    }
  });

  it('marks a range once the user has left both its dates', async () => {
    report = await OpenReport.at('report');
    const [start, end] = report.page.querySelectorAll<HTMLInputElement>('app-date-field input');
    start.focus();
    await choose('02/02/2024', '');
    // Moving from one date to the other stays within the range, so the missing end is not held
    // against the user yet.
    end.focus();
    await report.settle();
    expect(report.page.querySelector('.is-invalid')).toBe(null);
    end.blur();
    await report.settle();
    expect(report.page.querySelectorAll('app-date-field .is-invalid').length).toBe(2);
  });

  it('says how to write an unreadable date, not that it is missing', async () => {
    report = await OpenReport.at('report');
    const start = report.page.querySelector<HTMLInputElement>('app-date-field input')!;
    // Assigning a value fires no event, so input and leaving are dispatched by hand. `focusout`
    // must be told to bubble, or a listener on a parent element would miss it.
    start.value = '13/45/24';
    start.dispatchEvent(new Event('input'));
    start.dispatchEvent(new Event('focusout', { bubbles: true }));
    await report.settle();
    expect(report.page.querySelector('.invalid-feedback')?.textContent).toContain('MM/DD/YYYY');
  });

  it('can run again when a choice has taken the place of those before', async () => {
    report = await OpenReport.at('report');
    await (await run()).answer({ loans: [{ name: 'Acosta' }] });
    report.screen.paidBack.choose(true);
    // Repeating the choice must neither untick the box nor block the next run.
    report.screen.paidBack.choose(true);
    await report.settle();
    expect(report.page.textContent).not.toContain('Acosta');
    expect(report.button('View Report').disabled).toBe(false);
  });

  it.each([
    ['rows', { loans: [{ name: 'Acosta' }] }],
    ['refusal', { errorMessage: ['Acosta has no loan'] }],
  ])('shows no %s below choices that came after the question', async (_, reply) => {
    report = await OpenReport.at('report');
    const { answer } = await run();
    // Made while the request is open, so the reply belongs to choices that no longer stand.
    report.screen.paidBack.choose(true);
    await answer(reply);
    expect(report.page.textContent).not.toContain('Acosta');
    expect(report.page.textContent).toContain('once you have run it');
    expect(report.button('Download').disabled).toBe(true);
  });

  it('shows nothing of one employee to another', async () => {
    report = await OpenReport.at('employee/31/report');
    const first = await run();
    expect(first.fields).toMatchObject({ employeeId: '31' });
    await first.answer({ loans: [{ name: 'Acosta' }] });
    await report.goTo('employee/32/report');
    expect(report.page.textContent).not.toContain('Acosta');
    expect(report.button('PRINT').disabled).toBe(true);

    // The signal lives in the screen's component. That the next employee's report also runs by
    // itself shows that navigating keeps this component, so old rows must be removed explicitly.
    report.screen.runsByItself.set(true);
    await report.settle();
    expect(report.calls(key)[0].fields).toMatchObject({ employeeId: '32' });
    await report.goTo('employee/33/report');
    expect(report.calls(key)[0].fields).toMatchObject({ employeeId: '33' });
  });

  // An empty breadcrumb means that no such button is there. The target 'back' stands for a step in
  // the browser's history, other targets for a navigation.
  it.each([
    ['report', 'Reports', 'back'],
    [
      'report?requestSource=payrollApproval',
      'Payroll Review',
      '/client/payroll/run/payroll-approval?source=payrollApprovalReports',
    ],
    ['employee/31;client=1002/report', '', '/employee/31;client=1002'],
  ])('opened at %s, it leads back', async (url, breadcrumb, target) => {
    report = await OpenReport.at(url);
    expect(report.page.querySelector('nav button')?.textContent.trim() ?? '').toBe(breadcrumb);
    const back = vi.spyOn(TestBed.inject(Location), 'back').mockReturnValue();
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    // Pretends that there is an earlier page to go back to.
    vi.spyOn(history, 'length', 'get').mockReturnValue(2);
    await report.press('BACK');
    expect(navigate.mock.calls[0]?.[0].toString() ?? 'back').toBe(target);
    expect(back).toHaveBeenCalledTimes(target === 'back' ? 1 : 0);
  });

  it('shows and sends only what belongs to the chosen mode', () => {
    // Filters are built here without a component, so they need an injection context of their own.
    TestBed.runInInjectionContext(() => {
      const [dates, all] = [new DateRange(), new CheckBox('All')];
      const mode = new Modes({ 'By Date Range': [dates], 'By Batch': [all] });
      dates.choose('start', { year: 2024, month: 1, day: 1 });
      expect([dates.isOffered(), all.isOffered()]).toEqual([true, false]);
      mode.choose('By Batch');
      expect([dates.isOffered(), all.isOffered()]).toEqual([false, true]);
      // The date chosen above is held back as an empty text once its mode is left, so it can't
      // slip into a request.
      expect(dates.value().dateStart).toBe('');
    });
  });

  it('never offers the client join to a user of one client', () => {
    TestBed.inject(AuthService).setAvailableClients('[{"clientId":"7"}]');
    // The condition is always true, so the single client alone must keep the filter away.
    const clientJoin = TestBed.runInInjectionContext(() => new ClientJoin().when(() => true));
    expect(clientJoin.isOffered()).toBe(false);
  });

  it('forgets the message of the screen before', async () => {
    // Set before the screen opens, because its constructor is what clears the message.
    TestBed.inject(DisplayAlertMessageService).setGlobalMessage(true, 'warning', 'Not saved');
    report = await OpenReport.at('report');
    expect(report.page.textContent).not.toContain('Not saved');
  });
});

/**
 * A report without `columns` or `exports`, whose template receives the rows and the filters of
 * their run.
 */
@Component({
  imports: [ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <p *appReportResult="report; let loans; let filters = filters">
        {{ filters.paidBack ? 'Paid back' : 'All' }}: {{ loans.length }}
      </p>
    </app-report-screen>
  `,
})
class LoanCount {
  private readonly backOffice = inject(BackOffice);
  protected readonly report = defineReport({
    title: 'Number of Loans',
    filters: { paidBack: new CheckBox('Paid back only') },
    request: () => this.backOffice.envelope<{ loans?: object[] }>(key, {}),
    rows: ({ loans }) => loans,
  });
}

it('shows a result of its own in place of the grid, and a refusal in place of both', async () => {
  provideReport(LoanCount);
  const report = await OpenReport.at('report');
  // Ticked before the run, so the template must read 'Paid back: 2' for the two empty rows.
  report.page.querySelector<HTMLInputElement>('[type=checkbox]')!.click();
  await report.press('View Report');
  await report.calls(key)[0].answer({ loans: [{}, {}] });
  expect(report.page.textContent).toContain('Paid back: 2');
  expect(report.button('PRINT')).toBeUndefined();

  // Unticking is a new choice, which the button needs before it can run again.
  report.page.querySelector<HTMLInputElement>('[type=checkbox]')!.click();
  await report.press('View Report');
  await report.calls(key)[0].answer({ errorMessage: ['Not now'] });
  expect(report.page.textContent).toContain('Not now');
  expect(report.page.textContent).not.toContain('Paid back: 2');
});
