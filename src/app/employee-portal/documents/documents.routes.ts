/*
 * Declares the documents section as three tabs that share one page component, EmployeeDocs, and
 * differ in the data given to it.
 */
import { inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { sectionRoutes } from '../section/section';
import { EmployeeDocs } from './employee-docs';

/**
 * The data keys bear the names of the inputs of EmployeeDocs, so renaming one means renaming the
 * other.
 */
export default sectionRoutes({
  route: 'emp-documents',
  // Texts are given as functions of i18, since this object is built at module load, when nothing
  // can be injected.
  heading: (i18) => i18.comp_doc_forms().documents.title,
  tabs: [
    {
      route: 'my-company-docs',
      caption: (i18) => i18.comp_doc_forms().documents.SubNavMenu.txt_company,
      menuSubName: 'FORMSSUB',
      // They are for those who work there.
      isFor: () => inject(AuthService).getEmployeeCurrentStatusCode() !== 'TM',
      page: {
        component: EmployeeDocs,
        data: { heading: 'txt_company_docs', docType: 'MY COMPANY' },
      },
    },
    {
      route: 'mirandel-docs',
      // Needs the same menu code as the company tab; isFor is what sets the two apart.
      caption: (i18) => i18.comp_doc_forms().documents.SubNavMenu.txt_maker,
      menuSubName: 'FORMSSUB',
      page: {
        component: EmployeeDocs,
        data: { heading: 'txt_maker_docs', docType: 'MIRANDEL' },
      },
    },
    {
      route: 'my-personal-docs',
      // Without a docType, EmployeeDocs shows the document storage instead of a published list.
      caption: (i18) => i18.comp_doc_forms().documents.SubNavMenu.txt_personal,
      menuSubName: 'EMPLOYEEDOCUMENTSSUB',
      page: { component: EmployeeDocs, data: { heading: 'title' } },
    },
  ],
});
