/*
 * Draws a list in which each entry becomes a button, a web link or plain text, depending on what
 * the entry carries. The template tests `open` first and `address` second, so an entry with both
 * acts as a button and its address is not used. The parent owns the entries; a click calls the
 * entry's own function and emits nothing from the list.
 */
import { Component, input } from '@angular/core';
import { Icon } from '../icon/icon';
import { WebLink } from '../text/web-link';

/** Leads to a web address, or opens something by itself. With neither it is a text. */
export interface ListedLink {
  name: string;
  /**
   * Used only when `open` is absent.
   */
  address?: string;
  open?: () => void;
  /**
   * The tooltip of a button or web link; a plain text doesn't show it.
   */
  hint?: string;
}

/** Links one below the other, easy to tap. */
@Component({
  selector: 'app-link-list',
  imports: [Icon, WebLink],
  template: `
    <ul class="list-group list-group-flush">
      @for (link of links(); track $index) {
        <li class="list-group-item bg-transparent p-0">
          @if (link.open) {
            <button
              type="button"
              class="btn btn-link"
              [title]="link.hint ?? ''"
              (click)="link.open()"
            >
              {{ link.name }} <app-icon name="chevron-right" />
            </button>
          } @else if (link.address) {
            <a class="btn btn-link" [title]="link.hint ?? ''" [appWebLink]="link.address">
              {{ link.name }} <app-icon name="box-arrow-up-right" />
            </a>
          } @else {
            <span class="btn">{{ link.name }}</span>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    .btn {
      display: flex;
      justify-content: space-between;
      align-items: center;
      gap: 0.5rem;
      width: 100%;
      min-height: 2.75rem;
      padding: 0.25rem 0;
      border: 0;
      text-align: left;
    }
    span.btn {
      cursor: default;
    }
    app-icon {
      flex-shrink: 0;
    }
  `,
})
export class LinkList {
  readonly links = input.required<readonly ListedLink[]>();
}
