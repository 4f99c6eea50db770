/*
 * Checks the badge at its limits: nothing for 0, the exact number at 99, the short form from 100.
 */
import { TestBed } from '@angular/core/testing';
import { CountBadge } from './count-badge';

it.each([
  [0, ''],
  [99, '99'],
  [100, '99+'],
])('shows %i as "%s"', (count, text) => {
  const fixture = TestBed.createComponent(CountBadge);
  fixture.componentRef.setInput('count', count);
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent.trim()).toBe(text);
});
