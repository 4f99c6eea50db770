import { Component, input } from '@angular/core';
import { Icon, type IconName } from '../icon/icon';

/** What stands in place of an empty list, table or chart, everywhere; a button below it may lead on. */
@Component({
  selector: 'app-nothing-here',
  imports: [Icon],
  template: `
    @if (icon(); as icon) {
      <app-icon class="fs-1" [name]="icon" />
    }
    <p class="mb-0">{{ text() }}</p>
    <ng-content />
  `,
  host: {
    class:
      'd-flex flex-column flex-grow-1 align-items-center justify-content-center gap-3 py-4 text-center text-body-secondary',
  },
})
export class NothingHere {
  readonly text = input.required<string>();
  readonly icon = input<IconName>();
}
