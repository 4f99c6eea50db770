import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterLink, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { Steps } from '../../core/ui/steps/steps';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { OnboardingForm } from '../onboarding-form';
import { pages, steps, wizardPath } from '../steps/steps';

/** Leads a new client through the steps, in any order. Whoever moves on saves the page. */
@Component({
  selector: 'app-onboarding-wizard',
  imports: [NgTemplateOutlet, PageHeading, ReplyBox, RouterLink, RouterOutlet, Steps],
  template: `
    <app-page-heading text="My Onboarding" />
    <app-reply-box [of]="onboarding.status.message() ?? onboarding.prefillFailure()" />
    <app-steps [names]="names" [links]="links" [step]="step()" [marks]="marks()" />
    <ng-container [ngTemplateOutlet]="moves" />
    <router-outlet />
    <ng-container [ngTemplateOutlet]="moves" />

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
  private readonly router = inject(Router);

  private readonly url = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => this.router.url.split(/[?#]/)[0].replace(wizardPath, '')),
    ),
    { requireSync: true },
  );
  private readonly at = computed(() => pages.findIndex(({ url }) => url === this.url()));
  private readonly current = computed(() => pages[this.at()]);

  protected readonly names = steps.map(({ title }) => title);
  protected readonly links = steps.map(({ path }) => wizardPath + path);
  protected readonly step = computed(() => steps.indexOf(this.current()?.step) + 1);
  protected readonly marks = computed(() =>
    steps.map((step) => step.pages.some((page) => this.onboarding.missing(page).length > 0)),
  );
  protected readonly isBusy = this.onboarding.isSaving;

  protected readonly back = computed(() => {
    const before = pages[this.at() - 1];
    if (!before) return '/onboarding';
    const isSameStep = before.step === this.current().step;
    return wizardPath + (this.current().page.back ?? (isSameStep ? before.url : before.step.path));
  });
  protected readonly next = computed(() => {
    const after = pages[this.at() + 1];
    return after && wizardPath + after.url;
  });

  constructor() {
    this.onboarding.begin();
    const release = inject(UnsavedWork).hold({
      places: [],
      isUnsaved: () => this.onboarding.isUnsaved(),
    });
    inject(DestroyRef).onDestroy(() => {
      release();
      this.onboarding.end();
    });
  }

  protected async saveAndExit(): Promise<void> {
    if (await this.onboarding.save(this.current().page)) this.router.navigateByUrl('/onboarding');
  }
}
