/*
 * Checks the pay rate dialog: when the pay history stands open, how the annual pay follows the
 * entries, what is kept when the stored data changes meanwhile, and what is sent or refused. Most
 * tests open the dialog through a shared function whose stubbed service answers from an object
 * that the test can change, so a reload can bring other data than the first reading. The test of
 * the request uses the helper expectSent instead.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { getMMDDYYYY, plusDays } from '../../../core/dates/calendar-day';
import { DialogHandle } from '../../../core/ui/dialog/dialog';
import { WORDS } from '../../../core/ui/words';
import { expectRefused, expectSent } from '../../change-dialog/test-changes';
import { ClientEmployeePayrateService } from '../../client-employee-payrate-service';
import { PayRateChange } from './pay-rate-change';

/**
 * The figures agree with each other: 20 × 80 hours × 26 periods make the annual 41600.
 */
const hourly = {
  currentPayPeriodCode: 'B',
  currentPayRatePer: '20.00',
  currentPerCode: 'H',
  currentStandardHours: '80',
  currentAnnualPayRate: '41600.00',
};

/**
 * Opens the dialog on the hourly pay, with record adding further parts to the reply or replacing
 * them. It resolves after the first reading has settled, so tests find the form filled.
 */
async function open(record: object = {}) {
  // A copy, so that a test that changes it leaves hourly as it is for the others.
  const compensation = { ...hourly };
  const reply = (responseBody: object) => of({ JSONOUT: { responseBody } });
  const service = {
    // Runs again on each reading and copies compensation at that moment. Changes made by a test
    // therefore arrive with the next reload and don't alter what was read before.
    getEmployeePayRateChange: () =>
      reply({ compensationDetailsSection: [{ ...compensation }], ...record }),
    // Completes without a value, so nothing arrives from this call.
    getEmployeeListDetails: () => of(),
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: ClientEmployeePayrateService, useValue: service },
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  const fixture = TestBed.createComponent(PayRateChange);
  // The inputs have to be set before the wait below, which runs the first change detection and the
  // reading that depends on them.
  fixture.componentRef.setInput('clientEmployee', { employeeId: 'E1', clientId: '9' });
  fixture.componentRef.setInput('selectedAction', 'payRateChange');
  const dialog = fixture.componentInstance;
  await fixture.whenStable();
  // The bracket access reaches members that TypeScript wouldn't let a test read with a dot.
  return { compensation, dialog, form: dialog['form'], page: fixture.nativeElement as HTMLElement };
}

it.each([
  ['open', 'tomorrow', 1],
  ['closed', 'today', 0],
])('has the pay history %s when its last change begins %s', async (state, _, days) => {
  // Counted from the day of the run, so the case stays on the border between today and tomorrow
  // whenever the tests run.
  const effectiveDate = getMMDDYYYY(plusDays(new Date(), days));
  const { page } = await open({
    employeePayHistory: [{ effectiveDate: '01/02/2024' }, { effectiveDate }],
  });
  // Should the section be missing, the check yields undefined, which equals neither true nor
  // false, so both cases would fail.
  const history = page.querySelector('[heading="Pay History"] details');
  expect(history?.hasAttribute('open')).toBe(state === 'open');
});

it('keeps the annual pay that was worked out last, also beside a saved rate', async () => {
  const { dialog, form } = await open();
  // The stored annual pay and the one worked out from rate and hours are the same amount here.
  expect(dialog['annualPay']()).toBe('$41,600.00');
  dialog['editsRate'].set(true);
  // 30 × 80 hours × 26 periods = 62,400.
  form.rate.payRate().value.set(30);
  expect(dialog['annualPay']()).toBe('$62,400.00');
  // A year's pay can't be told for the unit 'D', so the last amount has to stay instead of going
  // blank.
  form.rate.per().value.set('D');
  expect(dialog['annualPay']()).toBe('$62,400.00');
  form.rate.per().value.set('H');
  // Resetting clears the state of the fields, such as touched and dirty, but not their values; the
  // amount mustn't fall back to the stored 41,600 either.
  form().reset();
  expect(dialog['annualPay']()).toBe('$62,400.00');
});

// Fields that belong together are kept together. With a typed rate of 30, 'H' has to stay even
// though the reload brings 'Y', or 30 an hour would turn into 30 a year. Likewise the new job COOK
// mustn't take over the start date of BAKE.
it.each([
  ['pay of an hour', 'rate', { payRate: 30 }, { payRate: 30, per: 'H' }],
  ['job with its start', 'job', { code: 'COOK' }, { code: 'COOK', start: null }],
] as const)('keeps the %s when somebody else has stored another', async (_, name, typed, kept) => {
  const { compensation, dialog, form } = await open();
  // Merges the typed fields into one group and leaves the other groups as they were read.
  form().value.update((change) => ({ ...change, [name]: { ...change[name], ...typed } }));
  const pay = { currentPerCode: 'Y', currentPayRatePer: '70000.00' };
  // Stands for the change by somebody else: the dialog learns of it with the reload below.
  Object.assign(compensation, {
    ...pay,
    currentJobCode: 'BAKE',
    currentJobStartDate: '01/02/2024',
  });
  await dialog['record'].reload();
  expect(form().value()[name]).toEqual(kept);
});

// Only the method is entered. Amounts and hours that weren't touched go back as the text that was
// read, '25.00' and not 25, and empty dates stay empty. Both reasons are expected to be MERIT, the
// first code on offer.
it('sends a change of the pay method, with all else as it was read', () =>
  expectSent({
    dialog: PayRateChange,
    selectedAction: 'payMethodChange',
    reply: {
      compensationDetailsSection: [
        {
          currentPayRatePer: '25.00',
          currentPerCode: 'H',
          currentStandardHours: '80',
          currentDefaultTimeSheetHours: '',
          currentPayMethodCode: 'H',
          currentSupervisorId: 'E2',
          currentNextPayReview: '03/05/2024',
          currentLastPerformanceReview: '',
          currentNextPerformanceReview: '',
          currentJobCode: 'BAKER',
          currentJobStartDate: '01/02/2023',
          employeeComRecordChecksum: 'c4',
          employeePayRecordChecksum: 'c5',
        },
      ],
      availableReasonCodes: [{ reasonCode: 'MERIT' }, { reasonCode: 'COLA' }],
    },
    enters: { method: 'S' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeComRecordChecksum: 'c4',
      employeePayRecordChecksum: 'c5',
      newNextPerformanceReview: '',
      newNextPayReview: '03/05/2024',
      newLastPerformanceReview: '',
      newSupervisorId: 'E2',
      newStandardHours: '80',
      newPayPerCode: 'H',
      newDefaultTimeSheetHours: '',
      payRateEffectiveDate: '',
      payRateChangeReasonCode: 'MERIT',
      newPayRate: '25.00',
      newPayMethodCode: 'S',
      newJobCode: 'BAKER',
      jobChangeReasonCode: 'MERIT',
      jobChangeStartDate: '01/02/2023',
    },
  }));

it('refuses pay and hours below zero', async () => {
  const { dialog } = await open();
  // Switches to editing the rate before the negative values are tried, so the rate's own field is
  // tested along with both kinds of hours.
  dialog['editsRate'].set(true);
  expectRefused(dialog['form'], ['rate.payRate', 'standardHours', 'timesheetHours'], [-5]);
});
