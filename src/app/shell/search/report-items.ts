import type { Injector } from '@angular/core';
import { Dialog } from '../../core/ui/dialog/dialog';
import { reportAddress, type ReportLink } from '../../reporting/catalogue/client-reports';
import { reportDialogs } from '../../reporting/catalogue/report-screens';
import { ReportsService } from '../../reporting/catalogue/reports-service';
import type { SearchItem } from './header-service';

/** The reports that the search looks through. The catalogue comes with this file: load it on demand. */
export function reportItems(injector: Injector): SearchItem[] {
  return injector
    .get(ReportsService)
    .getReportsList()
    .map(({ report, description, link }) => {
      const inDialog = reportDialogs[link as ReportLink];
      return {
        itemType: 'Reports',
        title: report,
        address: reportAddress(link),
        open:
          inDialog &&
          (async () => injector.get(Dialog).open(await inDialog.load(), { size: inDialog.size })),
        text: `${report}\n${description}`,
      };
    });
}
