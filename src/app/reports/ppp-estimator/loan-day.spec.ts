/*
 * Drives the date field of a loan's first day through real input, focus and blur events, with the
 * real Estimate behind it and only its service replaced. The tests show when a typed day reaches
 * the estimate, and when the user is asked before other entries are cleared.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Estimate } from './estimate';
import { LoanDay } from './loan-day';
import { PppLoanEstimatorService } from './ppp-loan-estimator-service';

/** The field of the loan's first day. */
async function open() {
  // No estimate has been saved, so the first day typed has nothing to clear and no question comes
  // up.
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
  // The texts follow each other without a wait, so the page is drawn only after the last of them.
  const type = async (...texts: string[]) => {
    field.focus();
    for (const text of texts) {
      field.value = text;
      field.dispatchEvent(new Event('input', { bubbles: true }));
    }
    await fixture.whenStable();
  };
  const leave = () => {
    field.blur();
    return fixture.whenStable();
  };
  return { estimate, field, type, leave };
}

it('keeps a text that follows a whole day before the page is drawn', async () => {
  const { field, type } = await open();
  await type('02/15/2021', '02/15/202');
  expect(field.value).toBe('02/15/202');
});

it('asks before a corrected day clears other entries, but not while it is typed', async () => {
  const { estimate, field, type, leave } = await open();
  const ask = vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Cancel');
  await type('02/10/2021');
  await leave();
  // Gives the loan an entry that a new first day would clear; without one there would be nothing
  // to ask about.
  estimate.update({ lender: 'First Bank' });
  for (const text of ['02/1/2021', '02/15/2021']) {
    await type(text);
    expect(field.value).toBe(text);
    expect(estimate.hasWrongDate()).toBe(true);
  }
  expect(ask).not.toHaveBeenCalled();

  // The press that has left the field may have opened the calendar of another one.
  const calendar = document.body.appendChild(document.createElement('ngb-datepicker'));
  onTestFinished(() => calendar.remove());
  await leave();
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce());
  // Cancel brings the former day back into the field, and with it the wrong date is gone.
  await vi.waitFor(() => expect(field.value).toBe('02/10/2021'));
  expect(estimate.hasWrongDate()).toBe(false);
  ask.mockResolvedValue('Continue');
  await type('02/15/2021');
  await leave();
  await vi.waitFor(() => expect(estimate.loan().lender).toBe(''));
  expect(estimate.loan()).toMatchObject({ start: { day: 15 }, wrong: {} });
});
