/*
 * Renders the typed field and its box on a real ImportReview, then types, ticks and unticks.
 */
import { TestBed } from '@angular/core/testing';
import { ExceptionFix } from './exception-fix';
import type { ImportException } from './import-exceptions';
import { ImportReview } from './import-review';

it('takes in again what was typed before the line was left out', async () => {
  const fixture = TestBed.createComponent(ExceptionFix);
  const review = new ImportReview();
  const exception = { key: 'rate', fix: 'number', lines: [{}] } as unknown as ImportException;
  const inputs = { review, exception, lists: { canLeaveOut: true } };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // The order follows the template: the text field stands before the box.
  const [field, box] = page.querySelectorAll('input');

  // Setting the value fires no event, so the input event is sent by hand.
  field.value = '12.5';
  field.dispatchEvent(new Event('input'));
  // The tick follows without a wait, so no rendering has read the typed value in between.
  box.click();
  await fixture.whenStable();
  expect(review.isLeftOut(exception)).toBe(true);
  expect([field.value, field.disabled]).toEqual(['12.5', true]);
  box.click();
  expect(review.choiceOf(exception)).toBe('12.5');
});
