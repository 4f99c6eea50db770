/*
 * Builds the requests of the onboarding and hands back their replies as observables, keeping no
 * state of its own. A section brings its own endpoint names for reading and saving, while the
 * other calls name theirs here. Only the reading of a section has a time limit built in; whoever
 * uses another call must add one with `patience`, as Prefill does.
 */
import { inject, Service } from '@angular/core';
import { timeout } from 'rxjs';
import { BackOffice } from '../core/back-office/back-office';
import type { FormKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import { SetupClientContactsService } from '../setup/contacts/setup-client-contacts-service';
import type { Section } from './sections/section';

/** Who has entered what is saved: the client in the wizard, or we from what we knew before. */
type DataSource = 'IMPLEMENTATION' | 'CLIENTSPACE';

/**
 * An empty text and an empty list both have length 0, so OnboardingForm takes either for a client
 * that begins. Of a filled list it reads the first status only.
 */
export interface Orientation {
  /** Empty for a client that begins. */
  orientation: { status: string }[] | '';
}

export interface Milestone {
  MilestoneTitle: string;
  /** Date and time */
  StartDate: string;
  EndDate: string;
  MilestoneStatus: string;
}

/** What the client has entered beside what was proposed, as text and as rows. */
export interface OnboardingReport {
  orientation: { reportData: string[] }[];
  reportDataFormat: Record<string, string>[];
}

/** Nobody waits longer for one call, in milliseconds. */
export const patience = 30_000;

@Service()
export class OnboardingService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly setupClientContactsService = inject(SetupClientContactsService);

  serviceGetOrientationStatus() {
    return this.backOffice.envelope<Orientation>('onboardingOrientationService');
  }

  /**
   * Past `patience` the observable fails with a timeout error instead of staying open, so callers
   * must be ready for an error as well as for a refusal.
   */
  read(section: Section) {
    return this.backOffice.envelope<object>(section.get).pipe(timeout(patience));
  }

  /**
   * `stored` is spread last, so a key `changeRec` in it would replace the source given here.
   */
  save(section: Section, sourceOfData: DataSource, stored: object) {
    return this.backOffice.envelope(section.set, { changeRec: { sourceOfData }, ...stored });
  }

  setOrientationService(status: 'COMPLETE' | 'INPROCESS') {
    return this.backOffice.envelope<OnboardingReport>('onboardingFinalizeAndSubmitService', {
      changeRec: { sourceOfData: 'IMPLEMENTATION' satisfies DataSource },
      orientation: { status },
    });
  }

  /**
   * The client's ID is spelled `clientId` here, `clientID` for the contacts and `ClientID` in the
   * forms. These keys are sent as they stand, so don't unify them.
   */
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
    return this.setupClientContactsService.getSetupClientSpaceClientContacts();
  }

  /**
   * The ID goes out as a form field, and the rows are expected under `Table`. Prefill still falls
   * back to an empty list where that key is absent.
   */
  private clientSpace<Row = Record<string, string>>(key: FormKey) {
    return this.backOffice.form<{ Table: Row[] }>(key, {
      ClientID: this.authService.getClientID(),
    });
  }
}
