import { Directive, inject } from '@angular/core';
import { required, validate, type SchemaPath } from '@angular/forms/signals';
import { SelectBox } from '../../core/ui/select-box/select-box';

/**
 * Pays of a month, chosen from a list that closes with the fifth, since no month has more:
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

/** The rule for such a field. */
export function somePeriod(path: SchemaPath<string[]>): void {
  required(path);
  validate(path, ({ value }) => (value().length ? undefined : { kind: 'required' }));
}
