import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { I18 } from '../../core/i18n/i18';
import { Phone, type Credentials } from '../../core/phone/phone';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SAY } from '../../core/ui/words';
import type { SignInRequest } from './login-service';
import { TypedPassword } from './typed-password';

/** Signs in with the credentials that the phone keeps behind a face or fingerprint check. */
@Service()
export class BiometricSignIn {
  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly phone = inject(Phone);
  private readonly router = inject(Router);
  private readonly say = inject(SAY);
  private readonly typedPassword = inject(TypedPassword);

  private hasRequestedBiometricSetup = false;

  /** The credentials to sign in with: the kept ones, else those typed; none when there are neither. */
  async verifyBiometricLogin(typed: Credentials): Promise<Credentials | null> {
    this.hasRequestedBiometricSetup = true;
    const kept = await this.phone.getCredentials();
    if (kept) {
      const isRecognised = await this.phone.verifyIdentity(
        this.say('Verify your identity'),
        this.say('Use your fingerprint to verify your identity'),
      );
      return isRecognised ? kept : null;
    }
    if (typed.username && typed.password) return typed;
    const { txt_setup, txt_ok } = this.i18.comp_login().biometric;
    await this.dialog.confirm({
      title: this.say('{{type}} ID Setup', { type: `${await this.phone.biometricType()}` }),
      message: txt_setup,
      buttons: [txt_ok],
    });
    return null;
  }

  /** A refused password is sent once: the next one is typed, and its sign-in offers to keep it. */
  async forgetRefused({ userId, password }: SignInRequest): Promise<void> {
    if (!this.phone.isNative) return;
    const kept = await this.phone.getCredentials();
    if (kept?.username !== userId || kept.password !== password) return;
    await this.phone.deleteCredentials();
    this.localStorageService.setLocalStorage('pendingBiometricSetup', '1');
  }

  /** Offers to keep what was typed, after a sign-in. A client user has gone on as an employee by then. */
  async navigateToBiometricSetupPage(typed?: Credentials): Promise<void> {
    if (!typed || !(await this.phone.biometricType())) return;
    const kept = await this.phone.getCredentials();
    const isDue = kept
      ? kept.password !== typed.password
      : this.hasRequestedBiometricSetup ||
        this.localStorageService.getLocalStorage('pendingBiometricSetup') === '1';
    if (!isDue) return;
    this.typedPassword.handOver(typed);
    const state = { username: typed.username };
    await this.router.navigateByUrl('/mobile/biometric-settings', { replaceUrl: true, state });
  }
}
