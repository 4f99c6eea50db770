import { DestroyRef, effect, inject, type ModelSignal } from '@angular/core';
import { FORM_FIELD, transformedValue, type ParseResult } from '@angular/forms/signals';
import { Entries } from './entries';
import type { Field } from './field';

/**
 * What the user has typed into a field that holds something else than text. Where `read` gives an error
 * without a value, the field keeps the one that it had. A text that can't be read stops the press that would
 * send the field, also when the field has gone.
 */
export function typedValue<Value, Typed>(
  field: Field & { readonly value: ModelSignal<Value> },
  read: (typed: Typed) => ParseResult<Value>,
  show: (value: Value) => Typed,
) {
  const formField = inject(FORM_FIELD, { self: true, optional: true });
  const entries = inject(Entries);
  effect((onCleanup) => {
    if (field.unreadable().length && !field.isLocked()) onCleanup(entries.add(field));
  });
  const typed = transformedValue<Value, Typed>(field.value, {
    parse: (typed) => {
      const result = read(typed);
      // The value may be the same as before, which its form wouldn't notice.
      if (result.error) formField?.state().markAsDirty();
      return result;
    },
    format: show,
  });
  inject(DestroyRef).onDestroy(() => {
    if (typed.parseErrors().length && !field.isLocked()) entries.keep(field, String(typed()));
  });
  return typed;
}
