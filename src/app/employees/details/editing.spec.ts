/*
 * Runs `editingOf` on a one-field form with a hand-made record, saving once while the required
 * field is empty and once when it is filled, to show that only the valid form has its change sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, required } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { of, switchMap } from 'rxjs';
import { editingOf } from './editing';

it('sends no record that breaks a rule', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideRouter([])] });
  const { sizes, editing } = TestBed.runInInjectionContext(() => {
    const known = () => ({ shirt: 'M' });
    const reload = () => Promise.resolve();
    const record = { data: known, known, message: () => undefined, reload };
    const sizes = form(signal({ shirt: 'M' }), ({ shirt }) => required(shirt));
    const read = () => record.known();
    return { sizes, editing: editingOf(record, read, sizes, () => sizes.shirt()) };
  });
  const sent = vi.fn(() => of({}));
  // `switchMap` calls the spy only once the observable is subscribed to, so the spy's count tells
  // whether `save` got as far as sending.
  const save = () => editing.save(of(null).pipe(switchMap(sent)));
  editing.start();
  sizes.shirt().value.set('');
  await save();
  expect(sent).not.toHaveBeenCalled();
  expect(sizes.shirt().touched()).toBe(true);
  sizes.shirt().value.set('L');
  await save();
  expect(sent).toHaveBeenCalledOnce();
  expect(editing.isOn()).toBe(false);
});
