/*
 * Puts up to three views of payroll behind tabs and creates only the one selected. The rights of
 * the user are read once, when the card is created: they decide which tabs exist, and the first of
 * these that isn't the calendar is opened. The link to the payroll run needs a right of its own
 * and is left out beside the shipments.
 */
import { Component, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { TabBar } from '../../core/page/tab-bar';
import { Card } from '../../core/ui/card/card';
import { PayrollRunBatches } from '../batches/payroll-run-batches';
import { PayrollCalendar } from '../calendar/payroll-calendar';
import { payrollRights } from '../section/payroll-rights';
import { TrackPackage } from './track-package';

/** The dashboard's card of payrolls: what is due, when, and where the checks are. */
@Component({
  selector: 'app-dashboard-payroll-summary',
  imports: [Card, PayrollCalendar, PayrollRunBatches, RouterLink, TabBar, TrackPackage],
  template: `
    <app-card heading="Payroll" [isInWidgetReorderMode]="isInWidgetReorderMode()">
      <app-tab-bar label="Payroll" [tabs]="views" [(selected)]="tabSelected" />
      @switch (tabSelected()) {
        @case ('batches') {
          <app-payroll-run-batches isDashboard />
        }
        @case ('calendar') {
          <app-payroll-calendar isDashboard />
        }
        @case ('shipments') {
          <app-track-package />
        }
      }
      @if (rights.RunPayroll && tabSelected() !== 'shipments') {
        <a cardButton class="btn btn-sm btn-outline-primary" routerLink="/client/payroll/run">
          Open Payroll
        </a>
      }
    </app-card>
  `,
})
export class DashboardPayrollSummary {
  /**
   * Has to stand above `views`, whose initializer already calls it.
   */
  private readonly menuAccess = inject(MenuAccess);

  protected readonly rights = payrollRights();
  readonly isInWidgetReorderMode = input(false);

  /**
   * `right` holds a module and a code, which are checked as a pair. Someone who has only the pair
   * of the shipments gets that single tab, and it opens at once. Each `route` must equal a case in
   * the template.
   */
  protected readonly views = [
    { name: 'Scheduled Payroll', route: 'batches', right: ['DASHBOARDHDR', 'DIRECTSUBMITSUB'] },
    { name: 'Payroll Calendar', route: 'calendar', right: ['PAYROLLHDR', 'DIRECTSUBMITSUB'] },
    { name: 'Shipments', route: 'shipments', right: ['DASHBOARDHDR', 'SHIPMENTSSUB'] },
  ].filter(({ right: [module, code] }) => this.menuAccess.isAllowAccessSecondary(module, code));

  /** The calendar is never the first. */
  protected readonly tabSelected = signal(
    this.views.find(({ route }) => route !== 'calendar')?.route,
  );
}
