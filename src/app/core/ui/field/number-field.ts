import { Component, input, model } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { readMoney } from '../../money/money';
import { Field } from './field';
import { ControlOf, FieldFrame } from './field-frame';
import { typedValue } from './typed-value';

const plain = new Intl.NumberFormat('en-US', { maximumFractionDigits: 10 });
const dollars = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 10,
});

/** A number, or `null` while the field is empty. */
@Component({
  selector: 'app-number-field',
  imports: [ControlOf, FieldFrame],
  template: `
    <app-field-frame [of]="this" [unit]="unit()">
      <input
        #field
        class="form-control"
        inputmode="decimal"
        autocomplete="off"
        [placeholder]="placeholder()"
        [appControlOf]="this"
        [disabled]="disabled()"
        [readOnly]="readonly()"
        [value]="typed()"
        (input)="typed.set(field.value)"
      />
    </app-field-frame>
  `,
})
export class NumberField extends Field implements FormValueControl<number | null> {
  readonly value = model<number | null>(null);
  readonly unit = input('');
  readonly placeholder = input('');

  protected readonly typed = typedValue(
    this.value,
    'number',
    (text: string) => (text.trim() ? (readMoney(text) ?? undefined) : null),
    (value) => (value === null ? '' : (this.unit() === '$' ? dollars : plain).format(value)),
  );
  protected override readonly unreadable = this.typed.parseErrors;
}
