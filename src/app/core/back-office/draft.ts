import { computed, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import { isSame } from './is-same';

/** The model of a form that edits a record while others may change it, too. */
export interface Draft<Model> extends WritableSignal<Model> {
  /**
   * What somebody else has stored where the user has something else, and hasn't heard of it: each such
   * member as it is stored by now. A press would replace it unseen.
   */
  clashes: Signal<Partial<Model>>;
  /** As far as the user knows what is stored. */
  known: Signal<Model>;
  /** The user has heard of them. */
  heard: () => void;
  /** Somebody else has deleted the record. The draft stays as it was. */
  isGone: Signal<boolean>;
}

/** A record in three versions. Its members are compared whole: half an address is nobody's. */
interface Versions<Model> {
  /** As it was read last. */
  stored: Model;
  /** As far as the user knows what is stored. */
  known: Model;
  /** As it was before the user changed it. What they have stored without an answer stays theirs. */
  begun: Model;
  edited: Model;
  isGone?: boolean;
}

/**
 * Edits what `read` makes of a record, or of none when one is added. What is read anew replaces what the
 * user hasn't changed; the draft begins anew with another `question`.
 *
 *     protected readonly form = form(draftOf(this.worksite, changeable));
 */
export function draftOf<Stored, Model extends object>(
  record: () => Stored | undefined,
  read: (record: Stored | undefined) => Model,
  question?: () => unknown,
): Draft<Model> {
  const versions = linkedSignal<
    { question: unknown; isThere: boolean; stored: Model },
    Versions<Model>
  >({
    source: () => {
      const stored = record();
      return { question: question?.(), isThere: !!stored, stored: read(stored) };
    },
    computation: ({ question, isThere, stored }, previous) => {
      if (!previous || previous.source.question !== question) {
        return { stored, known: stored, begun: stored, edited: stored };
      }
      const { source, value } = previous;
      const isGone = !isThere && (source.isThere || value.isGone);
      return isGone ? { ...value, isGone } : renewed(value, stored);
    },
  });
  const model = linkedSignal(() => versions().edited, {
    set: (edited) =>
      versions.update((all) => {
        const { stored } = all;
        // A form that begins anew shows all that is stored.
        const isNew = isSame(edited, stored);
        return { ...all, ...(isNew && { known: stored, begun: stored }), edited };
      }),
  });
  return Object.assign(model, {
    clashes: computed(() => clashesIn(versions())),
    known: computed(() => versions().known),
    heard: () => versions.update((all) => ({ ...all, known: all.stored })),
    isGone: computed(() => !!versions().isGone),
  });
}

/** What a draft becomes, and what clashes, when `stored` takes the place of what was `read`. */
export function mergeVersions<Model extends object>({
  read,
  entered,
  stored,
}: Readonly<Record<'read' | 'entered' | 'stored', Model>>) {
  const versions = renewed({ stored: read, known: read, begun: read, edited: entered }, stored);
  return { merged: versions.edited, clashes: clashesIn(versions) };
}

function renewed<Model extends object>(
  { stored: before, known, begun, edited }: Versions<Model>,
  stored: Model,
): Versions<Model> {
  const isChanged = (name: keyof Model) =>
    !isSame(edited[name], before[name]) || !isSame(edited[name], begun[name]);
  const isSeen = (name: keyof Model) => !isChanged(name) || isSame(edited[name], stored[name]);
  return {
    stored,
    known: { ...known, ...picked(stored, isSeen) },
    begun: { ...stored, ...picked(begun, isChanged) },
    edited: { ...stored, ...picked(edited, isChanged) },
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
