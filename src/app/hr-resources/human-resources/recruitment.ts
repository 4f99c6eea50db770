/*
 * Offers applicant tracking as a service card with up to two ways onward, each shown only to users
 * with the right for it. The link decides for itself whether it appears, while the Website button
 * depends on hasWebsite and hands the click to EmployeeOnboarding.
 */
import { Component, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { EmployeeOnboarding } from '../../employees/onboarding/employee-onboarding';
import { HollarkLink } from './hollark-link';
import { ServiceCard } from './service-card';

@Component({
  selector: 'app-hr-recruitment-and-app-tracking',
  imports: [HollarkLink, ServiceCard],
  template: `
    <app-service-card
      heading="Applicant Tracking"
      text="Designed to help companies post jobs online, manage applicants and hire great employees."
      [features]="features"
    >
      <app-hollark-link />
      @if (hasWebsite()) {
        <button
          type="button"
          class="btn btn-outline-primary"
          (click)="onboarding.openManagerOnboarding()"
        >
          Website
        </button>
      }
    </app-service-card>
  `,
})
export class Recruitment {
  protected readonly onboarding = inject(EmployeeOnboarding);
  /**
   * The same right by which grantedCards admits this card to the page. If one of the two changes,
   * look at the other, or the card may appear without its button.
   */
  protected readonly hasWebsite = granted((access) =>
    access.isAllowAccessSecondary('HUMANRESOURCESHDR', 'ONBOARDINGEMPLOYEESUB'),
  );

  protected readonly features = [
    'Integrated into the Telvaro Electronic Onboarding (EOB) system.',
    'Post jobs online easily.',
    'Accept resumes and sort through applicants in a few clicks.',
  ];
}
