import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { PayrollRunBatches } from './batches/payroll-run-batches';
import { RosterOverview } from './roster/roster-overview';
import { PayrollService } from './run-state/payroll-service';
import { Payroll } from './section/payroll';
import { payrollRights } from './section/payroll-rights';

export default [
  {
    path: '',
    component: Payroll,
    children: [
      { path: '', pathMatch: 'full', canActivate: [firstAllowedPage], children: [] },
      { path: 'run', component: PayrollRunBatches },
      {
        path: 'run/batch/:batchId/roster/:rosterId/:step',
        canActivate: [openRosterOnly],
        component: RosterOverview,
      },
      {
        path: 'analytics',
        loadComponent: () => import('../reports/invoice-list').then((m) => m.InvoiceList),
        data: { pageSource: 'payrollAnalytics' },
      },
      {
        path: 'analytics/invoice/:invoiceId',
        loadComponent: () => import('./analytics/batch-analytics').then((m) => m.BatchAnalytics),
      },
    ],
  },
] satisfies Routes;

/** Who may open neither page stays where the section says what is allowed. */
function firstAllowedPage() {
  const rights = payrollRights();
  const page = rights.RunPayroll ? 'run' : rights.Analytics ? 'analytics' : undefined;
  return page ? inject(Router).parseUrl(`/client/payroll/${page}`) : true;
}

/** The run state ends with the page: after a reload, a roster is opened anew from the list. */
function openRosterOnly() {
  return (
    !!inject(PayrollService).batches().length || inject(Router).parseUrl('/client/payroll/run')
  );
}
