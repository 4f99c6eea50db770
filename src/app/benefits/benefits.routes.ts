/*
 * Lays out the benefits area: `Benefits` is the frame, and the child routes fill its outlet. Two
 * guards ask the same question, `maySeePlans`, and answer it in opposite ways, so a redirect by
 * one is accepted by the other and can't go round in circles.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { MenuAccess } from '../core/access/menu-access';
import { Benefits } from './landing/benefits';
import { BenefitPlans } from './plans/benefit-plans';

export default [
  {
    path: '',
    component: Benefits,
    children: [
      { path: '', pathMatch: 'full', canActivate: [leadToPlans], children: [] },
      {
        path: '',
        canActivateChild: [leadToTexts],
        children: [
          { path: 'medical', component: BenefitPlans, data: { planType: 'MEDICAL' } },
          { path: 'ancillary', component: BenefitPlans, data: { planType: 'ANCILLARY' } },
          { path: 'supplemental', component: BenefitPlans, data: { planType: 'SUPPLEMENTAL' } },
        ],
      },
      {
        path: 'open-enrollment-report',
        loadComponent: () =>
          import('./open-enrollment/open-enrollment-report').then(
            (file) => file.OpenEnrollmentReport,
          ),
      },
      {
        path: 'druv-view-cost-sheets',
        loadComponent: () =>
          import('../reporting/published-files/reports-telvaro').then(
            (file) => file.ReportsTelvaro,
          ),
        data: { requestSource: 'BEN_COST_SHEETS' },
      },
    ],
  },
] satisfies Routes;

/** Who may not see the plans stays with the provider's texts, also when a colleague has sent the address. */
function leadToPlans() {
  // With access, the bare address leads on to the medical plans; without it, `true` leaves the
  // frame with an empty outlet.
  return !maySeePlans() || inject(Router).parseUrl('/client/benefits/medical');
}

function leadToTexts() {
  // Without access, `/client/benefits/ancillary` becomes `/client/benefits`, where `leadToPlans`
  // lets the user stay.
  return maySeePlans() || inject(Router).parseUrl('/client/benefits');
}

/**
 * Calls `inject`, so it works only while a guard is being run, before anything asynchronous.
 */
function maySeePlans(): boolean {
  return inject(MenuAccess).isAllowAccessSecondary('BENEFITSHDR', 'DOTNETGETACTIVEBENEFITPLANS');
}
