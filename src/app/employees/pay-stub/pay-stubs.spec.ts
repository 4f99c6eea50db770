/*
 * Drives the pay stub screen, its two dialogs and the statement download against replies that the
 * tests supply themselves. The first test follows one session from the list of years to the stubs,
 * through the year filter and the row actions, and on to a second employee, so its steps build on
 * one another. The others create a dialog or a PayStatement directly and check repeated downloads,
 * a refusal, a stub without a voucher number and an empty reply.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { FileService } from '../../core/files/file-service';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import {
  PayrollAnalyticsService,
  type PayStatementReply,
} from '../../reporting/data/payroll-analytics-service';
import { OpenReport, provideReport } from '../../reporting/report-screen/test-report';
import { PayStatement } from './pay-statement';
import { PayStubEarnings } from './pay-stub-earnings';
import { PayStubSummary } from './pay-stub-summary';
import { PayStubs } from './pay-stubs';

const key = 'employeeReportsPayStubs';
const thisYear = new Date().getFullYear();

// The right to see pay rates decides three things at once: the Net Pay column, the actions on
// offer and whether a click on the check number opens the summary. Both cases run the same steps
// with different expectations.
it.each([
  [
    'with the right to see pay rates',
    true,
    ['Check Number', 'Pay Date', 'Net Pay', ''],
    ['View Pay Summary', 'View Earning Details', 'View Pay Stub'],
  ],
  ['without it', false, ['Check Number', 'Pay Date', ''], ['View Earning Details']],
])('lists the pay stubs of the latest year %s', async (_, showsPay, titles, actions) => {
  provideReport(PayStubs);
  const session = TestBed.inject(AuthService);
  session.setEmployeeClientId('7');
  session.setShowPayRate(showsPay);
  const report = await OpenReport.at<PayStubs>('employee/31/report');
  const [years] = report.calls(key);
  expect(years.fields).toEqual({ payStubYears: true, employeeId: '31', clientId: '7' });
  // The year twenty ahead must be passed over: the next request asks for last year, though the
  // reply lists it second.
  await years.answer({
    payStubYears: [thisYear + 20, thisYear - 1, thisYear - 2].map((year) => ({ year: `${year}` })),
  });

  // The list of years and the stubs go to the same endpoint, so the payStubYears and payStubInfo
  // flags tell the two requests apart.
  const [{ fields, answer }] = report.calls(key);
  expect(fields).toMatchObject({ payStubInfo: true, year: `${thisYear - 1}`, employeeId: '31' });
  // The information isn't about the stubs.
  await answer({
    responseInfo: 'Stubs of before are on paper.',
    payStubInfo: [{ checkNumber: '0042', payDate: '03/01/2026', netPay: '', voucherNumber: '1' }],
  });
  // The last title belongs to the actions column, so the comparison leaves its cell out. Without
  // the right to see pay the expected row shrinks from three values to two.
  const [heads, row] = report.table();
  expect(heads).toEqual(titles);
  expect(row.slice(0, titles.length - 1)).toEqual(
    ['0042', '03/01/2026', ''].slice(0, titles.length - 1),
  );
  // View Report rests while the chosen year is the one on display. The third step goes back to
  // last year without a run in between, so the button must rest again.
  for (const [year, rests] of [
    [1, true],
    [2, false],
    [1, true],
  ] as const) {
    report.screen['report'].filters.year.choose(`${thisYear - year}`);
    await report.settle();
    expect(report.button('View Report').disabled).toBe(rests);
  }
  const items = report.page.querySelectorAll('[ngbDropdownItem], .dropdown-item');
  expect([...items].map((item) => item.textContent.trim())).toEqual(actions);

  // With open replaced, no dialog is built and calls can be counted. Pressing ACTIONS must not
  // count as a click on the row.
  const open = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue(new DialogHandle());
  await report.press('ACTIONS');
  expect(open).not.toHaveBeenCalled();
  report.page.querySelector<HTMLElement>('tbody td')!.click();
  expect(open).toHaveBeenCalledTimes(showsPay ? 1 : 0);

  // The navigation is awaited only after the years are answered below. Until the request shows up,
  // calls.length is 0 and waitUntil polls again.
  const another = report.goTo('employee/32/report');
  const [next] = await vi.waitUntil(() => {
    const calls = report.calls(key);
    return calls.length && calls;
  });
  expect(next.fields).toEqual({ payStubYears: true, employeeId: '32', clientId: '7' });
  await next.answer({ payStubYears: [], responseInfo: 'Not paid yet.' });
  await another;
  expect(report.page.textContent).not.toContain('0042');
  expect(report.page.textContent).toContain('Not paid yet.');
});

it('fetches several pay statements side by side, each once, and says why one is refused', async () => {
  // Subjects let the test decide when each statement arrives, so both downloads are under way at
  // the same time.
  const replies = [new Subject<PayStatementReply>(), new Subject<PayStatementReply>()];
  const ask = vi
    .spyOn(TestBed.inject(PayrollAnalyticsService), 'getElectronicPayStatement')
    .mockReturnValueOnce(replies[0])
    .mockReturnValueOnce(replies[1]);
  const save = vi.spyOn(TestBed.inject(FileService), 'convertToPdfFromBlob').mockResolvedValue();
  const warn = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Close');
  const statement = TestBed.runInInjectionContext(() => new PayStatement());
  // Voucher 1 is requested twice while its first download still runs, so three calls lead to two
  // requests.
  for (const voucher of ['1', '1', '2']) statement.download(voucher, '31');
  expect(ask).toHaveBeenCalledTimes(2);

  replies[0].next({ response: 'JVBERi0=' });
  replies[0].complete();
  expect(save).toHaveBeenCalledWith('JVBERi0=', expect.stringMatching(/^31_PayStub_\d+\.pdf$/));
  // Voucher 1 is still awaited right after its reply and leaves the list a little later, hence the
  // waitFor. Voucher 2 is unaffected.
  expect(statement.awaited()).toEqual(['1', '2']);
  await vi.waitFor(() => expect(statement.awaited()).toEqual(['2']));

  // A refusal has a null response and a message. The user gets that message, and the voucher
  // leaves the awaited list just as after a success.
  replies[1].next({ response: null, errorMessage: [{ message: 'Not issued yet' }] });
  replies[1].complete();
  expect(warn).toHaveBeenCalledWith(expect.objectContaining({ message: 'Not issued yet' }));
  await vi.waitFor(() => expect(statement.awaited()).toEqual([]));
});

it('shows no earnings of a pay stub that has no number', async () => {
  provideReport(PayStubEarnings);
  TestBed.configureTestingModule({
    providers: [{ provide: DialogHandle, useValue: { titleId: 'title' } }],
  });
  const fixture = TestBed.createComponent(PayStubEarnings);
  // There is a check number but no voucherNumber. No reply is supplied, and the grid must still be
  // drawn.
  fixture.componentRef.setInput('selectedPayStub', { checkNumber: '0042' });
  fixture.componentRef.setInput('employeeId', '31');
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('app-data-grid')).not.toBeNull();
});

it.each([
  [PayStubSummary, 'employeeReportsPayStubSummary', []],
  [PayStubSummary, 'employeeReportsPayStubSummary', ''],
  [PayStubEarnings, key, []],
] as const)('tells when a pay stub comes empty', async (dialog, call, errorMessage) => {
  // Providers have to be registered before createComponent, because TestBed takes no more
  // configuration once something has been created.
  provideReport(dialog);
  TestBed.configureTestingModule({
    providers: [{ provide: DialogHandle, useValue: { titleId: 'title' } }],
  });
  const fixture = TestBed.createComponent<PayStubSummary | PayStubEarnings>(dialog);
  fixture.componentRef.setInput('selectedPayStub', { voucherNumber: '1' });
  fixture.componentRef.setInput('employeeId', '31');
  // Change detection hands the inputs to the dialog and starts its request, which expectOne needs
  // to find already sent.
  fixture.detectChanges();
  TestBed.inject(HttpTestingController)
    .expectOne(endpointUrl(call))
    .flush({ JSONOUT: { responseBody: { errorMessage } } });
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain(defaultText);
});
