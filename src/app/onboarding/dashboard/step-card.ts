import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { Icon } from '../../core/ui/icon/icon';
import type { StepCard } from './milestones';

const colors = { red: 'danger', blue: 'primary', green: 'success' };

/** How far a step is, and the way into it. */
@Component({
  selector: 'app-onboarding-step-card',
  imports: [Icon, RouterLink],
  template: `
    @let step = stepData();
    <a class="card h-100 text-reset" [routerLink]="step.url">
      <div class="card-body d-flex flex-column gap-2">
        <h2 class="mb-0 text-primary">{{ step.name }}</h2>
        <div class="d-flex align-items-center gap-2">
          <div class="progress flex-grow-1" aria-hidden="true">
            <div
              class="progress-bar"
              [class]="'bg-' + color()"
              [style.width.%]="step.percent ?? 0"
            ></div>
          </div>
          <strong [class]="'text-' + color()">{{
            step.percent === undefined ? '–' : step.percent + '%'
          }}</strong>
        </div>
        <div class="d-flex flex-wrap justify-content-between gap-2 small text-body-secondary">
          <span>{{ step.status }}</span>
          @if (step.due) {
            <span [class.text-danger]="step.isLate">
              @if (step.isLate) {
                <app-icon name="exclamation-circle" /> Was due
              } @else {
                Due
              }
              {{ day() }}
            </span>
          }
        </div>
      </div>
    </a>
  `,
  styles: `
    .card:hover {
      border-color: var(--bs-primary);
      text-decoration: none;
    }
  `,
})
export class OnboardingStepCard {
  readonly stepData = input.required<StepCard>();

  protected readonly color = computed(() => colors[this.stepData().color]);
  protected readonly day = computed(() => getMMDDYYYY(this.stepData().due));
}
