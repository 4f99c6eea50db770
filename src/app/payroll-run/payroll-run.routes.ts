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
          {
            path: 'review-submit',
            data: { step: 3 },
            loadComponent: () =>
              import('./review-submit/review-submit').then((m) => m.ReviewSubmit),
          },
          {
            path: 'confirmation',
            data: { step: 4 },
            canActivate: [submittedRosterOnly],
            loadComponent: () => import('./review-submit/confirmation').then((m) => m.Confirmation),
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

/** After a reload there is nothing left to confirm. */
function submittedRosterOnly({ parent }: ActivatedRouteSnapshot) {
  const { batchId, rosterId } = parent!.params;
  const isSubmitted = inject(PayrollService).currentSteps()[batchId]?.[rosterId] === 4;
  return isSubmitted || inject(Router).parseUrl('/client/payroll/run');
}
