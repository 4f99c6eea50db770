import { inject, Service } from '@angular/core';
import { Helpers } from '../phone/helpers';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';

const actions = [
  'CSWCERT', // certification tracking of a client
  'CSWLRR', // leave requests of a client
  'CSWTC', // time capture of a client
  'ESWTC', // time capture of an employee
  'ESWLS', // leave summary
  'ESWPTO', // leave request
  'BENEFITS', // benefits administration
  'ESWCERT', // certification tracking of an employee
];

/** Opens the features that live on the sign-on hub. */
@Service()
export class VumHubSSOService {
  private readonly authService = inject(AuthService);
  private readonly helpers = inject(Helpers);

  onClickPerformSSO(action: string): void {
    if (!actions.includes(action)) return;
    const sessionToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    this.helpers.browse(
      `${settings.cswSiteUrl}servlet/com.telvaro.sso.controllers.VUMHubServlet?sessionToken=${sessionToken}&action=${action}&O_CUST_ID=${customer}`,
    );
  }
}
