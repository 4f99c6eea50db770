import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';

/** What a company's people are contacts for, each with its code in the case-management system. */
export const contactCodes = {
  /** The primary decision maker */
  Primary: 'PDM',
  Secondary: 'SDM',
  'CFO/Acct': 'CFO',
  Payroll: 'PPR',
  Benefits: 'PBC',
  'Human Resources': 'PHR',
  '401(k)': 'P401K',
  'Safety and W/C Claims': 'PWC',
  Survey: 'PSC',
};

export const noClientContact = {
  /** A code, in capitals or not. */
  contactType: '',
  firstName: '',
  lastName: '',
  jobTitle: '',
  primaryEmail: '',
  /** "(602) 555-0100 x:12" */
  businessPhone: '',
  mobile: '',
  fax: '',
};
export type ClientContact = typeof noClientContact;

@Service()
export class SetupClientContactsService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  getSetupClientSpaceClientContacts() {
    return this.backOffice.plain<{ contacts: ClientContact[] }>('getClientSpaceClientContacts', {
      clientID: this.authService.getClientID(),
    });
  }
}
