import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { settings } from '../../core/settings';

/** The texts are markup; a link is an address, or a page of the portal. */
export const noMessage = { card1Message: '', card1Link: '' };
export const noLink = { card2Label: '', card2Link: '' };

interface ContentCard {
  card1Header: string;
  card1Messages: (typeof noMessage)[];
  card2Links: (typeof noLink)[];
}

/** Someone who may choose benefits for the company in DRUV. */
export interface DruvUser {
  userName: string;
  employeeId: string;
  employeeStatus: string;
  jobTitle: string;
  userEmail: string;
}

@Service()
export class BenefitsContentLinksService {
  private readonly backOffice = inject(BackOffice);

  /** Test environments show the texts of any day. */
  readonly takesTestDate = !['demo', 'prod'].includes(settings.account);

  getContentData(testToday?: string) {
    return this.backOffice.envelope<{ contentCards: ContentCard[] }>(
      'clientBenefitsContentCardLinks',
      this.takesTestDate && testToday ? { testToday } : {},
    );
  }

  getDruvUserSecurityData() {
    return this.backOffice.envelope<{ druvUserSecurity: DruvUser[] }>(
      'clientDruvUserSecurityReport',
    );
  }
}
