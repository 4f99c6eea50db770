/*
 * Draws one labelled input for a form field that the parent owns, and writes what is typed back
 * through `controlValue`. Each input event goes through `take`, which treats passwords differently
 * from other text; `leaveBlanks` trims other text once the entry is finished. The error and the
 * note share one element, which the input names as its description.
 */
import { Component, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { Shown } from '../../core/ui/field/shown';
import { passwordRules } from '../shared/password-conditions';
import { passwordIn } from '../shared/password-in';

/** A text field of the registration with its label, its note and what is wrong with it. */
@Component({
  selector: 'app-registration-field',
  imports: [Shown, TranslatePipe],
  template: `
    <label class="form-label" [for]="name()">{{ texts + label() | translate }}</label>
    <input
      #line
      class="form-control"
      autocapitalize="none"
      autocorrect="off"
      spellcheck="false"
      [id]="name()"
      [type]="type()"
      [autocomplete]="autocomplete()"
      [attr.passwordrules]="type() === 'password' ? passwordRules : null"
      [appShown]="field()().value()"
      (input)="take(line, $event)"
      (change)="leaveBlanks(line.value)"
      [class.is-invalid]="message()"
      [attr.aria-invalid]="!!message()"
      [attr.aria-describedby]="name() + '-help'"
    />
    <div [id]="name() + '-help'">
      @if (message(); as message) {
        <div class="invalid-feedback d-block">
          {{ texts + 'regValidationMessages.' + message | translate }}
        </div>
      }
      @if (note(); as note) {
        <div class="form-text">{{ texts + note | translate }}</div>
      }
    </div>
  `,
  host: { class: 'd-block mb-3' },
})
export class RegistrationField {
  /**
   * Also the id of the input. `Registration` reads that id as a key of `UserRegistration`, to
   * clear messages and to move the focus.
   */
  readonly name = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly note = input<string>();
  /**
   * A key below `regValidationMessages`, not a finished text; without one the input isn't marked
   * invalid.
   */
  readonly message = input<string>();
  readonly type = input<'text' | 'email' | 'password'>('text');
  readonly autocomplete = input<AutoFill>('off');

  protected readonly texts = 'Shared.Register.';
  protected readonly passwordRules = passwordRules;

  protected take(line: HTMLInputElement, event: Event) {
    // For a pasted password `passwordIn` rewrites the input as well, so that the page and the
    // model agree: " Abc1 " becomes "Abc1" in both.
    const text = this.type() === 'password' ? passwordIn(line, event) : line.value;
    this.field()().controlValue.set(text);
  }

  /** Nobody sees those around a text; a password may have some. */
  protected leaveBlanks(text: string) {
    // Left until the change event: trimmed at each keystroke, the model would lose the blank after
    // "New" before "York" is typed.
    if (this.type() !== 'password') this.field()().controlValue.set(text.trim());
  }
}
