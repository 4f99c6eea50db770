import { Component, computed, inject, input, TemplateRef } from '@angular/core';
import { Helpers } from '../../core/phone/helpers';
import { Dialog, DialogFrame, DialogHandle, DialogSize } from '../../core/ui/dialog/dialog';
import { SafeHtml } from '../../core/ui/text/safe-html';

/** A wellness programme that comes with a medical plan. */
export interface WellnessItem {
  /** The first entry describes the programme. */
  data: { tileType: string; tileMessage: string; link: string }[];
  additionalInfoData?: WellnessLink[];
}

export interface WellnessLink {
  urlDisplayName: string;
  url?: string;
}

const titles: Record<string, string> = {
  HealthAdvocate: 'Health Advocate',
  DiscountPrograms: 'Discount Programs',
  FitnessDiscounts: 'Fitness Discounts',
};

@Component({
  selector: 'app-benefits-wellness-plans-card',
  imports: [DialogFrame, SafeHtml],
  templateUrl: './wellness-plans-card.html',
  styleUrl: './wellness-plans-card.scss',
})
export class WellnessPlansCard {
  private readonly helpers = inject(Helpers);
  private readonly dialog = inject(Dialog);

  readonly benefitItem = input.required<WellnessItem>();

  protected readonly programme = computed(() => this.benefitItem().data[0]);
  protected readonly title = computed(() => this.getWellnessCardTitle(this.programme().tileType));
  protected readonly links = computed(() => this.benefitItem().additionalInfoData ?? []);

  getWellnessCardTitle(tileType: string): string {
    return titles[tileType] ?? tileType;
  }

  openWebsiteLink(address: string): void {
    this.helpers.browse(address);
  }

  openAdditionalInfoAction({ url }: WellnessLink): void {
    this.helpers.browse(url ?? '');
  }

  openBenefitsDetailsModal(
    size: DialogSize,
    details: TemplateRef<{ $implicit: DialogHandle }>,
  ): void {
    this.dialog.open(details, { size });
  }
}
