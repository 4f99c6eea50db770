/*
 * Declares the list of worksite addresses, whose rows are told apart by `wslCode`, and saves their
 * phone numbers as digits only.
 */
import { list } from './rules';
import { section } from './section';

const addresses = list(
  'addresses',
  {
    wslAddr2: 'wslAddr2',
    wslState: 'wslState',
    wslAddr1: 'wslAddr1',
    wslName: 'wslName',
    wslContactPhone: 'wslContactPhone',
    wslContactName: 'wslContactName',
    wslTownship: 'wslTownship',
    wslCode: 'wslCode',
    wslCity: 'wslCity',
    wslZipCode: 'wslZipCode',
    wslEeoUnitNumber: 'wslEeoUnitNumber',
  },
  { key: ['wslCode'] },
);

export const worksiteLocations = section({
  get: 'gswStep2aNsClImpGetWorksiteLocations',
  set: 'gswStep2aNsClImpUpdWorksiteLocations',
  together: [
    ['wslAddr1', 'wslAddr2', 'wslCity', 'wslState', 'wslZipCode', 'wslTownship'],
    ['wslContactName', 'wslContactPhone'],
  ],
  stored: {
    clientWorksiteLocations: {
      ...addresses,
      // Replaces only `write` and keeps the list's other members. '123-456-7890' is saved as
      // '1234567890', and an empty number stays empty.
      write: (open) =>
        (addresses.write(open) as { wslContactPhone: string }[]).map((address) => ({
          ...address,
          wslContactPhone: address.wslContactPhone.replace(/\D/g, ''),
        })),
    } satisfies typeof addresses,
  },
});
