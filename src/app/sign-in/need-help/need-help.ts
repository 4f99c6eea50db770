import { inject, Service } from '@angular/core';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { Dialog } from '../../core/ui/dialog/dialog';

/** Helps a signed-out user who can't sign in. */
@Service()
export class NeedHelp {
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly dialog = inject(Dialog);

  /** Asks what was forgotten. */
  async openHelpLoggingModal() {
    this.alert.resetGlobalMessage();
    const { NeedHelpDialog } = await import('./need-help-dialog');
    this.dialog.open(NeedHelpDialog, { size: 'sm' });
  }

  /** For a sign-in refused because the temporary password has expired. */
  async openForExpiredPassword() {
    this.alert.resetGlobalMessage();
    const { ForgotDialog } = await import('./forgot-dialog');
    this.dialog.open(ForgotDialog, {
      escape: false,
      inputs: { forgotWhat: 'Forgot Password', passcodeExpired: true },
    });
  }
}
