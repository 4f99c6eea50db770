import type { Injector } from '@angular/core';
import { reportAddress } from '../../reporting/catalogue/client-reports';
import { ReportsService } from '../../reporting/catalogue/reports-service';
import type { SearchItem } from './header-service';

/** The reports that the search looks through. The catalogue comes with this file: load it on demand. */
export function reportItems(injector: Injector): SearchItem[] {
  return injector
    .get(ReportsService)
    .getReportsList()
    .map(({ report, description, link }) => ({
      itemType: 'Reports',
      title: report,
      address: reportAddress(link),
      text: `${report}\n${description}`,
    }));
}
