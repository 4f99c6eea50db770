/*
 * Lets the user choose between paper and paperless pay stubs with one tick. The tick starts from
 * the latest record, and saving goes through `proven`, inherited from `DepositChange`, with the
 * checksum kept for this choice.
 */
import { Component, input } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { draftOf } from '../../core/back-office/draft';
import { Bilingual } from '../../core/i18n/bilingual';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { DepositChange } from './deposit-change';

/** Whether the employee gets pay stubs on paper. */
@Component({
  selector: 'app-paperless',
  hostDirectives: [Bilingual],
  imports: [FormDialog, FormField],
  template: `
    <app-form-dialog
      readsFirst
      [title]="title()"
      [form]="form"
      [record]="reply()"
      [save]="save"
      [saveText]="common().txt_btn_conf"
    >
      <label class="form-check">
        <input type="checkbox" class="form-check-input" [formField]="form.isUnEnrolled" />
        {{ label() }}
      </label>
    </app-form-dialog>
  `,
})
export class Paperless extends DepositChange {
  readonly label = input.required<string>();

  /**
   * `latest()` gives a signal, and the second call reads it. Without a record, or without the
   * field in it, the box starts unticked.
   */
  protected readonly form = form(
    draftOf(
      () => this.latest()(),
      (record) => ({ isUnEnrolled: !!record?.unEnrollDirectDeposit }),
    ),
  );
  /**
   * An arrow function, so `this` holds when the template hands it to the dialog. The tick is read
   * once, and both functions below use that same value; the second tells whether a record already
   * shows the choice, with a missing field counting as false.
   */
  protected readonly save = () => {
    const { isUnEnrolled } = this.form().value();
    return this.proven(
      ({ unEnrollRecordChecksum }) =>
        this.calls().setPaperless(isUnEnrolled, unEnrollRecordChecksum),
      ({ unEnrollDirectDeposit }) => !!unEnrollDirectDeposit === isUnEnrolled,
    );
  };
}
