/*
 * Presents applicant tracking on a card with a text and two features, while See All opens a dialog
 * with the full list. The content is constant and nothing is loaded. Card and dialog draw on the
 * same constants, so a new wording shows in both.
 */
import { Component, inject } from '@angular/core';
import { AllLinks } from '../../core/ui/card/all-links';
import { Dialog } from '../../core/ui/dialog/dialog';
import { EmployeeOnboarding } from '../../employees/onboarding/employee-onboarding';
import { ServiceCard } from './service-card';

const title = 'Applicant Tracking';
const text =
  'Telvaro® Applicant Tracking helps businesses to find and attract great talent using our integrated platform.';
/**
 * The order matters: the card shows the first two.
 */
const features = [
  'Post jobs to multiple job boards with the click of a button',
  'Leverage QR codes, video interviewing and system text messaging to communicate with job seekers',
  'Centralize and organize all candidate activity',
  'Initiate onboarding for new hires',
  'Utilize fully integrated and simple software',
  'Save time and money while accelerating the hiring process.',
];

@Component({
  selector: 'app-hr-applicant-tracking',
  imports: [ServiceCard],
  template: `
    <app-service-card [heading]="title" [text]="text" [features]="features">
      <button type="button" class="btn btn-outline-primary" (click)="openAll()">See All</button>
      <button
        type="button"
        class="btn btn-outline-primary"
        (click)="onboarding.openManagerOnboarding()"
      >
        Website
      </button>
    </app-service-card>
  `,
})
export class ApplicantTracking {
  private readonly dialog = inject(Dialog);
  protected readonly onboarding = inject(EmployeeOnboarding);

  /**
   * A template sees only members of its class, so the constants are repeated as fields.
   */
  protected readonly title = title;
  protected readonly text = text;
  protected readonly features = features.slice(0, 2);

  protected openAll(): void {
    // Each feature becomes an entry with a name and no address, all under a single heading. Title
    // and text below are the constants, not the fields.
    const groups = [{ heading: 'FEATURES', links: features.map((name) => ({ name })) }];
    this.dialog.open(AllLinks, { inputs: { title, text, groups } });
  }
}
