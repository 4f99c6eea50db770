/*
 * A card whose button leads to the partner's site for performance reviews. It holds no state and
 * leaves the choice of page and the opening to two partner services.
 */
import { Component, inject } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { PartnerSite } from '../../core/partners/partner-site';
import { PartnerTokenPages } from '../../core/partners/partner-token-pages';
import { LinkCard } from '../../core/ui/card/link-card';

@Component({
  selector: 'app-employee-performance-management',
  imports: [LinkCard],
  template: `
    @let texts = i18.comp_hr().W_Performance;
    <app-link-card [heading]="texts.txt_per_man" [text]="texts.txt_perf_mang_desc">
      <button cardButton type="button" class="btn btn-outline-primary" (click)="onClickCCSSO()">
        {{ i18.comp_hr().txt_web }}
      </button>
    </app-link-card>
  `,
})
export class PerformanceManagement {
  protected readonly i18 = inject(I18);
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);

  protected onClickCCSSO(): void {
    // The page is looked up under the key idp at the click, not at creation, and the result goes
    // straight on to be opened.
    this.partnerSite.open(this.partnerTokenPages.find('idp'));
  }
}
