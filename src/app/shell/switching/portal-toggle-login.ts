import { afterNextRender, Component, inject, input, signal } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import { isAccepted } from '../../core/session/accepted-profile';
import { AuthService } from '../../core/session/auth-service';
import type { SignInReply, UserType } from '../../core/session/sign-in-profile';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { TextLinks } from '../../core/ui/text/text-links';
import { SAY } from '../../core/ui/words';
import { PortalToggleService } from '../../sign-in/portal-toggle-service';
import { passwordIn } from '../../sign-in/shared/password-in';

/** Asks for the password of the portal being entered, and closes with the reply that accepts it. */
@Component({
  selector: 'app-portal-toggle-login',
  imports: [DialogFrame, TextLinks],
  templateUrl: './portal-toggle-login.html',
  styles: `
    .form {
      max-width: 24rem;
      margin: 0 auto;
    }
  `,
})
export class PortalToggleLogin {
  /** The portal being left. */
  readonly userType = input.required<UserType>();
  /** Sends the request with the typed password. */
  readonly signIn = input.required<() => Promise<Sparse<SignInReply>>>();

  private readonly authService = inject(AuthService);
  private readonly dialog = inject<DialogHandle<Sparse<SignInReply>>>(DialogHandle);
  private readonly i18 = inject(I18);
  protected readonly say = inject(SAY);
  protected readonly loginModel = inject(PortalToggleService).loginModel;
  protected readonly passwordIn = passwordIn;

  protected readonly message = signal('');
  protected readonly isLoadingInModal = signal(false);

  constructor() {
    // The × signs out, but "back" only leads back to the page below.
    afterNextRender(() => {
      this.dialog.cross = () => {
        this.dialog.dismiss();
        return true;
      };
    });
  }

  protected async doLogin(): Promise<void> {
    if (this.isLoadingInModal()) return;
    if (!this.authService.isLoggedIn()) {
      this.dialog.dismiss();
      this.authService.logoutWithNotice(
        'Portal toggle - token not available',
        this.say(
          'For your security, you have been logged out from your previous session. Please login again.',
        ),
      );
      return;
    }
    this.isLoadingInModal.set(true);
    this.message.set('');
    try {
      const reply = await this.signIn()();
      const { errorMsg, errorMessage, telvaroresponse: profile } = reply;
      if (!errorMsg && isAccepted(profile)) this.dialog.close(reply);
      else this.message.set((errorMsg ? errorMessage : profile?.errorMessage) || this.wrong());
    } catch {
      this.message.set(this.wrong());
    }
    this.isLoadingInModal.set(false);
  }

  protected leave(): void {
    this.authService.logout('Portal Toggle - User Closed Toggle modal');
  }

  private wrong(): string {
    return this.i18.comp_login().localizationStrings.txt_wrong;
  }
}
