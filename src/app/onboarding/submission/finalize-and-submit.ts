/*
 * Collects what the pages of the wizard still lack and offers the submit button once nothing is
 * missing and each page has been read. A click asks for confirmation and then hands over to
 * Submission. Its answer decides whether the client moves on to the completed page or stays here,
 * where the failure is shown.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import type { Observable } from 'rxjs';
import { linesOf } from '../../core/back-office/reply';
import { offersLook } from '../../core/back-office/save';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Dialog } from '../../core/ui/dialog/dialog';
import type { Page } from '../definition';
import { OnboardingForm } from '../onboarding-form';
import { pages, wizardPath } from '../steps/steps';
import { UploadRequest } from '../wizard/upload-request';
import { Submission } from './submission';

/** The last page of the wizard names what is missing, then submits all. */
@Component({
  selector: 'app-finalize-and-submit',
  imports: [ReplyBox, RouterLink, TelvaroLoader, UploadRequest],
  template: `
    <app-reply-box [of]="onboarding.readingFailure()" />
    <app-reply-box [of]="failure()" />
    @if (onboarding.isReading() || submission.isRunning()) {
      <app-telvaro-loader [isLoading]="true" />
    } @else if (onboarding.isSubmitted()) {
      <p class="card card-body">Your onboarding has been submitted.</p>
    } @else if (missing().length) {
      <h2>
        Please verify below validations before you proceed, below fields are required to submit.
      </h2>
      <ul class="list-group">
        @for (entry of missing(); track entry.url) {
          <li class="list-group-item">
            <a [routerLink]="entry.url">{{ entry.title }}</a>
            <div class="lines">{{ entry.text }}</div>
          </li>
        }
      </ul>
    } @else if (isComplete()) {
      <section class="card card-body align-items-start">
        <p>Nothing is missing. You can submit your onboarding now.</p>
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="submission.failure()?.outcome === 'unanswered'"
          (click)="submit()"
        >
          Submit
        </button>
      </section>
    }
    @if (!onboarding.isSubmitted()) {
      <app-upload-request
        class="d-block mt-3"
        text="If you chose restricted web access for a contact, please upload the signed Web Authorization Form here."
        gswPageNumber="6"
      />
    }
  `,
  styles: '.lines { white-space: pre-line; }',
})
export class FinalizeAndSubmit {
  protected readonly onboarding = inject(OnboardingForm);
  protected readonly submission = inject(Submission);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);

  /**
   * A second look for a case goes straight to send(), past the dialog, since the client has
   * confirmed before. The template disables the button while the outcome is 'unanswered', which
   * leaves this look as the way on.
   */
  protected readonly failure = computed(() =>
    offersLook(this.submission.failure(), (look) => this.send(look)),
  );
  /**
   * An empty list means that no page reports a gap, not that each page could be read; isComplete
   * asks for both.
   */
  protected readonly missing = computed(() =>
    pages
      .map(({ step, page, url }) => ({
        title: `${step.title}: ${page.title}`,
        url: wizardPath + url,
        text: this.textOf(page),
      }))
      .filter(({ text }) => text),
  );
  /** What could not be read may lack something. */
  protected readonly isComplete = computed(
    () => !this.missing().length && pages.every(({ page }) => this.onboarding.isRead(page)),
  );

  constructor() {
    this.onboarding.renew();
    // The flag lies in the shared form, so it still holds when the client follows a link back to a
    // page.
    this.onboarding.marksMissing.set(true);
  }

  /**
   * A list row with a hint of its own trades its label for that hint: with A, B and C missing and
   * a hint on B, the text has "A · C" and then the hint. A page that lacks nothing has to end up
   * with an empty text, by which `missing` drops it.
   */
  private textOf(page: Page): string {
    const names = new Set(this.onboarding.missing(page));
    const hints = page.rows.flatMap((row) => {
      // Looks at the names left at this point: labels that earlier list rows have traded for their
      // hints no longer count.
      if ('contacts' in row) return names.size ? [row.whenMissing] : [];
      return 'list' in row && row.whenMissing && names.delete(row.label) ? [row.whenMissing] : [];
    });
    return linesOf([[...names].join(' · '), ...hints]);
  }

  protected async submit(): Promise<void> {
    const answer = await this.dialog.confirm({
      title: 'HOORAY! Almost there.',
      message: [
        'By clicking "submit" you are confirming that all information is complete. Once submitted, you will not be able to make changes to the information using this portal.',
        'It’s easy to make changes now before you submit. Click Cancel if you need to make changes.',
        'If you have any questions, contact your Implementation Agent. See their contact information located in the left rail.',
      ].join('\n\n'),
      buttons: ['Submit', 'Cancel'],
      size: 'lg',
      closable: true,
    });
    // Cancelling or closing the dialog gives another answer, and nothing is sent.
    if (answer === 'Submit') await this.send();
  }

  private async send(look?: Observable<object>): Promise<void> {
    // On false the client stays, and `failure` shows why through the message of the submission.
    if (await this.submission.submit(look))
      this.router.navigateByUrl('/onboarding/onboarding-completed');
  }
}
