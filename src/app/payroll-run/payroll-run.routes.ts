/*
 * Maps the addresses of the payroll section to their pages, most of them loaded on demand, and
 * guards the steps of a payroll run. Two routes share the path of a roster: the first takes the
 * batch "Manual", the second takes the other batches. The guards ask PayrollService what is known
 * of the roster and send the user elsewhere by returning a parsed address instead of true. Steps 1
 * to 4 are numbered in the route data, and the confirmation step is shared by both roster routes.
 */
import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, Route, Router, Routes, UrlSegment } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import { PayrollRunBatches } from './batches/payroll-run-batches';
import { ChargeCodes } from './run-state/charge-codes';
import { PayrollService } from './run-state/payroll-service';
import { Payroll } from './section/payroll';
import { firstAllowedPage } from './section/payroll-rights';

/**
 * The batch "Manual" and roster "033" in this address must agree with the ones that
 * chosenEmployeeOnly looks up.
 */
const manualCheckStart = '/client/payroll/run/batch/Manual/roster/033/hours-earnings';

/**
 * One object used under both roster routes. Its guard reads the ids from the parent, so it works
 * only as a direct child of a route with batchId and rosterId.
 */
const confirmation: Route = {
  path: 'confirmation',
  data: { step: 4 },
  canActivate: [submittedRosterOnly],
  loadComponent: () => import('./review-submit/confirmation').then((m) => m.Confirmation),
};

/**
 * The order counts, as the router takes the first route that matches. If the Manual route stood
 * below its twin, the general one would catch manual checks too.
 */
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
      { path: 'run/batch/roster/hours-earnings', canActivate: [newManualCheck], children: [] },
      {
        path: 'run/batch/:batchId/roster/:rosterId',
        canMatch: [(_: Route, path: UrlSegment[]) => path[2].path === 'Manual'],
        canActivate: [knownRosterOnly],
        // Reached only if canMatch held: in run/batch/Manual/roster/033 the segment at index 2 is
        // "Manual". For batch 12 it is "12", and the router goes on to the route with the same
        // path below.
        loadComponent: () => import('./steps/roster-steps').then((m) => m.RosterSteps),
        children: [
          {
            path: 'hours-earnings',
            data: { step: 1 },
            // Has no chosenEmployeeOnly, unlike the two steps after it: that guard redirects to
            // this very page and would send the user round in circles.
            loadComponent: () =>
              import('./manual-check/manual-check-entry').then((m) => m.ManualCheckEntry),
          },
          {
            path: 'deductions',
            data: { step: 2 },
            canActivate: [chosenEmployeeOnly],
            loadComponent: () =>
              import('./manual-check/manual-check-deductions').then((m) => m.ManualCheckDeductions),
          },
          {
            path: 'review-submit',
            data: { step: 3 },
            canActivate: [chosenEmployeeOnly],
            loadComponent: () =>
              import('./manual-check/manual-check-review').then((m) => m.ManualCheckReview),
          },
          confirmation,
        ],
      },
      {
        path: 'run/batch/:batchId/roster/:rosterId',
        canActivate: [knownRosterOnly],
        canActivateChild: [notFromConfirmation],
        // The child guard runs for the steps below, including the confirmation. The manual route
        // does without it, since its middle steps ask for a chosen employee instead.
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
          confirmation,
        ],
      },
      {
        path: 'analytics',
        loadComponent: () => import('../reports/invoice-list').then((m) => m.InvoiceList),
        data: { pageSource: 'payrollAnalytics' },
      },
      {
        path: 'analytics/invoice-reprint-details/:invoiceNumber',
        loadComponent: () => import('../reports/invoice-detail').then((m) => m.InvoiceDetail),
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
  // The roster has to be recovered before a step opens; if that fails, the user lands on the list
  // of batches and no charge codes are read.
  const isKnown = inject(PayrollService).recoverRoster(params['batchId'], params['rosterId']);
  if (!isKnown) return inject(Router).parseUrl('/client/payroll/run');
  // Not awaited, so the page can open before the charge codes are there.
  inject(ChargeCodes).readMissing();
  return true;
}

/** After a reload there is nothing left to confirm. */
function submittedRosterOnly({ parent }: ActivatedRouteSnapshot) {
  // The confirmation route has no ids in its own path, and a child does not inherit them from a
  // parent with a component by default, so they are taken from the parent.
  const { batchId, rosterId } = parent!.params;
  // The 4 is the step number in the data of the confirmation route. A batch or roster without a
  // recorded step gives undefined and leads back to the list.
  const isSubmitted = inject(PayrollService).currentSteps()[batchId]?.[rosterId] === 4;
  return isSubmitted || inject(Router).parseUrl('/client/payroll/run');
}

/** "Back" would lead into what is submitted. */
function notFromConfirmation() {
  const router = inject(Router);
  // While guards run, router.url is still the address being left, not the one asked for.
  return !router.url.endsWith('/confirmation') || router.parseUrl('/client/payroll/run');
}

/**
 * Always answers with another address, so its route never opens and needs no component. The right
 * is checked before the batch is added, and the batch is added before the redirect, because the
 * target's guard looks for its roster.
 */
function newManualCheck() {
  const isAllowed = inject(MenuAccess).isAllowAccessSecondary('PAYROLLHDR', 'MANUALCHECKSUB');
  if (!isAllowed) return inject(Router).parseUrl('/client/payroll/run');
  inject(PayrollService).addManualBatch();
  return inject(Router).parseUrl(manualCheckStart);
}

/** A manual check that was recorded has left a blank one. */
function chosenEmployeeOnly() {
  // A missing roster and one without employees both count as having no employee.
  const hasEmployee = !!inject(PayrollService).getRoster('Manual', '033')?.employees.length;
  return hasEmployee || inject(Router).parseUrl(manualCheckStart);
}
