import { inject } from '@angular/core';
import { of } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { PartnerSite } from '../../core/partners/partner-site';
import { TimekeeperSsoService } from '../../core/partners/timekeeper-sso-service';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { aodSsoUrl } from '../../core/settings';
import { removeCookie, setCookie } from '../../core/storage/cookies';

/** Users whom the time vendor sent to the sign-in page go on to the vendor, in a new window. */
export function signOnToTimeVendor(): void {
  const authService = inject(AuthService);
  const timekeepingSSOService = inject(TimekeeperSsoService);
  const partnerSite = inject(PartnerSite);
  const isAsked = decode(inject(SvSessionService).customRedirectTo).toUpperCase() === 'AODSSO';
  if (!isAsked || !inject(MenuAccess).isAllowAccessESWSecondary('AODSSOSUBV3')) return;

  const form = timekeepingSSOService.createCustomAODSSOForm_DuringRedirect(aodSsoUrl);
  const answer = of({ address: aodSsoUrl });
  // The vendor gets the session of the latest company, and the user may click much later.
  const browse = async () => authService.askToReload() || isSubmitted(form);
  setTimeout(() => partnerSite.open(answer, browse), 1500);
}

/** Browsers that open nothing by themselves say so only of a window that is opened first. */
function isSubmitted(form: HTMLFormElement): boolean {
  form.target = 'timeVendor';
  const page = window.open('', form.target);
  if (!page) return false;
  // Tells the vendor's sign-on where the user comes from.
  setCookie('ReqSrc', 'SV_REDIRECT');
  setTimeout(() => removeCookie('ReqSrc'), 10_000);
  form.submit();
  page.opener = null;
  return true;
}

function decode(base64: string): string {
  try {
    return atob(base64);
  } catch {
    return '';
  }
}
