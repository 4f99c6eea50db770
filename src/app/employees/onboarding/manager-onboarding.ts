import { Component } from '@angular/core';
import { PageHeading } from '../../core/page/page-heading';
import { OnboardingEmployees } from './onboarding-employees';

/** The page for those who come by a link: the same as the dialog. */
@Component({
  selector: 'app-manager-onboarding',
  imports: [OnboardingEmployees, PageHeading],
  template: `
    <app-page-heading text="Active Onboarding" />
    <div class="card card-body">
      <app-onboarding-employees />
    </div>
  `,
})
export class ManagerOnboarding {}
