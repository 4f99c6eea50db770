/*
 * Holds the two forms for a division, both saving through SampleDivisions. Adding starts from
 * empty fields and needs a code; editing first fetches the record by its code and lets only the
 * description change. The same set call stores both, so an edit has to hand over a whole record.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { replyTo } from '../core/back-office/reply';
import { FormDialog } from '../core/ui/dialog/form-dialog';
import { TextField } from '../core/ui/field/text-field';
import { SampleDivisions } from './sample-divisions';

/** Fills in a new record. */
@Component({
  selector: 'app-add-division',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog title="Add Division" [form]="form" [record]="null" [save]="save" isNew>
      <app-text-field label="Code" [formField]="form.code" />
      <app-text-field label="Description" [formField]="form.description" />
    </app-form-dialog>
  `,
})
export class AddDivision {
  private readonly divisions = inject(SampleDivisions);
  protected readonly form = form(signal({ code: '', description: '' }), ({ code }) =>
    required(code),
  );
  protected readonly save = () => this.divisions.set(this.form().value());
}

/** Reads the record before it can be changed. */
@Component({
  selector: 'app-edit-division',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="'Edit Division ' + code()"
      [form]="form"
      [record]="division"
      [save]="save"
    >
      <app-text-field label="Description" [formField]="form.description" />
    </app-form-dialog>
  `,
})
export class EditDivision {
  readonly code = input.required<string>();

  private readonly divisions = inject(SampleDivisions);
  /**
   * Built on the code signal, so the input has to be set by whoever opens the dialog.
   */
  protected readonly division = replyTo(this.code, (code) => this.divisions.get(code));
  /**
   * The draft is derived from the record that was read; while there is none, the description is an
   * empty string.
   */
  protected readonly form = form(
    this.division.draft((division) => ({ description: division?.description ?? '' })),
    ({ description }) => required(description),
  );
  /**
   * Form values come last and win: code 020 with "Old" and a typed "New" gives code 020 with
   * "New". The record must have been read by then, as the exclamation mark takes for granted.
   */
  protected readonly save = () =>
    this.divisions.set({ ...this.division.data()!, ...this.form().value() });
}
