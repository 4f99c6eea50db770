import { Component } from '@angular/core';
import { PageHeading } from '../core/page/page-heading';
import { DocumentStorage } from './document-storage';

/** The documents of one employee, for client users. */
@Component({
  selector: 'app-employee-details-documents',
  imports: [DocumentStorage, PageHeading],
  template: `
    <app-page-heading text="Documents" />
    <app-document-storage />
  `,
})
export class EmployeeDetailsDocuments {}
