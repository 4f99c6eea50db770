import { inject, Service } from '@angular/core';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';

/** Partner pages that sign the user on with a one-time token, which each opening needs anew. */
@Service()
export class PartnerTokenPages {
  private readonly authService = inject(AuthService);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);

  /** Hands the page's address to `show`; a notice says so when the back office gives no token. */
  open(page: 'tsso' | 'wsso', show: (address: string) => void): void {
    const svToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    const refuse = () =>
      this.displayAlertMessageService.setGlobalMessage(false, 'danger', null, false, true);
    this.authService.getCCAuthToken().subscribe({
      next: ({ authToken }) =>
        authToken
          ? show(
              `${settings.webAuthOrigin}/${page}?svToken=${svToken}&guid=${authToken}&O_CUST_ID=${customer}&mblReq=yes`,
            )
          : refuse(),
      error: refuse,
    });
  }
}
