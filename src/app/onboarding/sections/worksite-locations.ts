import { list } from './rules';
import { section } from './section';

const addresses = list('addresses', {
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
});

export const worksiteLocations = section({
  get: 'gswStep2aNsClImpGetWorksiteLocations',
  set: 'gswStep2aNsClImpUpdWorksiteLocations',
  stored: {
    clientWorksiteLocations: {
      ...addresses,
      write: (open) =>
        (addresses.write(open) as { wslContactPhone: string }[]).map((address) => ({
          ...address,
          wslContactPhone: address.wslContactPhone.replace(/\D/g, ''),
        })),
    } satisfies typeof addresses,
  },
});
