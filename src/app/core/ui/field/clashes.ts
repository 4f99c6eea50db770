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
 * `draft` of a `replyTo`); where it edits no record, the checksums of `record` tell of a change, and the
 * `facts` that stand beside the form of what has changed.
 */
export function clashTeller(
  form: () => FieldTree<unknown>,
  record?: () => unknown,
  facts: () => readonly Fact[] = () => [],
) {
  const words = inject(WORDS);
  const lines = signal<readonly string[] | undefined>(undefined);
  const draft = computed(() => form()().value as Partial<Draft<object>>);
  const isGone = computed(() => !!draft().isGone?.());
  const seen = computed(() => ({
    checksums: draft().clashes ? '' : checksumsIn(record?.()),
    facts: facts(),
  }));
  const heardOf = linkedSignal<ReturnType<typeof seen>, ReturnType<typeof seen>>({
    source: seen,
    computation: (now, previous) => (previous?.value.checksums ? previous.value : now),
  });
  // They count from the first reading on.
  effect(() => void heardOf());

  const linesToTell = (): string[] | undefined => {
    const { clashes, known, heard } = draft();
    if (clashes) {
      const lines = clashLines(form(), clashes(), known?.());
      if (!lines.length) return undefined;
      heard!();
      return lines.filter(Boolean);
    }
    const [before, now] = [heardOf(), seen()];
    if (before.checksums === now.checksums) return undefined;
    heardOf.set(now);
    return now.facts
      .filter(({ text }, at) => text !== before.facts[at]?.text)
      .map(({ label, text }) => `${label}: ${text}`);
  };

  const clashText = (outcome?: SaveMessage['outcome']): string => {
    const { txt_clash, txt_clash_own, txt_clash_again } = words();
    // What failed, or has no answer, may be stored all the same.
    const isOwn = outcome === 'failed' || outcome === 'unanswered';
    // The message is markup, what somebody has entered isn't.
    const told = lines()?.map(
      (line) => `• ${line.replaceAll('&', '&amp;').replaceAll('<', '&lt;')}`,
    );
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

/** A part of a record that a screen shows beside the form. */
export interface Fact {
  label: string;
  text: string;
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
 * The caption and the stored value of each field that shows a part which somebody else has changed, and has
 * another value; an empty line for what can't be seen now, and none for what has no meaning beside the other
 * entries.
 */
function clashLines(field: FieldTree<unknown>, stored: unknown, known: unknown): string[] {
  const [binding] = field().formFieldBindings();
  const shown = field().metadata(TOLD)?.() ?? (binding && fieldAt(binding.element));
  if (shown) {
    const text = shown.textOf(stored as never);
    return text === undefined ? [] : [`${shown.label()}: ${text || '–'}`];
  }
  if (field().hidden()) return [];
  if (!stored || typeof stored !== 'object') return [''];
  // Of a list, the user may have the end still that somebody else has removed.
  const parts = Array.isArray(stored) ? Object.assign([], known, stored) : stored;
  const [now, before, entered] = [stored, known, field().value()] as Record<string, unknown>[];
  const inside = field as FieldTree<Record<string, unknown>>;
  return Object.keys(parts)
    .filter((name) => [before, entered].every((other) => !isSame(now[name], other?.[name])))
    .flatMap((name) => {
      const member = inside[name];
      return member ? clashLines(member, now[name], before?.[name]) : [''];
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
