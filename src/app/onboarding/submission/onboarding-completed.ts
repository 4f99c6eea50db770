/*
 * Thanks the client once the onboarding counts as submitted and leads back to the onboarding if it
 * doesn't. The constructor has the form begin anew, and both the template and the effect follow
 * the status that comes in. The case number and the warning about contacts come from the
 * Submission that the last wizard page has run.
 */
import { Component, effect, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { Icon } from '../../core/ui/icon/icon';
import { OnboardingForm } from '../onboarding-form';
import { Submission } from './submission';

@Component({
  selector: 'app-onboarding-completed',
  imports: [AlertBox, Icon, PageHeading, ReplyBox, RouterLink, TelvaroLoader],
  template: `
    <app-page-heading
      text="My Onboarding"
      [note]="onboarding.isSubmitted() ? '6 out of 6 steps completed' : ''"
    >
      <a class="btn btn-primary" routerLink="/onboarding/support">Support</a>
    </app-page-heading>
    <app-reply-box [of]="onboarding.status.message()" />
    @if (onboarding.isSubmitted()) {
      @if (submission.lacksContacts()) {
        <app-alert-box
          type="warning"
          text="Error in creating client contacts. Please tell your Implementation Agent who the contacts of your company are."
        />
      }
      <section class="card">
        <div class="card-body text-center py-5">
          <app-icon class="fs-1 text-success" name="check-circle-fill" />
          <h2 class="mt-3">Thank you!</h2>
          <p>
            Your onboarding has been submitted, and your Implementation Agent will take it from
            here.
          </p>
          @if (submission.caseNumber(); as number) {
            <p class="mb-0">Your support case is {{ number }}.</p>
          }
        </div>
      </section>
    } @else if (!onboarding.status.message()) {
      <app-telvaro-loader [isLoading]="true" />
    }
  `,
})
export class OnboardingCompleted {
  protected readonly onboarding = inject(OnboardingForm);
  /**
   * When no submission has run since the application was loaded, there is no case number, and the
   * template leaves out that sentence.
   */
  protected readonly submission = inject(Submission);

  constructor() {
    const router = inject(Router);
    // Has to come before begin(), or it would end what has just begun.
    this.onboarding.end();
    this.onboarding.begin();
    effect(() => {
      // Waits for the data, as an onboarding whose status is still being read isn't submitted
      // either and would be sent away too early. When reading fails without data, the client stays
      // and sees the message.
      if (this.onboarding.status.data() && !this.onboarding.isSubmitted()) {
        router.navigateByUrl('/onboarding');
      }
    });
  }
}
