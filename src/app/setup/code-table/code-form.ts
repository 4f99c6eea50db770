/*
 * Shows one dialog for adding or editing a code of whichever table the kind describes. The stored
 * row is looked up in the last read of the table and feeds the draft behind the form; the template
 * draws code and description first, then the fields that the kind lists. On saving, the form's
 * value and the stored row go through the kind's set, and what follows depends on whether the code
 * is new, already obsolete or newly marked as obsolete.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { disabled, form, FormField, pattern, required } from '@angular/forms/signals';
import { filter, from, switchMap } from 'rxjs';
import { newRecord } from '../../core/back-office/back-office';
import { asRead, filled } from '../../core/back-office/filled';
import { draftOf } from '../../core/back-office/draft';
import { Sequences } from '../../core/back-office/sequences';
import { Dialog } from '../../core/ui/dialog/dialog';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import { isSameText } from '../../core/ui/text/texts';
import { question } from '../question';
import {
  codesIn,
  noCode,
  type CodeField,
  type CodeKind,
  type CodeRecord,
  type CodesRead,
} from './code-kinds';

/** Adds a code, or changes one; its table is read again when the back office refuses the change. */
@Component({
  selector: 'app-code-form',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      saveText="Confirm"
      [title]="title()"
      [form]="form"
      [record]="edited() ? reply() : null"
      [save]="save"
      [isNew]="!edited()"
      [closeAfter]="closeAfter()"
      (saved)="saved.emit(form().value())"
    >
      <app-text-field
        [label]="kind().name + ' Code'"
        [placeholder]="kind().name + ' Code'"
        [formField]="form.code"
      />
      <app-text-field
        [label]="kind().name + ' Description'"
        [placeholder]="kind().name + ' Description'"
        [formField]="form.description"
      />
      @for (field of kind().fields; track field.name) {
        @if (field.name === 'certifiedPayroll') {
          <label class="form-check">
            <input type="checkbox" class="form-check-input" [formField]="form[field.name]" />
            {{ field.label }}
          </label>
        } @else {
          <app-text-field
            [label]="field.label"
            [placeholder]="field.placeholder ?? field.label"
            [formField]="form[field.name]"
            (beforeinput)="admit($event, field)"
          />
        }
      }
      @if (edited() && kind().canRetire) {
        <label class="form-check">
          <input type="checkbox" class="form-check-input" [formField]="form.obsolete" />
          Obsolete
        </label>
      }
    </app-form-dialog>
  `,
})
export class CodeForm {
  readonly kind = input.required<CodeKind>();
  /** The table, as it was read last. */
  readonly reply = input.required<CodesRead>();
  /** None when one is added. */
  readonly edited = input<string>();
  readonly closeAfter = input(0);
  readonly saved = output<CodeRecord>();

  private readonly dialog = inject(Dialog);
  private readonly sequences = inject(Sequences);

  protected readonly title = computed(
    () => `${this.edited() ? 'Edit' : 'Add'} ${this.kind().name} Code`,
  );
  /**
   * An empty list while the table has no body yet, so that the lookups below need no check for
   * undefined.
   */
  private readonly codes = computed(() => codesIn(this.reply().known(), this.kind()) ?? []);
  /**
   * Undefined when a code is added, and also when the edited one is missing from the table as last
   * read. The comparison is exact, unlike the one in has.
   */
  private readonly stored = computed(() => this.codes().find(({ code }) => code === this.edited()));
  protected readonly form = form(
    draftOf(this.stored, (code) => filled(code ?? { recordChecksum: newRecord }, noCode)),
    ({ code, description, perDiem }) => {
      // The stored row is found by its code, so an edit must leave the code alone.
      disabled(code, { when: () => !!this.edited() });
      required(code);
      // The hyphen after 0-9 stands for itself, since a range has just ended there. An empty code
      // passes here and is left to required.
      pattern(code, /^[A-Za-z0-9-/]*$/, {
        message:
          'Invalid character(s) or space entered. Only dash(-) and forward slash(/) are allowed.',
      });
      required(description);
      // 12.50 and -3 pass. 1,200 doesn't, although admit lets the comma be typed.
      pattern(perDiem, /^-?\d+(\.\d+)?$/, {
        message: 'Please enter an amount.',
        // What is stored may look otherwise, and holds up no other change.
        when: ({ state }) => state.dirty(),
      });
    },
  );

  /** The back office writes codes in capitals. */
  private has({ code, description }: CodeRecord): boolean {
    // The description has to match exactly; only the code is compared more loosely.
    return this.codes().some(
      (other) => isSameText(other.code, code) && other.description === description,
    );
  }

  /** An amount takes no letters. A comma shows, since "12,50" without it would be 1250. */
  protected admit(event: InputEvent, { name }: CodeField): void {
    // The data is null for input such as a deletion, which therefore passes. Text that arrives in
    // one piece is refused as a whole: 12a inserts nothing.
    if (name === 'perDiem' && /[^\d.,-]/.test(event.data ?? '')) event.preventDefault();
  }

  /**
   * An arrow function, so that this is still the form when the dialog calls it.
   */
  protected readonly save = () => {
    const code = this.form().value();
    // Built before any question is asked, so the Observable from set must not send until it is
    // subscribed to.
    const saving = this.kind().set(asRead(code, this.stored()));
    if (!this.edited()) return this.sequences.added(saving, this.reply(), () => this.has(code));
    // Only the step from not obsolete to obsolete needs a question. A code that was obsolete
    // already is saved straight away.
    if (!code.obsolete || this.stored()?.obsolete) return saving;
    // Without a yes, nothing is sent and the dialog stays.
    const asked = question('obsolete', this.kind().name, code.code, code.description);
    // After any answer but Yes, the stream completes without a value instead of failing.
    return from(this.dialog.confirm(asked)).pipe(
      filter((answer) => answer === 'Yes'),
      switchMap(() => saving),
    );
  };
}
