import { inject, Service } from '@angular/core';
import { timeout, type Observable } from 'rxjs';
import { BackOffice, type Envelope } from '../core/back-office/back-office';
import type { FormKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import type { Section } from './sections/section';

/** Who has entered what is saved: the client in the wizard, or we from what we knew before. */
type DataSource = 'IMPLEMENTATION' | 'CLIENTSPACE';

export interface Orientation {
  orientation?: { status?: string }[] | '';
}

export interface ClientSpaceContact {
  /** "PDM" is the primary decision maker. */
  contactType?: string;
  firstName?: string;
  lastName?: string;
  jobTitle?: string;
  primaryEmail?: string;
  /** "(602) 555-0100 x:12" */
  businessPhone?: string;
  mobile?: string;
  fax?: string;
}

export interface Milestone {
  MilestoneTitle: string;
  /** Date and time */
  StartDate: string | null;
  EndDate: string | null;
  MilestoneStatus: string;
}

/** What the client has entered beside what was proposed, as text and as rows. */
export interface OnboardingReport {
  orientation?: { reportData?: string[] }[];
  reportDataFormat?: Record<string, string>[];
}

/** Nobody waits longer for one call, in milliseconds. */
export const patience = 30_000;

@Service()
export class OnboardingService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  serviceGetOrientationStatus() {
    return this.backOffice.envelope<Orientation>('onboardingOrientationService');
  }

  read(section: Section): Observable<Envelope<object>> {
    return this.backOffice.envelope<object>(section.get).pipe(timeout(patience));
  }

  save(section: Section, sourceOfData: DataSource, stored: object) {
    return this.backOffice.envelope(section.set, { changeRec: { sourceOfData }, ...stored });
  }

  setOrientationService(status: 'COMPLETE' | 'INPROCESS') {
    return this.backOffice.envelope<OnboardingReport>('onboardingFinalizeAndSubmitService', {
      changeRec: { sourceOfData: 'IMPLEMENTATION' satisfies DataSource },
      orientation: { status },
    });
  }

  orientationDataMove(entityRowGUID: string) {
    return this.backOffice.plain<object>('gswJavaDataTransferFromClientSpace', {
      clientId: this.authService.getClientID(),
      entityRowGUID,
    });
  }

  updateClientSpaceClientContactsData(contacts: readonly object[]) {
    return this.backOffice.plain<object>('updClientSpaceClientContacts', {
      clientID: this.authService.getClientID(),
      contacts,
    });
  }

  getCases() {
    return this.backOffice.form<{
      Table?: { CaseNumber: string | number; Subject: string; CaseGUID: string }[];
    }>('clientSOAPSupportGetCasesList', {
      ClientID: this.authService.getClientID(),
      IsUserCaseList: this.authService.getRestrictedUser(),
      UserId: this.authService.getExternalLoggedInUser(),
    });
  }

  serviceGetMilestoneData() {
    return this.clientSpace<Milestone>('onboardingMilestoneService');
  }

  serviceGetPricingConsoleData() {
    return this.clientSpace('onboardingConsoleService');
  }

  serviceGetLocationData() {
    return this.clientSpace('onboardingLocationService');
  }

  serviceGetImplementationData() {
    return this.clientSpace('onboardingImplementationService');
  }

  getOnboardingClientSpaceClientContacts() {
    return this.backOffice.plain<{ contacts?: ClientSpaceContact[] }>(
      'getClientSpaceClientContacts',
      { clientID: this.authService.getClientID() },
    );
  }

  private clientSpace<Row = Record<string, string | null>>(key: FormKey) {
    return this.backOffice.form<{ Table?: Row[] }>(key, {
      ClientID: this.authService.getClientID(),
    });
  }
}
