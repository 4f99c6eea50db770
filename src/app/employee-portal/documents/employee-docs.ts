/*
 * Chooses between two views by whether docType is set: a published list of that type, or the
 * employee's document storage. The heading is chosen separately, by text key.
 */
import { Component, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { PageHeading } from '../../core/page/page-heading';
import { DocumentStorage } from '../../documents/document-storage';
import { DocsFormsSharedListView } from '../../documents/list/docs-forms-shared-list-view';
import type { DocType } from '../../documents/published-documents';

/** What the company, or the maker, publishes for employees, or else the employee's own documents. */
@Component({
  selector: 'app-employee-docs',
  imports: [DocsFormsSharedListView, DocumentStorage, PageHeading],
  template: `
    <app-page-heading [text]="i18.comp_doc_forms().documents[heading()]" />
    @if (docType(); as docType) {
      <app-docs-forms-shared-list-view [docType]="docType" />
    } @else {
      <app-document-storage />
    }
  `,
})
export class EmployeeDocs {
  protected readonly i18 = inject(I18);
  /**
   * A key into the documents texts, not the text itself. Being required, it must be supplied by
   * whoever creates the page, while docType may be left out.
   */
  readonly heading = input.required<'txt_company_docs' | 'txt_maker_docs' | 'title'>();
  readonly docType = input<DocType>();
}
