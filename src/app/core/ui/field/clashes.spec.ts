import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, hidden } from '@angular/forms/signals';
import { draftOf } from '../../back-office/draft';
import type { SaveMessage } from '../../back-office/save';
import { WORDS } from '../words';
import { clashTeller, toldAs } from './clashes';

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

it('names only what somebody else has changed, not what the user has changed beside it', () => {
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: () => texts }] });
  const told = TestBed.runInInjectionContext(() => {
    const stored = signal({ home: { street: '1 Elm St', city: 'Yuma' } });
    const edited = form(
      draftOf(stored, (person) => person!),
      ({ home }) => {
        toldAs(home.street, () => 'Street', String);
        toldAs(home.city, () => 'City', String);
      },
    );
    edited.home.city().value.set('Tempe');
    stored.set({ home: { street: '<b>2 Oak & Elm', city: 'Yuma' } });
    const clashes = clashTeller(() => edited);
    clashes.tell();
    return clashes
      .beside(() => undefined)()
      ?.text.trim();
  });
  expect(told).toBe('Changed\n• Street: &lt;b>2 Oak &amp; Elm');
});

it('names what stands beside a form that edits no record', () => {
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: () => texts }] });
  const told = TestBed.runInInjectionContext(() => {
    const record = signal({ type: 'Full Time', recordChecksum: 'old' });
    const facts = () => [
      { label: 'Status', text: 'Active' },
      { label: 'Type', text: record().type },
    ];
    const edited = form(signal({ type: 'Part Time' }));
    const clashes = clashTeller(() => edited, record, facts);
    TestBed.tick();
    expect(clashes.tell()).toBe(false);
    record.set({ type: 'Seasonal', recordChecksum: 'new' });
    clashes.tell();
    return clashes
      .beside(() => undefined)()
      ?.text.trim();
  });
  expect(told).toBe('Changed\n• Type: Seasonal');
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
