import type { Roster } from '../../run-state/batches';

/** Vendors whose hours can be imported; the last one needs to know a pay group. */
const vendors = ['SWIPECLOCK', 'NOWSTA', 'TIMECO'];

type VendorRoster = Pick<Roster, 'payGroup' | 'multiplePayGroupCodes' | 'vendorImportedFlag'>;

export const importedMeanwhile =
  'Somebody else has imported these hours in the meantime. They are in the timesheet.';

/** Whether the time vendor's hours of a roster still wait for their import. */
export function hasVendorHours(roster: VendorRoster, vendorId: string): boolean {
  const vendor = vendorId.toUpperCase();
  const hasPayGroup = !!roster.payGroup.code || roster.multiplePayGroupCodes.length > 0;
  return (
    vendors.includes(vendor) &&
    (vendor !== 'TIMECO' || hasPayGroup) &&
    roster.vendorImportedFlag === false
  );
}
