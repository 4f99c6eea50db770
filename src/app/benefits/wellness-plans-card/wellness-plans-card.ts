/*
 * Shows one wellness programme as a card, with ways to its website, its additional links and a
 * dialog with details. The `benefitItem` input feeds the computed programme, title and links,
 * while the methods hand addresses to `Helpers` and the template's details to `Dialog`.
 */
import { Component, computed, inject, input, TemplateRef } from '@angular/core';
import { Helpers } from '../../core/phone/helpers';
import { Dialog, DialogFrame, DialogHandle, DialogSize } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import type { WellnessItem, WellnessLink } from './wellness-contents';

/** What the card says to client users. */
const wellnessWords = {
  txt_enroll: 'ENROLLED',
  txt_btn_detail: 'Details',
  txt_web: 'WEBSITE',
  txt_add_inf: 'ADDITIONAL INFO',
  titles: {
    Telemedicine: 'Telemedicine',
    HealthAdvocate: 'Health Advocate',
    DiscountPrograms: 'Discount Programs',
    FitnessDiscounts: 'Fitness Discounts',
  },
};

@Component({
  selector: 'app-benefits-wellness-plans-card',
  imports: [DialogFrame, SafeHtml, TextLinks],
  templateUrl: './wellness-plans-card.html',
})
export class WellnessPlansCard {
  private readonly helpers = inject(Helpers);
  private readonly dialog = inject(Dialog);

  readonly benefitItem = input.required<WellnessItem>();
  /**
   * Whoever passes other words must keep the keys of `titles`, as they are matched against
   * `tileType`.
   */
  readonly words = input(wellnessWords);

  /**
   * Needs at least one entry in `data`, or `title` would fail on reading `tileType`. Items from
   * `wellnessItems` meet this, because it drops those without tiles.
   */
  protected readonly programme = computed(() => this.benefitItem().data[0]);
  protected readonly title = computed(() => this.getWellnessCardTitle(this.programme().tileType));
  protected readonly links = computed(() => this.benefitItem().additionalInfoData);

  /**
   * With the default words "HealthAdvocate" becomes "Health Advocate"; a type without a title is
   * shown as it came.
   */
  getWellnessCardTitle(tileType: string): string {
    const titles: Record<string, string> = this.words().titles;
    return titles[tileType] ?? tileType;
  }

  openWebsiteLink(address: string): void {
    this.helpers.browse(address);
  }

  openAdditionalInfoAction({ url }: WellnessLink): void {
    this.helpers.browse(url);
  }

  openBenefitsDetailsModal(
    size: DialogSize,
    details: TemplateRef<{ $implicit: DialogHandle }>,
  ): void {
    this.dialog.open(details, { size });
  }
}
