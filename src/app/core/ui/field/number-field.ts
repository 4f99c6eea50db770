import { booleanAttribute, Component, computed, input, model } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { readMoney } from '../../money/money';
import { plainSigns } from '../text/texts';
import { Field } from './field';
import { ControlOf, FieldFrame } from './field-frame';
import { numberPad } from './number-pad';
import { TypedOver } from './typed-over';
import { typedValue } from './typed-value';

const plain = new Intl.NumberFormat('en-US', { maximumFractionDigits: 10 });
const dollars = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 10,
});

/** A number, or `null` while the field is empty. */
@Component({
  selector: 'app-number-field',
  imports: [ControlOf, FieldFrame, TypedOver],
  template: `
    <app-field-frame [of]="this" [unit]="unit()">
      <input
        #field
        class="form-control"
        [attr.inputmode]="pad()"
        autocomplete="off"
        [placeholder]="placeholder()"
        [appControlOf]="this"
        [disabled]="disabled()"
        [readOnly]="readonly()"
        [appTypedOver]="typed()"
        [asOne]="value() === 0"
        (input)="typed.set(field.value)"
        (change)="typed.set(field.value)"
        (keydown.enter)="field.select()"
      />
    </app-field-frame>
  `,
})
export class NumberField extends Field implements FormValueControl<number | null> {
  readonly value = model<number | null>(null);
  readonly unit = input('');
  readonly placeholder = input('');
  /** Further digits are rounded off. */
  readonly decimals = input(4);
  /** For what may be taken away */
  readonly takesMinus = input(false, { transform: booleanAttribute });
  protected readonly pad = computed(() => numberPad(this.takesMinus()));

  protected readonly typed = typedValue(
    this,
    (text: string) => {
      const value = this.read(text);
      return value === null && text.trim() ? { error: { kind: 'number' } } : { value };
    },
    (value) => this.show(value),
  );
  override readonly unreadable: Field['unreadable'] = this.typed.parseErrors;

  private read(text: string): number | null {
    const number = readMoney(plainSigns(text));
    return number && Number(number.toFixed(this.decimals()));
  }

  private show(value: number | null): string {
    // A record may hold its amounts as texts.
    const number = readMoney(value);
    return number === null ? '' : (this.unit() === '$' ? dollars : plain).format(number);
  }

  override textOf(value: number | null): string {
    const [number, unit] = [this.show(value), this.unit()];
    if (!number || !unit) return number;
    return unit === '$' ? `$${number}` : `${number} ${unit}`;
  }

  override leave(): void {
    const isRounded =
      this.read(this.typed()) === this.value() && readMoney(this.typed()) !== this.value();
    if (isRounded) this.typed.set(this.show(this.value()));
    super.leave();
  }
}
