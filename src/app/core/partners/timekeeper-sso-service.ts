import { DOCUMENT, inject, Service } from '@angular/core';
import { BackOffice } from '../back-office/back-office';
import type { EndpointKey } from '../back-office/endpoints';
import { Helpers } from '../phone/helpers';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';
import { PartnerTokenPages } from './partner-token-pages';

/** Signs the user on to the time-and-attendance vendors. */
@Service()
export class TimekeeperSsoService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly helpers = inject(Helpers);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  private readonly document = inject(DOCUMENT);

  onClickStratusTimeSSO(): void {
    this.partnerTokenPages.open('tsso', (address) => this.helpers.browse(address));
  }

  onClickKRONOSTimeSSO(): void {
    const sessionToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    this.helpers.browse(
      `${settings.cswSiteUrl}servlet/ServiceSSO?sessionToken=${sessionToken}&userType=${this.authService.getUserType()}&O_CUST_ID=${customer}`,
    );
  }

  /** Answers with the vendor's address, or with JSON text whose `message` says why there is none. */
  onClickA1TimeVendorSSO(body: { clientID: string | null }, key: EndpointKey) {
    return this.backOffice.plainText(key, body);
  }

  /** `d` is JSON text with `IsSuccessful` and `RedirectUrl`, whose query may hold an `errorCode`. */
  post_call(body: object, key: EndpointKey) {
    return this.backOffice.plain<{ d: string }>(key, body);
  }

  /** The caller submits the form, which opens the vendor's page in a new window. */
  createCustomAODSSOForm_DuringRedirect(action: string): HTMLFormElement {
    this.document.getElementById('ssoForm')?.remove();
    const form = this.document.createElement('form');
    Object.assign(form, { id: 'ssoForm', method: 'POST', target: '_blank', action });
    this.document.body.append(form);
    return form;
  }
}
