/*
 * Frames the onboarding with its messages, the bar of steps and the buttons to move, while the
 * router draws the current page between them. The place is derived from the URL: it gives the
 * index in the flat list of pages, and from that follow the step and the targets of Back and Next.
 * Those two are plain links, so saving is left to the page's guard; "Save & Exit" saves by itself
 * and then navigates. The form is begun and ended with this component.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { withRetry } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { Steps } from '../../core/ui/steps/steps';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { OnboardingForm } from '../onboarding-form';
import { finalStep, pages, steps, wizardPath } from '../steps/steps';
import { Submission } from '../submission/submission';

/** Leads a new client through the steps, in any order. Whoever moves on saves the page. */
@Component({
  selector: 'app-onboarding-wizard',
  imports: [NgTemplateOutlet, PageHeading, ReplyBox, RouterLink, RouterOutlet, Steps],
  template: `
    <app-page-heading text="My Onboarding" />
    <app-reply-box [of]="onboarding.statusMessage()" />
    <app-reply-box [of]="onboarding.prefillFailure()" />
    <app-reply-box [of]="statesMessage()" />
    <app-steps [names]="names" [links]="links" [step]="step()" [marks]="marks()" />
    <ng-container [ngTemplateOutlet]="moves" />
    <router-outlet />
    <!-- The last page is short. -->
    @if (next()) {
      <ng-container [ngTemplateOutlet]="moves" />
    }

    <ng-template #moves>
      <div class="d-flex flex-wrap gap-2 my-3">
        <a
          class="btn btn-outline-primary"
          [class.disabled]="isBusy()"
          [attr.aria-disabled]="isBusy() || null"
          [routerLink]="back()"
          >Back</a
        >
        @if (!onboarding.isSubmitted()) {
          <button
            type="button"
            class="btn btn-outline-primary"
            [disabled]="isBusy()"
            (click)="saveAndExit()"
          >
            Save &amp; Exit
          </button>
        }
        @if (next(); as next) {
          <a
            class="btn btn-primary ms-auto"
            [class.disabled]="isBusy()"
            [attr.aria-disabled]="isBusy() || null"
            [routerLink]="next"
            >Next</a
          >
        }
      </div>
    </ng-template>
  `,
})
export class Wizard {
  protected readonly onboarding = inject(OnboardingForm);
  private readonly submission = inject(Submission);
  private readonly router = inject(Router);

  /** A refusal may be over a moment later: without the states, required fields offer nothing. */
  protected readonly statesMessage = computed(() => {
    const { message, reload } = this.onboarding.availableStates;
    return withRetry(message(), reload);
  });

  /**
   * Reduced to the part by which `pages` are known: the wizard's path followed by "a/b?x=1#y"
   * gives "a/b". `startWith` supplies a value at once, which `requireSync` demands, as the first
   * navigation may be over already.
   */
  private readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.split(/[?#]/)[0].replace(wizardPath, '')),
    ),
    { requireSync: true },
  );
  /**
   * It is -1 where no page has this URL, as on the last step.
   */
  private readonly at = computed(() => pages.findIndex(({ url }) => url === this.url()));
  /** None on the last step, which has no pages. */
  private readonly current = computed(() => (this.at() < 0 ? undefined : pages[this.at()]));

  protected readonly names = [...steps, finalStep].map(({ title }) => title);
  protected readonly links = [...steps, finalStep].map(({ path }) => wizardPath + path);
  /**
   * Counted from 1. Without a current page it is the last step: with four steps in `steps`, that
   * is 5.
   */
  protected readonly step = computed(
    () => (this.current() ? steps.indexOf(this.current()!.step) : steps.length) + 1,
  );
  /**
   * One mark for each step that has pages; the last step has a name and a link, but no mark.
   */
  protected readonly marks = computed(() =>
    steps.map((step) => step.pages.some((page) => this.onboarding.missing(page).length > 0)),
  );
  /** Whoever clicks twice shouldn't skip the next page. */
  protected readonly isBusy = computed(
    () =>
      this.onboarding.isSaving() ||
      this.onboarding.isReading(this.current()?.page) ||
      this.submission.isRunning(),
  );

  /**
   * Within a step it leads to the page before. From a step's first page it leads to the path of
   * the step before, which redirects to that step's first page, unless `isBackToLastPage` asks for
   * its last one. The very first page leads out of the wizard, and the last step back to the step
   * before it.
   */
  protected readonly back = computed(() => {
    const current = this.current();
    if (!current) return wizardPath + steps.at(-1)!.path;
    const before = pages[this.at() - 1];
    if (!before) return '/onboarding';
    const isPageBefore = before.step === current.step || current.page.isBackToLastPage;
    return wizardPath + (isPageBefore ? before.url : before.step.path);
  });
  /**
   * After the last page comes the last step. On that step there is no current page, so the value
   * is undefined and the button isn't drawn.
   */
  protected readonly next = computed(
    () => this.current() && wizardPath + (pages[this.at() + 1]?.url ?? finalStep.path),
  );

  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    this.onboarding.begin();
    const release = inject(UnsavedWork).hold({
      places: [],
      // A running submission counts as unsaved work, even if no answer has changed.
      isUnsaved: () => this.onboarding.isUnsaved() || this.submission.isRunning(),
    });
    // What the constructor began must end with the component, or the wizard would go on reporting
    // unsaved work after it is gone.
    this.destroyRef.onDestroy(() => {
      release();
      this.onboarding.end();
    });
  }

  protected async saveAndExit(): Promise<void> {
    const current = this.current();
    // The last step has no page to save, so it counts as saved. If saving fails, the user stays on
    // the page.
    const isSaved = !current || (await this.onboarding.save(current.page));
    // The user may have gone elsewhere meanwhile.
    if (isSaved && !this.destroyRef.destroyed) this.router.navigateByUrl('/onboarding');
  }
}
