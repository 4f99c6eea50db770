import { NgComponentOutlet } from '@angular/common';
import { Component, inject, type Type } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { ActiveOnboardingCard } from './active-onboarding-card';
import { ApplicantTracking } from './applicant-tracking';
import { ELearning } from './e-learning';
import { HandbooksDocuments } from './handbooks-documents';
import { Recruitment } from './recruitment';
import { UpcomingReviews } from './upcoming-reviews';

interface HrCard {
  component: Type<unknown>;
  /** The module and its part that the user must be granted. */
  right: [moduleCode: string, subCode: string];
  /** Not for a user who works for the company as a contractor. */
  isForStaff?: boolean;
}

/** In the order of the page. */
const cards: HrCard[] = [
  { component: ELearning, right: ['HUMANRESOURCESHDR', 'ELEARNINGCENTERSUB'], isForStaff: true },
  { component: UpcomingReviews, right: ['HUMANRESOURCESHDR', 'CLEARCOMPANYSUB'] },
  { component: Recruitment, right: ['HUMANRESOURCESHDR', 'ONBOARDINGEMPLOYEESUB'] },
  { component: ActiveOnboardingCard, right: ['HUMANRESOURCESHDR', 'ONBOARDINGMANAGERSUB'] },
  { component: HandbooksDocuments, right: ['HUMANRESOURCESHDR', 'DOTNETGETCLIENTHANDBOOKS'] },
  { component: ApplicantTracking, right: ['GENERAL', 'ATSSUB'] },
];

/** Those that the user may see. */
export function grantedCards(): Type<unknown>[] {
  const authService = inject(AuthService);
  const menuAccess = inject(MenuAccess);
  // Companies that are neither PEO nor ASO clients train their contractors too.
  const hasOwnStaff = authService.getClientTypePeo() || authService.getClientTypeAso();
  const isContractor = hasOwnStaff && authService.getEmployee1099();
  return cards
    .filter(({ right }) => menuAccess.isAllowAccessSecondary(...right))
    .filter(({ isForStaff }) => !(isForStaff && isContractor))
    .map(({ component }) => component);
}

/** What the company can do for its people: a card each, as the user's rights allow. */
@Component({
  selector: 'app-hr-resources',
  imports: [NgComponentOutlet, PageHeading],
  template: `
    <app-page-heading text="Human Resources" />
    <div class="row row-cols-1 row-cols-lg-2 row-cols-xl-3 g-3">
      @for (card of cards; track card) {
        <div class="col d-grid"><ng-container *ngComponentOutlet="card" /></div>
      }
    </div>
  `,
})
export class HrResources {
  protected readonly cards = grantedCards();
}
