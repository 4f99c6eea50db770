/*
 * Flattens the totals objects into pairs of name and value, drops the null and undefined ones and
 * keeps a zero; without totals the text is empty.
 */
import type { Sparse } from '../../core/back-office/filled';
import { captionOf } from '../../core/ui/data-grid/column';
import type { Totals } from './client-employee-activity-service';

/** All totals in one line: "Active: 120 · Terminated: 14". */
export function totalsText({ grandTotals }: Sparse<Totals>): string {
  return (grandTotals ?? [])
    .flatMap((totals) => Object.entries(totals))
    .filter(([, total]) => total != null)
    .map(([name, total]) => `${captionOf(name)}: ${total}`)
    .join(' · ');
}
