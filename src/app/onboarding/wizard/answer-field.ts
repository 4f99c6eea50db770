/*
 * Shows a question as a group of checkboxes that behave like one choice with a way back to no
 * answer. The form binds to `value`, which alone decides which box is ticked. A click goes through
 * choose(), which changes the value and reports it to the parent. Without `boxes` the question is
 * answered with Y or N.
 */
import { Component, inject, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { Field } from '../../core/ui/field/field';
import { FieldFrame } from '../../core/ui/field/field-frame';
import type { SelectOption } from '../../core/ui/select-box/select-box';
import { WORDS } from '../../core/ui/words';

/** A question with boxes of which one at most is ticked; ticking it again takes the answer back. */
@Component({
  selector: 'app-answer-field',
  imports: [FieldFrame],
  template: `
    <app-field-frame [of]="this">
      <div
        role="group"
        [id]="inputId()"
        [attr.aria-labelledby]="inputId() + '-label'"
        [attr.aria-describedby]="inputId() + '-help'"
        (focusout)="leave()"
      >
        @for (box of boxes() ?? yesAndNo; track box.value) {
          <label class="form-check form-check-inline">
            <input
              #tick
              type="checkbox"
              class="form-check-input"
              [class.is-invalid]="!!fault()"
              [disabled]="isLocked()"
              [checked]="value() === box.value"
              (change)="choose(tick.checked ? box.value : '')"
            />
            {{ box.text }}
          </label>
        }
      </div>
    </app-field-frame>
  `,
})
export class AnswerField extends Field implements FormValueControl<string> {
  readonly value = model('');
  readonly boxes = input<readonly SelectOption<string>[]>();
  /** The user has ticked this box, or has taken the answer back (""). */
  readonly picked = output<string>();

  /**
   * The words are read once, when the field is created.
   */
  protected readonly yesAndNo: readonly SelectOption<string>[] = [
    { value: 'Y', text: inject(WORDS)().txt_yes },
    { value: 'N', text: inject(WORDS)().txt_no },
  ];

  /**
   * A value that no box has, such as the empty one of an open question, gives an empty text.
   */
  override textOf(value: unknown): string {
    return (this.boxes() ?? this.yesAndNo).find((box) => box.value === value)?.text ?? '';
  }

  /**
   * Ticking N while Y is ticked sets 'N', and Y loses its tick through the binding; unticking N
   * sets ''.
   */
  protected choose(value: string): void {
    this.value.set(value);
    // Comes after the value is set, so a listener already finds the new one there. A value set by
    // the form doesn't pass here and isn't reported.
    this.picked.emit(value);
  }
}
