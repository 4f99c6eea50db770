/*
 * Tests of the state that the screens of a payroll run share, run against real services and a fake
 * HTTP backend. A test starts a page, calls a service, and then answers the request that this call
 * has sent. The answer has to come before the promise of the call is awaited, since the promise
 * settles with it. Starting a second page within a test plays a reload: the services are built
 * anew, and what they still know comes from session storage. Pending effects are flushed with a
 * tick before such a reload, so that the state to be kept has been stored.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { EndpointKey } from '../../core/back-office/endpoints';
import type { Sparse } from '../../core/back-office/filled';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { batchesFrom, type OpenBatchRow } from './batches';
import { ChargeCodes } from './charge-codes';
import type { ManualCheckReport } from './manual-check';
import { ManualCheckState } from './manual-check-state';
import { PayrollRequests } from './payroll-requests';
import { PayrollService } from './payroll-service';
import type { PayCodeColumn, RosterProfile } from './timesheet';
import { TimesheetColumns, type OpenedRoster } from './timesheet-columns';

/** A fresh page; what session storage holds stays. */
function start() {
  // Drops the former injector with its service instances. Without the reset a second start in the
  // same test would hand back the same PayrollService, and the reload tests would pass on state
  // that is merely still in memory.
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  return TestBed.inject(PayrollService);
}

/**
 * Plays the back office for one request. It fails unless exactly one request to that endpoint is
 * open, so calling it also proves that the request was sent, and sent once. The body goes into the
 * envelope that the services unpack, and what the request carried in its own envelope is returned
 * for checks.
 */
function answer(key: EndpointKey, responseBody: object) {
  const request = TestBed.inject(HttpTestingController).expectOne(endpointUrl(key));
  request.flush({ JSONOUT: { responseBody } });
  return request.request.body.JSONIN;
}

/** Nothing is said of pay rates: then nobody sees them. */
const profile: Sparse<RosterProfile> = {
  batchNumber: '7',
  clientAvailablePayCodes: [{ availPayCode: 'REG', availUseHours: true }],
  clientAvailableDeductionCodes: [],
  userViewPayCodes: [{ userViewPayCode: 'REG', userViewShowPayCode: true }],
  defaultUserViewPayCodes: [],
  clientDetailAllocColumns: [],
  batchPayGroups: [
    { payGroupCode: 'W', periodStartDate: '01/04/2027', periodEndDate: '01/10/2027' },
  ],
};

/**
 * One employee in pay group W, the group for which the profile gives a period. The profile names
 * batch 7 whichever roster is asked for, and the test about pay groups relies on that.
 */
const reply: OpenedRoster = {
  batchTimeSheetProfile: [profile],
  batchEmployeesTimeSheet: [
    { employeeId: '100', payGroupCode: 'W', detailTimeSheetEntry: [], detailDeductionsEntry: [] },
  ],
};

function payCodes() {
  return TestBed.inject(TimesheetColumns)
    .payCodes()
    .map(({ code }) => code);
}

/**
 * Returns the promise unawaited but already answered. openRoster sends its request before it first
 * gives up control, so the request is open by the time it is answered; awaiting first would wait
 * for a reply that never comes. The roster must already be in the batches, as the lookup is
 * asserted to succeed.
 */
function open(service: PayrollService, batchNumber: string, rosterId: string) {
  const opened = service.openRoster(service.getRoster(batchNumber, rosterId)!);
  answer('clientPayrollGetEmployeesSelectedBatch', reply);
  return opened;
}

/**
 * Makes one row per break, all in pay group W with the same pay date. The tests find the resulting
 * rosters by position: with breaks A and B, the first has the id 0010 and the second 0011.
 */
function openBatch(batchNumber: string, breaks: string[]) {
  return batchesFrom(
    breaks.map((breakTypeValueCode) => ({
      batchNumber,
      breakTypeValueCode,
      payGroupCode: 'W',
      payDate: '01/15/2027',
    })) as OpenBatchRow[],
  );
}

describe('an opened roster', () => {
  it('is found in its batch, beside the others', async () => {
    const service = start();
    service.batches.set([...openBatch('7', ['A', 'B']), ...openBatch('8', ['A'])]);
    await open(service, '7', '0011');

    // Both batches have a roster 0010, so a roster is identified by batch number and id together.
    // The counts 0, 1, 0 show that the employee went to the second roster of batch 7 and nowhere
    // else.
    const employees = service
      .batches()
      .flatMap(({ rosters }) => rosters.map(({ employees }) => employees.length));
    expect(employees).toEqual([0, 1, 0]);
    expect(service.getRoster('7', '0011')?.payRateShow).toBe(false);
    expect(payCodes()).toEqual(['REG']);
  });

  it('has to be read after a reload, however often it was read before', async () => {
    const service = start();
    service.batches.set(openBatch('7', ['A']));
    await open(service, '7', '0010');
    // The second opening starts from a roster that already has its employees and its payRateShow.
    // Both must be blanked again in the copy that is kept; otherwise the reloaded page would take
    // the roster for one that has been read.
    await open(service, '7', '0010');
    TestBed.tick();
    const reloaded = start();
    expect(reloaded.recoverRoster('7', '0010')).toBe(true);
    expect(reloaded.getRoster('7', '0010')).toMatchObject({ employees: [] });
    expect(reloaded.getRoster('7', '0010')?.payRateShow).toBeUndefined();
  });

  it('has figures in all of its columns when it is read again without one of their codes', async () => {
    const service = start();
    service.batches.set(openBatch('7', ['A']));
    await open(service, '7', '0010');
    // storedRows reads the rows but leaves the columns of the earlier opening in place. The reply
    // below no longer offers REG, yet the row still needs a figure for that column, hence the
    // expected 0 rather than a gap.
    const reading = service.storedRows(service.getRoster('7', '0010')!);
    const batchTimeSheetProfile = [{ ...profile, clientAvailablePayCodes: [] }];
    answer('clientPayrollGetEmployeesSelectedBatch', { ...reply, batchTimeSheetProfile });
    expect((await reading).rows).toMatchObject([{ pc_REG: 0 }]);
  });

  it('doesn’t take the pay groups of the batch that was open before', async () => {
    const service = start();
    service.batches.set([...openBatch('7', ['A']), ...openBatch('8', ['A'])]);
    await open(service, '7', '0010');
    // The period from 01/04 to 01/10 counts both ends, which makes 7 days. Batch 8 then gets the
    // same reply, whose profile names batch 7, so its employee must end up with no days instead of
    // those 7.
    expect(service.getRoster('7', '0010')?.employees[0].payPeriods).toHaveLength(7);
    await open(service, '8', '0010');
    expect(service.getRoster('8', '0010')?.employees[0].payPeriods).toEqual([]);
  });
});

it('leads to the step that each roster has reached', () => {
  const service = start();
  const root = '/client/payroll/run/batch';
  // No step was set yet, so the first one applies. Steps are held by batch and roster without a
  // look at the batches, which is why none are loaded here.
  expect(service.getCurrentStep('7', '0010')).toBe(`${root}/7/roster/0010/hours-earnings`);
  service.setCurrentStep('7', '0010', 3);
  service.setCurrentStep('7', '0011', 4);
  expect(service.getCurrentStep('7', '0010')).toBe(`${root}/7/roster/0010/review-submit`);
  expect(service.getCurrentStep('7', '0011')).toBe(`${root}/7/roster/0011/confirmation`);
  expect(service.getCurrentStep('7', '0012')).toBe(`${root}/7/roster/0012/hours-earnings`);
  // Empty parts are left out of the route, so the manual check gets no doubled slashes: "batch",
  // "", "roster", "", "hours-earnings" becomes batch/roster/hours-earnings.
  expect(service.getCurrentStep('', '')).toBe(`${root}/roster/hours-earnings`);
});

describe('the columns of the open roster', () => {
  it('survive a reload, and are no readable text in the browser', async () => {
    const service = start();
    service.batches.set(openBatch('7', ['A']));
    await open(service, '7', '0010');
    TestBed.tick();
    expect(sessionStorage.getItem('paycodes')).not.toContain('REG');

    // The instance that took the reply is gone now, so REG can only come from what was stored.
    start();
    expect(payCodes()).toEqual(['REG']);
  });

  it('are those that the user chooses, or the client’s own', async () => {
    start();
    const columns = TestBed.inject(TimesheetColumns);
    // Builds a view that lists all three codes and flags the named ones as shown; view('BON') has
    // REG and OT with false. Order matters in the comparisons below, as they compare whole lists.
    const view = (...shown: string[]) =>
      ['REG', 'OT', 'BON'].map((userViewPayCode) => ({
        userViewPayCode,
        userViewShowPayCode: shown.includes(userViewPayCode),
      }));
    // The codes whose column is in the grid, read from isDefault. This is separate from the user's
    // view, and the test follows both.
    const shown = () =>
      columns.payCodes().flatMap(({ code, isDefault }) => (isDefault ? code : []));
    columns.payCodes.set(
      ['REG', 'OT', 'BON'].map((code) => ({ code, isDefault: code === 'REG' }) as PayCodeColumn),
    );
    columns.userViewPayCodes.set(view('REG'));
    columns.defaultUserViewPayCodes.set(view('BON'));

    columns.show(new Set(['OT', 'BON']));
    expect(shown()).toEqual(['OT', 'BON']);
    // What is taken out of the grid is still part of the user's view.
    expect(columns.userViewPayCodes()).toEqual(view('REG', 'OT', 'BON'));

    // Unlike a choice of columns, a reset replaces the user's view too: REG and OT lose their flag
    // there instead of being kept.
    columns.resetDefaults();
    expect(shown()).toEqual(['BON']);
    expect(columns.userViewPayCodes()).toEqual(view('BON'));
  });

  it('end with the company', () => {
    start();
    const columns = TestBed.inject(TimesheetColumns);
    columns.payCodes.set([{ code: 'REG' } as PayCodeColumn]);
    // Lets the column be stored first, so that the removal checked at the end has something to
    // remove. The second tick lets the effects react to the dropped company.
    TestBed.tick();
    TestBed.inject(AuthService).cachesDropped.next();
    TestBed.tick();
    expect(columns.payCodes()).toEqual([]);
    expect(sessionStorage.getItem('paycodes')).toBeNull();
  });
});

it('sends no pay group and break of an off-cycle batch', () => {
  start();
  const requests = TestBed.inject(PayrollRequests);
  const roster = {
    batchNumber: '7',
    breakTypeValueCode: 'A',
    payGroup: { id: 1, code: 'W', name: '' },
  };
  // The two calls differ in payrollType alone: with 'manual' the codes W and A are sent as empty
  // strings, with '' they go out as given. Subscribing is what sends the request.
  requests.getPayrollClearBatchListData({ ...roster, payrollType: 'manual' }).subscribe();
  expect(answer('clientPayrollGetClearBatchList', {})).toEqual({
    sessionToken: null,
    batchNumber: '7',
    payGroupCode: '',
    breakTypeValueCode: '',
    manualBatch: true,
  });
  requests.getPayrollClearBatchListData({ ...roster, payrollType: '' }).subscribe();
  expect(answer('clientPayrollGetClearBatchList', {})).toMatchObject({
    payGroupCode: 'W',
    breakTypeValueCode: 'A',
    manualBatch: false,
  });
});

it('drops everything of a company that the user leaves, also what is still on its way', () => {
  const service = start();
  service.batches.set(openBatch('7', ['A']));
  service.setCurrentStep('7', '0010', 3);
  TestBed.inject(ChargeCodes).initDivDepJobLocShiftPrj();
  // Takes hold of the request without answering it, so that it is still open when the company is
  // dropped.
  const codes = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('clientPayrollGetEmployeesSelectedBatchSections'),
  );
  TestBed.inject(AuthService).cachesDropped.next();
  expect(codes.cancelled).toBe(true);
  expect(service.batches()).toEqual([]);
  // With the stored step 3 gone, the route falls back to the first step.
  expect(service.getCurrentStep('7', '0010')).toContain('hours-earnings');
});

it('holds the client’s codes in the form that the steps choose from', () => {
  start();
  const codes = TestBed.inject(ChargeCodes);
  codes.initDivDepJobLocShiftPrj();
  answer('clientPayrollGetEmployeesSelectedBatchSections', {
    availableCompanyShifts: [{ shiftCode: '1', shiftDescription: 'Early' }],
    availableCompanyJobCodes: [{ jobCode: 'BAK', jobCodeDescription: 'Baker' }],
  });
  expect(codes.shifts()).toEqual([{ value: '1', text: 'Early' }]);
  expect(codes.jobCodes()).toEqual([{ value: 'BAK', text: 'Baker' }]);
  // The reply has no list of divisions; the signal must still hold an empty list that a step can
  // iterate over.
  expect(codes.divisions()).toEqual([]);
});

it('waits for what jobs count as worked, and offers to read it again where that failed', () => {
  start();
  const codes = TestBed.inject(ChargeCodes);
  codes.initEquivalentHoursWorkedData();
  const backOffice = TestBed.inject(HttpTestingController);
  // A failed connection leaves the data missing and offers a retry. The answer after the retry
  // finds an open request, which proves that retrying really asks again.
  backOffice.expectOne(endpointUrl('clientAvailableCodes')).error(new ProgressEvent('error'));
  expect(codes.isEquivalentHoursMissing()).toBe(true);
  codes.equivalentHoursMessage()!.retry!();
  const availableClientEquivalentHoursWorked = [{ jobCode: 'PILOT', payCodes: [] }];
  answer('clientAvailableCodes', { availableClientEquivalentHoursWorked });
  expect(codes.equivalentHoursMessage()).toBeUndefined();
  expect(codes.equivalentHoursWorked()).toEqual(availableClientEquivalentHoursWorked);
  expect(codes.isEquivalentHoursMissing()).toBe(false);

  codes.initEquivalentHoursWorkedData();
  // A reply with a message counts as an answer: its text is shown, but the data is no longer
  // regarded as missing.
  answer('clientAvailableCodes', { errorMessage: ['There are none.'] });
  expect(codes.equivalentHoursMessage()?.text).toContain('There are none.');
  expect(codes.isEquivalentHoursMissing()).toBe(false);

  // The clock has to be faked before the call, or the time limit would run on the real one. The
  // request stays unanswered for 60 seconds, after which a retry must be offered. Real timers come
  // back even when an expectation fails.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  codes.initEquivalentHoursWorkedData();
  vi.advanceTimersByTime(60_000);
  expect(codes.equivalentHoursMessage()?.retry).toBeDefined();
});

describe('a manual check', () => {
  // The amounts are text in uneven formats on purpose: the net pay has a thousands separator and a
  // single decimal, and the deductions 10 and 5.5 add up to 15.5.
  const report: ManualCheckReport = {
    grossPay: '1500.00',
    netPay: '1,234.5',
    payDataTable: [{ payCode: 'REG', payHoursUnits: '8.00', payRate: '20', payAmount: '160.00' }],
    taxTable: [],
    deductionDataTable: [
      { deductionCode: 'UNI', deductionAmount: '10' },
      { deductionCode: 'ADV', deductionAmount: '5.5' },
    ],
  };
  const dates = {
    manualCheckDate: '03/08/2026',
    periodStartDate: '03/01/2026',
    periodEndDate: '03/07/2026',
  };

  it('starts blank each time, without the figures of the one before', () => {
    const service = start();
    const [roster] = service.addManualBatch().rosters;
    service.setRoster({ ...roster, employees: [{} as never] });
    const manualCheck = TestBed.inject(ManualCheckState);
    manualCheck.getManualAndReviewSubmit(report, dates);
    manualCheck.unansweredCheck.set('5003 for Bose, Simon');
    TestBed.tick();
    service.addManualBatch();
    TestBed.tick();
    // Matching the whole array also checks its length: the second manual batch has replaced the
    // first instead of joining it.
    expect(service.batches()).toMatchObject([
      { batchNumber: 'Manual', rosters: [{ employees: [] }] },
    ]);
    expect(sessionStorage.getItem('manualCheckReviewSubmitData')).toBeNull();
    expect(sessionStorage.getItem('grossPayManualCheck')).toBeNull();
    expect(manualCheck.unansweredText()).toBe('');
  });

  it('outlives a reload with its columns, also when its user has left it and come back', () => {
    const service = start();
    const [roster] = service.addManualBatch().rosters;
    const { batchNumber, id } = roster;
    service.rosterInfo.set(TestBed.inject(TimesheetColumns).take(roster, reply));
    TestBed.tick();
    // Empties the storage while the page lives on. The roster is still among the batches, so
    // recoverRoster has nothing to bring back but must have the kept state stored again; without
    // that the reload below would find nothing.
    sessionStorage.clear();
    expect(service.recoverRoster(batchNumber, id)).toBe(true);
    TestBed.tick();
    const reloaded = start();
    expect(reloaded.recoverRoster(batchNumber, id)).toBe(true);
    // An ordinary roster comes back without rows, but that of a manual check keeps its row,
    // because here rosterInfo was set to the roster as taken, employee included.
    expect(reloaded.getRoster(batchNumber, id)?.employees).toHaveLength(1);
    expect(payCodes()).toEqual(['REG']);
  });

  it('keeps the summary of its calculation over a reload', () => {
    start();
    const manualCheck = TestBed.inject(ManualCheckState);
    manualCheck.getManualAndReviewSubmit(report, dates);
    expect(manualCheck.netPay()).toBe('1234.50');
    expect(manualCheck.deductionDataRows()).toEqual([
      { ID: 0, PayCode: 'UNI', Amount: '10' },
      { ID: 1, PayCode: 'ADV', Amount: '5.5' },
      { ID: '', PayCode: 'TOTAL', Amount: 15.5 },
    ]);
    // A second calculation without deductions must leave no rows at all, neither the former ones
    // nor a TOTAL of zero.
    manualCheck.getManualAndReviewSubmit({ ...report, deductionDataTable: [] }, dates);
    TestBed.tick();

    start();
    const reloaded = TestBed.inject(ManualCheckState);
    expect(reloaded.netPay()).toBe('1234.50');
    expect(reloaded.manualPayrollSummaryPayCodeRows()).toMatchObject([{ payAmonut: '160.00' }]);
    expect(reloaded.deductionDataRows()).toEqual([]);
    // The figures for the submission keep the net pay as it was received, '1,234.5', while
    // netPay() gives the formatted '1234.50'.
    expect(reloaded.manualCheckReviewSubmitData()).toMatchObject({ ...dates, netPay: '1,234.5' });
  });
});
