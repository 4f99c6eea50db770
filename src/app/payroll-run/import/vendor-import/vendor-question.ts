import type { Sparse } from '../../../core/back-office/filled';
import { isPastDue, type OpenBatchRow, type Roster } from '../../run-state/batches';

/** Vendors whose hours can be imported; the last one needs to know a pay group. */
const vendors = ['SWIPECLOCK', 'NOWSTA', 'TIMECO'];

type VendorRoster = Pick<
  Roster,
  | 'payGroup'
  | 'multiplePayGroupCodes'
  | 'vendorImportedFlag'
  | 'status'
  | 'cutoffDate'
  | 'cutoffTime'
>;

export const importedMeanwhile =
  'Somebody else has imported these hours in the meantime. They are in the timesheet.';

/** Of several pay groups all, else the one */
export function payGroupCodesOf({ multiplePayGroupCodes, payGroup }: Roster): string[] {
  return multiplePayGroupCodes.length ? multiplePayGroupCodes : [payGroup.code];
}

/** Whether the open payrolls say that the hours of a roster are in. */
export function isImported(roster: Roster, rows: readonly Sparse<OpenBatchRow>[]): boolean {
  const payGroups = payGroupCodesOf(roster);
  return rows.some(
    (row) =>
      row.vendorImportedFlag &&
      row.batchNumber === roster.batchNumber &&
      (row.breakTypeValueCode ?? '') === roster.breakTypeValueCode &&
      payGroups.includes(row.payGroupCode ?? ''),
  );
}

/** Whether the time vendor's hours of a roster still wait for their import. */
export function hasVendorHours(roster: VendorRoster, vendorId: string): boolean {
  const vendor = vendorId.toUpperCase();
  const hasPayGroup = !!roster.payGroup.code || roster.multiplePayGroupCodes.length > 0;
  return (
    vendors.includes(vendor) &&
    (vendor !== 'TIMECO' || hasPayGroup) &&
    roster.vendorImportedFlag === false &&
    !isPastDue(roster)
  );
}
