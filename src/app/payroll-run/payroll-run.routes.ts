import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, Router, Routes } from '@angular/router';
import { PayrollRunBatches } from './batches/payroll-run-batches';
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
        path: 'run/payroll-approval',
        loadComponent: () =>
          import('./payroll-approval/payroll-approval').then((m) => m.PayrollApproval),
      },
      {
        path: 'run/batch/:batchId/roster/:rosterId',
        canActivate: [knownRosterOnly],
        loadComponent: () => import('./steps/roster-steps').then((m) => m.RosterSteps),
        children: [
          {
            path: 'hours-earnings',
            data: { step: 1 },
            loadComponent: () =>
              import('./hours-earnings/hours-earnings').then((m) => m.HoursEarnings),
          },
          {
            path: 'deductions',
            data: { step: 2 },
            loadComponent: () => import('./deductions/deductions').then((m) => m.Deductions),
          },
        ],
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

/** By an address or the browser's history one may come to a roster of another run. */
function knownRosterOnly({ params }: ActivatedRouteSnapshot) {
  const isKnown = inject(PayrollService).hasRoster(params['batchId'], params['rosterId']);
  return isKnown || inject(Router).parseUrl('/client/payroll/run');
}
