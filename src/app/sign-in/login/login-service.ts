import { inject, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { I18 } from '../../core/i18n/i18';
import { needsNewPage } from '../../core/page/load-new-version';
import { Phone, type Credentials } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import type { SignInReply } from '../../core/session/sign-in-profile';
import { oneAtATime } from '../shared/one-at-a-time';

/** One request to sign in. It is repeated as it is, except for what the user chose meanwhile. */
export interface SignInRequest {
  userId: string;
  /** None when a session vouches for the user. */
  password?: string;
  clientId?: string;
  sessionToken?: string | null;
  /** What its user has typed. It may lead on into another account of the same person. */
  typed?: Credentials;
}

@Service()
export class LoginService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly phone = inject(Phone);
  private readonly i18 = inject(I18);

  /** Keeps the sign-in page covered until its user is on the way to the portal. */
  readonly isLoginLoading = signal(false);
  /** The status line of the sign-in page, as HTML. */
  readonly message = signal('');
  /** The typed password serves no more: its user has a new one, or has turned back. */
  readonly passwordSpent = new Subject<void>();
  /** Whether the user has opened the sign-in page, and so ends a session that is still open. */
  endsSession = false;
  /** The code that a link from outside brought along. */
  dlnk = '';

  /** Whether the step failed because the page is older than the site: it is then loaded anew. */
  renewPage(error: unknown): boolean {
    if (!needsNewPage(error)) return false;
    const { txt_renewed } = this.i18.comp_login().localizationStrings;
    this.authService.logoutWithNotice('Login - Page Out Of Date', txt_renewed, true);
    return true;
  }

  callWebAuthLogin({ userId, password, clientId, sessionToken }: SignInRequest) {
    return this.backOffice.plain<SignInReply>('svUserLoginService', {
      userId,
      ...(password && { password }),
      ...(clientId && { clientId }),
      ...(this.dlnk && { dlnk: this.dlnk }),
      mblRequest: this.phone.isNative,
      ...(sessionToken && { sessionToken }),
      ...this.browserDetails(),
    });
  }

  /** Tells browsers apart, so that the back office notices a sign-in from a new one. */
  readonly getBrowserFingerPrint = oneAtATime(async () => {
    this.authService.setUserBrowserFingerPrint(
      this.phone.isNative
        ? { userAgent: 'mobile app', touchSupport: [] }
        : await (await import('./fingerprint')).collectFingerprint(),
    );
  });

  private browserDetails(): { bDet?: string } {
    const fingerprint = this.authService.getUserBrowserFingerPrint();
    // Base64 takes no character beyond the first 256.
    return fingerprint && /^[\0-\xff]*$/.test(fingerprint) ? { bDet: btoa(fingerprint) } : {};
  }
}
