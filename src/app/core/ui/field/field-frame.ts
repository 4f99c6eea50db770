import { Component, Directive, input, linkedSignal } from '@angular/core';
import type { Field } from './field';

/** The label above a field, and below it what is wrong, and why it is locked or its hint. */
@Component({
  selector: 'app-field-frame',
  template: `
    @let field = of();
    @if (field.label()) {
      <label
        class="form-label mb-1"
        [class.visually-hidden]="field.hideLabel()"
        [id]="field.inputId() + '-label'"
        [for]="field.inputId()"
      >
        <span>{{ field.label() }}</span>
        @if (field.required() && !field.isLocked() && !field.hideLabel()) {
          <span class="text-danger" aria-hidden="true">&nbsp;*</span>
        }
      </label>
    }
    <div [class]="unit() && 'input-group flex-nowrap'">
      @if (unit() === '$') {
        <span class="input-group-text">$</span>
      }
      <ng-content />
      @if (unit() && unit() !== '$') {
        <span class="input-group-text">{{ unit() }}</span>
      }
    </div>
    <div [id]="field.inputId() + '-help'">
      @if (latestFault(); as fault) {
        <div [class]="field.fault() ? 'invalid-feedback d-block' : 'd-none'">{{ fault }}</div>
      }
      @if (field.lockReason() || field.hint(); as text) {
        <div class="form-text">{{ text }}</div>
      }
    </div>
  `,
})
export class FieldFrame {
  readonly of = input.required<Field>();
  /** "$" stands before the control, any other unit ("%", "per hour") behind. */
  readonly unit = input('');
  /** Hidden, not removed, once it is mended: else undo would leave the digit that was typed then. */
  protected readonly latestFault = linkedSignal<string | undefined, string>({
    source: () => this.of().fault(),
    computation: (fault, former) => fault || (former?.value ?? ''),
  });
}

/** Tells the control of a field, and screen readers, how the field is. */
@Directive({
  selector: '[appControlOf]',
  host: {
    '[id]': 'field().inputId()',
    '[class.is-invalid]': 'field().isWrong() || !!field().fault()',
    '[attr.aria-invalid]': 'field().isWrong() || !!field().fault()',
    '[attr.aria-required]': 'field().required() || null',
    '[attr.aria-describedby]': "field().inputId() + '-help'",
    '(focusout)': 'field().leave()',
  },
})
export class ControlOf {
  readonly field = input.required<Field>({ alias: 'appControlOf' });
}
