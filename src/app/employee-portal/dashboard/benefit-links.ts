/*
 * Builds links to the employee's benefit pages from two sources: the kinds of plans found in the
 * back office's reply, and the kinds of accounts that the menu rights allow. Plans come first,
 * accounts after them. Since the accounts do not depend on the reply, a warning and a list of
 * links can appear together; the notice that there is nothing shows only when there are neither
 * links nor a warning.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { LinkList, type ListedLink } from '../../core/ui/card/link-list';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { EmployeeBenefitsPlanService } from '../benefits/employee-benefits-plan-service';
import { planAnchors, planKinds } from '../benefits/plan-kinds';
import { accountKinds, type AccountKind } from '../benefits/spending-accounts';

/** Leads to the kinds of plans and accounts that the employee has. */
@Component({
  selector: 'app-benefit-links',
  imports: [LinkList, NothingHere, ReplyBox, TelvaroLoader],
  template: `
    @if (plans.isLoading()) {
      <app-telvaro-loader [isLoading]="true" />
    } @else {
      @if (plans.message()?.type === 'warning') {
        <app-reply-box [of]="plans.message()" />
      }
      @if (links().length) {
        <app-link-list [links]="links()" />
      } @else if (plans.message()?.type !== 'warning') {
        <app-nothing-here [text]="i18.comp_benefits().Health.txt_none" />
      }
    }
  `,
})
export class BenefitLinks {
  private readonly menuAccess = inject(MenuAccess);
  private readonly router = inject(Router);
  private readonly service = inject(EmployeeBenefitsPlanService);
  protected readonly i18 = inject(I18);

  protected readonly plans = replyTo(
    () => true,
    () => this.service.ownPlans.get(),
  );
  /**
   * A reply without a summary counts as no plans, so the account links are still listed.
   */
  protected readonly links = computed((): ListedLink[] => {
    const names = this.i18.comp_benefits().kinds;
    const plans = planKinds(this.plans.data()?.employeeBenefitsSummary ?? []);
    // Object.keys is typed as plain strings, hence the cast. A kind stays only if its own menu
    // entry is allowed.
    const accounts = (Object.keys(accountKinds) as AccountKind[]).filter((kind) =>
      this.menuAccess.isAllowAccessESWSecondary(kind),
    );
    return [
      ...plans.map((kind) => ({
        name: names[kind],
        // Plan kinds share one page, so the anchor tells which part of it is meant; accounts need
        // only the page.
        open: () => this.open('group-benefit-plans', planAnchors[kind]),
      })),
      ...accounts.map((kind) => ({ name: names[kind], open: () => this.open('flex-spending') })),
    ];
  });

  /**
   * Without navigateTo the value is undefined, and the router leaves such a parameter out:
   * flex-spending leads to /employee/benefits/flex-spending with no query.
   */
  private open(page: string, navigateTo?: string): void {
    this.router.navigate(['/employee/benefits', page], { queryParams: { navigateTo } });
  }
}
