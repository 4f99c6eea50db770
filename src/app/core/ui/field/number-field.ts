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
        (focus)="selectZero(field)"
        (click)="selectZero(field)"
      />
    </app-field-frame>
  `,
})
export class NumberField extends Field implements FormValueControl<number | null> {
  readonly value = model<number | null>(null);
  readonly unit = input('');
  readonly placeholder = input('');
  /** Further digits are rounded off. */
  readonly decimals = input(10);

  protected readonly typed = typedValue(
    this.value,
    'number',
    (text: string) => (text.trim() ? this.read(text) : null),
    (value) => this.show(value),
  );
  protected override readonly unreadable = this.typed.parseErrors;

  /** So that 25 takes the place of 0.00, and doesn't make it 0.0025. */
  protected selectZero(field: HTMLInputElement): void {
    if (this.read(field.value) === 0) field.select();
  }

  private read(text: string): number | undefined {
    const number = readMoney(text);
    return number === null ? undefined : Number(number.toFixed(this.decimals()));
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
