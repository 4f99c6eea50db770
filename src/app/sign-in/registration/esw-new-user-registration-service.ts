import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { PingResponse } from '../../core/session/sign-in-profile';
import type { UserRegistration } from './user-registration';

export interface RegistrationReply {
  /** What became of the registration; absent when it was refused. */
  telvaroresponse: string;
  errorMessage: string;
  responseBody: {
    JSONOUT: {
      /** Set when the account was created. */
      successMessage: string;
      /** The employee goes on at another site. */
      siteRedirect: boolean;
      siteRedirectUrl: string;
    };
  };
  /** The new user must pair a device. */
  mfauser: boolean;
  pingresponse: PingResponse | '';
}

@Service()
export class EswNewUserRegistrationService {
  private readonly backOffice = inject(BackOffice);

  registerNewEswUser(registration: UserRegistration) {
    const { userId, last4Ssn, ...rest } = registration;
    return this.backOffice.plain<RegistrationReply>('employeeUserRegistrationService', {
      userId,
      last4ssn: last4Ssn,
      ...rest,
    });
  }
}
