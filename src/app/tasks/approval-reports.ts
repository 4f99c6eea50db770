import { inject } from '@angular/core';
import { MenuAccess } from '../core/access/menu-access';
import { AuthService } from '../core/session/auth-service';
import { ReportsService } from '../reporting/catalogue/reports-service';
import type { ReportParent } from '../reporting/report-screen/report';

const reports = [
  { docName: 'Planned Time Off Requests', link: 'time-off-planned', category: 'Payroll' },
  { docName: 'Request Status', link: 'approval-requests-processed', category: 'HR' },
];

/** The reports on requests that the user may open, each at its place in the user's portal. */
export function approvalReports() {
  const menuAccess = inject(MenuAccess);
  const isEmployee = inject(AuthService).getUserType() === 'E';
  const place = isEmployee ? '/employee/dashboard' : '/client/reports/reports-listing';
  const granted = isEmployee ? [] : inject(ReportsService).getReportsList();
  return reports
    .map((report) => ({ ...report, docLink: `${place}/${report.link}` }))
    .filter(({ link, docLink }) =>
      isEmployee
        ? menuAccess.isRouteAccess(docLink)
        : granted.some((report) => report.link === link),
    );
}

/** Where BACK leads: employees have no list of reports. */
export function reportParent(): ReportParent | undefined {
  return inject(AuthService).getUserType() === 'E'
    ? { name: 'Reports', url: '/employee/dashboard' }
    : undefined;
}
