import { inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { PayrollRunBatches } from './batches/payroll-run-batches';
import { RosterOverview } from './roster/roster-overview';
import { PayrollService } from './run-state/payroll-service';
import { Payroll } from './section/payroll';
import { firstAllowedPage } from './section/payroll-rights';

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

/** The run state ends with the page: after a reload, a roster is opened anew from the list. */
function openRosterOnly() {
  return (
    !!inject(PayrollService).batches().length || inject(Router).parseUrl('/client/payroll/run')
  );
}
