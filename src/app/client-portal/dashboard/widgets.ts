/*
 * Defines the cards that the client dashboard can offer, each with the right it needs and a way to
 * load it. `clientWidgets` doesn't filter anything: it returns the whole list, and whoever shows
 * it asks `isGranted` and calls `load`. The card components are imported dynamically, so their
 * code is fetched only on loading.
 */
import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import type { DashboardWidget } from '../../core/ui/card/dashboard-card';

/** The widgets of the client dashboard, in the order of users who never changed it. */
export function clientWidgets(): DashboardWidget[] {
  // Both services are fetched up front because `isGranted` runs later, when `inject` may no longer
  // be allowed. The function itself must therefore be called in an injection context.
  const authService = inject(AuthService);
  const menuAccess = inject(MenuAccess);
  // One code of the module is enough. Without codes the answer would be false, as `some` finds
  // nothing in an empty list.
  const hasAny = (module: string, ...codes: string[]) =>
    codes.some((code) => menuAccess.isAllowAccessSecondary(module, code));

  // Saved orders name cards by `ref`, so a renamed one drops out of the orders that users have
  // saved. The position in this array matters only where no saved order applies.
  return [
    {
      ref: 'clEmpActivity',
      title: 'Employee Activity',
      isGranted: () => hasAny('DASHBOARDHDR', 'DOTNETGETCLIENTACTIVITY', 'DOTNETGETCLIENTTOTALS'),
      load: () =>
        import('../../employees/analytics/dashboard-employee-activity').then(
          (m) => m.DashboardEmployeeActivity,
        ),
    },
    {
      ref: 'clPayrollSummary',
      title: 'Payroll',
      isGranted: () => hasAny('DASHBOARDHDR', 'DIRECTSUBMITSUB', 'SHIPMENTSSUB'),
      load: () =>
        import('../../payroll-run/dashboard/dashboard-payroll-summary').then(
          (m) => m.DashboardPayrollSummary,
        ),
    },
    {
      ref: 'clSupport',
      title: 'Support',
      isGranted: () => hasAny('DASHBOARDHDR', 'DOTNETGETCASEDETAILS'),
      load: () => import('../../support/tickets/dashboard-support').then((m) => m.DashboardSupport),
    },
    {
      ref: 'clTasksAndReports',
      title: 'Tasks',
      // The right to approve a single kind of request brings up the card.
      isGranted: () =>
        hasAny(
          'GENERAL',
          'PAYRATEAPPROVALSUB',
          'POSITIONAPPROVALSUB',
          'PTOAPPROVALSUB',
          'TERMINATIONAPPROVALSUB',
          'STATUSAPPROVALSUB',
          'PTOSUPAPPROVALSUB',
        ),
      load: () =>
        import('../../tasks/dashboard-tasks-reports').then((m) => m.DashboardTasksReports),
    },
    {
      ref: 'clPayrollChart',
      title: 'Payroll History',
      // The chart tells what payroll cost, so a report right alone doesn't suffice: the user must
      // also be allowed to see pay rates and must not be restricted. Someone with
      // "INVOICESUMMARYRPTSUB" but without pay rates doesn't get it.
      isGranted: () =>
        hasAny('PAYREPORTS', 'INVOICEREPRINTSUB', 'INVOICESUMMARYRPTSUB') &&
        !!authService.getShowPayRate() &&
        !authService.getRestrictedUser(),
      load: () =>
        import('../../payroll-run/dashboard/dashboard-payroll-chart').then(
          (m) => m.DashboardPayrollChart,
        ),
    },
    {
      ref: 'clReportsWidget',
      title: 'Reports',
      // Asks for the module as a whole, so it is granted even if the user has no single code
      // within it.
      isGranted: () => menuAccess.isAllowAccessPrimary('REPORTSHDR'),
      load: () =>
        import('../../reporting/landing/dashboard-reports-widget').then(
          (m) => m.DashboardReportsWidget,
        ),
    },
    {
      ref: 'clActiveOnboarding',
      title: 'Active Onboarding',
      isGranted: () => hasAny('DASHBOARDHDR', 'ONBOARDINGMANAGERSUB'),
      load: () =>
        import('../../employees/onboarding/dashboard-active-onboarding').then(
          (m) => m.DashboardActiveOnboarding,
        ),
    },
    {
      ref: 'clYearEnd',
      title: 'Year End Considerations',
      // Either of the two codes will do; the tests grant only the second.
      isGranted: () => hasAny('YECONSIDERATIONS', 'W2CONSIDERATIONSSUB', 'W2HEALTHCOVERAGESUB'),
      load: () => import('../../year-end/dashboard-year-end').then((m) => m.DashboardYearEnd),
    },
  ];
}
