/*
 * Shows the fields of one deposit in a dialog without any way to change them. The caller supplies
 * the title and the line; the labels come from the texts of the current language, and
 * `RecordFields` puts the two together.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import type { DepositLine } from './deposits';

/** A deposit in full, for those who may not change it. */
@Component({
  selector: 'app-deposit-details',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, RecordFields],
  template: `
    <app-dialog-frame [title]="title()">
      <app-record-fields [record]="line()" [fields]="fields()" />
    </app-dialog-frame>
  `,
})
export class DepositDetails {
  readonly title = input.required<string>();
  readonly line = input.required<DepositLine>();

  private readonly texts = inject(I18).comp_dir_dep;
  /**
   * Computed so that the labels follow a change of language. The amount is passed as stored,
   * without a sign for its unit, so the method in the row before it tells whether it is dollars or
   * a percentage.
   */
  protected readonly fields = computed((): RecordField<DepositLine>[] => {
    const texts = this.texts();
    return [
      { label: texts.txt_bank_name, field: 'bankName' },
      { label: texts.txt_type, field: 'bankAccountTypeDescription' },
      { label: texts.txt_transit_num, field: 'transitNumber' },
      { label: texts.txt_acc_no, field: 'accountNumber' },
      { label: texts.txt_meth, field: 'depositMethodDescription' },
      { label: texts.txt_amt_percentage, field: 'depositAmount' },
      { label: texts.txt_lmt, field: 'depositLimit' },
    ];
  });
}
