import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { Card } from '../../core/ui/card/card';
import { RetirementButtons } from '../benefits/retirement-buttons';
import { BenefitLinks } from './benefit-links';
import { RetirementAmounts } from './retirement-amounts';

/** The card that leads to the employee's benefits and tells what the 401(k) has come to. */
@Component({
  selector: 'app-my-401k',
  imports: [BenefitLinks, Card, RetirementAmounts, RetirementButtons, RouterLink],
  template: `
    <app-card [heading]="texts().title" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      <div class="columns">
        @if (showBenefitsLinks) {
          <app-benefit-links class="links" />
        }
        @if (show401KSection) {
          <app-retirement-amounts class="amounts" />
        }
      </div>
      <a cardButton class="btn btn-sm btn-outline-primary" routerLink="/employee/benefits">
        {{ i18.comp_benefits().title }}
      </a>
      <app-retirement-buttons cardButton small />
    </app-card>
  `,
  styles: `
    .columns {
      display: flex;
      flex-wrap: wrap;
      gap: 1rem 1.5rem;
    }

    .links {
      flex: 5 1 12rem;
    }

    .amounts {
      flex: 7 1 14rem;
    }
  `,
})
export class My401k {
  readonly isInWidgetReorderMode = input(false);

  private readonly menuAccess = inject(MenuAccess);
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_401k_plan;

  protected readonly showBenefitsLinks = this.menuAccess.isAllowAccessESWSecondary(
    'CURRENTBENEFITELECTIONSSUB',
  );
  protected readonly show401KSection = ['SLAVICSUB', 'FLEX401KSUB'].some((code) =>
    this.menuAccess.isAllowAccessESWSecondary(code),
  );
}
