/*
 * Builds the entries from which the employee dashboard makes its cards. An entry ties a ref to a
 * title, a menu check and a loader, and nothing is checked or loaded while the array is built. The
 * services are injected up front because the later calls of title, isGranted and load may run
 * outside an injection context; employeeWidgets itself must therefore be called inside one.
 */
import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import type { DashboardWidget } from '../../core/ui/card/dashboard-card';

/** The widgets of the employee dashboard, in the order of employees who never changed it. */
export function employeeWidgets(): DashboardWidget[] {
  const authService = inject(AuthService);
  const i18 = inject(I18);
  const menuAccess = inject(MenuAccess);
  // The codes are alternatives: one allowed code is enough.
  const hasAny = (...codes: string[]) =>
    codes.some((code) => menuAccess.isAllowAccessESWSecondary(code));

  return [
    {
      ref: 'empPaySummary',
      // A getter, so the text is looked up at each read instead of being fixed when the list is
      // built.
      get title() {
        return i18.comp_pay_sum().title;
      },
      isGranted: () => hasAny('ANNUALPAYSUMMARYSUB'),
      // The dynamic import puts off fetching the widget's module until load is called.
      load: () => import('./pay-summary').then((m) => m.PaySummary),
    },
    {
      ref: 'empRecentPaystubs',
      get title() {
        return i18.comp_pay_stub().title;
      },
      isGranted: () => hasAny('PAYSTUBSSUB'),
      load: () => import('./recent-pay-stubs').then((m) => m.RecentPayStubs),
    },
    {
      ref: 'empMyTimekeeping',
      get title() {
        return i18.comp_time_keeping().title;
      },
      // One of the first five codes suffices alone. AODSSOSUBV3 counts only together with a vendor
      // short name: with that code and a null or empty name, the widget is not granted.
      isGranted: () =>
        hasAny(
          'STRATUSTIMESUB',
          'SERVICESSOSUB',
          'VUMSSOTIMECAPTURE',
          'TAVENDORSSOSUB',
          'AODSSOSUB',
        ) ||
        (hasAny('AODSSOSUBV3') && !!authService.getTAVendorUrlShortName()),
      load: () => import('./my-timekeeping-sso').then((m) => m.MyTimekeepingSso),
    },
    {
      ref: 'empMyLeaveTracker',
      get title() {
        return i18.comp_time_off().title;
      },
      isGranted: () => hasAny('PAIDTIMEOFFSUB'),
      load: () => import('../time-off/my-leave-tracker').then((m) => m.MyLeaveTracker),
    },
    {
      ref: 'empTasksReports',
      get title() {
        return i18.comp_emp_dashboard().Tasks.title;
      },
      isGranted: () => hasAny('PTOSUPAPPROVALSUB'),
      load: () =>
        import('../../tasks/dashboard-tasks-reports').then((m) => m.DashboardTasksReports),
    },
    {
      ref: 'empMy401K',
      get title() {
        return i18.comp_401k_plan().title;
      },
      isGranted: () => hasAny('SLAVICSUB', 'FLEX401KSUB', 'CURRENTBENEFITELECTIONSSUB'),
      load: () => import('./my-401k').then((m) => m.My401k),
    },
  ];
}
