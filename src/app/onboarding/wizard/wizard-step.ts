import { Component, computed, input } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TabBar } from '../../core/page/tab-bar';
import type { Step } from '../definition';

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
  readonly step = input.required<Step>();

  protected readonly tabs = computed(() =>
    this.step().pages.map(({ title, path }) => ({ name: title, route: path })),
  );
}
