import { Component, inject, input } from '@angular/core';
import { I18 } from '../../core/i18n/i18';
import { DocsFormsSharedListView } from '../../documents/list/docs-forms-shared-list-view';
import type { DocType } from '../../documents/published-documents';

/** What the company, or the maker, publishes for employees. */
@Component({
  selector: 'app-employee-docs',
  imports: [DocsFormsSharedListView],
  template: `
    <h2>{{ i18.comp_doc_forms().documents[heading()] }}</h2>
    <app-docs-forms-shared-list-view [docType]="docType()" />
  `,
})
export class EmployeeDocs {
  protected readonly i18 = inject(I18);
  readonly heading = input.required<'txt_company_docs' | 'txt_maker_docs'>();
  readonly docType = input.required<DocType>();
}
