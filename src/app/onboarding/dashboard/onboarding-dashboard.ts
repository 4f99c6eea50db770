import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { DashboardAlerts } from '../../client-portal/dashboard/dashboard-alerts';
import { replyTo } from '../../core/back-office/reply';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { OnboardingForm } from '../onboarding-form';
import { OnboardingService } from '../onboarding-service';
import { finalStep, steps, wizardPath } from '../steps/steps';
import { cardOf, gettingStarted } from './milestones';
import { OnboardingStepCard } from './step-card';

/** Where a new client starts: how far each step is, and the way into it. */
@Component({
  selector: 'app-dashboard',
  imports: [DashboardAlerts, OnboardingStepCard, PageHeading, ReplyBox, RouterLink, TelvaroLoader],
  template: `
    <app-dashboard-alerts callType="ClMrkNws" />
    <app-page-heading text="My Onboarding" [note]="dates()">
      <a class="btn btn-primary" routerLink="/onboarding/support">Support</a>
    </app-page-heading>
    <app-reply-box [of]="onboarding.statusMessage()" />
    <app-reply-box [of]="onboarding.prefillFailure()" />
    <app-reply-box [of]="milestones.message()" />
    <app-reply-box [of]="onboarding.readingFailure()" />
    @if (onboarding.isReading() || milestones.isLoading()) {
      <app-telvaro-loader [isLoading]="true" />
    } @else if (onboarding.status.data()) {
      <div class="cards">
        @for (card of cards(); track card.name) {
          <app-onboarding-step-card [stepData]="card" />
        }
      </div>
    }
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 18rem), 1fr));
      gap: 1rem;
    }
  `,
})
export class OnboardingDashboard {
  protected readonly onboarding = inject(OnboardingForm);
  private readonly service = inject(OnboardingService);

  protected readonly milestones = replyTo(
    () => true,
    () => this.service.serviceGetMilestoneData(),
  );
  private readonly milestone = computed(() => gettingStarted(this.milestones.data()?.Table));

  protected readonly dates = computed(() => {
    const { StartDate, EndDate } = this.milestone() ?? {};
    const [start, end] = [StartDate, EndDate].map((date) => getMMDDYYYY(date) || '–');
    // Each stays on one line.
    return `Start\u00a0Date:\u00a0${start} · End\u00a0Date:\u00a0${end}`;
  });

  protected readonly cards = computed(() =>
    [
      ...steps.map((step) => ({
        name: step.title,
        url: wizardPath + step.path,
        percent: this.onboarding.percent(step),
      })),
      {
        name: finalStep.title,
        url: wizardPath + finalStep.path,
        percent: 0,
        isLast: true,
      },
    ].map((step) => cardOf(step, this.milestone(), this.onboarding.isSubmitted())),
  );

  constructor() {
    this.onboarding.end();
    this.onboarding.begin();
  }
}
