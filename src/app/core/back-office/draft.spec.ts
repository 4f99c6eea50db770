/*
 * Plays through edits of one record by the user and somebody else, and checks what the form holds
 * and which stored members clash with it. Steps write either to the draft or to the signal of the
 * stored record, and only the state after the last one is compared. Signals compute lazily, so it
 * matters when the draft is read in between.
 */
import { signal } from '@angular/core';
import { draftOf } from './draft';

const home = { street: '1 Elm St', unit: '' };
const read = { name: 'Ann', home };

type Person = typeof read;

/** Each step is somebody's: what the user types, what is read by now, or the user hearing of clashes. */
type Step = { types: Partial<Person> } | { reads: Partial<Person> } | 'hears';

// A row holds its name, the steps, the expected draft and the expected clashes. Where the user
// goes back, Cy is typed and Bea is read, so `known` stays Ann; typing Ann again still differs
// from the stored Bea, which therefore clashes.
it.each<[string, Step[], Person, Partial<Person>]>([
  ['nobody changes anything', [{ reads: {} }], read, {}],
  ['somebody else changes it', [{ reads: { name: 'Bea' } }], { name: 'Bea', home }, {}],
  ['the user does', [{ types: { name: 'Cy' } }, { reads: {} }], { name: 'Cy', home }, {}],
  [
    'each changes something else',
    [{ types: { name: 'Cy' } }, { reads: { home: { street: '2 Oak St', unit: '' } } }],
    { name: 'Cy', home: { street: '2 Oak St', unit: '' } },
    {},
  ],
  [
    'both change it alike',
    [{ types: { name: 'Bea' } }, { reads: { name: 'Bea' } }],
    { name: 'Bea', home },
    {},
  ],
  [
    'both change it, each to something else',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Bea' } }],
    { name: 'Cy', home },
    { name: 'Bea' },
  ],
  [
    'it is read again after that',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Bea' } }, { reads: { name: 'Bea' } }],
    { name: 'Cy', home },
    { name: 'Bea' },
  ],
  [
    'the user goes back to what was there',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Bea' } }, { types: { name: 'Ann' } }],
    read,
    { name: 'Bea' },
  ],
  [
    'two changes meet in one member',
    [
      { types: { home: { ...home, unit: '4' } } },
      { reads: { home: { street: '2 Oak St', unit: '' } } },
    ],
    { name: 'Ann', home: { ...home, unit: '4' } },
    { home: { street: '2 Oak St', unit: '' } },
  ],
  [
    'the user has heard of it',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Bea' } }, 'hears'],
    { name: 'Cy', home },
    {},
  ],
  [
    'it changes once more after that',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Bea' } }, 'hears', { reads: { name: 'Dan' } }],
    { name: 'Cy', home },
    { name: 'Dan' },
  ],
  [
    'the user has stored it without an answer, and somebody else changes that',
    [{ types: { name: 'Cy' } }, { reads: { name: 'Cy' } }, { reads: { name: 'Bea' } }],
    { name: 'Cy', home },
    { name: 'Bea' },
  ],
  [
    'the user changes what came from somebody else',
    [{ reads: { name: 'Bea' } }, { types: { name: 'Cy' } }, { reads: { name: 'Bea' } }],
    { name: 'Cy', home },
    {},
  ],
  [
    'the form begins anew',
    [
      { types: { name: 'Cy' } },
      { reads: { name: 'Bea' } },
      { types: { name: 'Bea' } },
      { types: { name: 'Eve' } },
    ],
    { name: 'Eve', home },
    {},
  ],
])('when %s, the draft and the clashes say so', (_, steps, edited, clashes) => {
  const stored = signal(read);
  const draft = draftOf(stored, (person) => person!);
  // The first read takes Ann as the starting version. If `stored` changed before it, the draft
  // would simply begin with the new record.
  draft();
  for (const step of steps) {
    if (step === 'hears') draft.heard();
    else if ('types' in step) draft.update((person) => ({ ...person, ...step.types }));
    else stored.set({ ...read, ...step.reads });
    // Makes the draft take in this step on its own; otherwise two reads in a row would be merged
    // as one.
    draft();
  }
  expect(draft()).toEqual(edited);
  expect(draft.clashes()).toEqual(clashes);
});

it('begins anew with another question', () => {
  const stored = signal({ name: 'Ann' });
  const question = signal(1);
  const draft = draftOf(stored, (person) => person!, question);
  draft.set({ name: 'Cy' });
  // The new question alone discards Cy. With the same one, Cy would stay and Bea would clash.
  question.set(2);
  stored.set({ name: 'Bea' });
  expect([draft(), draft.clashes()]).toEqual([{ name: 'Bea' }, {}]);
});

it('stays as it was once somebody else has deleted the record', () => {
  const stored = signal<{ name: string } | undefined>({ name: 'Ann' });
  const draft = draftOf(stored, (person) => ({ name: person?.name ?? '', note: '' }));
  draft.update((person) => ({ ...person, note: 'Late' }));
  // `read` now gives an empty name, which would replace the untouched Ann if the versions weren't
  // kept as they were.
  stored.set(undefined);
  expect([draft(), draft.isGone(), draft.clashes()]).toEqual([
    { name: 'Ann', note: 'Late' },
    true,
    {},
  ]);
  // The record is merged as usual again: the untouched name becomes Bea, while the typed note
  // differs from the empty one read before and stays.
  stored.set({ name: 'Bea' });
  expect([draft(), draft.isGone()]).toEqual([{ name: 'Bea', note: 'Late' }, false]);
});
