import { Component, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { Shown } from '../../core/ui/field/shown';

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
      [id]="name()"
      [type]="type()"
      [autocomplete]="autocomplete()"
      [appShown]="field()().value()"
      (input)="field()().controlValue.set(line.value)"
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
  readonly name = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly note = input<string>();
  readonly message = input<string>();
  readonly type = input<'text' | 'email' | 'password'>('text');
  readonly autocomplete = input<AutoFill>('off');

  protected readonly texts = 'Shared.Register.';

  /** Nobody sees those around a text; a password may have some. */
  protected leaveBlanks(text: string) {
    if (this.type() !== 'password') this.field()().controlValue.set(text.trim());
  }
}
