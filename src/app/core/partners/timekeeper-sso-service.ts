import { DOCUMENT, inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import type { EndpointKey } from '../back-office/endpoints';
import { AuthService } from '../session/auth-service';
import { ClientSite } from './client-site';
import { PartnerSite, type PartnerAnswer } from './partner-site';
import { PartnerTokenPages } from './partner-token-pages';

/** Signs the user on to the time-and-attendance vendors. */
@Service()
export class TimekeeperSsoService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly clientSite = inject(ClientSite);
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  private readonly document = inject(DOCUMENT);

  onClickStratusTimeSSO(): void {
    this.partnerSite.open(this.partnerTokenPages.find('tsso'));
  }

  onClickKRONOSTimeSSO(): void {
    this.clientSite.open('ServiceSSO', `userType=${this.authService.getUserType()}`);
  }

  /** Where the vendor's page is, or why there is none. */
  onClickA1TimeVendorSSO(): Observable<PartnerAnswer> {
    const body = { clientID: this.authService.getClientID() };
    return this.backOffice.plainText('a1timeAttendanceSSO', body).pipe(map(vendorAnswer));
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

/** The vendor's address, or JSON that says why there is none. */
function vendorAnswer(reply: string): PartnerAnswer {
  try {
    return { message: (JSON.parse(reply) as PartnerAnswer | null)?.message };
  } catch {
    return /^\s*https?:/i.test(reply) ? { address: reply.trim() } : {};
  }
}
