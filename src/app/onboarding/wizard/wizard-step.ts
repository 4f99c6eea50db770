/*
 * Shows a step's pages as a row of tabs above the outlet for the chosen page. A tab is marked as
 * incomplete while the form finds something missing on its page, so the marks follow the answers
 * as they change.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TabBar } from '../../core/page/tab-bar';
import type { Step } from '../definition';
import { OnboardingForm } from '../onboarding-form';

/** The pages of a step as tabs. */
@Component({
  selector: 'app-wizard-step',
  imports: [RouterOutlet, TabBar],
  template: `
    <app-tab-bar [label]="step().title" [tabs]="tabs()" />
    <router-outlet />
  `,
})
export class WizardStep {
  private readonly onboarding = inject(OnboardingForm);

  readonly step = input.required<Step>();

  protected readonly tabs = computed(() =>
    this.step().pages.map((page) => ({
      name: page.title,
      route: page.path,
      isIncomplete: this.onboarding.missing(page).length > 0,
    })),
  );
}
