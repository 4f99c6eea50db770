import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { replyTo } from '../../core/back-office/reply';

export interface WorksiteContact {
  /** Tells the contacts of a worksite apart; "" for a new one. */
  contactIndex: string;
  contactName: string;
  contactTitle: string;
  contactPhone: string;
  contactEmail: string;
  contactFax: string;
}

export interface Worksite {
  locationCode: string;
  locationDescription: string;
  stateName: string;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  county: string;
  zipCode: string;
  faxNumber: string;
  workCompState: string;
  glSegmentCode1: string;
  glSegmentCode2: string;
  glSegmentCode3: string;
  obsoleteLocation?: string;
  recordChecksum: string;
  availableContacts?: WorksiteContact[];
  /** Whether `eeoUnitNumber` holds for the worksite, or the unit of another one does. */
  displayEeoUnitNumber?: boolean;
  eeoUnitNumber: string;
  eeoOverrideLocationCode: string;
}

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
      companyLocations?: Worksite[];
      availableEeoOverrideLocations?: EeoOverrideLocation[];
    }>('clientSetupGetWorkSite');
  }

  setWorkSiteData(worksite: Partial<Worksite>) {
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
