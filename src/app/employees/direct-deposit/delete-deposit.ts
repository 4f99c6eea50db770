import { Component, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Bilingual } from '../../core/i18n/bilingual';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { DepositChange } from './deposit-change';
import { countAlike, getMaskedWithLast4Characters, type DepositRecord } from './deposits';

@Component({
  selector: 'app-delete-deposit',
  hostDirectives: [Bilingual],
  imports: [FormDialog],
  template: `
    <app-form-dialog
      [title]="title()"
      [form]="form"
      [save]="save"
      [saveText]="common().txt_btn_conf"
    >
      <p class="mb-0">{{ texts().popup.txt_are_you }}</p>
      <p class="mb-0 fw-semibold">{{ line().bankName }} {{ masked(line().accountNumber) }}</p>
    </app-form-dialog>
  `,
})
export class DeleteDeposit extends DepositChange {
  protected readonly masked = getMaskedWithLast4Characters;
  protected readonly form = form(signal({}));
  protected readonly save = () =>
    this.proven(({ recordChecksum }) =>
      this.calls().remove(this.line().lineItemIndex, recordChecksum),
    );

  protected override isMade(record: DepositRecord): boolean {
    return countAlike(record, this.line()) < countAlike(this.record(), this.line());
  }
}
