import { Component } from '@angular/core';
import { SetupDocumentStorage } from '../../documents/setup-document-storage';

@Component({
  selector: 'app-setup-documents',
  imports: [SetupDocumentStorage],
  template: `
    <h1>Documents</h1>
    <p class="fw-bold text-warning">Max File Size: 10MB</p>
    <app-setup-document-storage />
  `,
})
export class SetupDocuments {}
