/*
 * Settles which discounts a user sees, reads them and narrows them to the chosen category. The
 * user's type and the query parameter give `discountType`, for which `read` picks the request and
 * brings the differing replies into one shape; the computed `discounts` then filters the result.
 * Products handed in through the input take the place of what was read. The other methods answer
 * for a single card, such as whether it has details to open.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map, type Observable } from 'rxjs';
import { replyTo } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { TextLinks } from '../../core/ui/text/text-links';
import { WebLink } from '../../core/ui/text/web-link';
import { SAY } from '../../core/ui/words';
import { byHeading, inCategory, type Discount, type DiscountFilter } from './discount';
import { DiscountDetail } from './discount-detail';
import { DiscountService } from './discount-service';

/**
 * A missing address is tested as empty text and fails, as does a path without a scheme.
 */
const isWeb = (address?: string) => /^https?:/i.test(address ?? '');

/**
 * What users get cheaper, as cards. Client users choose by the address whose discounts they see
 * (`?discountType=client`, `employee` or `partnered-products`).
 */
@Component({
  selector: 'app-perks-discounts-list',
  hostDirectives: [Bilingual],
  imports: [Icon, ReplyBox, SafeHtml, TelvaroLoader, TextLinks, WebLink],
  templateUrl: './perks-discounts-list.html',
  styleUrl: './perks-discounts-list.scss',
})
export class PerksDiscountsList {
  readonly selectedFilter = input<DiscountFilter>('ALL');
  /** Shown as they are, in place of the discounts on file. */
  readonly eswPartneredProductsData = input<readonly Discount[]>();

  private readonly dialog = inject(Dialog);
  private readonly discountService = inject(DiscountService);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_discounts;

  private readonly say = inject(SAY);

  private readonly isEmployee = inject(AuthService).getUserType() === 'E';
  private readonly chosenType = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(map((query) => query.get('discountType'))),
  );
  /**
   * For employees the address has no say. For others a missing parameter becomes an empty type,
   * which `isEmployeeView` doesn't count as the employees' view.
   */
  private readonly discountType = computed(() =>
    this.isEmployee ? 'employee' : (this.chosenType() ?? ''),
  );
  protected readonly isEmployeeView = computed(() => this.discountType() === 'employee');

  /**
   * With products given as input there is no type to read for: undefined takes its place, and
   * `read` accepts only a string.
   */
  protected readonly reply = replyTo(
    () => (this.eswPartneredProductsData() ? undefined : this.discountType()),
    (discountType) => this.read(discountType),
  );
  /**
   * A given list wins even when it is empty, since `??` passes over only null and undefined. It
   * goes through neither `byHeading` nor the employees' filter on `DiscSubType`, but the category
   * still applies to it.
   */
  protected readonly discounts = computed(() => {
    const given = this.eswPartneredProductsData();
    const stored = this.reply.data()?.discounts;
    // Employees find the products of partners in a list of their own.
    const ordinary = this.isEmployee ? stored?.filter(({ DiscSubType }) => !DiscSubType) : stored;
    return inCategory(given ?? ordinary ?? [], this.selectedFilter());
  });

  /** Pictures that didn't come. */
  protected readonly missing = signal<readonly string[]>([]);

  /**
   * Looks the heading up in upper case, the way `inCategory` compares it. A category without a
   * name in the texts goes to `say` with the heading as it came.
   */
  protected categoryName({ Heading }: Discount): string {
    const names: Partial<Record<string, string>> = this.texts().emp_cat;
    return names[Heading.toUpperCase()] ?? this.say(Heading);
  }

  protected hasDetails({ Features, AdditionalInfo }: Discount): boolean {
    return !!Features?.length || !!AdditionalInfo?.length;
  }

  /**
   * The button needs something to lead to: details or a web address. The exception asks for the
   * exact title and for the employees' view, so the same card keeps its button under `client`.
   */
  protected hasMainButton(discount: Discount): boolean {
    const leadsOn = this.hasDetails(discount) || isWeb(discount.Route);
    return leadsOn && !(this.isEmployeeView() && discount.Title === 'FinFit');
  }

  protected openDetail(discount: Discount): void {
    this.dialog.open(DiscountDetail, { size: 'lg', inputs: { discount } });
  }

  private read(discountType: string): Observable<{ discounts: Discount[] }> {
    // Employees don't get here, as their type is fixed to `employee`.
    if (discountType === 'partnered-products') {
      return this.discountService
        .GetPartneredProducts('C')
        .pipe(map((reply) => ({ ...reply, discounts: byHeading(reply.partneredProducts) })));
    }
    // For client users `client` asks for `C`; `employee` and the empty type both ask for `E`.
    const discounts = this.isEmployee
      ? this.discountService.getESWDiscountsList()
      : this.discountService.getDiscountsList(discountType === 'client' ? 'C' : 'E');
    return discounts.pipe(map((reply) => ({ ...reply, discounts: byHeading(reply.Discounts) })));
  }
}
