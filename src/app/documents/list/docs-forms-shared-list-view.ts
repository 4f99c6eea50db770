/*
 * Draws one of the published lists as a tree and opens the document that the user picks. The
 * docType input selects the list; its rows become the nodes, and the open categories are reset
 * whenever those nodes change. The template shows the list's message on top, then the loader, the
 * tree or a line saying that there is nothing. In the list of forms, opening a category closes
 * those opened earlier on other branches.
 */
import { Component, computed, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Icon } from '../../core/ui/icon/icon';
import { SafeHtml } from '../../core/ui/text/safe-html';
import { Tree } from '../../core/ui/tree/tree';
import { pathTo } from '../../core/ui/tree/tree-nodes';
import { DocumentOpener } from '../document-opener';
import { toNodes, type DocumentTreeRow } from '../document-row';
import { PublishedDocuments, type DocType } from '../published-documents';

/** The company's documents and links, or the maker's forms, to read. */
@Component({
  selector: 'app-docs-forms-shared-list-view',
  hostDirectives: [Bilingual],
  imports: [Icon, ReplyBox, SafeHtml, TelvaroLoader, Tree],
  template: `
    @let list = this.list();
    <app-reply-box [of]="list.message()" />
    @if (list.isLoading()) {
      <app-telvaro-loader [isLoading]="true" />
    } @else if (nodes().length) {
      <app-tree
        [label]="texts().title"
        [nodes]="nodes()"
        [expanded]="expanded()"
        (expandedChange)="expand($event)"
        (pick)="open($event.data)"
      >
        <ng-template let-node>
          @if (!node.children) {
            <app-icon
              class="me-2"
              [name]="node.data.ItemType === 'LINK' ? 'link-45deg' : 'file-earmark'"
            />
          }
          <span
            class="text-break"
            [innerHTML]="node.data.ChildName || node.text | safeHtml: 'tags'"
          ></span>
        </ng-template>
      </app-tree>
    } @else if (!list.message()) {
      <p class="text-secondary">{{ texts().txt_none }}</p>
    }
  `,
})
export class DocsFormsSharedListView {
  readonly docType = input.required<DocType>();

  private readonly publishedDocuments = inject(PublishedDocuments);
  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_doc_forms().documents);
  private readonly opener = inject(DocumentOpener);

  /**
   * Follows the input, so another docType swaps rows, message and loading state together.
   */
  protected readonly list = computed(() => this.publishedDocuments.lists[this.docType()]);
  protected readonly nodes = computed(() => toNodes(this.list().rows()));
  /** The first level is open whenever a list is drawn. */
  protected readonly expanded = linkedSignal<ReadonlySet<string>>(
    () => new Set(this.nodes().map(({ key }) => key)),
  );

  /** Categories that the user opened since one was closed. */
  private previousCategoryKeys: string[] = [];

  constructor() {
    // Runs again when docType selects another list. loadOnce() is untracked so that signals it
    // reads don't become triggers of this effect.
    effect(() => {
      const list = this.list();
      untracked(() => list.loadOnce());
    });
  }

  /** Of the maker's many forms, the user looks at one category at a time. */
  protected expand(keys: ReadonlySet<string>): void {
    // The tree reports the full set of open keys; those not open before are the newly opened ones.
    // When a category was closed, there are none.
    const [opened, ...others] = [...keys].filter((key) => !this.expanded().has(key));
    // Several keys opened at once give no single path, so they are treated like a closing: nothing
    // else is shut.
    const path = opened && !others.length ? pathTo(this.nodes(), opened) : [];
    const above = path.map(({ key }) => key);
    // Applies to paths of at most two levels; opening something deeper leaves the rest alone. If
    // the user opened A1 and then opens B1 on another branch, A1 closes. Categories that lie on
    // the path to B1 stay open, or B1 itself would be hidden.
    const closing =
      this.docType() === 'MIRANDEL' && path.length && path.length <= 2
        ? this.previousCategoryKeys.filter((key) => !above.includes(key))
        : [];
    // Starts over after a closing. Categories that were open from the start aren't in here, so
    // opening another one doesn't close them.
    this.previousCategoryKeys = path.length ? [...this.previousCategoryKeys, opened] : [];
    this.expanded.set(new Set([...keys].filter((key) => !closing.includes(key))));
  }

  protected open(row: DocumentTreeRow): void {
    // The two lists have different ways of opening a document, so the choice follows the list and
    // not the row.
    if (this.docType() === 'MIRANDEL') this.opener.openForm(row);
    else this.opener.openCompanyDocument(row);
  }
}
