/*
 * Draws the shares as one bar whose parts widen with their counts, above a legend of the same
 * shares. The legend reads the input as it stands, zeros included, while the bar takes the
 * filtered `present`. Both loops track by name, so two shares in one input must not bear the same
 * name.
 */
import { Component, computed, input } from '@angular/core';
import type { Share } from './case-totals';

/** How many cases are how far, as the parts of one bar. */
@Component({
  selector: 'app-status-bar',
  template: `
    <div class="bar" aria-hidden="true">
      @for (share of present(); track share.name) {
        <span
          [title]="share.name + ': ' + share.count"
          [style.flex-grow]="share.count"
          [style.background]="share.colour"
          [class.text-white]="share.name === 'New' || share.name === 'Open'"
          >{{ share.count }}</span
        >
      }
    </div>
    <ul class="list-unstyled d-flex flex-wrap column-gap-4 row-gap-1 mb-0">
      @for (share of shares(); track share.name) {
        <li><i [style.background]="share.colour"></i> {{ share.name }}: {{ share.count }}</li>
      }
    </ul>
  `,
  styles: `
    .bar {
      display: flex;
      overflow: hidden;
      height: 3.5rem;
      margin-block: 1.5rem;
      border-radius: var(--bs-border-radius);
      background: var(--bs-secondary-bg);
    }
    .bar span {
      display: grid;
      flex-basis: 2.5rem;
      place-items: center;
      font-weight: 600;
    }
    i {
      display: inline-block;
      width: 0.875rem;
      height: 0.875rem;
      border-radius: 2px;
      vertical-align: -2px;
    }
  `,
})
export class StatusBar {
  readonly shares = input.required<readonly Share[]>();
  /**
   * Without the filter a zero would still take its flex-basis of 2.5rem. Counts of 3, 0 and 1
   * leave two parts, which split the remaining width 3 to 1.
   */
  protected readonly present = computed(() => this.shares().filter(({ count }) => count));
}
