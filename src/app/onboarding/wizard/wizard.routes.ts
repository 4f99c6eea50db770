/*
 * Builds the wizard's routes from the step definitions, so a new step or page needs no change
 * here. The bare path leads to the first step, and a step's path to its first page. `data` carries
 * the definition under the name of the input that `WizardStep` and `WizardPage` require. The last
 * step stands apart, as it has no pages.
 */
import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { finalStep, steps } from '../steps/steps';
import { FinalizeAndSubmit } from '../submission/finalize-and-submit';
import { Submission } from '../submission/submission';
import { Wizard } from './wizard';
import { leaveWizardPage, WizardPage } from './wizard-page';
import { WizardStep } from './wizard-step';

export default [
  {
    path: '',
    component: Wizard,
    children: [
      { path: '', pathMatch: 'full', redirectTo: steps[0].path },
      ...steps.map((step) => ({
        path: step.path,
        component: WizardStep,
        data: { step },
        children: [
          { path: '', pathMatch: 'full' as const, redirectTo: step.pages[0].path },
          ...step.pages.map((page) => ({
            path: page.path,
            component: WizardPage,
            canDeactivate: [leaveWizardPage],
            data: { page },
          })),
        ],
      })),
      {
        path: finalStep.path,
        component: FinalizeAndSubmit,
        // Until it has ended, nobody knows whether there will be a case.
        canDeactivate: [() => !inject(Submission).isRunning()],
      },
    ],
  },
] satisfies Routes;
