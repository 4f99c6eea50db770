import { Directive, inject } from '@angular/core';
import { type SchemaPath, validate } from '@angular/forms/signals';
import { SelectBox } from '../../core/ui/select-box/select-box';

/**
 * For the list from which the pays of a month are chosen: it closes with the fifth, since no month has more.
 *
 *     <app-select-box appPayPeriods multiple allText="All Periods" … />
 */
@Directive({ selector: 'app-select-box[appPayPeriods]' })
export class PayPeriods {
  constructor() {
    const list = inject<SelectBox<string, readonly string[]>>(SelectBox);
    list.value.subscribe(({ length }) => {
      if (length === 5) list.open.set(false);
    });
  }
}

/** The rule of such a list. */
export function requirePeriods(
  path: SchemaPath<string[]>,
){
  validate(path, ({ value }) => (value().length ? undefined : { kind: 'required' }));
}
