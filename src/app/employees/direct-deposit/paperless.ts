import { Component, linkedSignal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { Bilingual } from '../../core/i18n/bilingual';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { DepositChange } from './deposit-change';
import type { DepositRecord } from './deposits';

/** Whether the employee gets pay stubs on paper. */
@Component({
  selector: 'app-paperless',
  hostDirectives: [Bilingual],
  imports: [FormDialog, FormField],
  template: `
    <app-form-dialog
      [title]="title()"
      [form]="form"
      [save]="save"
      [saveText]="common().txt_btn_conf"
    >
      <label class="form-check">
        <input type="checkbox" class="form-check-input" [formField]="form.isUnEnrolled" />
        {{ texts().popup.txt_ples_paystub }}
      </label>
    </app-form-dialog>
  `,
})
export class Paperless extends DepositChange {
  protected readonly form = form(
    linkedSignal(() => ({ isUnEnrolled: !!this.record().unEnrollDirectDeposit })),
  );
  protected readonly save = () =>
    this.proven(({ unEnrollRecordChecksum }) =>
      this.calls().setPaperless(this.form().value().isUnEnrolled, unEnrollRecordChecksum),
    );

  protected override isMade({ unEnrollDirectDeposit }: DepositRecord): boolean {
    return unEnrollDirectDeposit !== this.record().unEnrollDirectDeposit;
  }
}
