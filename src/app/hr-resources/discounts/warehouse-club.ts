/*
 * Reads a client's offers as HTML and shows them in a dialog frame. `replyTo` makes the request,
 * `*appLoaded` hands its reply to the template, and the `content` goes through `safeHtml` before
 * it is set as markup.
 */
import { Component, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { DiscountService } from './discount-service';

/** The offers of the warehouse club for the company. */
@Component({
  selector: 'app-warehouse-club',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, Loaded, SafeHtml, TextLinks],
  template: `
    <app-dialog-frame [title]="i18.comp_discounts().txt_telvaro_costco">
      <div
        appTextLinks
        *appLoaded="offers; let offers"
        [innerHTML]="offers.content | safeHtml"
      ></div>
    </app-dialog-frame>
  `,
})
export class WarehouseClub {
  /**
   * Taken once, when the dialog is created. The service also accepts null and sends it on as it
   * is.
   */
  private readonly clientId = inject(AuthService).getClientID();
  private readonly discountService = inject(DiscountService);
  protected readonly i18 = inject(I18);

  /**
   * The source is constant and depends on no signal, so nothing here changes that would call for
   * other offers.
   */
  protected readonly offers = replyTo(
    () => true,
    () => this.discountService.getCostcoDiscountsList(this.clientId),
  );
}
