import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';

/** What the user may do in the payroll section. */
export function payrollRights() {
  const menuAccess = inject(MenuAccess);
  const may = (module: string, code: string) => menuAccess.isAllowAccessSecondary(module, code);
  return {
    Calendar: may('PAYROLLHDR', 'DIRECTSUBMITSUB'),
    RunPayroll: may('PAYROLLHDR', 'DIRECTSUBMITSUB') || may('PAYROLLHDR', 'PAYROLLAPPROVALSUB'),
    Analytics:
      may('PAYROLLHDR', 'DOTNETGETINVOICEHISTORY') ||
      may('PAYROLLHDR', 'INVOICESUMMARYRPTSUB') ||
      may('REPORTSHDR', 'INVOICEREPRINTSUB'),
  };
}
