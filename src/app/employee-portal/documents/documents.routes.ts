import { Routes } from '@angular/router';
import { DocumentStorage } from '../../documents/document-storage';
import { documentsTabGuard, EmpDocumentsEsw } from './emp-documents-esw';
import { EmployeeDocs } from './employee-docs';

export default [
  {
    path: '',
    component: EmpDocumentsEsw,
    canActivateChild: [documentsTabGuard],
    children: [
      { path: '', pathMatch: 'full', children: [] },
      {
        path: 'my-company-docs',
        component: EmployeeDocs,
        data: { heading: 'txt_company_docs', docType: 'MY COMPANY' },
      },
      {
        path: 'mirandel-docs',
        component: EmployeeDocs,
        data: { heading: 'txt_maker_docs', docType: 'MIRANDEL' },
      },
      { path: 'my-personal-docs', component: DocumentStorage },
    ],
  },
] satisfies Routes;
