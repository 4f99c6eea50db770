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

/** Of the invoice list; its query lets in those who may see the invoice reports. */
export function analyticsUrl(): string {
  const url = '/client/payroll/analytics';
  const asInvoices = `${url}?requestSource=payrollAnalytics`;
  return inject(MenuAccess).isRouteAccess(asInvoices) ? asInvoices : url;
}

/** Who may open neither page stays where the section says what is allowed. */
export function firstAllowedPage() {
  const rights = payrollRights();
  if (rights.RunPayroll) return inject(Router).parseUrl('/client/payroll/run');
  return rights.Analytics ? inject(Router).parseUrl(analyticsUrl()) : true;
}
