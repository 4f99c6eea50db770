import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

export interface ForgotReply {
  JSONOUT: {
    /** Present when the request was accepted. */
    successMessage?: string;
    errorMessage?: string[];
    /** The person has no portal user yet. */
    showEswRegistrationOption?: boolean;
  };
}

@Service()
export class ForgotUsernamePasswordService {
  private readonly backOffice = inject(BackOffice);

  forgetUsernameNoSession(emailAddress: string) {
    return this.backOffice.plain<ForgotReply>('forgotUsernameNoSession', {
      JSONIN: { emailAddress },
    });
  }

  forgotPasswordNoSession(userId: string, emailAddress: string) {
    return this.backOffice.plain<ForgotReply>('forgotPasswordNoSession', {
      JSONIN: { emailAddress, userId },
    });
  }
}
