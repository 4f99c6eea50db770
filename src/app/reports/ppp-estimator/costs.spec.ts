/*
 * Renders the costs section with a real Estimate on a stubbed service that answers with no saved
 * records and no figures, then types into one count and reads the result from both field and
 * estimate.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Costs } from './costs';
import { Estimate } from './estimate';
import { PppLoanEstimatorService } from './ppp-loan-estimator-service';

it('keeps a count that is typed into an empty field and left before the page is drawn', async () => {
  const service = {
    getLoanEstimatorUserFormData: () => of({ content: [] }),
    getPPPLoanEstimatorData: () => of({ content: [] }),
  };
  TestBed.configureTestingModule({
    providers: [Estimate, { provide: PppLoanEstimatorService, useValue: service }],
  });
  const estimate = TestBed.inject(Estimate);
  estimate.type.set('SECOND');
  // The null stands for a count already emptied, the state in which leaving the field would drop
  // the entry.
  estimate.update({ start: { year: 2021, month: 2, day: 15 }, fte: { over100K: null } });
  const fixture = TestBed.createComponent(Costs);
  await fixture.whenStable();

  const page = fixture.nativeElement as HTMLElement;
  const labels = [...page.querySelectorAll('label')];
  const field = labels.find((label) => label.textContent.includes('over $100K'))!
    .control as HTMLInputElement;
  field.value = '3.2';
  // Both events fire without an await between them, so leaving is handled before the typed 3.2 is
  // drawn.
  for (const event of ['input', 'focusout']) {
    field.dispatchEvent(new Event(event, { bubbles: true }));
  }
  await fixture.whenStable();
  expect(field.value).toBe('3.2');
  expect(estimate.forgiveness().fte.total).toBe(3.2);
});
