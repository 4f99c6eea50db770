/*
 * Asks the back office for a forgotten user name or a new password, with what was typed wrapped in
 * JSONIN and the answer expected in JSONOUT.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/**
 * Serves both as the type of an answer and as the defaults with which the dialog fills one up.
 */
export const noAnswer = {
  /** Present when the request was accepted. */
  successMessage: '',
  errorMessage: [] as string[],
  /** The person has no portal user yet. */
  showEswRegistrationOption: false,
};

interface ForgotReply {
  JSONOUT: typeof noAnswer;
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
