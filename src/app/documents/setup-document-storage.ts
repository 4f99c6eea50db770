/*
 * Shows the document tree with a store of its own, which is built while the component itself is
 * being constructed.
 */
import { Component } from '@angular/core';
import { CompanyDocuments } from './company-documents';
import { DocumentTree } from './tree/document-tree';

/** The documents and links of the company. */
@Component({
  selector: 'app-setup-document-storage',
  imports: [DocumentTree],
  template: `<app-document-tree [store]="store" />`,
})
export class SetupDocumentStorage {
  protected readonly store = new CompanyDocuments();
}
