import { inject, Service } from '@angular/core';
import { ApplicationLists } from '../core/lists/application-lists';
import type { DashboardAlert } from './dashboard-alerts-service';

@Service()
export class AlertsService {
  private readonly lists = inject(ApplicationLists);

  /** The client portal's alerts for 0, else the employee portal's; the first entry holds them. */
  getAlertsModalData(portal: number) {
    const name = portal === 0 ? 'alertModal' : 'alertModalEmployee';
    return this.lists.read<{ alertsList: DashboardAlert[] }>(name);
  }
}
