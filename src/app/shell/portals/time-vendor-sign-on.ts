import { inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { TimekeeperSsoService } from '../../core/partners/timekeeper-sso-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { aodSsoUrl } from '../../core/settings';
import { removeCookie, setCookie } from '../../core/storage/cookies';

/** Users whom the time vendor sent to the sign-in page go on to the vendor, in a new window. */
export function signOnToTimeVendor(): void {
  const timekeepingSSOService = inject(TimekeeperSsoService);
  const isAsked = decode(inject(SvSessionService).customRedirectTo).toUpperCase() === 'AODSSO';
  if (!isAsked || !inject(MenuAccess).isAllowAccessESWSecondary('AODSSOSUBV3')) return;

  // Tells the vendor's sign-on where the user comes from.
  setCookie('ReqSrc', 'SV_REDIRECT');
  const form = timekeepingSSOService.createCustomAODSSOForm_DuringRedirect(aodSsoUrl);
  setTimeout(() => {
    form.submit();
    setTimeout(() => removeCookie('ReqSrc'), 10_000);
  }, 1500);
}

function decode(base64: string): string {
  try {
    return atob(base64);
  } catch {
    return '';
  }
}
