/*
 * Stores the user's credentials on the phone or deletes those stored there, and notes the choice
 * in local storage. The credentials come from the sign-in page if it handed them over; otherwise
 * the user types the password here. Both handlers change the phone's store first, write the flags
 * next and leave last. A refused change ends the run before the flags, so they don't claim what
 * the store doesn't hold.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SAY } from '../../core/ui/words';
import { TypedPassword } from '../login/typed-password';
import { oneAtATime } from '../shared/one-at-a-time';
import { passwordIn } from '../shared/password-in';

/** Keeps the user's credentials on the phone, for a sign-in by face or finger. */
@Component({
  selector: 'app-biometric-settings',
  templateUrl: './biometric-settings.html',
  styleUrl: './phone-page.scss',
})
export class BiometricSettings {
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly phone = inject(Phone);
  private readonly router = inject(Router);
  protected readonly say = inject(SAY);

  /**
   * The password opens the account that it was typed for, which need not be the one that is open now. Once the
   * phone has loaded the page again, the name alone is left.
   */
  private readonly credentials = inject(TypedPassword).take() ?? {
    username:
      this.router.currentNavigation()?.extras.state?.['username'] ??
      this.authService.getLoggedInUser() ??
      '',
    password: '',
  };
  /**
   * Worked out once, while the page is created: it tells that a password was handed over and stays
   * false when one is typed later.
   */
  protected readonly hasCredential = !!this.credentials.password;
  protected readonly hasAgree = signal(false);
  protected readonly passwordIn = passwordIn;

  /**
   * Null until the phone answers, and still null if the query fails. Confirm does nothing then,
   * while the texts speak of FACE.
   */
  private readonly availableType = signal<'FINGER' | 'FACE' | null>(null);
  protected readonly biometricType = computed(() => this.availableType() ?? 'FACE');

  constructor() {
    if (this.authService.getUserType() === 'E') inject(I18).load_Login_Language('lang_emp');
    this.phone.biometricType().then(
      (type) => this.availableType.set(type),
      (error) => console.error(error),
    );
  }

  /**
   * The credentials are a plain object, so hasAgree is what tells the template of a change.
   * Emptying the field takes the agreement back.
   */
  protected onPasswordChangeFn(password: string) {
    this.credentials.password = password;
    this.hasAgree.set(!!password);
  }

  protected readonly onBiometricSetupConfirm = oneAtATime(async () => {
    // Without a known type the user isn't asked to verify at all; a failed verification ends the
    // run before anything is stored.
    if (!this.availableType() || !(await this.verifyBiometricLogin())) return;
    if (!(await this.attempt(this.phone.saveCredentials(this.credentials)))) return;
    this.remember('1');
    const type = this.biometricType();
    await this.tell('Setup Complete', this.say('{{type}} ID setup successful.', { type }));
    this.goBack();
  });

  protected readonly onBiometricSetupCancel = oneAtATime(async () => {
    const text = 'You can always enable and disable {{type}} ID from Preferences.';
    // The answer isn't looked at, so the deletion follows however the notice was closed.
    await this.tell('Change your mind?', this.say(text, { type: this.biometricType() }));
    if (!(await this.attempt(this.phone.deleteCredentials()))) return;
    this.remember('0');
    this.goBack();
  });

  private verifyBiometricLogin(): Promise<boolean> {
    const type = this.biometricType();
    const description = this.say('Use your {{type}} ID to verify your identity', { type });
    return this.phone.verifyIdentity(this.say('Verify your identity'), description);
  }

  /** Says when the phone's credential store refuses; the user stays here and may try again. */
  private async attempt(change: Promise<void>): Promise<boolean> {
    try {
      // Awaited inside the try, or a rejection would pass the catch by and reach the caller.
      await change;
      return true;
    } catch (error) {
      console.error(error);
      await this.tell(
        this.say('{{type}} ID Setup', { type: this.biometricType() }),
        'Your phone could not save this change. Please try again.',
        'CLOSE',
      );
      return false;
    }
  }

  private remember(consent: '0' | '1') {
    this.localStorageService.setLocalStorage('pendingBiometricSetup', '0');
    this.localStorageService.setLocalStorage('userAgreeToBiometricConsent', consent);
  }

  private tell(title: string, message: string, button = 'OK') {
    return this.dialog.confirm({ title, message, buttons: [button] });
  }

  private goBack() {
    // No user type counts as I, whose empty portal leads nowhere: the user stays on this page.
    // Type C goes to /client/dashboard.
    const portal = { C: 'client', E: 'employee', I: '' }[this.authService.getUserType() ?? 'I'];
    // "Back" doesn't lead here again.
    if (portal) this.router.navigateByUrl(`/${portal}/dashboard`, { replaceUrl: true });
  }
}
