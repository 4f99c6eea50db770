/*
 * A dialog with links to the card's guide and fees, a box to agree, and a confirm button that
 * sends the request. The box drives hasChanges, which tells the form dialog whether there is
 * something to save. The request goes through the same service as the employee's deposits.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { I18 } from '../../../core/i18n/i18';
import { settings } from '../../../core/settings';
import { FormDialog } from '../../../core/ui/dialog/form-dialog';
import { WebLink } from '../../../core/ui/text/web-link';
import { DirectDepositService } from './direct-deposit-service';

/** The employee reads about the payroll card, and asks for one. */
@Component({
  selector: 'app-employee-payroll-debit-card',
  imports: [FormDialog, FormField, WebLink],
  template: `
    @let popup = texts().popup;
    <app-form-dialog
      once
      [title]="popup.txt_pay_debit"
      [form]="form"
      [record]="null"
      [save]="save"
      [saveText]="common().txt_btn_conf"
      [hasChanges]="form.isAgreed().value()"
    >
      <h3 class="h6 mb-0">{{ popup.txt_chkbox_debit }}</h3>
      <ul class="mb-0">
        @for (item of previewItemsList(); track item.url) {
          <li>
            <a [appWebLink]="item.url">{{ item.name }}</a>
          </li>
        }
      </ul>
      <label class="form-check mb-0">
        <input type="checkbox" class="form-check-input" [formField]="form.isAgreed" />
        {{ popup.txt_agree }}
      </label>
      <p class="small text-body-secondary mb-0">{{ popup.txt_disclaimer }}</p>
    </app-form-dialog>
  `,
})
export class PayrollDebitCard {
  /**
   * Must stay above texts and common, since fields are set in order and both read it.
   */
  private readonly i18 = inject(I18);
  private readonly service = inject(DirectDepositService);
  protected readonly texts = this.i18.comp_dir_dep;
  protected readonly common = this.i18.comp_common;

  /**
   * The template tracks the items by url, so the two addresses have to differ.
   */
  protected readonly previewItemsList = computed(() => [
    { name: this.texts().popup.txt_card_guide, url: settings.payrollCardGuideUrl },
    { name: this.texts().popup.txt_card_fees, url: settings.payrollCardFeesUrl },
  ]);
  /**
   * Each new dialog starts without agreement. Inside the initializer, form is the imported
   * function, while the field of that name is reached through this or the template.
   */
  protected readonly form = form(signal({ isAgreed: false }));
  /**
   * The agreement itself is not sent: the request carries just the employee id. As an arrow
   * function, it can be handed to the form dialog without losing this.
   */
  protected readonly save = () => this.service.empUpdPayrollDebitCardProgram();
}
