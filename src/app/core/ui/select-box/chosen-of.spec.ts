import { signal } from '@angular/core';
import { chosenOf } from './chosen-of';

it('keeps a choice while the list still has it, and begins with the first entry', () => {
  const years = signal<readonly number[] | undefined>(undefined);
  const year = chosenOf(years);
  expect(year()).toBeNull();
  years.set([2026, 2025]);
  expect(year()).toBe(2026);
  year.set(2025);
  years.set([2027, 2026, 2025]);
  expect(year()).toBe(2025);
  years.set([2027, 2026]);
  expect(year()).toBe(2027);
});
