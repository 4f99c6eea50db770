import { Component, model } from '@angular/core';
import { Icon } from '../../core/ui/icon/icon';

/** A text of which two lines are shown until the user wants to read all. */
@Component({
  selector: 'app-read-more',
  imports: [Icon],
  template: `
    <p class="mb-1" [class.short]="!isOpen()"><ng-content /></p>
    <button
      type="button"
      class="btn btn-link p-0"
      [attr.aria-expanded]="isOpen()"
      (click)="isOpen.set(!isOpen())"
    >
      {{ isOpen() ? 'READ LESS' : 'READ MORE' }}
      <app-icon [name]="isOpen() ? 'chevron-up' : 'chevron-down'" />
    </button>
  `,
  styles: `
    .short {
      display: -webkit-box;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      overflow: hidden;
    }
  `,
})
export class ReadMore {
  readonly isOpen = model(false);
}
