import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, Router, Routes } from '@angular/router';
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

/**
 * The run state ends with the page, and the list loads its rosters without employees: by an address or
 * the browser's history, a roster is opened anew from the list.
 */
function openRosterOnly({ params }: ActivatedRouteSnapshot) {
  const roster = inject(PayrollService).getRoster(params['batchId'], params['rosterId']);
  const isOpened = !!roster && 'payRateShow' in roster;
  return isOpened || inject(Router).parseUrl('/client/payroll/run');
}
