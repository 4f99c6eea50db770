/*
 * Shows a picture and a caption in a dialog frame, both inside one link to the address from the
 * settings. The picture's `alt` is empty, so the caption alone names the link.
 */
import { Component, inject } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { settings } from '../../core/settings';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { WebLink } from '../../core/ui/text/web-link';

/** Leads to the card that makes medicine cheaper, to be printed. */
@Component({
  selector: 'app-pharmacy-card',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, WebLink],
  template: `
    <app-dialog-frame [title]="texts().txt_telvaro_health">
      <a class="d-block text-center" [appWebLink]="address">
        <img
          class="img-fluid rounded mb-2"
          src="assets/images/eeDiscounts/uha_printablecardlandingpage.png"
          alt=""
          width="640"
          height="360"
        />
        <span class="d-block">{{ texts().txt_print_card }}</span>
      </a>
    </app-dialog-frame>
  `,
})
export class PharmacyCard {
  /**
   * Kept uncalled: the template calls it and so reads the texts when it renders, not once at
   * creation.
   */
  protected readonly texts = inject(I18).comp_discounts;
  protected readonly address = settings.pharmacyCardUrl;
}
