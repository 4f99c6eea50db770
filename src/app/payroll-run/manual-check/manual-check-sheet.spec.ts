import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { endpointUrl } from '../../core/settings';
import { changeLine, withValue, type JobCostLine } from '../run-state/job-cost-lines';
import { ManualCheckState } from '../run-state/manual-check-state';
import { PayrollService } from '../run-state/payroll-service';
import { employee, entry, sampleProfile } from '../run-state/test-sheet';
import { withDeduction, type TimesheetRow } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { RosterSteps } from '../steps/roster-steps';
import { ManualCheckSheet } from './manual-check-sheet';

let sheet: ManualCheckSheet;
let harness: RouterTestingHarness;

@Component({ template: '' })
class Step {}

beforeEach(async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([
        { path: 'list', children: [] },
        {
          path: ':batchId/:rosterId',
          component: RosterSteps,
          children: ['hours-earnings', 'deductions', 'review-submit'].map((path, index) => ({
            path,
            data: { step: index + 1 },
            component: Step,
          })),
        },
      ]),
    ],
  });
  TestBed.inject(PayrollService).addManualBatch();
  harness = await RouterTestingHarness.create('/Manual/033/hours-earnings');
  sheet = harness.routeDebugElement!.injector.get(ManualCheckSheet);
  chooseEmployee('100');
  sheet.setDate('selectedManualCheckDate', { year: 2026, month: 3, day: 10 });
  sheet.setDate('selectedPeriodStartDate', { year: 2026, month: 3, day: 1 });
  sheet.setDate('selectedPeriodEndDate', { year: 2026, month: 3, day: 7 });
});

/** What the back office knows of the employee by now */
let record: ReturnType<typeof employee>;

function chooseEmployee(employeeId: string) {
  record = employee({ employeeId, detailTimeSheetEntry: [entry('REG', '40.00')] });
  sheet.getManualCheckData({
    batchTimeSheetProfile: [sampleProfile],
    batchEmployeesTimeSheet: [record],
  });
}

async function answerReading() {
  const backOffice = TestBed.inject(HttpTestingController);
  const responseBody = { clientTimeSheetProfile: [sampleProfile], employeeTimeSheet: [record] };
  for (const request of backOffice.match(endpointUrl('clientPayrollGetManualCheck'))) {
    request.flush({ JSONOUT: { responseBody } });
  }
  await new Promise((done) => setTimeout(done));
}

const report = {
  voucherNumber: '1',
  netPay: '800.00',
  payDataTable: [],
  taxTable: [],
  deductionDataTable: [],
};
const accepted = { manualCheckRequestReport: [report] };

/** Presses NEXT STEP or BACK, and answers the calculation if one is asked for. */
async function go(step: 1 | 2 | 3, responseBody: object = accepted) {
  const moving = sheet.goTo(step);
  await answerReading();
  const [request] = TestBed.inject(HttpTestingController).match(
    endpointUrl('clientPayrollCalculateManualCheck'),
  );
  request?.flush({ JSONOUT: { responseBody } });
  await Promise.race([moving, new Promise((done) => setTimeout(done, 20))]);
  await harness.fixture.whenStable();
  return request?.request.body.JSONIN;
}

const figures = () => TestBed.inject(ManualCheckState).manualCheckReviewSubmitData();
const url = () => TestBed.inject(Router).url.split('/').at(-1);

function typeHours(hours: number, column = 0) {
  const rules = sheet.rules();
  sheet.edit('100', (row) => withValue(row, rules.payCodes[column], hours, rules));
}

/** Answers with the question for what the line pays then. */
function chooseJob(positionCode: string) {
  const change = (row: TimesheetRow) =>
    changeLine(sheet.withLines(row), 0, { positionCode }, sheet.rules());
  sheet.edit('100', change);
  sheet.askRates('100');
  return TestBed.inject(HttpTestingController).expectOne(endpointUrl('clientPayrollGetPayRate'));
}

const rate = { employeePayRate: [{ effectivePayRate: '55.0000', disabledBasePayRate: false }] };

function typeDeduction(amount: number) {
  const [code] = TestBed.inject(TimesheetColumns).deductionCodes();
  sheet.edit('100', (row) => withDeduction(row, code, amount));
}

function takeDeductionsOfPeriod() {
  sheet.edit('100', (row) => ({ ...row, selectedDeductionType: 'Deduction Period' }));
}

it('is calculated with its own days, hours and deductions', async () => {
  typeHours(32);
  typeDeduction(5);
  takeDeductionsOfPeriod();
  expect(await go(2)).toMatchObject({
    employeeId: '100',
    detailPayEntry: [{ payCode: 'REG', hoursOrAmount: 32 }],
    deductionPeriod: '1',
    detailDeductionsEntry: [],
    manualCheckDate: '03/10/2026',
    periodStartDate: '03/01/2026',
    periodEndDate: '03/07/2026',
  });
  expect(url()).toBe('deductions');
  expect(figures()).toMatchObject({ netPay: '800.00', manualCheckDate: '03/10/2026' });
});

it.each<[string, boolean, () => void]>([
  ['nothing', false, () => undefined],
  ['the hours', true, () => typeHours(8)],
  ['the deductions', true, () => typeDeduction(5)],
  [
    'only the check date',
    true,
    () => sheet.setDate('selectedManualCheckDate', { year: 2026, month: 3, day: 11 }),
  ],
  ['only the deduction period', true, takeDeductionsOfPeriod],
])('once %s changed since, it is calculated again: %s', async (_, isCalculated, change) => {
  await go(2);
  change();
  // What is no longer true can't be recorded, however the user gets to the last step.
  expect(!figures()).toBe(isCalculated);
  expect(!!(await go(3))).toBe(isCalculated);
  expect(url()).toBe('review-submit');
});

it.each([
  ['a refusal', 1, { errorMessage: ['No such pay code.'] }, 'hours-earnings'],
  ['an information', 1, { responseInfo: 'Calculated tonight.' }, 'deductions'],
  ['an information', 2, { responseInfo: 'Calculated tonight.' }, 'deductions'],
  ['an empty reply', 1, {}, 'hours-earnings'],
] as const)('after %s in step %i no figures remain', async (_, step, reply, end) => {
  await go(2);
  if (step === 1) await go(1);
  typeHours(8);
  await go(step === 1 ? 2 : 3, reply);
  expect(document.querySelector('app-status-list')).not.toBeNull();
  document.querySelector<HTMLElement>('app-status-list .btn-primary')!.click();
  await vi.waitFor(() => expect(url()).toBe(end));
  expect(figures()).toBeNull();
  expect(sheet.rows()[0]['pc_REG']).toBe(8);
});

it.each<[string, () => void]>([
  [
    'Please validate check date, period end date.',
    () => {
      sheet.setDate('selectedManualCheckDate', null);
      sheet.setDate('selectedPeriodEndDate', null);
    },
  ],
  [
    'Please validate period start date, period end date (Period end date cannot be prior to Period start date).',
    () => sheet.setDate('selectedPeriodEndDate', { year: 2026, month: 2, day: 1 }),
  ],
  [
    'Please enter at least one paycode timesheet hours to generate Manual check.',
    () => typeHours(0),
  ],
  ['Please choose an employee.', () => sheet.dropEmployee()],
])('is not calculated: %s', async (message, change) => {
  change();
  expect(await go(2)).toBeUndefined();
  await vi.waitFor(() => expect(document.body.textContent).toContain(message));
  expect(url()).toBe('hours-earnings');
});

it('is calculated once the rate of a changed line is known', async () => {
  const question = chooseJob('PILOT');
  expect(await go(2)).toBeUndefined();
  question.flush({ JSONOUT: { responseBody: rate } });
  const backOffice = TestBed.inject(HttpTestingController);
  const url = endpointUrl('clientPayrollCalculateManualCheck');
  const { body } = (await vi.waitFor(() => backOffice.expectOne(url))).request;
  expect(body.JSONIN.detailPayEntry).toMatchObject([
    { positionCode: 'PILOT', hoursOrAmount: 40, effectivePayRate: 55 },
  ]);
});

it('keeps the next employee when a rate of the former one comes late', async () => {
  const question = chooseJob('PILOT');
  chooseEmployee('200');
  question.flush({ JSONOUT: { responseBody: rate } });
  expect(await go(2)).toMatchObject({ employeeId: '200', detailPayEntry: [{ payCode: 'REG' }] });
});

/** Of the stored hours */
function editLine(change: Partial<JobCostLine>) {
  sheet.edit('100', (row) => changeLine(sheet.withLines(row), 0, change, sheet.rules()));
}

it.each<[string, () => void, object[]]>([
  ['hours of a cell', () => typeHours(2, 1), [{}, { payCode: 'OT', payRate: 25 }]],
  ['hours of a line', () => editLine({ hoursOrAmount: 32 }), [{ effectivePayRate: 25 }]],
  ['not where a rate was typed', () => editLine({ payRate: 22 }), [{ payRate: 22 }]],
])('pays a raise that came since its employee was chosen: %s', async (_, type, sent) => {
  type();
  takeDeductionsOfPeriod();
  record = { ...record, payRatePerHour: '25.0000' };
  sheet.goTo(2);
  await answerReading();
  const backOffice = TestBed.inject(HttpTestingController);
  const employeePayRate = [{ effectivePayRate: '25.0000', disabledBasePayRate: false }];
  for (const question of backOffice.match(endpointUrl('clientPayrollGetPayRate'))) {
    question.flush({ JSONOUT: { responseBody: { employeePayRate } } });
  }
  const url = endpointUrl('clientPayrollCalculateManualCheck');
  const { body } = (await vi.waitFor(() => backOffice.expectOne(url))).request;
  expect(body.JSONIN).toMatchObject({ deductionPeriod: '1', detailPayEntry: sent });
});

it.each([
  ['20.0000', true],
  ['25.0000', false],
])(
  'that was left and is opened again with a rate of %s keeps its figures: %s',
  async (payRatePerHour, isKept) => {
    typeHours(32);
    await go(2);
    const leaving = harness.navigateByUrl('/list');
    await vi.waitFor(() => {
      const buttons = [...document.querySelectorAll('button')];
      (
        buttons.find((button) => button.textContent.trim() === 'Exit without saving') ??
        expect.fail()
      ).click();
    });
    await leaving;
    record = { ...record, payRatePerHour };
    await harness.navigateByUrl('/Manual/033/review-submit');
    sheet = harness.routeDebugElement!.injector.get(ManualCheckSheet);
    expect(sheet.isReopening()).toBe(true);
    await answerReading();
    expect(sheet.isReopening()).toBe(false);
    expect(!!figures()).toBe(isKept);
    expect(sheet.rows()).toMatchObject([{ pc_REG: 32, rate: payRatePerHour }]);
  },
);

it.each(['save', 'saveView'] as const)('goes out as no timesheet: `%s` fails', async (way) => {
  typeHours(8);
  await expect(sheet[way]()).rejects.toThrow('not saved');
  TestBed.inject(HttpTestingController).expectNone(endpointUrl('clientPayrollSetTimeSheet'));
});

it('would be lost also with hours that have no pay code yet', () => {
  typeHours(0);
  expect(sheet.hasEntries()).toBe(false);
  const rules = sheet.rules();
  sheet.edit('100', (row) => {
    const opened = sheet.withLines(row);
    return changeLine(opened, opened.jobCostDetails.length - 1, { hoursOrAmount: 8 }, rules);
  });
  expect(sheet.hasEntries()).toBe(true);
});

it('lets the user go back with what has to be corrected there', async () => {
  await go(2);
  typeDeduction(9000);
  expect(await go(1)).toBeUndefined();
  expect(url()).toBe('hours-earnings');
  expect(sheet.rows()[0]['dc_UNI']).toBe(9000);
});

it('charges hours to the last day of its period, whenever that is entered, or to the day chosen', async () => {
  const rules = sheet.rules();
  sheet.setDate('selectedPeriodEndDate', null);
  sheet.edit('100', (row) => withValue(sheet.withLines(row), rules.payCodes[1], 2, rules));
  const days = () =>
    sheet.rows()[0].jobCostDetails.map(({ payCode, chargeDate }) => [payCode, chargeDate]);
  for (const day of [2, 7]) {
    sheet.setDate('selectedPeriodEndDate', { year: 2026, month: 3, day });
    const lastDay = `03/0${day}/2026`;
    expect(days()).toEqual([
      ['OT', lastDay],
      ['REG', lastDay],
      ['', lastDay],
    ]);
  }
  sheet.edit('100', (row) => changeLine(row, 0, { chargeDate: '03/05/2026' }, rules));
  sheet.setDate('selectedPeriodEndDate', { year: 2026, month: 3, day: 4 });
  expect(days()).toEqual([
    ['OT', '03/05/2026'],
    ['REG', '03/04/2026'],
    ['', '03/04/2026'],
  ]);
  expect(await go(2)).toBeUndefined();
  expect(document.body.textContent).toContain('03/05/2026 is outside the pay period.');
});
