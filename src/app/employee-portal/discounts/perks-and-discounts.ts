/*
 * Shows the discounts under a category filter and, below them, a second list of partnered
 * products. The chosen filter is shared state: the menu writes it, the first list takes it as an
 * input, and the second list is already narrowed by it in products. Partnered products come from a
 * reply, to which up to two entries built here are added. The second part waits until the reply
 * has loaded, and then appears if there are products or a message to show.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { ChoiceMenu, type Choice } from '../../core/ui/choice-menu';
import {
  byHeading,
  discountCategories,
  inCategory,
  type Discount,
  type DiscountFilter,
} from '../../hr-resources/discounts/discount';
import { DiscountService } from '../../hr-resources/discounts/discount-service';
import { PerksDiscountsList } from '../../hr-resources/discounts/perks-discounts-list';

/** What employees get cheaper, and the products of partners. */
@Component({
  selector: 'app-perks-and-discounts',
  imports: [ChoiceMenu, PageHeading, PerksDiscountsList, ReplyBox],
  template: `
    <app-page-heading [text]="texts().title">
      <app-choice-menu
        icon="funnel"
        [label]="texts().txt_filter"
        [choices]="filters()"
        [(chosen)]="selectedFilter"
      />
    </app-page-heading>
    <app-perks-discounts-list [selectedFilter]="selectedFilter()" />
    @if (!partnered.isLoading() && (products().length || partnered.message())) {
      <h2 class="mt-4 mb-3">{{ texts().txt_products }}</h2>
      <app-reply-box [of]="partnered.message()" />
      @if (products().length) {
        <app-perks-discounts-list [eswPartneredProductsData]="products()" />
      }
    }
  `,
})
export class PerksAndDiscounts {
  private readonly authService = inject(AuthService);
  private readonly discountService = inject(DiscountService);
  private readonly menuAccess = inject(MenuAccess);
  protected readonly texts = inject(I18).comp_discounts;

  /**
   * Bound both ways to the menu, so a choice there recomputes products.
   */
  protected readonly selectedFilter = signal<DiscountFilter>('ALL');
  /**
   * ALL comes first and is no member of discountCategories, whose ids double as keys of the
   * emp_cat texts.
   */
  protected readonly filters = computed((): Choice<DiscountFilter>[] => [
    { id: 'ALL', text: this.texts().txt_all },
    ...discountCategories.map((id) => ({ id, text: this.texts().emp_cat[id] })),
  ]);

  /**
   * The request value is a constant, as the call depends on nothing that changes here.
   */
  protected readonly partnered = replyTo(
    () => true,
    () => this.discountService.GetPartneredProducts('E'),
  );
  /**
   * Before the reply has data, byHeading gets undefined, yet the entries built here are still in
   * the list; a failed reply can thus show its message with products beneath it.
   */
  protected readonly products = computed((): Discount[] => {
    // Either code is enough to count as having a plan, which then leaves Future Capital out.
    const has401k = ['SLAVICSUB', 'FLEX401KSUB'].some((code) =>
      this.menuAccess.isAllowAccessESWSecondary(code),
    );
    // The order is the display order handed to inCategory. With the FinFit flag off and SLAVICSUB
    // allowed, just the result of byHeading remains; with the flag on and neither plan code, it
    // stands between the two own entries.
    const products = [
      ...(this.authService.getESWFinFitEnabledFlag() ? [this.finFit()] : []),
      ...byHeading(this.partnered.data()?.partneredProducts),
      ...(has401k ? [] : [this.futureCapital()]),
    ];
    // Filtering comes last, so the entries built here obey the chosen category too.
    return inCategory(products, this.selectedFilter());
  });

  /**
   * Declared after products, which reads it; that works because a computed runs at its first read,
   * not while the fields are being set up.
   */
  private readonly finFit = computed((): Discount => ({
    Heading: 'Partnered Product',
    Title: 'FinFit',
    Description: this.texts().txt_finfit,
    Button2Label: this.texts().txt_learn,
    Button2Link: settings.finFitUrl,
  }));

  /** For those whose company has no retirement plan with us. */
  private readonly futureCapital = computed((): Discount => ({
    Heading: 'Partnered Product',
    Title: 'Future Capital',
    Description: this.texts().txt_capital,
    DetailDescription: this.texts().txt_capital_short,
    ButtonLabel: this.texts().txt_learn,
    AdditionalInfo: [
      { Info: this.texts().txt_flyer, Link: settings.retirementFlyerUrl },
      {
        Info: this.texts().txt_register,
        Link: `${settings.retirementRegistrationUrl}${this.authService.getClientID()}`,
      },
    ],
  }));
}
