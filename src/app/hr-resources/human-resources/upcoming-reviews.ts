/*
 * Presents performance management as a service card whose one button opens the partner's website.
 * The click goes through two services: PartnerTokenPages finds the page for a key, and PartnerSite
 * opens what was found.
 */
import { Component, inject } from '@angular/core';
import { PartnerSite } from '../../core/partners/partner-site';
import { PartnerTokenPages } from '../../core/partners/partner-token-pages';
import { ServiceCard } from './service-card';

/** Performance reviews, which a partner keeps. */
@Component({
  selector: 'app-hr-upcoming-reviews',
  imports: [ServiceCard],
  template: `
    <app-service-card
      heading="Performance Management"
      text="The Telvaro Performance Management System enables our clients to align their employees’ performance expectations with the company’s defined goals and strategy—all in one automated system."
      [features]="features"
    >
      <button type="button" class="btn btn-outline-primary" (click)="openWebsite()">WEBSITE</button>
    </app-service-card>
  `,
})
export class UpcomingReviews {
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);

  protected readonly features = [
    'Ability to track when performance reviews and evaluations are due.',
    'Reports are available to specific groupings – supervisor, job title, due date and department.',
  ];

  /**
   * The page is looked up at each click, not when the card is created, and the result goes to
   * PartnerSite as it is. TrainingCard opens its partner's site in the same way with another key.
   */
  protected openWebsite(): void {
    this.partnerSite.open(this.partnerTokenPages.find('idp'));
  }
}
