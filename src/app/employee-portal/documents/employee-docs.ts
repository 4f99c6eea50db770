import { Component, input } from '@angular/core';
import { DocsFormsSharedListView } from '../../documents/list/docs-forms-shared-list-view';
import type { DocType } from '../../documents/published-documents';

/** What the company, or the maker, publishes for employees. */
@Component({
  selector: 'app-employee-docs',
  imports: [DocsFormsSharedListView],
  template: `
    <h2>{{ heading() }}</h2>
    <app-docs-forms-shared-list-view [docType]="docType()" />
  `,
})
export class EmployeeDocs {
  readonly heading = input.required<string>();
  readonly docType = input.required<DocType>();
}
