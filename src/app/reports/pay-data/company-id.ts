/*
 * Asks for a Company ID in a dialog, which a valid submit closes with the typed text and the Close
 * button dismisses without one. The field and the submit button both follow one signal form over a
 * single string.
 */
import { Component, inject, signal } from '@angular/core';
import { form, FormField, pattern, required } from '@angular/forms/signals';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextField } from '../../core/ui/field/text-field';

/** Asks for what the chosen headquarters lack; closes with it. */
@Component({
  selector: 'app-headquarters-company-id',
  imports: [DialogFrame, FormField, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); form().valid() && dialog.close(id())">
      <app-dialog-frame title="Please provide your headquarters Company ID" [closable]="false">
        <app-text-field
          hideLabel
          label="Company ID"
          placeholder="Enter your Company ID"
          [formField]="form"
        />
        <ng-container dialogFooter>
          <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
            Close
          </button>
          <button type="submit" class="btn btn-primary" [disabled]="!form().valid()">Next</button>
        </ng-container>
      </app-dialog-frame>
    </form>
  `,
})
export class CompanyId {
  protected readonly dialog = inject(DialogHandle);
  protected readonly id = signal('');
  /**
   * The pattern alone would let an empty text pass, because it accepts zero characters; required
   * is what refuses it. "AB12" is valid, while "AB-12" and "AB 12" are not.
   */
  protected readonly form = form(this.id, (id) => {
    required(id);
    pattern(id, /^[a-zA-Z0-9]*$/, { message: 'Please use letters and digits only.' });
  });
}
