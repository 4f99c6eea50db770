import { Component, computed, input, model } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import type { SelectOption } from '../select-box/select-box';
import { Field } from './field';
import { ControlOf, FieldFrame } from './field-frame';

/** A few options side by side; without `options`, yes or no: `true` or `false`, and `null` before an answer. */
@Component({
  selector: 'app-radio-field',
  imports: [ControlOf, FieldFrame],
  template: `
    <app-field-frame [of]="this">
      <div
        role="radiogroup"
        [appControlOf]="this"
        [attr.aria-labelledby]="label() ? inputId() + '-label' : null"
      >
        @for (option of shown(); track option.value) {
          <label class="form-check form-check-inline">
            <input
              type="radio"
              class="form-check-input"
              [class.is-invalid]="!!fault()"
              [name]="inputId()"
              [disabled]="isLocked() || !!option.disabled"
              [checked]="value() === option.value"
              (change)="value.set(option.value)"
            />
            {{ option.text }}
          </label>
        }
      </div>
    </app-field-frame>
  `,
})
export class RadioField<V = boolean> extends Field implements FormValueControl<V | null> {
  readonly value = model<V | null>(null);
  readonly options = input<readonly SelectOption<V>[]>();

  protected readonly shown = computed(
    () =>
      this.options() ??
      ([
        { value: true, text: this.words().txt_yes },
        { value: false, text: this.words().txt_no },
      ] as SelectOption<V>[]),
  );

  override textOf(value: V | null): string {
    return this.shown().find((option) => option.value === value)?.text ?? '';
  }
}
