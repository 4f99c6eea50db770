import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

@Service()
export class ChangePasswordService {
  private readonly backOffice = inject(BackOffice);

  goCSWChangePassword(sessionToken: string | null, oldPassword: string, newPassword: string) {
    return this.backOffice.envelope('changePassword', {
      sessionToken,
      oldPassword,
      newPassword1: newPassword,
      newPassword2: newPassword,
    });
  }

  goESWChangePassword(sessionToken: string | null, oldPassword: string, newPassword: string) {
    return this.backOffice.envelope('changeESWPassword', {
      sessionToken,
      oldPassword,
      newPassword1: newPassword,
      newPassword2: newPassword,
    });
  }
}
