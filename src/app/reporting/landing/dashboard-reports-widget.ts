/*
 * Shows up to five reports on a dashboard card and opens the one the user clicks. The rows are
 * worked out once, while the component is constructed: the reports from ReportsService, plus Open
 * Enrollment when the menu rights allow it, are matched against a fixed selection that sets their
 * order and category and, for some, the address. When nothing matches, the first granted reports
 * stand in. A click then either loads a dialog for the report or navigates to the address kept in
 * its row.
 */
import { Component, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { Card } from '../../core/ui/card/card';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { reportAddress, type ReportLink } from '../catalogue/client-reports';
import { reportDialogs } from '../catalogue/report-screens';
import { ReportsService } from '../catalogue/reports-service';

/** Stands with the benefits, and in no list of reports. */
const openEnrollment = {
  report: 'Open Enrollment Status Report',
  type: 'BENEFITS',
  link: 'open-enrollment-report',
} as const;

type ListedLink = ReportLink | typeof openEnrollment.link;

/** What most users look for, and where else than in the list of reports it stands. */
const usual: Partial<Record<ListedLink, { category: string; address?: string }>> = {
  'employers-copy': { category: 'Payroll' },
  'invoice-reprint': {
    category: 'Payroll',
    address: '/client/payroll/analytics?requestSource=payrollAnalytics',
  },
  'client-allocation': { category: 'Reports - Payroll' },
  'open-enrollment-report': {
    category: 'Reports - Benefits',
    address: '/client/benefits/open-enrollment-report',
  },
  'voucher-detail': { category: 'Reports - Payroll' },
  'wages-earnings': { category: 'Reports - Payroll' },
};

interface ListedReport {
  name: string;
  link: ListedLink;
  category: string;
  address: string;
}

/** The dashboard's card of reports. */
@Component({
  selector: 'app-dashboard-reports-widget',
  imports: [Card, Icon, RouterLink],
  template: `
    <app-card heading="Reports" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      <div class="d-flex justify-content-between pe-4 small text-secondary">
        <span>Name</span><span>Category</span>
      </div>
      <div class="list-group list-group-flush">
        @for (report of reports; track report.link) {
          <button
            type="button"
            class="list-group-item list-group-item-action d-flex align-items-center gap-2 px-0"
            (click)="navigateToSelectedReport(report)"
          >
            <span class="me-auto">{{ report.name }}</span>
            <span class="small text-secondary">{{ report.category }}</span>
            <app-icon name="chevron-right" />
          </button>
        }
      </div>
      <a cardButton class="btn btn-sm btn-outline-primary" routerLink="/client/reports"
        >See All Reports</a
      >
    </app-card>
  `,
})
export class DashboardReportsWidget {
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);

  readonly isInWidgetReorderMode = input(false);

  /**
   * Must stay a field initializer, or at least run during construction: firstReports calls inject,
   * which throws outside an injection context such as a click handler.
   */
  protected readonly reports = this.firstReports();

  protected async navigateToSelectedReport({ link, address }: ListedReport): Promise<void> {
    // The cast only satisfies the index type. A link without an entry gives undefined here and
    // goes to the router instead.
    const inDialog = reportDialogs[link as ReportLink];
    if (inDialog) this.dialog.open(await inDialog.load(), { size: inDialog.size });
    else this.router.navigateByUrl(address);
  }

  private firstReports() {
    const granted = inject(ReportsService).getReportsList();
    const showsOpenEnrollment = inject(MenuAccess).isAllowAccessSecondary(
      'BENEFITSHDR',
      'OPENENROLLMENTREPORTSUB',
    );
    const offered = showsOpenEnrollment ? [...granted, openEnrollment] : granted;
    // The key order of usual decides the order of the rows, whatever order the granted list has.
    // If all six links are offered, the cut to five below drops 'wages-earnings', the last key.
    const chosen = Object.keys(usual).flatMap((link) =>
      offered.filter((report) => report.link === link),
    );
    return (chosen.length ? chosen : granted)
      .slice(0, 5)
      .map(({ report, type, ...row }): ListedReport => {
        // Rows of the fallback have no entry in usual, so a type of 'BENEFITS' would read 'Reports
        // - BENEFITS' and the address would come from reportAddress.
        const link = row.link as ListedLink;
        return {
          name: report,
          link,
          category: usual[link]?.category ?? `Reports - ${type}`,
          address: usual[link]?.address ?? reportAddress(link),
        };
      });
  }
}
