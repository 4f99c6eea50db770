/*
 * Draws one row for each employee, with name and status. The texts are put in lower case first
 * because the style raises first letters only: ANA DIAZ becomes Ana Diaz. A missing name shows as
 * a dash.
 */
import { Component, input } from '@angular/core';
import { Icon } from '../../core/ui/icon/icon';
import type { OnboardingEmployee } from './employee-onboarding';

@Component({
  selector: 'app-onboarding-list',
  imports: [Icon],
  template: `
    <ul class="list-group list-group-flush">
      <!-- The texts come in capitals. -->
      @for (employee of employees(); track $index) {
        <li class="list-group-item d-flex align-items-center gap-3 px-0 text-capitalize">
          <app-icon name="person-circle" class="fs-4 text-secondary" />
          <span class="me-auto">{{ employee.Name?.toLowerCase() || '–' }}</span>
          <span class="text-secondary">{{ employee.Status?.toLowerCase() }}</span>
        </li>
      }
    </ul>
  `,
})
export class OnboardingList {
  readonly employees = input.required<readonly OnboardingEmployee[]>();
}
