import {
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  type ModelSignal,
  untracked,
} from '@angular/core';
import { FORM_FIELD, transformedValue, type ParseResult } from '@angular/forms/signals';
import { isSame } from '../../back-office/is-same';
import { Entries } from './entries';
import type { Field } from './field';

/**
 * What the user has typed into a field that holds something else than text. Where `read` gives an error, the
 * field keeps the value that it had. A text that can't be read stops the press that would send the field, also
 * when the field has gone. It stays while the value does: fields of another record are drawn anew.
 */
export function typedValue<Value, Typed>(
  field: Field & { readonly value: ModelSignal<Value> },
  read: (typed: Typed) => ParseResult<Value>,
  show: (value: Value) => Typed,
) {
  const formField = inject(FORM_FIELD, { self: true, optional: true });
  const entries = inject(Entries);
  /** What was typed last, while it can't be read. */
  let unread: string | undefined;
  /** What has been read of the text since the user came into the field, and what it held before. */
  let taken: Value | undefined;
  let before: Value;
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  for (const event of ['focusin', 'change']) {
    host.addEventListener(event, () => (taken = undefined));
  }
  // A day that is read again is a new record of the same day: the text stays.
  const value = Object.assign(computed(field.value, { equal: isSame }), { set: field.value.set });
  const typed = transformedValue<Value, Typed>(value as ModelSignal<Value>, {
    parse: (typed) => {
      const result = read(typed);
      // The value may be the same as before, which its form wouldn't notice.
      if (result.error) formField?.state().markAsDirty();
      unread = result.error && `${field.fullName()}: "${typed}"`;
      entries.drop(field);
      // Of "100,00", which can't be read, the beginning could. What has come since from elsewhere stays.
      const isOwn = taken !== undefined && isSame(show(field.value()), show(taken));
      if (!isOwn) before = field.value();
      taken = result.value;
      return result.error && isOwn ? { ...result, value: before } : result;
    },
    format: show,
  });
  const keep = () => {
    if (unread && !field.isLocked()) entries.keep(field, unread);
    unread = undefined;
  };
  effect(() => {
    if (typed.parseErrors().length || !unread) return;
    // Another value has taken its place, unless the user has given up the whole form.
    if (untracked(() => formField?.state().dirty() === false)) unread = undefined;
    untracked(keep);
  });
  const end = entries.add(field);
  inject(DestroyRef).onDestroy(() => {
    if (typed.parseErrors().length) keep();
    end();
  });
  return typed;
}
