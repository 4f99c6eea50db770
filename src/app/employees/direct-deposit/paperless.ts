import { Component, inject, linkedSignal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { EMPTY } from 'rxjs';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { DepositChange } from './deposit-change';

/** Whether the employee gets pay stubs on paper. */
@Component({
  selector: 'app-paperless',
  imports: [FormDialog, FormField],
  template: `
    <app-form-dialog
      [title]="title()"
      [form]="form"
      [save]="save"
      [saveText]="texts().popup.txt_btn_conf"
    >
      <label class="form-check">
        <input type="checkbox" class="form-check-input" [formField]="form.isUnEnrolled" />
        {{ texts().popup.txt_un_enroll }}
      </label>
    </app-form-dialog>
  `,
})
export class Paperless extends DepositChange {
  private readonly dialog = inject(DialogHandle);

  protected readonly form = form(
    linkedSignal(() => ({ isUnEnrolled: this.record().unEnrollDirectDeposit })),
  );
  protected readonly save = () => {
    const { isUnEnrolled } = this.form().value();
    const { unEnrollDirectDeposit, unEnrollRecordChecksum } = this.record();
    if (isUnEnrolled !== unEnrollDirectDeposit) {
      return this.proven(this.calls().setPaperless(isUnEnrolled, unEnrollRecordChecksum));
    }
    this.dialog.close();
    return EMPTY;
  };
}
