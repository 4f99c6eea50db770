/*
 * Sends a password change to the back office, with one call for each portal; the new password
 * fills both fields of the request, so comparing it with its confirmation is up to the caller.
 */
import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

@Service()
export class ChangePasswordService {
  private readonly backOffice = inject(BackOffice);

  goCSWChangePassword(oldPassword: string, newPassword: string) {
    return this.backOffice.envelope('changePassword', {
      oldPassword,
      newPassword1: newPassword,
      newPassword2: newPassword,
    });
  }

  goESWChangePassword(oldPassword: string, newPassword: string) {
    return this.backOffice.envelope('changeESWPassword', {
      oldPassword,
      newPassword1: newPassword,
      newPassword2: newPassword,
    });
  }
}
