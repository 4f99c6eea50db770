import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { defer, of } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { RecordPages } from '../../core/page/record-pages';
import { endpointUrl } from '../../core/settings';
import { PayrollTsFiltersService } from '../filters/payroll-ts-filters-service';
import { blankRoster } from '../run-state/batches';
import { ChargeCodes } from '../run-state/charge-codes';
import { changeLine, withValue, type JobCostLine } from '../run-state/job-cost-lines';
import type { PayrollRequests } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';
import { employee, entry, sampleProfile } from '../run-state/test-sheet';
import { withDeduction, type TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import type { TimesheetEntry } from '../run-state/totals';
import { RosterSteps } from '../steps/roster-steps';
import { editRows, type RosterSheet } from './roster-sheet';

let sheet: RosterSheet;
let harness: RouterTestingHarness;

@Component({ template: '' })
class Step {
  constructor() {
    sheet = editRows();
  }
}

const ids = ['100', '200'];
const reply = {
  batchTimeSheetProfile: [sampleProfile],
  batchEmployeesTimeSheet: ids.map((employeeId) =>
    employee({ employeeId, detailTimeSheetEntry: [entry('REG', '40.00')] }),
  ),
};
/** What the back office holds, after the saves that it took */
let stored: typeof reply;

beforeEach(async () => {
  stored = reply;
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: RouteReuseStrategy, useClass: RecordPages },
      provideRouter([
        { path: 'list', children: [] },
        {
          path: ':batchId/:rosterId',
          component: RosterSteps,
          children: ['hours-earnings', 'deductions'].map((path, index) => ({
            path,
            data: { step: index + 1 },
            component: Step,
          })),
        },
      ]),
    ],
  });
  const roster = { ...blankRoster(), id: '1', multiplePayGroups: ['W', 'B'] };
  TestBed.inject(PayrollService).batches.set(
    ['7', '8'].map((batchNumber) => ({ batchNumber, rosters: [{ ...roster, batchNumber }] })),
  );
  harness = await RouterTestingHarness.create('/7/1/hours-earnings');
  await answer('clientPayrollGetEmployeesSelectedBatch', reply);
});

async function answer(key: EndpointKey, responseBody: object) {
  const backOffice = TestBed.inject(HttpTestingController);
  const request = await vi.waitFor(() => backOffice.expectOne(endpointUrl(key)));
  request.flush({ JSONOUT: { responseBody } });
  await settle();
  return request.request.body.JSONIN;
}

type Timesheet = Parameters<PayrollRequests['setPayrollSelectedBatchEmployeeData']>[0];

const answerReading = () => answer('clientPayrollGetEmployeesSelectedBatch', stored);

/** Before a save the rows are read again, until nothing new has come. */
async function answerSave(responseBody: object = saved, meanwhile?: () => unknown) {
  await answerReading();
  await meanwhile?.();
  const sent: Timesheet = await answer('clientPayrollSetTimeSheet', responseBody);
  if (responseBody === saved) store(sent);
  return sent;
}

function store(sent: Timesheet) {
  const rows = new Map(sent.batchEmployeesTimeSheet.map((row) => [row.employeeId, row]));
  const batchEmployeesTimeSheet = stored.batchEmployeesTimeSheet.map((row) => {
    const { detailTimeSheetEntry = [], ...more } = rows.get(row.employeeId ?? '') ?? {};
    const hours = detailTimeSheetEntry.length ? detailTimeSheetEntry : row.detailTimeSheetEntry;
    return { ...row, ...more, detailTimeSheetEntry: hours as TimesheetEntry[] };
  });
  stored = { ...stored, batchEmployeesTimeSheet };
}

async function settle() {
  await pause();
  await harness.fixture.whenStable();
}

function pause() {
  return new Promise((done) => setTimeout(done));
}

/** In a question, which may hold up a navigation */
async function press(text: string) {
  const button = await vi.waitFor(() => {
    const buttons = [...document.querySelectorAll('button')];
    return buttons.find(({ textContent }) => textContent.trim() === text) ?? expect.fail(text);
  });
  button.click();
  await pause();
  await pause();
}

function type(index: number, hours: number) {
  const rules = sheet.rules();
  sheet.edit(ids[index], (row) => withValue(row, rules.payCodes[0], hours, rules));
}

/** Of the regular hours */
function editLine(index: number, change: Partial<JobCostLine>) {
  sheet.edit(ids[index], (row) => changeLine(sheet.withLines(row), 0, change, sheet.rules()));
  sheet.askRates(ids[index]);
}

const chooseJob = (index: number, positionCode: string) => editLine(index, { positionCode });

const rateRequests = () =>
  TestBed.inject(HttpTestingController).match(endpointUrl('clientPayrollGetPayRate'));
const rate = (effectivePayRate: string, disabledBasePayRate = true) => ({
  JSONOUT: { responseBody: { employeePayRate: [{ effectivePayRate, disabledBasePayRate }] } },
});
const shownLine = (index: number) => sheet.withLines(sheet.rows()[index]).jobCostDetails[0];
const shownRate = (index: number) => shownLine(index).effectivePayRate;

const hours = () => sheet.rows().map((row) => row['pc_REG']);
const saved = { recordUpdateStatus: ['Saved.'] };

it('keeps what the back office refuses, and the user with it', async () => {
  type(0, 8);
  const moving = sheet.goTo(2);
  await answerSave({ errorMessage: ['No pay code REG.', 'No hours.'] });
  await moving;
  expect(document.querySelector('app-status-list')?.textContent).toMatch(
    /No pay code REG.*No hours/,
  );
  expect(sheet.unsaved()).toBe(1);
  expect(hours()).toEqual([8, 40]);
  expect(TestBed.inject(Router).url).toBe('/7/1/hours-earnings');
});

it.each<[string, object, string?]>([
  ['an information', { responseInfo: 'No timesheets were changed.' }],
  ['a refusal, if they want to', { errorMessage: ['Not at this hour.'] }, 'Continue'],
])('leads who has nothing left to save to the next step after %s', async (_, reply, button) => {
  const moving = sheet.goTo(2);
  await answer('clientPayrollSetTimeSheet', reply);
  if (button) await press(button);
  else expect(document.querySelector('app-status-list')).toBeNull();
  await moving;
  expect(TestBed.inject(Router).url).toBe('/7/1/deductions');
});

it('tells whoever saves once more, to be sure, that nothing is missing', async () => {
  const saving = sheet.save();
  await answer('clientPayrollSetTimeSheet', { responseInfo: 'No timesheets were changed.' });
  expect(await saving).toBe(true);
  const { displayMessage } = TestBed.inject(DisplayAlertMessageService);
  expect(displayMessage()).toBe('Everything in this timesheet is saved.');
});

it('sends what changed while the save was under way before it moves on', async () => {
  type(0, 8);
  const moving = sheet.goTo(2);
  const first = await answerSave(saved, () => {
    type(0, 9);
    type(1, 30);
  });
  expect(first.batchEmployeesTimeSheet).toMatchObject([
    { employeeId: '100', detailTimeSheetEntry: [{ payCode: 'REG', hoursOrAmount: 8 }] },
  ]);
  const second = await answerSave();
  expect(second.batchEmployeesTimeSheet).toMatchObject([
    { employeeId: '100', detailTimeSheetEntry: [{ payCode: 'REG', hoursOrAmount: 9 }] },
    { employeeId: '200', detailTimeSheetEntry: [{ payCode: 'REG', hoursOrAmount: 30 }] },
  ]);
  await moving;
  expect(TestBed.inject(Router).url).toBe('/7/1/deductions');
  expect(hours()).toEqual([9, 30]);
});

it('leaves out the line of a cell with 0, and charges what is typed after the save as usual', async () => {
  const jobs = (sent: Timesheet) => sent.batchEmployeesTimeSheet[0].detailTimeSheetEntry;
  type(0, 0);
  sheet.save();
  expect(jobs(await answerSave())).toEqual([{ deleteDetailTimeSheetEntry: true }]);
  stored = { ...stored, batchEmployeesTimeSheet: [employee(), stored.batchEmployeesTimeSheet[1]] };
  type(0, 8);
  sheet.save();
  expect(jobs(await answerSave())).toMatchObject([{ positionCode: 'BAKER', hoursOrAmount: 8 }]);
});

it('locks no cells during a save, but those of hours that are split since', async () => {
  editLine(0, { payRate: 25 });
  editLine(1, { positionCode: 'PILOT' });
  sheet.edit('200', (row) => changeLine(row, 1, { payCode: 'REG' }, sheet.rules()));
  sheet.askRates('200');
  for (const request of rateRequests()) request.flush(rate('25.0000', false));
  const isLocked = () => sheet.rows().map((row) => sheet.isLocked(row));
  sheet.save();
  await answerSave();
  expect(isLocked()).toEqual([false, true]);
  const [deductionCode] = TestBed.inject(TimesheetColumns).deductionCodes();
  sheet.edit('200', (row) => withDeduction(row, deductionCode, 5));
  sheet.save();
  await answerSave();
  expect(isLocked()).toEqual([false, true]);
  await harness.navigateByUrl('/list');
  await harness.navigateByUrl('/7/1/hours-earnings');
  await answerReading();
  expect(isLocked()).toEqual([true, true]);
});

it('sends the choice of columns with the hours, and nothing of rows that did not change', async () => {
  sheet.save();
  expect(await answer('clientPayrollSetTimeSheet', saved)).toMatchObject({
    batchEmployeesTimeSheet: [],
    userViewPayCodes: sampleProfile.userViewPayCodes,
  });
  await harness.navigateByUrl('/7/1/deductions');
  expect(await sheet.save()).toBe(true);

  const [deductionCode] = TestBed.inject(TimesheetColumns).deductionCodes();
  sheet.edit('200', (row) => withDeduction(row, deductionCode, -12.5));
  sheet.save();
  const sent = await answerSave();
  expect(sent.userViewPayCodes).toBeUndefined();
  expect(sent.batchEmployeesTimeSheet).toEqual([
    {
      employeeId: '200',
      detailDeductionsEntry: [{ deductionCode: 'UNI', deductionAmount: 12.5 }],
      detailTimeSheetEntry: [],
    },
  ]);
});

describe('when somebody else has saved since the rows were read', () => {
  let uniform: string;
  beforeEach(() => (uniform = '7.50'));

  /** Hours and a deduction of both employees */
  function saveOtherwise(...hours: string[]) {
    const batchEmployeesTimeSheet = hours.map((hours, index) =>
      employee({
        employeeId: ids[index],
        detailTimeSheetEntry: [entry('REG', hours)],
        detailDeductionsEntry: [{ deductionCode: 'UNI', deductionAmount: uniform }],
      }),
    );
    stored = { ...stored, batchEmployeesTimeSheet };
  }

  it('a save keeps that, and asks whose hours hold where both have changed them', async () => {
    type(0, 38);
    saveOtherwise('40.00', '32.00');
    let saving = sheet.save();
    await answerReading();
    const { batchEmployeesTimeSheet: sent } = await answerSave();
    expect(sent).toMatchObject([
      {
        employeeId: '100',
        detailTimeSheetEntry: [{ hoursOrAmount: 38 }],
        detailDeductionsEntry: [{ deductionAmount: 7.5 }],
      },
    ]);
    expect(await saving).toBe(true);
    expect(hours()).toEqual([38, 32]);

    type(0, 8);
    type(1, 31);
    saveOtherwise('20.00', '21.00');
    saving = sheet.save();
    // The answer comes amid an entry.
    document.dispatchEvent(new KeyboardEvent('keydown', { key: '3' }));
    await answer('clientPayrollGetEmployeesSelectedBatch', stored);
    type(0, 30);
    document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    const rows = await vi.waitFor(() => {
      const found = [...document.querySelectorAll('app-clash-list tbody tr')];
      return found.length ? found : expect.fail('not asked');
    });
    expect(rows.map(({ textContent }) => textContent.match(/\d+\.\d+/g))).toEqual([
      ['30.00', '20.00'],
      ['31.00', '21.00'],
    ]);
    rows[0].querySelector('input')!.click();
    uniform = '9.00';
    saveOtherwise('20.00', '21.00');
    await press('Apply');
    await answerReading();
    expect(await answerSave()).toMatchObject({
      batchEmployeesTimeSheet: [
        {
          employeeId: '200',
          detailTimeSheetEntry: [{ hoursOrAmount: 31 }],
          detailDeductionsEntry: [{ deductionAmount: 9 }],
        },
      ],
    });
    expect(await saving).toBe(true);
    expect([hours(), sheet.unsaved()]).toEqual([[20, 31], 0]);
  });

  it.each([44, 40])(
    'or the user did, in a save without an answer, the %d hours typed since are sent',
    async (hours) => {
      editLine(0, { hoursOrAmount: 45, payRate: 25 });
      for (const request of rateRequests()) request.flush(rate('25.0000', false));
      let saving = sheet.save();
      await answer('clientPayrollGetEmployeesSelectedBatch', stored);
      const lose = async (saving: Promise<boolean>) => {
        const url = endpointUrl('clientPayrollSetTimeSheet');
        const backOffice = TestBed.inject(HttpTestingController);
        const lost = await vi.waitFor(() => backOffice.expectOne(url));
        lost.flush('', { status: 504, statusText: 'Timeout' });
        await press('Fix Issues');
        expect(await saving).toBe(false);
        return lost.request.body.JSONIN;
      };
      store(await lose(saving));
      // The choice of columns says nothing of the hours.
      await lose(sheet.saveView());

      type(0, hours);
      expect(sheet.unsaved()).toBe(1);
      saving = sheet.save();
      await answerReading();
      const { batchEmployeesTimeSheet } = await answerSave();
      expect(batchEmployeesTimeSheet).toMatchObject([
        { detailTimeSheetEntry: [{ hoursOrAmount: hours, payRate: 25 }] },
      ]);
      expect(await saving).toBe(true);
      expect(sheet.isLocked(sheet.rows()[0]), 'by a rate of the user’s own').toBe(false);
    },
  );

  it('what was typed over the rows before undoes nothing, and the next save asks about it', async () => {
    const [seen] = sheet.rows();
    type(1, 31);
    saveOtherwise('32.00', '40.00');
    sheet.save();
    await answerReading();
    await answerSave();
    // As a dialog that was opened before
    const [payCode] = sheet.rules().payCodes;
    const typeAll = (row: TimesheetRow) =>
      withDeduction(withValue(row, payCode, 38, sheet.rules()), { columnMapping: 'dc_UNI' }, 0);
    sheet.edit('100', typeAll, seen);
    expect(sheet.rows()[0]).toMatchObject({ pc_REG: 38, dc_UNI: 7.5 });
    sheet.save();
    await answerReading();
    expect(document.querySelector('app-clash-list tbody')?.textContent).toMatch(/38\.00.*32\.00/);
    await press('Cancel');
  });

  it('cells are locked by a rate that they have set by hand, which nobody has seen here', async () => {
    const payCode = sheet.rules().payCodes.find(({ code }) => code !== 'REG')!;
    sheet.edit('100', (row) => withValue(row, payCode, 3, sheet.rules()));
    const [first, second] = stored.batchEmployeesTimeSheet;
    const byHand = { ...entry('REG', '8.00'), payRate: '30.0000', effectivePayRate: '30.0000' };
    const changed = { ...first, detailTimeSheetEntry: [byHand] };
    stored = { ...stored, batchEmployeesTimeSheet: [changed, second] };
    sheet.save();
    await answerReading();
    for (const request of rateRequests()) request.flush(rate('30.0000', false));
    await answerSave();
    expect(sheet.rows().map((row) => sheet.isLocked(row))).toEqual([true, false]);
  });

  it('a timesheet that the user wants to clear is shown first', async () => {
    saveOtherwise('40.00', '32.00');
    const clearing = sheet.clear();
    await press('Yes');
    await answerReading();
    expect(document.querySelector('app-message-box')?.textContent).toContain('Abbott, Omar');
    await press('No');
    await clearing;
    expect(hours()).toEqual([40, 32]);
  });

  it('a timesheet that somebody has come into is shown, too, before it is cleared', async () => {
    const [first, second] = stored.batchEmployeesTimeSheet;
    const hired = { ...second, employeeId: '300', employeeSortName: 'Hill, Hana' };
    stored = { ...stored, batchEmployeesTimeSheet: [first, second, hired] };
    const clearing = sheet.clear();
    await press('Yes');
    await answerReading();
    expect(document.querySelector('app-message-box')?.textContent).toContain('of Hill, Hana.');
    await press('No');
    await clearing;
    expect(hours().length).toBe(3);
  });

  it('a save that the user calls off leaves everything as it was', async () => {
    type(0, 38);
    saveOtherwise('32.00', '32.00');
    const saving = sheet.save();
    await answer('clientPayrollGetEmployeesSelectedBatch', stored);
    await press('Cancel');
    expect(await saving).toBe(false);
    expect([hours(), sheet.unsaved()]).toEqual([[38, 40], 1]);

    // Typed back, the old hours would pass for what is stored.
    type(0, 40);
    const again = sheet.save();
    await answerSave();
    expect(await again).toBe(true);
    expect([hours(), sheet.unsaved()]).toEqual([[32, 32], 0]);
    const { displayMessage } = TestBed.inject(DisplayAlertMessageService);
    expect(displayMessage()).toContain('shows what is stored by now');
  });

  it('whoever has come or left is named: a list that is typed on would shift', async () => {
    const [first, second] = stored.batchEmployeesTimeSheet;
    const hired = { ...second, employeeId: '300', employeeSortName: 'Hill, Hana' };
    stored = { ...stored, batchEmployeesTimeSheet: [first, hired] };
    type(0, 8);
    const saving = sheet.save();
    await answerSave();
    expect(await saving).toBe(true);
    const notice = document.querySelector('app-message-box')!.textContent;
    expect(notice).toContain('No longer there: Abbott, Omar (200)\nNew: Hill, Hana');
  });

  it('the hours of who has left can be given up, and the others are saved', async () => {
    type(0, 38);
    type(1, 31);
    saveOtherwise('40.00');
    const saving = sheet.save();
    await answer('clientPayrollGetEmployeesSelectedBatch', stored);
    expect(document.querySelector('app-message-box')?.textContent).toContain('Abbott, Omar');
    await press('Yes');
    const { batchEmployeesTimeSheet: sent } = await answerSave();
    expect(sent).toMatchObject([{ employeeId: '100' }]);
    expect(await saving).toBe(true);
    expect(hours()).toEqual([38]);
  });

  it('nothing is sent before that is known', async () => {
    type(0, 38);
    const saving = sheet.save();
    await answer('clientPayrollGetEmployeesSelectedBatch', { errorMessage: ['Batch 7 is paid.'] });
    expect(await saving).toBe(false);
    expect(document.querySelector('app-status-list')?.textContent).toContain('Batch 7 is paid.');
    expect(hours()).toEqual([38, 40]);
  });
});

it('tells whose hours were taken beside a refusal, and goes on to the figures all the same', async () => {
  type(0, 8);
  const saving = sheet.save('Quick Summary');
  const recordUpdateStatus = ['Kim, Lee is saved.'];
  await answerSave({ errorMessage: ['Abbott, Omar is on leave.'], recordUpdateStatus });
  const status = document.querySelector('app-status-list')!;
  expect(status.textContent).toMatch(/on leave.*Saved.*Kim, Lee is saved/);
  await press('Quick Summary');
  expect(await saving).toBe(true);
  expect(sheet.unsaved()).toBe(1);
});

/** What the rows are read as again, once nobody knows what became of it */
async function failToClear(now: object) {
  const clearing = sheet.clear();
  await press('Yes');
  await answerReading();
  const backOffice = TestBed.inject(HttpTestingController);
  const url = endpointUrl('clientPayrollGetClearBatchList');
  const options = { status: 500, statusText: 'Failed' };
  (await vi.waitFor(() => backOffice.expectOne(url))).flush(null, options);
  await answer('clientPayrollGetEmployeesSelectedBatch', now);
  await clearing;
}

it('keeps the rows and what was typed when the timesheet can’t be cleared', async () => {
  type(0, 8);
  await failToClear(reply);
  expect(sheet.message()?.type).toBe('warning');
  expect([hours(), sheet.unsaved()]).toEqual([[8, 40], 1]);
});

it('calls no rows saved that may have been cleared, before it has read them', async () => {
  await failToClear({ errorMessage: ['Please try again in a minute.'] });
  expect(hours()).toEqual([40, 40]);
  const batchEmployeesTimeSheet = ids.map((employeeId) => employee({ employeeId }));
  stored = { ...stored, batchEmployeesTimeSheet };
  const saving = sheet.save();
  await answerSave();
  expect(await saving).toBe(true);
  expect(hours()).not.toContain(40);
});

it('sends no hours that lack a pay code, and opens their lines', async () => {
  const rules = sheet.rules();
  const change = { hoursOrAmount: 4 };
  sheet.edit('200', (row) => changeLine(sheet.withLines(row), 1, change, rules));
  expect(await sheet.save()).toBe(false);
  TestBed.inject(HttpTestingController).expectNone(endpointUrl('clientPayrollSetTimeSheet'));
  expect(sheet.opened().map(({ id }) => id)).toEqual(['200']);
  await press('Ok');
});

describe('the pay rate of a changed line', () => {
  const saves = () =>
    TestBed.inject(HttpTestingController).match(endpointUrl('clientPayrollSetTimeSheet'));

  it('is waited for by a save, which sends what was typed meanwhile', async () => {
    chooseJob(0, 'PILOT');
    type(0, 8);
    const saving = sheet.save();
    type(0, 9);
    type(1, 30);
    await pause();
    expect(sheet.isBusy()).toBe(true);
    expect(saves()).toEqual([]);
    const [request] = rateRequests();
    expect(request.request.body.JSONIN).toMatchObject({ jobCode: 'PILOT', payCode: 'REG' });
    request.flush(rate('1,055.0000'));
    const { batchEmployeesTimeSheet: sent } = await answerSave();
    expect(sent).toMatchObject([
      {
        employeeId: '100',
        detailTimeSheetEntry: [
          {
            positionCode: 'PILOT',
            hoursOrAmount: 9,
            effectivePayRate: 1055,
            disableBasePayRate: true,
          },
        ],
      },
      { employeeId: '200', detailTimeSheetEntry: [{ hoursOrAmount: 30 }] },
    ]);
    expect(await saving).toBe(true);
    expect(sheet.unsaved()).toBe(0);
  });

  it('is that of the job which the line has in the end', async () => {
    chooseJob(0, 'BAKER');
    chooseJob(0, 'PILOT');
    chooseJob(1, 'BAKER');
    const [first, second, other] = rateRequests();
    second.flush(rate('55.0000'));
    first.flush(rate('21.0000'));
    other.flush(rate('22.0000'));
    await settle();
    expect([shownRate(0), shownRate(1)]).toEqual([55, 22]);
  });

  it('is the usual one where the back office names none, not that of the former job', async () => {
    editLine(0, { positionCode: 'PILOT', disableBasePayRate: true });
    rateRequests()[0].flush(rate('', false));
    await settle();
    expect(shownLine(0)).toMatchObject({ effectivePayRate: 20, disableBasePayRate: false });
  });

  it('says whether a base rate is needed: else nobody could fill in what was emptied', async () => {
    editLine(0, { payRate: null });
    const saving = sheet.save();
    await pause();
    rateRequests()[0].flush(rate('0.7000'));
    await answerSave();
    expect(await saving).toBe(true);
    // Stored as the usual one, it is no change by somebody else.
    type(0, 12);
    sheet.save();
    expect(await answerSave()).toMatchObject({
      batchEmployeesTimeSheet: [{ detailTimeSheetEntry: [{ hoursOrAmount: 12 }] }],
    });
    editLine(1, { payRate: null });
    rateRequests()[0].flush(rate('30.0000', false));
    expect(await sheet.save()).toBe(false);
    await press('Fix Issues');
  });

  it('is asked for again once the employee has got a raise', async () => {
    chooseJob(0, 'PILOT');
    rateRequests()[0].flush(rate('55.0000'));
    const [employee, ...others] = reply.batchEmployeesTimeSheet;
    const raised = { ...employee, payRatePerHour: '25.0000' };
    stored = { ...reply, batchEmployeesTimeSheet: [raised, ...others] };
    sheet.save();
    await answerReading();
    rateRequests()[0].flush(rate('60.0000'));
    expect(await answerSave()).toMatchObject({
      batchEmployeesTimeSheet: [{ detailTimeSheetEntry: [{ effectivePayRate: 60 }] }],
    });
  });

  it('is of no use once the step was left without saving', async () => {
    chooseJob(0, 'PILOT');
    const leaving = harness.navigateByUrl('/7/1/deductions');
    await press('Exit without saving');
    await leaving;
    rateRequests()[0].flush(rate('55.0000'));
    await settle();
    expect(sheet.unsaved()).toBe(0);
    expect(shownRate(0)).toBe(30);
  });

  it('holds nothing up when it can’t be had, but the user has to know', async () => {
    chooseJob(0, 'PILOT');
    const refused = sheet.save();
    rateRequests()[0].flush({ JSONOUT: { responseBody: { errorMessage: ['No such job.'] } } });
    await vi.waitFor(() => expect(document.body.textContent).toContain('No such job.'));
    await press('No');
    expect(await refused).toBe(false);
    expect(sheet.opened().map(({ id }) => id)).toEqual(['100']);
    expect(saves()).toEqual([]);

    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
    const moving = sheet.goTo(2);
    await pause();
    expect(rateRequests()).toHaveLength(1);
    vi.advanceTimersByTime(10_000);
    vi.useRealTimers();
    await press('Yes');
    const { batchEmployeesTimeSheet: sent } = await answerSave();
    expect(sent[0].detailTimeSheetEntry).toMatchObject([{ effectivePayRate: 30 }]);
    await moving;
    expect(TestBed.inject(Router).url).toBe('/7/1/deductions');
  });
});

it('drops what the user gives up by leaving a step', async () => {
  type(0, 8);
  const leaving = harness.navigateByUrl('/7/1/deductions');
  await press('Exit without saving');
  await leaving;
  expect(hours()).toEqual([40, 40]);
  expect(sheet.unsaved()).toBe(0);
});

it('loses nothing when “back” leads to another step during a save', async () => {
  await harness.navigateByUrl('/7/1/deductions');
  const [deductionCode] = TestBed.inject(TimesheetColumns).deductionCodes();
  sheet.edit('100', (row) => withDeduction(row, deductionCode, 5));
  const saving = sheet.save();
  await answerSave(saved, async () => {
    await harness.navigateByUrl('/7/1/hours-earnings');
    type(0, 8);
  });
  expect(await saving).toBe(true);
  expect(sheet.unsaved()).toBe(1);
  sheet.save();
  const { batchEmployeesTimeSheet: sent } = await answerSave();
  expect(sent).toMatchObject([
    {
      detailDeductionsEntry: [{ deductionAmount: 5 }],
      detailTimeSheetEntry: [{ hoursOrAmount: 8 }],
    },
  ]);
});

describe('while a press still looks up what is stored', () => {
  const changes = () => {
    const urls = ['clientPayrollSetTimeSheet', 'clientPayrollGetClearBatchList'] as const;
    const backOffice = TestBed.inject(HttpTestingController);
    return urls.flatMap((url) => backOffice.match(endpointUrl(url)));
  };

  it.each<[string, () => Promise<unknown>]>([
    ['a save', () => sheet.save()],
    ['going on', () => sheet.goTo(2)],
    ['clearing the timesheet', () => sheet.clear()],
    ['Auto Fill', () => sheet.sendAndRead(sheet.rows(), () => of({}))],
  ])('%s sends nothing once it is left, and says so', async (name, work) => {
    // Auto Fill comes after a save.
    if (name !== 'Auto Fill') type(0, 8);
    const working = work();
    if (name.startsWith('clear')) await press('Yes');
    await pause();
    const leaving = harness.navigateByUrl('/list');
    await vi.waitFor(() => expect(document.body.textContent).toContain('are being saved'));
    await press('Leave');
    await leaving;
    await working;
    expect(changes()).toEqual([]);
    await vi.waitFor(() => expect(document.body.textContent).toContain('nothing was saved'));
    await press('Close');
  });

  it('another step can be opened, and all that was typed is saved', async () => {
    type(0, 8);
    const saving = sheet.save();
    await harness.navigateByUrl('/7/1/deductions');
    const { batchEmployeesTimeSheet } = await answerSave();
    expect(batchEmployeesTimeSheet).toMatchObject([
      { detailTimeSheetEntry: [{ hoursOrAmount: 8 }] },
    ]);
    expect(await saving).toBe(true);
  });

  it('it is given up after a while, and everything stays', async () => {
    type(0, 8);
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
    const saving = sheet.save();
    await pause();
    vi.advanceTimersByTime(60_000);
    vi.useRealTimers();
    const reading = endpointUrl('clientPayrollGetEmployeesSelectedBatch');
    expect(TestBed.inject(HttpTestingController).expectOne(reading).cancelled).toBe(true);
    await press('Fix Issues');
    expect(await saving).toBe(false);
    expect([changes(), sheet.isBusy(), sheet.unsaved()]).toEqual([[], false, 1]);

    // By the browser's "forward" the user may have come to the last step meanwhile.
    const submit = vi.fn(() => of({}));
    const refused = sheet.submit(defer(submit));
    await answerSave({ errorMessage: ['No hours.'] });
    await press('Fix Issues');
    expect(await refused).toBeUndefined();
    expect(submit).not.toHaveBeenCalled();
    const submitting = sheet.submit(defer(submit));
    const { batchEmployeesTimeSheet } = await answerSave();
    expect(batchEmployeesTimeSheet).toMatchObject([
      { detailTimeSheetEntry: [{ hoursOrAmount: 8 }] },
    ]);
    expect(await submitting).toBeTruthy();
  });
});

it.each([
  [saved, ''],
  [{ errorMessage: ['Too many hours.'] }, 'Batch: 7: Too many hours.\n'],
])(
  'submits nothing for who leaves while the hours before it are saved, and says so: %j',
  async (answer, reason) => {
    const alert = TestBed.inject(DisplayAlertMessageService);
    alert.addDisplay(() => true);
    type(0, 8);
    const submit = vi.fn(() => of({}));
    const submitting = sheet.submit(defer(submit));
    await answerSave(answer, async () => {
      const leaving = harness.navigateByUrl('/list');
      await press('Leave');
      await leaving;
      // The dashboard reads the list anew.
      TestBed.inject(PayrollService).batches.set([]);
    });
    expect(await submitting).toBeUndefined();
    expect(submit).not.toHaveBeenCalled();
    await vi.waitFor(() =>
      expect(alert.displayMessage()).toContain(
        `\n${reason}Batch: 7: The timesheet was not submitted`,
      ),
    );
  },
);

it('reads no rows that lack the hours which are still being saved', async () => {
  type(0, 8);
  sheet.save();
  await answerSave(saved, async () => {
    const leaving = harness.navigateByUrl('/list');
    await press('Leave');
    await leaving;
    await harness.navigateByUrl('/7/1/hours-earnings');
    const url = endpointUrl('clientPayrollGetEmployeesSelectedBatch');
    TestBed.inject(HttpTestingController).expectNone(url);
  });
  await answer('clientPayrollGetEmployeesSelectedBatch', reply);
  expect(sheet.rows()).toHaveLength(2);
});

it('brings nothing typed for one roster into another one, nor the choice of its columns', async () => {
  const columns = TestBed.inject(TimesheetColumns);
  columns.showDeductions(new Set(['UNI']));
  type(0, 8);
  const leaving = harness.navigateByUrl('/8/1/hours-earnings');
  await press('Exit without saving');
  await leaving;
  expect(await answer('clientPayrollGetEmployeesSelectedBatch', reply)).toMatchObject({
    batchNumber: '8',
  });
  expect(hours()).toEqual([40, 40]);
  expect(columns.deductionCodes().map(({ isDefault }) => isDefault)).toEqual([true, true]);
});

it('shows a deduction code that has come since, but none that the user has hidden', async () => {
  const columns = TestBed.inject(TimesheetColumns);
  columns.showDeductions(new Set(['UNI']));
  const clientAvailableDeductionCodes = ['UNI', 'ADV', 'NEW'].map((availDeductionCode) => ({
    availDeductionCode,
  }));
  const batchTimeSheetProfile = [{ ...sampleProfile, clientAvailableDeductionCodes }];
  const reading = sheet.read();
  await answer('clientPayrollGetEmployeesSelectedBatch', { ...reply, batchTimeSheetProfile });
  await reading;
  const shown = columns.deductionCodes().filter(({ isDefault }) => isDefault);
  expect(shown.map(({ code }) => code)).toEqual(['UNI', 'NEW']);
});

it('reads hours and rates again when the user comes back, also from leaving while they were read', async () => {
  await harness.navigateByUrl('/list');
  await harness.navigateByUrl('/7/1/hours-earnings');
  const url = endpointUrl('clientPayrollGetEmployeesSelectedBatch');
  const reading = TestBed.inject(HttpTestingController).expectOne(url);
  await harness.navigateByUrl('/list');
  if (!reading.cancelled) reading.flush({ JSONOUT: { responseBody: reply } });
  const alert = TestBed.inject(DisplayAlertMessageService);
  alert.showFailure(() => undefined);
  await harness.navigateByUrl('/7/1/hours-earnings');
  // What another page couldn't read is no matter of the timesheet.
  expect(alert.showMessage()).toBe(false);
  await answer('clientPayrollGetEmployeesSelectedBatch', reply);
  expect(hours()).toEqual([40, 40]);
});

it('takes and saves nothing until it is known what hours count for', async () => {
  const codes = TestBed.inject(ChargeCodes);
  type(0, 41);
  codes.initEquivalentHoursWorkedData();
  await settle();
  expect(sheet.isHeld()).toBe(true);
  expect(await sheet.save()).toBe(false);

  await answer('clientAvailableCodes', { availableClientEquivalentHoursWorked: [] });
  const saving = sheet.save();
  await answerSave();
  expect(await saving).toBe(true);
});

it('shows no rows that may be out of date', async () => {
  const changing = sheet.sendAndRead(sheet.rows(), () => of({}));
  await answerReading();
  await answer('clientPayrollGetEmployeesSelectedBatch', { errorMessage: ['Busy.'] });
  await changing;
  expect(sheet.isOpen()).toBe(false);
  sheet.message()!.retry!();
  await answer('clientPayrollGetEmployeesSelectedBatch', reply);
  expect(hours()).toEqual([40, 40]);
});

it('clears the timesheets of all pay groups, and shows what is stored then', async () => {
  await harness.navigateByUrl('/7/1/deductions');
  TestBed.inject(PayrollTsFiltersService).selectedFilterOptions.set({ divisions: ['D9'] });
  const clearing = sheet.clear();
  const text = 'of its 2 employees will be deleted, also those of 2 that your filters hide.';
  await vi.waitFor(() => expect(document.body.textContent).toContain(text));
  await press('Yes');
  await answerReading();
  const sent = await answer('clientPayrollGetClearBatchList', {});
  expect(sent.payGroupCode).toBe('CLEARALL');
  const batchEmployeesTimeSheet = [employee()];
  await answer('clientPayrollGetEmployeesSelectedBatch', { ...reply, batchEmployeesTimeSheet });
  await clearing;
  expect(hours()).toEqual([0]);
  expect(TestBed.inject(Router).url).toBe('/7/1/hours-earnings');
});
