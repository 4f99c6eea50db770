import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';
import type { PartnerAnswer } from './partner-site';

/** Of the partner for time, benefits accounts, training and performance reviews. */
type TokenPage = 'tsso' | 'wsso' | 'bridgelms' | 'idp';

/**
 * Partner pages that sign the user on with a one-time token, which each opening needs anew. `PartnerSite`
 * opens them.
 */
@Service()
export class PartnerTokenPages {
  private readonly authService = inject(AuthService);

  /** Without an address when the back office gives no token. */
  find(page: TokenPage): Observable<PartnerAnswer> {
    const svToken = encodeURIComponent(this.authService.getToken() ?? '');
    const customer = encodeURIComponent(this.authService.getUserUniqueToken() ?? '');
    const source = page === 'bridgelms' ? '' : '&mblReq=yes';
    return this.authService.getCCAuthToken().pipe(
      map(({ authToken }) =>
        authToken
          ? {
              address: `${settings.webAuthOrigin}/${page}?svToken=${svToken}&guid=${authToken}&O_CUST_ID=${customer}${source}`,
            }
          : {},
      ),
    );
  }
}
