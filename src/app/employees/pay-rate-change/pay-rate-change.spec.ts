import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { ClientEmployeePayrateService } from '../client-employee-payrate-service';
import { PayRateChange } from './pay-rate-change';

it('keeps the annual pay that was worked out last, also beside a saved rate', async () => {
  const compensation = {
    currentPayPeriodCode: 'B',
    currentPayRatePer: '20.00',
    currentPerCode: 'H',
    currentStandardHours: '80',
    currentAnnualPayRate: '41600.00',
  };
  const reply = { JSONOUT: { responseBody: { compensationDetailsSection: [compensation] } } };
  const service = { getEmployeePayRateChange: () => of(reply), getEmployeeListDetails: () => of() };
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
  const form = dialog['form'];
  await fixture.whenStable();
  expect(dialog['annualPay']()).toBe('$41,600.00');
  dialog['editsRate'].set(true);
  form.payRate().value.set(30);
  expect(dialog['annualPay']()).toBe('$62,400.00');
  form.per().value.set('D');
  expect(dialog['annualPay']()).toBe('$62,400.00');
  form.per().value.set('H');
  form().reset();
  expect(dialog['annualPay']()).toBe('$62,400.00');
});
