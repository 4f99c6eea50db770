import { inject } from '@angular/core';
import { AuthService } from '../../core/session/auth-service';
import { sectionRoutes } from '../section/section';
import { EmployeeDocs } from './employee-docs';

export default sectionRoutes({
  route: 'emp-documents',
  texts: (i18) => i18.comp_doc_forms().documents,
  tabs: [
    {
      route: 'my-company-docs',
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
      menuSubName: 'FORMSSUB',
      page: {
        component: EmployeeDocs,
        data: { heading: 'txt_maker_docs', docType: 'MIRANDEL' },
      },
    },
    {
      route: 'my-personal-docs',
      menuSubName: 'EMPLOYEEDOCUMENTSSUB',
      page: { component: EmployeeDocs, data: { heading: 'title' } },
    },
  ],
});
