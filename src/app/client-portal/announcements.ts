/*
 * Lists announcements in a dialog and keeps at most one of them open. `openIndex` is worked out
 * from `items` and `anchor`, then changed by the user's clicks; new inputs work it out afresh and
 * so discard the user's choice.
 */
import { afterNextRender, Component, input, linkedSignal } from '@angular/core';
import { DialogFrame } from '../core/ui/dialog/dialog-frame';
import { ReadMore } from '../core/ui/text/read-more';
import { SafeHtml } from '../core/ui/text/safe-html';
import { TextLinks } from '../core/ui/text/text-links';

/** Both texts are HTML. */
export interface Announcement {
  /**
   * Compared with `anchor` to find the item that starts open; among equal ids the first one wins.
   */
  anchorID: string;
  title: string;
  body: string;
}

/** Alerts or news, each cut short until the user reads on; one at a time is shown whole. */
@Component({
  selector: 'app-announcements',
  imports: [DialogFrame, ReadMore, SafeHtml, TextLinks],
  template: `
    <app-dialog-frame [title]="title()">
      <ng-content />
      @for (item of items(); track $index) {
        <article appTextLinks [id]="'announcement-' + $index">
          @if (item.title) {
            <h3 [innerHTML]="item.title | safeHtml"></h3>
          }
          <app-read-more
            [isOpen]="openIndex() === $index"
            (isOpenChange)="openIndex.set($event ? $index : -1)"
          >
            <div class="body" [innerHTML]="item.body | safeHtml"></div>
          </app-read-more>
        </article>
      }
    </app-dialog-frame>
  `,
  styles: `
    article + article {
      margin-top: 1rem;
      padding-top: 1rem;
      border-top: 1px solid var(--bs-border-color);
    }
    .body ::ng-deep > :last-child {
      margin-bottom: 0;
    }
  `,
})
export class Announcements {
  readonly title = input.required<string>();
  readonly items = input.required<readonly Announcement[]>();
  /** The one to begin with. */
  readonly anchor = input<string>();

  /** A single one leaves nothing to choose from. */
  protected readonly openIndex = linkedSignal(() =>
    this.items().length === 1
      ? 0
      : this.items().findIndex(({ anchorID }) => anchorID === this.anchor()),
  );

  constructor() {
    // Waits for the first render because the articles don't exist before it, and scrolls only that
    // once. If the anchor belongs to the third item, `openIndex` is 2 and `announcement-2` is
    // scrolled to. Without a match it is -1, no element has that id, and nothing moves.
    afterNextRender(() =>
      document.getElementById(`announcement-${this.openIndex()}`)?.scrollIntoView(),
    );
  }
}
