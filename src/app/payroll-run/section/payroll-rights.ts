import { inject } from '@angular/core';
import { Router } from '@angular/router';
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

/** Who may open neither page stays where the section says what is allowed. */
export function firstAllowedPage() {
  const rights = payrollRights();
  const page = rights.RunPayroll ? 'run' : rights.Analytics ? 'analytics' : undefined;
  return page ? inject(Router).parseUrl(`/client/payroll/${page}`) : true;
}
