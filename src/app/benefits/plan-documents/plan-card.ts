import { Component, input, output } from '@angular/core';
import { WebLink } from '../../core/ui/text/web-link';

/** What every plan card says, in the words of client users. */
export const planCardWords = {
  txt_enroll: 'SELECTED',
  txt_plan_year: 'Plan Year',
  txt_btn_detail: 'DETAILS',
  txt_btn_carr_website: 'WEBSITE',
};

/**
 * The card of a benefit plan, with the ways to its details and to the carrier. Between its title and
 * the buttons stands what a page tells about the plan.
 *
 * ```html
 * <app-plan-card [title]="plan.title" [planYear]="plan.planYear" [website]="plan.websiteLink" (details)="open(plan)">
 *   <p>{{ plan.description }}</p>
 * </app-plan-card>
 * ```
 */
@Component({
  selector: 'app-plan-card',
  imports: [WebLink],
  template: `
    <article class="card h-100" [class.available]="isAvailable()">
      <div class="card-body d-flex flex-column">
        <div class="d-flex flex-wrap justify-content-between align-items-center gap-2 mb-2">
          <span class="badge text-bg-success">{{ words().txt_enroll }}</span>
          @if (planYear(); as planYear) {
            <span class="small text-body-secondary ms-auto"
              >{{ words().txt_plan_year }} {{ planYear }}</span
            >
          }
        </div>
        <h3 class="text-break">{{ title() }}</h3>
        <ng-content />
        <div class="buttons d-flex flex-wrap gap-2 mt-auto pt-3">
          <button type="button" class="btn btn-outline-primary" (click)="details.emit()">
            {{ words().txt_btn_detail }}
          </button>
          @if (website(); as website) {
            <a class="btn btn-outline-primary" [appWebLink]="website">
              {{ words().txt_btn_carr_website }}
            </a>
          }
          <ng-content select="[cardButton]" />
        </div>
      </div>
    </article>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    /* Not chosen yet. */
    .available {
      border-style: dashed;
    }
  `,
})
export class PlanCard {
  readonly title = input.required<string>();
  readonly planYear = input<string | null>();
  readonly isAvailable = input(false);
  /** The carrier's site. */
  readonly website = input<string>();
  readonly words = input(planCardWords);
  readonly details = output();
}
