import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, hidden } from '@angular/forms/signals';
import { draftOf } from '../../back-office/draft';
import { WORDS } from '../words';
import { clashTeller } from './clashes';

const monthly = { share: { isOnce: false, periods: ['1', '2'] } };

it.each([
  ['a choice that the user has made without meaning', { isOnce: true, periods: ['1'] }, false],
  ['the end of a list', { isOnce: false, periods: ['1', '2', '3'] }, true],
])('tells that somebody else has changed %s: %s', (_, share, isTold) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: WORDS, useValue: () => ({ txt_clash: 'Changed', txt_clash_again: '' }) },
    ],
  });
  const stored = signal(monthly);
  const clashes = TestBed.runInInjectionContext(() => {
    const draft = draftOf(stored, (deduction) => deduction!);
    const edited = form(draft, (deduction) =>
      hidden(deduction.share.periods, {
        when: ({ valueOf }) => valueOf(deduction.share.isOnce),
      }),
    );
    draft.set({ share });
    stored.set({ share: { ...share, periods: [] } });
    return clashTeller(() => edited);
  });
  expect(clashes.tell()).toBe(isTold);
});
