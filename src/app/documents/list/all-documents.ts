/*
 * Shows the two published lists in a dialog, one tab at a time. The chosen docType drives both the
 * marked tab and the list view below, and choosing a tab also loads its list. The tabs appear only
 * while the company list has rows or is the one selected; otherwise the forms stand alone.
 */
import { Component, inject, signal } from '@angular/core';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { PublishedDocuments, type DocType } from '../published-documents';
import { DocsFormsSharedListView } from './docs-forms-shared-list-view';

/** The complete lists, for client users; employees have a page for them. */
@Component({
  selector: 'app-all-documents',
  imports: [DialogFrame, DocsFormsSharedListView],
  template: `
    <app-dialog-frame title="All Documents & Links">
      @if (lists['MY COMPANY'].rows().length || docType() === 'MY COMPANY') {
        <nav class="nav nav-underline mb-3" aria-label="Lists">
          @for (tab of tabs; track tab.docType) {
            <button
              type="button"
              class="nav-link"
              [class.active]="tab.docType === docType()"
              [attr.aria-current]="tab.docType === docType()"
              (click)="updateTabSelection(tab.docType)"
            >
              {{ tab.name }}
            </button>
          }
        </nav>
      }
      <app-docs-forms-shared-list-view [docType]="docType()" />
    </app-dialog-frame>
  `,
})
export class AllDocuments {
  protected readonly lists = inject(PublishedDocuments).lists;
  protected readonly tabs: { name: string; docType: DocType }[] = [
    { name: 'My Company', docType: 'MY COMPANY' },
    { name: 'Mirandel', docType: 'MIRANDEL' },
  ];
  /**
   * Decided once, from the rows present when the dialog opens; company rows that arrive later
   * bring up the tabs but don't switch to them.
   */
  protected readonly docType = signal<DocType>(
    this.lists['MY COMPANY'].rows().length ? 'MY COMPANY' : 'MIRANDEL',
  );

  constructor() {
    // Loads the first list too, even if it already has rows.
    this.updateTabSelection(this.docType());
  }

  protected updateTabSelection(docType: DocType): void {
    this.docType.set(docType);
    this.lists[docType].load();
  }
}
