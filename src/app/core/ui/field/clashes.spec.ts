import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, hidden } from '@angular/forms/signals';
import { draftOf } from '../../back-office/draft';
import type { SaveMessage } from '../../back-office/save';
import { WORDS } from '../words';
import { clashTeller } from './clashes';

const texts = { txt_clash: 'Changed', txt_clash_own: 'Changed by anybody', txt_clash_again: '' };

/** The user has changed a monthly deduction; somebody else has taken all its periods away. */
function clashesWith(share: { isOnce: boolean; periods: string[] }) {
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: () => texts }] });
  return TestBed.runInInjectionContext(() => {
    const stored = signal({ share: { isOnce: false, periods: ['1', '2'] } });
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
}

it.each([
  ['a choice that has no meaning any more', { isOnce: true, periods: ['1'] }, false],
  ['the end of a list', { isOnce: false, periods: ['1', '2', '3'] }, true],
])('tells that somebody else has changed %s: %s', (_, share, isTold) => {
  expect(clashesWith(share).tell()).toBe(isTold);
});

it.each([
  ['refused', 'Changed'],
  ['unanswered', 'Changed by anybody'],
] as const)('after a change that was %s, tells: %s', (outcome, told) => {
  const clashes = clashesWith({ isOnce: false, periods: ['1'] });
  clashes.tell();
  const message: SaveMessage = { type: 'warning', outcome, text: 'Not saved' };
  expect(
    clashes
      .beside(() => message)()
      ?.text.trim(),
  ).toBe(`Not saved\n\n${told}`);
});
