/*
 * Puts a heading and a note on the largest file size above the document storage, and keeps no
 * state of its own.
 */
import { Component } from '@angular/core';
import { PageHeading } from '../../core/page/page-heading';
import { SetupDocumentStorage } from '../../documents/setup-document-storage';

@Component({
  selector: 'app-setup-documents',
  imports: [PageHeading, SetupDocumentStorage],
  template: `
    <app-page-heading text="Documents" />
    <p class="fw-bold text-warning">Max File Size: 10MB</p>
    <app-setup-document-storage />
  `,
})
export class SetupDocuments {}
