/*
 * Shows links in a dialog, in groups that may each have a heading, below an optional text. The
 * caller supplies the title and groups, and each group's links are drawn by the link list.
 */
import { Component, input } from '@angular/core';
import { DialogFrame } from '../dialog/dialog-frame';
import { LinkList, type ListedLink } from './link-list';

interface LinkGroup {
  /**
   * Without it, the group's links follow the previous group directly.
   */
  heading?: string;
  links: readonly ListedLink[];
}

/** The dialog of a card that has more links than it shows. */
@Component({
  selector: 'app-all-links',
  imports: [DialogFrame, LinkList],
  template: `
    <app-dialog-frame [title]="title()">
      @if (text(); as text) {
        <p>{{ text }}</p>
      }
      @for (group of groups(); track $index) {
        @if (group.heading) {
          <h2 class="mt-3">{{ group.heading }}</h2>
        }
        <app-link-list [links]="group.links" />
      }
    </app-dialog-frame>
  `,
})
export class AllLinks {
  readonly title = input.required<string>();
  /**
   * An empty text leaves out the paragraph.
   */
  readonly text = input('');
  readonly groups = input.required<readonly LinkGroup[]>();
}
