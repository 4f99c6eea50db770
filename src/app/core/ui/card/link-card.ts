import { Component, input } from '@angular/core';
import type { ReplyMessage } from '../../back-office/reply';
import { Card } from './card';
import { LinkList, type ListedLink } from './link-list';

/**
 * A card that leads elsewhere: a text, some links, and buttons at its foot.
 *
 * ```html
 * <app-link-card heading="Links" text="Helpful links." [links]="links">
 *   <button cardButton type="button" class="btn btn-outline-primary">See All</button>
 * </app-link-card>
 * ```
 */
@Component({
  selector: 'app-link-card',
  imports: [Card, LinkList],
  template: `
    <app-card [heading]="heading()" [isLoading]="isLoading()" [message]="message()">
      @if (text(); as text) {
        <p>{{ text }}</p>
      }
      <div class="links"><app-link-list [links]="links()" /></div>
      <ng-container ngProjectAs="[cardButton]"><ng-content select="[cardButton]" /></ng-container>
    </app-card>
  `,
  styles: `
    :host,
    app-card {
      display: block;
      height: 100%;
    }
    .links {
      max-height: 14rem;
      overflow-y: auto;
      background: var(--scrolls);
    }
  `,
})
export class LinkCard {
  readonly heading = input.required<string>();
  readonly text = input('');
  readonly links = input<readonly ListedLink[]>([]);
  readonly isLoading = input(false);
  readonly message = input<ReplyMessage>();
}
