import { Component, input } from '@angular/core';

/** How many wait, on the icon of the bar before it; nothing for none. */
@Component({
  selector: 'app-count-badge',
  template: `
    @if (count() > 0) {
      <span class="badge rounded-pill text-bg-danger" [class.many]="count() > 99">{{
        count() > 99 ? '99+' : count()
      }}</span>
    }
  `,
  styles: `
    :host {
      position: absolute;
      top: -0.25rem;
      left: 0.625rem;
      line-height: 1;
    }

    .badge {
      padding: 0.1875rem 0.3125rem;
      font-size: 0.6875rem;
    }

    .many {
      font-size: 0.625rem;
    }
  `,
})
export class CountBadge {
  readonly count = input.required<number>();
}
