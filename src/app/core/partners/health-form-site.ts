/*
 * Leads an employee to their form by way of the older client site, or shows a notice instead.
 */
import { inject, Service } from '@angular/core';
import { I18 } from '../i18n/i18';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';
import { Dialog } from '../ui/dialog/dialog';
import { ClientSite } from './client-site';

/** The partner that keeps the 1095-C forms signs on employees alone, and in production alone. */
@Service()
export class HealthFormSite {
  private readonly authService = inject(AuthService);
  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);

  open(): void {
    // Either condition is enough, and the return keeps the session's token from being sent.
    if (this.authService.isStaffActing() || settings.account !== 'prod') {
      this.dialog.notice(this.i18.comp_iwlk().popup.txt_body);
      return;
    }
    // The query goes ahead of the token: `?pageAction=redirect_to_cics&sessionToken=…`.
    this.clientSite.open(
      'com.telvaro.utility.controllers.SsoIdentityProviderServlet',
      'pageAction=redirect_to_cics',
    );
  }
}
