import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';

export const noContact = {
  /** Tells the contacts of a worksite apart; "" for a new one. */
  contactIndex: '',
  contactName: '',
  contactTitle: '',
  contactPhone: '',
  contactEmail: '',
  contactFax: '',
};
export type WorksiteContact = Sparse<typeof noContact>;

/** What the company changes of a worksite. */
export const noDetails = {
  faxNumber: '',
  glSegmentCode1: '',
  glSegmentCode2: '',
  glSegmentCode3: '',
  eeoUnitNumber: '',
  eeoOverrideLocationCode: '',
};

type Details = typeof noDetails;

interface WorksiteRecord extends Details {
  locationCode: string;
  locationDescription: string;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  county: string;
  zipCode: string;
  workCompState: string;
  obsoleteLocation: string;
  recordChecksum: string;
  availableContacts: (typeof noContact)[];
  /** Whether `eeoUnitNumber` holds for the worksite, or the unit of another one does. */
  displayEeoUnitNumber: boolean;
}

/** Goes back as it came, but for what the user changes. */
export type Worksite = Sparse<WorksiteRecord>;

/** A worksite that others may report under. */
interface EeoOverrideLocation {
  eeoLocationCode: string;
  eeoUnitNumber: string;
  eeoLocationDescription: string;
}

@Service()
export class ClientSetupWorkSiteService {
  private readonly backOffice = inject(BackOffice);

  getWorkSiteData() {
    return this.backOffice.envelope<{
      companyLocations: WorksiteRecord[];
      availableEeoOverrideLocations: EeoOverrideLocation[];
    }>('clientSetupGetWorkSite');
  }

  setWorkSiteData(worksite: Worksite) {
    return this.backOffice.envelope('clientSetupSetWorkSite', worksite);
  }

  /** Replaces all that is stored of the worksite, not only its contacts. */
  setWorkSiteContactsData(worksite: Worksite) {
    return this.backOffice.envelope('clientSetupSetWorkSiteContacts', worksite);
  }
}

/** Every save makes the checksums of the former reading worthless: list and dialogs share one. */
export type WorksiteList = ReturnType<typeof worksiteList>;

export function worksiteList() {
  const service = inject(ClientSetupWorkSiteService);
  return replyTo(
    () => true,
    () => service.getWorkSiteData(),
  );
}

export function worksiteIn(list: WorksiteList, code: string): Worksite | undefined {
  return list.known()?.companyLocations?.find(({ locationCode }) => locationCode === code);
}
