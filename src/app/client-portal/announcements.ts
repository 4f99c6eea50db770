import { afterNextRender, Component, inject, input, linkedSignal } from '@angular/core';
import { I18 } from '../core/i18n/i18';
import { DialogFrame } from '../core/ui/dialog/dialog-frame';
import { Icon } from '../core/ui/icon/icon';
import { SafeHtml } from '../core/ui/text/safe-html';
import { TextLinks } from '../core/ui/text/text-links';

/** Both texts are HTML. */
export interface Announcement {
  anchorID: string;
  title: string;
  body: string;
}

/** Alerts or news, each cut short until the user reads on; one at a time is shown whole. */
@Component({
  selector: 'app-announcements',
  imports: [DialogFrame, Icon, SafeHtml, TextLinks],
  template: `
    <app-dialog-frame [title]="title()">
      @for (item of items(); track $index) {
        @let isOpen = openIndex() === $index;
        <article class="border-bottom py-3" appTextLinks [id]="'announcement-' + $index">
          @if (item.title) {
            <h3 [innerHTML]="item.title | safeHtml"></h3>
          }
          <div
            class="body"
            [class.cut]="!isOpen"
            [inert]="!isOpen"
            [innerHTML]="item.body | safeHtml"
          ></div>
          <button
            type="button"
            class="btn btn-link btn-sm px-0"
            [attr.aria-expanded]="isOpen"
            (click)="openIndex.set(isOpen ? -1 : $index)"
          >
            {{ isOpen ? texts().txt_read_less : texts().txt_read_more }}
            <app-icon [name]="isOpen ? 'chevron-up' : 'chevron-down'" />
          </button>
        </article>
      }
    </app-dialog-frame>
  `,
  styles: `
    .cut {
      max-height: 40px;
      overflow: hidden;
      mask-image: linear-gradient(#000 1.5rem, transparent 40px);
    }
    .body ::ng-deep > :last-child {
      margin-bottom: 0;
    }
  `,
})
export class Announcements {
  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_nav_srch_not;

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
    afterNextRender(() =>
      document.getElementById(`announcement-${this.openIndex()}`)?.scrollIntoView(),
    );
  }
}
