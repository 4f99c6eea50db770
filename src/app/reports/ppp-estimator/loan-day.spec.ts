import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Estimate } from './estimate';
import { LoanDay } from './loan-day';
import { PppLoanEstimatorService } from './ppp-loan-estimator-service';

it('keeps a text that follows a whole day before the page is drawn', async () => {
  const service = { getLoanEstimatorUserFormData: () => of({ content: [] }) };
  TestBed.configureTestingModule({
    providers: [Estimate, { provide: PppLoanEstimatorService, useValue: service }],
  });
  const estimate = TestBed.inject(Estimate);
  estimate.type.set('SECOND');
  const fixture = TestBed.createComponent(LoanDay);
  fixture.componentRef.setInput('name', 'start');
  fixture.componentRef.setInput('label', 'Loan start date');
  await fixture.whenStable();

  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  for (const text of ['02/15/2021', '02/15/202']) {
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
  await fixture.whenStable();
  expect(field.value).toBe('02/15/202');
});
