/*
 * Edits one text in a form dialog and hands the form's value back as the saved data, without a
 * call to any server. The employee input supplies the title, the button text and the starting
 * text.
 */
import { Component, input, linkedSignal } from '@angular/core';
import { form, FormField, maxLength } from '@angular/forms/signals';
import { of } from 'rxjs';
import { FormDialog } from '../core/ui/dialog/form-dialog';
import { TextField } from '../core/ui/field/text-field';

/** Asks for the memo of an employee's check. Closes with it: the opener keeps it. */
@Component({
  selector: 'app-payroll-run-check-memo-modal',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog
      [title]="'Payroll Check Memo - ' + employee().employeeName"
      [saveText]="employee().checkMemo ? 'Save' : 'Add'"
      [form]="form"
      [record]="null"
      [save]="save"
    >
      <app-text-field label="Check Memo" placeholder="Check Memo" [formField]="form.checkMemo" />
    </app-form-dialog>
  `,
})
export class CheckMemo {
  readonly employee = input.required<{ employeeName: string; checkMemo?: string }>();

  /**
   * The linked signal puts off reading the required input until it is set, and fills the form
   * again when employee changes. A missing memo becomes an empty string; the limit is 50
   * characters.
   */
  protected readonly form = form(
    linkedSignal(() => ({ checkMemo: this.employee().checkMemo ?? '' })),
    ({ checkMemo }) => maxLength(checkMemo, 50),
  );
  protected readonly save = () => of(this.form().value());
}
