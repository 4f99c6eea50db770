/*
 * Builds, where injection is allowed, a Choice of the client's report years, whose items and
 * starting year are computed from code lists that may arrive later.
 */
import { computed, inject } from '@angular/core';
import { ReportYears } from '../../../core/dates/report-years';
import { ClientAvailableCodesService } from '../../../core/lookups/client-available-codes-service';
import { Choice } from './choice';
import { codeLists } from './code-lists';

/** One of the years that the client's reports cover, the latest first. */
export function reportYear(settings: { startsWithLatest?: boolean } = {}) {
  const reportYears = inject(ReportYears);
  const codes = codeLists(inject(ClientAvailableCodesService).getClientYears);
  const years = computed(() => {
    const all = codes()?.availableClientYears;
    return all && reportYears.getUpdateReportYears(all);
  });
  return new Choice({
    label: 'Year',
    placeholder: 'Select Year',
    items: years,
    code: 'year',
    text: 'yearDescription',
    emptyText: 'No payrolls yet',
    // While the years are missing or empty this is undefined, so even startsWithLatest names no
    // starting year until there is a first item.
    initial: () => (settings.startsWithLatest ? years()?.[0]?.year : undefined),
  });
}
