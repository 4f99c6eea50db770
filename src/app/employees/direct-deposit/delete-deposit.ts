/*
 * Asks the user to confirm the removal of one deposit and sends it through `proven` of the base
 * class, which first has the user prove who it is. The line is named by its place and goes with
 * the record's checksum. If no answer comes, the deposits before and after decide whether it was
 * removed.
 */
import { afterNextRender, Component, inject } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Bilingual } from '../../core/i18n/bilingual';
import { DialogHandle } from '../../core/ui/dialog/dialog-handle';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { Unread } from '../../core/ui/unread';
import { DepositChange } from './deposit-change';
import { accountIn, byAccount, countAlike, getMaskedWithLast4Characters } from './deposits';

@Component({
  selector: 'app-delete-deposit',
  hostDirectives: [Bilingual, Unread],
  imports: [FormDialog],
  template: `
    <app-form-dialog
      readsFirst
      [title]="title()"
      [form]="form"
      [record]="reading()"
      [save]="save"
      [saveText]="common().txt_btn_conf"
    >
      <div class="vstack gap-3" [id]="textId">
        <p class="mb-0">{{ texts().popup.txt_are_you }}</p>
        <p class="mb-0 fw-semibold">{{ line().bankName }} {{ masked(line().accountNumber) }}</p>
      </div>
    </app-form-dialog>
  `,
})
export class DeleteDeposit extends DepositChange {
  private readonly dialog = inject(DialogHandle);
  protected readonly textId = `${this.dialog.titleId}-text`;
  protected readonly masked = getMaskedWithLast4Characters;
  protected readonly form = form(this.draft(accountIn, byAccount));
  protected readonly save = () => {
    const line = this.line();
    // Counts are compared because an equal line may remain: with two alike, 2 before and 1 after
    // still means that one was removed.
    return this.proven(
      ({ recordChecksum }) => this.calls().remove(line.lineItemIndex, recordChecksum),
      (now, before) => countAlike(now, line) < countAlike(before, line),
    );
  };

  constructor() {
    super();
    // The element with this id does not exist until the template has been rendered.
    afterNextRender(() => this.dialog.describeBy(this.textId));
  }
}
