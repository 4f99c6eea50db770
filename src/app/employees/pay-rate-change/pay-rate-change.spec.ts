/*
 * Checks how PayRateChange works out the annual pay and what becomes of an edited rate when the
 * back office refuses to save it. Each test calls open(), which creates the dialog over a stub
 * service and hands back the record that the stub answers from. Changing that record after opening
 * plays the part of another user's save. Bracket notation, as in dialog['form'], reaches protected
 * members that TypeScript would otherwise refuse.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom, of } from 'rxjs';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { ClientEmployeePayrateService } from '../client-employee-payrate-service';
import { PayRateChange } from './pay-rate-change';

const hourly = {
  currentPayPeriodCode: 'B',
  currentPayRatePer: '20.00',
  currentPerCode: 'H',
  currentStandardHours: '80',
  currentAnnualPayRate: '41600.00',
};

async function open() {
  // A copy for each test, since one of them writes to it and hourly must stay as it is for the
  // next.
  const compensation = { ...hourly };
  const reply = (responseBody: object) => of({ JSONOUT: { responseBody } });
  const service = {
    // Copies the record when called, so a read after a change brings the changed values.
    getEmployeePayRateChange: () => reply({ compensationDetailsSection: [{ ...compensation }] }),
    setEmployeePayRateChange: () => reply({ errorMessage: ['Changed by someone else.'] }),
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
  fixture.componentRef.setInput('clientEmployee', { employeeId: 'E1', clientId: '9' });
  fixture.componentRef.setInput('selectedAction', 'payRateChange');
  const dialog = fixture.componentInstance;
  await fixture.whenStable();
  return { compensation, dialog, form: dialog['form'] };
}

it('keeps the annual pay that was worked out last, also beside a saved rate', async () => {
  const { dialog, form } = await open();
  expect(dialog['annualPay']()).toBe('$41,600.00');
  dialog['editsRate'].set(true);
  // 30 an hour × 80 hours × 26 gives 62,400, just as 20 gives 41,600.
  form.payRate().value.set(30);
  expect(dialog['annualPay']()).toBe('$62,400.00');
  form.per().value.set('D');
  expect(dialog['annualPay']()).toBe('$62,400.00');
  form.per().value.set('H');
  form().reset();
  expect(dialog['annualPay']()).toBe('$62,400.00');
});

it.each([
  ['keeps a rate that was refused, and tells the one of somebody else', 'H', 30, '$70,000.00'],
  ['takes the rate with a unit that somebody else has stored', 'Y', 70_000, undefined],
])('%s', async (_, currentPerCode, rate, told) => {
  const { compensation, dialog, form } = await open();
  dialog['editsRate'].set(true);
  form.payRate().value.set(30);
  Object.assign(compensation, { currentPerCode, currentPayRatePer: '70000.00' });
  await firstValueFrom(dialog['save']());
  expect(form().value()).toMatchObject({ per: currentPerCode, payRate: rate });
  // Takes the first dollar amount of the text; the closing \d leaves out a full stop behind it.
  // Without a text there is no match, hence undefined.
  expect(/\$[\d,.]+\d/.exec(dialog['sinceThen']()?.text ?? '')?.[0]).toBe(told);
});
