/*
 * Checks when a publishing form is valid and what it would send, without drawing a component. The
 * form is made in an injection context around an optional row, and the tests set and read its
 * fields directly.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import type { DocumentTreeRow } from './document-row';
import type { DocumentStore } from './document-store';
import { PublishingForm } from './publishing-form';

const day = (dayOfMonth: number) => ({
  year: new Date().getFullYear(),
  month: 6,
  day: dayOfMonth,
});
const store = () => ({ startsToday: false, texts: {} as DocumentStore['texts'] });
const formOf = (row?: DocumentTreeRow) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  return TestBed.runInInjectionContext(() => new PublishingForm(store, () => row));
};

// Unpublished, an empty start is no error, as the field is disabled. A start in 1999 passes
// without an end, because its lower bound applies only once an end is set; with an end it fails.
it.each([
  [false, null, null, true],
  [true, null, null, false],
  [true, day(2), null, true],
  [true, day(2), day(2), true],
  [true, day(2), day(1), false],
  [true, day(2), { ...day(2), year: 2999 }, false],
  [true, { ...day(2), year: 1999 }, null, true],
  [true, { ...day(2), year: 1999 }, day(2), false],
])('published %s from %o to %o can be sent: %s', (publish, start, end, isValid) => {
  const form = formOf();
  form.fields().value.set({ publish, notify: false, start, end });
  expect(form.fields().valid()).toBe(isValid);
});

it('sends no dates for a document that is withdrawn', () => {
  const form = formOf({
    ItemType: 'FILE',
    ChildName: 'Handbook',
    publishToEmployee: true,
    startDate: '2026-03-07T00:00:00',
    endDate: '',
    notifiedEmployeeDate: '03/08/2026',
  });
  expect([form.notifiedOn(), form.fields.notify().disabled()]).toEqual(['03/08/2026', true]);
  expect(form.value()).toMatchObject({ startDate: '03/07/2026', endDate: '' });
  // Only the checkbox changes: the start field still holds March 7, and the value leaves it out.
  form.fields.publish().value.set(false);
  expect(form.value()).toMatchObject({ publishToEmployee: false, startDate: '' });
});
