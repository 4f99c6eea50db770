import { inject, ModelSignal } from '@angular/core';
import { FORM_FIELD, transformedValue } from '@angular/forms/signals';

/**
 * What the user has typed into a field that holds something else than text. `read` gives `undefined` for
 * what it can't read: the field is then empty and wrong, of the given kind, and counts as changed.
 */
export function typedValue<Value, Typed>(
  value: ModelSignal<Value | null>,
  kind: string,
  read: (typed: Typed) => Value | null | undefined,
  show: (value: Value | null) => Typed,
) {
  const formField = inject(FORM_FIELD, { self: true, optional: true });
  return transformedValue<Value | null, Typed>(value, {
    parse: (typed) => {
      const found = read(typed);
      if (found !== undefined) return { value: found };
      // An empty field stays empty, which its form wouldn't notice.
      formField?.state().markAsDirty();
      return { value: null, error: { kind } };
    },
    format: show,
  });
}
