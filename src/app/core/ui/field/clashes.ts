import { computed, effect, inject, linkedSignal, signal, type Signal } from '@angular/core';
import {
  createMetadataKey,
  metadata,
  type FieldTree,
  type SchemaPath,
} from '@angular/forms/signals';
import type { Draft } from '../../back-office/draft';
import { isSame } from '../../back-office/is-same';
import type { SaveMessage } from '../../back-office/save';
import { joined } from '../text/texts';
import { WORDS } from '../words';
import { fieldAt } from './field';

/**
 * For whatever saves a form: a press never replaces what the user hasn't heard of. `tell` names once what
 * somebody else has stored where the user has something else. A press that has to tell it sends nothing,
 * and one that wasn't saved tells it beside the reason. The model of the form is a draft (`draftOf`, or
 * `draft` of a `replyTo`); where it edits no record, the checksums of `record` tell of a change.
 */
export function clashTeller(form: () => FieldTree<unknown>, record?: () => unknown) {
  const words = inject(WORDS);
  const lines = signal<readonly string[] | undefined>(undefined);
  const draft = computed(() => form()().value as Partial<Draft<object>>);
  const isGone = computed(() => !!draft().isGone?.());
  const checksums = computed(() => (draft().clashes ? '' : checksumsIn(record?.())));
  const heardChecksums = linkedSignal<string, string>({
    source: checksums,
    computation: (now, previous) => previous?.value || now,
  });
  // They count from the first reading on.
  effect(() => void heardChecksums());

  const linesToTell = (): string[] | undefined => {
    const { clashes, heard } = draft();
    if (clashes) {
      const stored = clashes();
      const lines = Object.keys(stored).length ? clashLines(form(), stored) : [];
      if (!lines.length) return undefined;
      heard!();
      return lines.filter(Boolean);
    }
    if (heardChecksums() === checksums()) return undefined;
    heardChecksums.set(checksums());
    return [];
  };

  const clashText = (outcome?: SaveMessage['outcome']): string => {
    const { txt_clash, txt_clash_own, txt_clash_again } = words();
    // What failed, or has no answer, may be stored all the same.
    const isOwn = outcome === 'failed' || outcome === 'unanswered';
    const told = lines()?.map((line) => `• ${line}`);
    return told ? [isOwn ? txt_clash_own : txt_clash, ...told, txt_clash_again].join('\n') : '';
  };

  return {
    /** Somebody else has deleted the record: it can't be saved any more. */
    isGone,
    /** Answers whether there was something to tell. */
    tell(): boolean {
      lines.set(linesToTell());
      return !!lines();
    },
    /** What became of the latest change, with what was told. */
    beside(message: () => SaveMessage | undefined): Signal<SaveMessage | undefined> {
      return computed(() => {
        const told = message();
        const clash = isGone() ? words().txt_gone : clashText(told?.outcome);
        return clash
          ? {
              type: 'warning',
              outcome: 'refused',
              ...told,
              text: joined('\n\n', told?.text, clash),
            }
          : told;
      });
    },
  };
}

interface Told<Stored> {
  label: () => string;
  /** Nothing for what says the same as the user's entries. */
  textOf: (stored: Stored) => string | undefined;
}

const TOLD = createMetadataKey<Told<never>>();

/**
 * For the rules of a form: how a member is told that no single field shows.
 *
 *     toldAs(person.home, () => 'Home Address', lineOf);
 */
export function toldAs<Value>(
  path: SchemaPath<Value>,
  label: Told<Value>['label'],
  textOf: Told<Value>['textOf'],
): void {
  metadata(path, TOLD, () => ({ label, textOf }));
}

/**
 * The caption and the stored value of each field that shows a part of it and has another value; an empty
 * line for what can't be seen now, and none for what has no meaning beside the other entries.
 */
function clashLines(field: FieldTree<unknown>, stored: unknown): string[] {
  const [binding] = field().formFieldBindings();
  const shown = field().metadata(TOLD)?.() ?? (binding && fieldAt(binding.element));
  if (shown) {
    const text = shown.textOf(stored as never);
    return text === undefined ? [] : [`${shown.label()}: ${text || '–'}`];
  }
  if (field().hidden()) return [];
  if (!stored || typeof stored !== 'object') return [''];
  const entered = field().value() as Record<string, unknown> | undefined;
  const inside = field as FieldTree<Record<string, unknown>>;
  const others = Object.entries(stored).filter(([name, value]) => !isSame(value, entered?.[name]));
  // The user's list may only be longer.
  if (!others.length) return [''];
  return others.flatMap(([name, value]) => {
    const member = inside[name];
    return member ? clashLines(member, value) : [''];
  });
}

function checksumsIn(record: unknown): string {
  const found: unknown[] = [];
  JSON.stringify(record, (name, value) => {
    if (/checksum$/i.test(name)) found.push(value);
    return value;
  });
  return found.join(' ');
}
