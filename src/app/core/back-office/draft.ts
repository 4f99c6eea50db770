import { computed, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import { isSame } from './is-same';

/** The model of a form that edits a record while others may change it, too. */
export interface Draft<Model> extends WritableSignal<Model> {
  /**
   * What somebody else has stored where the user has something else, and hasn't heard of it: each such
   * member as it is stored by now. A press would replace it unseen.
   */
  clashes: Signal<Partial<Model>>;
  /** The user has heard of them. */
  heard: () => void;
}

/** A record in three versions. Its members are compared whole: half an address is nobody's. */
interface Versions<Model> {
  /** As it was read last. */
  stored: Model;
  /** As far as the user knows what is stored. */
  known: Model;
  edited: Model;
}

/**
 * Edits what `read` gives. What is read anew replaces what the user hasn't changed; the draft begins anew
 * with another `question`.
 *
 *     protected readonly form = form(draftOf(() => changeable(this.worksite())));
 */
export function draftOf<Model extends object>(
  read: () => Model,
  question?: () => unknown,
): Draft<Model> {
  const versions = linkedSignal<{ question: unknown; stored: Model }, Versions<Model>>({
    source: () => ({ question: question?.(), stored: read() }),
    computation: ({ question, stored }, previous) =>
      previous && previous.source.question === question
        ? renewed(previous.value, stored)
        : { stored, known: stored, edited: stored },
  });
  const model = linkedSignal(() => versions().edited, {
    set: (edited) =>
      versions.update(({ stored, known }) => ({
        stored,
        // A form that begins anew shows all that is stored.
        known: isSame(edited, stored) ? stored : known,
        edited,
      })),
  });
  return Object.assign(model, {
    clashes: computed(() => clashesIn(versions())),
    heard: () => versions.update((all) => ({ ...all, known: all.stored })),
  });
}

function renewed<Model extends object>(
  { stored: before, known, edited }: Versions<Model>,
  stored: Model,
): Versions<Model> {
  const changed = membersOf(stored).filter((name) => !isSame(edited[name], before[name]));
  const isSeen = (name: keyof Model) =>
    !changed.includes(name) || isSame(edited[name], stored[name]);
  return {
    stored,
    known: { ...known, ...picked(stored, isSeen) },
    edited: { ...stored, ...picked(edited, (name) => changed.includes(name)) },
  };
}

function clashesIn<Model extends object>({ stored, known, edited }: Versions<Model>) {
  return picked(
    stored,
    (name) => !isSame(stored[name], known[name]) && !isSame(stored[name], edited[name]),
  );
}

function picked<Model extends object>(record: Model, isWanted: (name: keyof Model) => boolean) {
  const wanted = membersOf(record).filter(isWanted);
  return Object.fromEntries(wanted.map((name) => [name, record[name]])) as Partial<Model>;
}

function membersOf<Model extends object>(record: Model) {
  return Object.keys(record) as (keyof Model)[];
}
