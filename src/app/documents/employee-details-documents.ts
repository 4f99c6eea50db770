import { Component } from '@angular/core';
import { DocumentStorage } from './document-storage';

/** The documents of one employee, for client users. */
@Component({
  selector: 'app-employee-details-documents',
  imports: [DocumentStorage],
  template: `
    <h1>Documents</h1>
    <app-document-storage />
  `,
})
export class EmployeeDetailsDocuments {}
