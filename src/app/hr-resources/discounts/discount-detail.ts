/*
 * Shows a single discount in a dialog frame; the coupon code, the features and the further links
 * appear only when the discount has them. The links are computed from its `AdditionalInfo`, and
 * `target` settles for each whether it leads to an address, opens another dialog or does nothing.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { LinkList, type ListedLink } from '../../core/ui/card/link-list';
import { Dialog } from '../../core/ui/dialog/dialog';
import { DialogFrame } from '../../core/ui/dialog/dialog-frame';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import type { Discount } from './discount';
import { PharmacyCard } from './pharmacy-card';
import { WarehouseClub } from './warehouse-club';

@Component({
  selector: 'app-discount-detail',
  hostDirectives: [Bilingual],
  imports: [DialogFrame, LinkList, SafeHtml, TextLinks],
  template: `
    @let discount = this.discount();
    <app-dialog-frame [title]="discount.Title || texts().title">
      @if (discount.CouponCode) {
        <p>
          {{ texts().txt_coupon }} <strong>{{ discount.CouponCode }}</strong>
        </p>
      }
      <div
        appTextLinks
        [innerHTML]="discount.DetailDescription || discount.Description | safeHtml"
      ></div>
      @if (discount.Features?.length) {
        <h2 class="mt-3">{{ texts().txt_feature }}</h2>
        <ul>
          @for (entry of discount.Features; track $index) {
            <li>{{ entry.Feature }}</li>
          }
        </ul>
      }
      @if (links().length) {
        <h2 class="mt-3">{{ i18.comp_common().txt_add_inf }}</h2>
        <app-link-list [links]="links()" />
      }
    </app-dialog-frame>
  `,
})
export class DiscountDetail {
  readonly discount = input.required<Discount>();

  private readonly dialog = inject(Dialog);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_discounts;

  /**
   * `Info` comes first as the name, and the bare link stands in when it is missing or empty. The
   * spread then adds an address, an action or neither.
   */
  protected readonly links = computed(() =>
    (this.discount().AdditionalInfo || []).map(({ Info, Link }): ListedLink => ({
      name: Info || Link || '',
      ...this.target(Link ?? ''),
    })),
  );

  /** Some partners have no page of their own: a word in the link names what we open for them. */
  private target(link: string): Pick<ListedLink, 'address' | 'open'> {
    // The words are looked for in upper case and before the test for an address, so a web address
    // with `COSTCO` in it opens the dialog and isn't followed.
    if (link.includes('EAGLERECOGNITIONMODAL')) {
      return { open: () => this.askForInformation() };
    }
    if (link.includes('COSTCO')) {
      return { open: () => this.dialog.open(WarehouseClub, { size: 'xl' }) };
    }
    if (link.includes('USAHEALTHALLIANCE')) {
      return { open: () => this.dialog.open(PharmacyCard, { size: 'xl' }) };
    }
    return /https?:\/\//.test(link) ? { address: link } : {};
  }

  private async askForInformation(): Promise<void> {
    // Imported on demand, so the form's code is fetched at the first click; later calls get the
    // module that is already loaded.
    const { InformationRequest } = await import('./information-request');
    this.dialog.open(InformationRequest, { size: 'lg' });
  }
}
