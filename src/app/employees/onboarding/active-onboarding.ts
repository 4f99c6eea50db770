/*
 * Puts the complete list of employees in onboarding into a dialog frame, for opening from the
 * dashboard card.
 */
import { Component } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { OnboardingEmployees } from './onboarding-employees';

@Component({
  selector: 'app-active-onboarding',
  imports: [DialogFrame, OnboardingEmployees],
  template: `
    <app-dialog-frame title="Active Onboarding">
      <app-onboarding-employees />
    </app-dialog-frame>
  `,
})
export class ActiveOnboarding {}
