import { inject, Service } from '@angular/core';
import { Helpers } from '../phone/helpers';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';

/** The older client site, which signs the user on by the session's token in the address. */
@Service()
export class ClientSite {
  private readonly authService = inject(AuthService);
  private readonly helpers = inject(Helpers);

  open(servlet: string, query = ''): void {
    if (this.authService.askToReload()) return;
    const sessionToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    this.helpers.browse(
      `${settings.cswSiteUrl}servlet/${servlet}?${query && `${query}&`}sessionToken=${sessionToken}&O_CUST_ID=${customer}`,
    );
  }
}
