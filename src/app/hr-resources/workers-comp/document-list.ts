/*
 * Lists documents as links with an icon, a title and a download sign. A limit on the title's
 * length governs both the shortening and the tooltip. By default it is infinite, so titles are
 * shown whole and have no tooltip.
 */
import { Component, input } from '@angular/core';
import { Icon } from '../../core/ui/icon/icon';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { WebLink } from '../../core/ui/text/web-link';

interface ListedDocument {
  title: string;
  address: string;
}

/** Documents to download, one below the other. */
@Component({
  selector: 'app-document-list',
  imports: [Icon, MiddleTruncate, WebLink],
  template: `
    <ul class="list-group list-group-flush">
      @for (document of documents(); track $index) {
        <li class="list-group-item bg-transparent p-0">
          <a
            class="btn btn-link d-flex align-items-center gap-2 px-0 text-start"
            [appWebLink]="document.address"
            [title]="document.title.length < limit() ? '' : document.title"
          >
            <app-icon name="file-earmark-pdf" />
            <strong class="me-auto">{{ document.title | middleTruncate: limit() }}</strong>
            <app-icon name="download" />
          </a>
        </li>
      }
    </ul>
  `,
})
export class DocumentList {
  /**
   * A title gets its tooltip from the limit's length on: with a limit of 20, one of 19 characters
   * has none and one of 20 has. Rows are tracked by position, so equal titles or addresses do no
   * harm.
   */
  readonly documents = input.required<readonly ListedDocument[]>();
  /** Longer titles lose their middle; the pointer shows the whole. */
  readonly limit = input(Infinity);
}
