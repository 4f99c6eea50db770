/*
 * Collects a company's details in a dialog and sends them through `DiscountService`. The model is
 * a signal with a text for each field, and the schema beside it makes all of them mandatory and
 * checks how phone and email are written. The form dialog is handed `save`, which sends the
 * current value and passes the reply through `inOneLine`, where the reasons of a refusal become a
 * single text.
 */
import { Component, inject, signal } from '@angular/core';
import { email, form, FormField, pattern, required } from '@angular/forms/signals';
import { map } from 'rxjs';
import { bodyOf, textsOf } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { emailPattern } from '../../core/ui/field/email-pattern';
import { patterns } from '../../core/ui/field/patterns';
import { TextField } from '../../core/ui/field/text-field';
import { DiscountService } from './discount-service';

/** Asks the partner for recognition programs to get in touch with the company. */
@Component({
  selector: 'app-information-request',
  hostDirectives: [Bilingual],
  imports: [FormDialog, FormField, TextField],
  template: `
    @let texts = i18.comp_discounts();
    <app-form-dialog
      once
      [title]="texts.txt_telvaro_head"
      [form]="form"
      [record]="null"
      [save]="save"
      [saveText]="i18.comp_shared_existed().txt_conf"
      [closeAfter]="3000"
    >
      <app-text-field
        autocomplete="organization"
        [label]="texts.txt_fm_lglname"
        [formField]="form.legalName"
      />
      <app-text-field [label]="texts.txt_fm_bd" [formField]="form.businessDescription" />
      <app-text-field
        autocomplete="name"
        [label]="texts.txt_fm_name"
        [formField]="form.nameTitle"
      />
      <app-text-field
        autocomplete="street-address"
        [label]="texts.txt_fm_add_zip"
        [formField]="form.addressCityStateZip"
      />
      <app-text-field
        type="tel"
        mask="phone"
        autocomplete="tel-national"
        [label]="texts.txt_fm_pfax"
        [formField]="form.phoneFax"
      />
      <app-text-field
        type="email"
        autocomplete="email"
        [label]="i18.comp_shared_existed().txt_email"
        [formField]="form.email"
      />
      <app-text-field [label]="texts.txt_fm_yrs" [formField]="form.numberOfYears" />
      <app-text-field [rows]="3" [label]="texts.txt_fm_pl" [formField]="form.moreInfo" />
    </app-form-dialog>
  `,
})
export class InformationRequest {
  private readonly discountService = inject(DiscountService);
  protected readonly i18 = inject(I18);

  /**
   * The value is sent as it stands, so the names of the fields here are also those in the request:
   * renaming one changes what is sent.
   */
  protected readonly form = form(
    signal({
      legalName: '',
      businessDescription: '',
      nameTitle: '',
      addressCityStateZip: '',
      phoneFax: '',
      email: '',
      numberOfYears: '',
      moreInfo: '',
    }),
    (request) => {
      required(request.legalName);
      required(request.businessDescription);
      required(request.nameTitle);
      required(request.addressCityStateZip);
      required(request.phoneFax);
      // The message is a function, so its text is looked up when it is needed and not when the
      // form is built.
      pattern(request.phoneFax, patterns.phone, {
        message: () => this.i18.comp_discounts().txt_fm_bad_phone,
      });
      required(request.email);
      email(request.email);
      // Applies in addition to `email`: the text has to satisfy both rules.
      pattern(request.email, emailPattern, {
        message: () => this.i18.pageControls().txt_bad_email,
      });
      required(request.numberOfYears);
      required(request.moreInfo);
    },
  );
  /**
   * An arrow function, because the dialog gets it as a value and `this` must still be this
   * component when it is called. The form's value is read at that moment.
   */
  protected readonly save = () =>
    this.discountService.setClientDuzavDiscountsData(this.form().value()).pipe(map(inOneLine));
}

/** Each reason for a refusal ends as a sentence. */
function inOneLine(reply: object): object {
  // `No phone` and `No name.` become `No phone. No name. `: a full stop at the end is cut before
  // one is added, so that none is doubled.
  const reasons = textsOf((bodyOf(reply) as { errorMessage?: unknown } | undefined)?.errorMessage);
  const errorMessage = reasons.map((reason) => `${reason.replace(/\.$/, '')}. `).join('');
  // Without reasons the joined text is empty and the reply passes unchanged. Otherwise the result
  // holds nothing but `errorMessage`, as a list of one text.
  return errorMessage ? { errorMessage: [errorMessage] } : reply;
}
