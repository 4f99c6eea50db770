import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';

export interface ClientContact {
  /** A code, in capitals or not. */
  contactType: string;
  firstName: string;
  lastName: string;
  jobTitle: string;
  primaryEmail: string;
  /** "(602) 555-0100 x:12" */
  businessPhone: string;
  mobile: string;
  fax: string;
}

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
