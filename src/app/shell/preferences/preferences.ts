import { Component, DestroyRef, ErrorHandler, inject, signal } from '@angular/core';
import { disabled, form, FormField } from '@angular/forms/signals';
import { TranslateService } from '@ngx-translate/core';
import { saver } from '../../core/back-office/save';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18, type Language } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';

/** The employee's language, and on the phone the sign-in by face or finger. */
@Component({
  selector: 'app-preferences',
  hostDirectives: [Bilingual],
  imports: [AlertBox, DialogFrame, FormField, ReplyBox],
  templateUrl: './preferences.html',
})
export class Preferences {
  private readonly authService = inject(AuthService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly phone = inject(Phone);
  private readonly translate = inject(TranslateService);
  protected readonly dialog = inject(DialogHandle);
  protected readonly i18 = inject(I18);

  protected readonly languages: { code: Language; name: string }[] = [
    { code: 'en', name: 'English' },
    { code: 'es', name: 'Español' },
  ];

  protected readonly isNativePlatform = this.phone.isNative;
  /** Null where the device offers no such check. */
  protected readonly biometricType = signal<'FINGER' | 'FACE' | null>(null);
  private hasBiometricCredentials = false;
  private wasBiometricEnable = false;

  protected readonly isPrefLoader = signal(false);
  protected readonly form = form(
    signal({ language: this.shownLanguage(), usesBiometrics: false }),
    (preferences) => disabled(preferences, { when: () => this.isPrefLoader() }),
  );
  /** Of the language; the device tells of the other setting. */
  protected readonly saving = saver();
  protected readonly warning = signal('');
  protected readonly biometricSetupStatusMessage = signal('');
  /** Everything is done; the dialog closes by itself. */
  protected readonly isDone = signal(false);
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
    if (this.isNativePlatform) this.readBiometricState();
  }

  protected async changeLanguagePreference(): Promise<void> {
    if (this.isPrefLoader() || this.isDone()) return;
    this.isPrefLoader.set(true);
    this.warning.set('');
    const { language, usesBiometrics } = this.form().value();
    const isSaved =
      (language === this.shownLanguage() || (await this.saveLanguage(language))) &&
      (usesBiometrics === this.wasBiometricEnable || (await this.setBiometric(usesBiometrics)));
    if (isSaved) this.closeSoon();
    this.isPrefLoader.set(false);
  }

  private async saveLanguage(language: Language): Promise<boolean> {
    const preferredLanguage = language === 'es' ? 'SPA' : 'ENG';
    const request = this.authService.setLanguagePreference(preferredLanguage);
    if (!(await this.saving.send(request))) return false;
    this.authService.setLanguage(preferredLanguage);
    this.localStorageService.setLocalStorage('lang_emp', language);
    // The choice is saved all the same.
    const texts = this.i18.load_ESW_Language('lang_emp');
    await texts.catch((error) => this.errorHandler.handleError(error));
    return true;
  }

  /** Switched on, the set-up itself follows at the next sign-in. */
  private async setBiometric(isOn: boolean): Promise<boolean> {
    const texts = this.i18.comp_nav_pref();
    const type = this.biometricType();
    if (!isOn) {
      try {
        await this.phone.deleteCredentials();
      } catch (error) {
        console.error(error);
        this.warning.set(texts.txt_bio_fail);
        return false;
      }
      if (this.hasBiometricCredentials) {
        this.localStorageService.setLocalStorage('userAgreeToBiometricConsent', '0');
      }
    }
    this.localStorageService.setLocalStorage('pendingBiometricSetup', isOn ? '1' : '0');
    this.biometricSetupStatusMessage.set(
      isOn
        ? `${type} ID ${texts.txt_bio_on1} ${type} ID ${texts.txt_bio_on2}`
        : `${type} ID ${texts.txt_bio_off}`,
    );
    return true;
  }

  /** Leaves time to read what was done, if there is anything to read. */
  private closeSoon(): void {
    this.isDone.set(true);
    const hasMessage = this.saving.message() || this.biometricSetupStatusMessage();
    if (!hasMessage) this.dialog.close();
    else this.closing = setTimeout(() => this.dialog.close(), settings.setTimeSuccessMsg);
  }

  private async readBiometricState(): Promise<void> {
    try {
      const type = await this.phone.biometricType();
      this.hasBiometricCredentials = !!(await this.phone.getCredentials());
      this.wasBiometricEnable = this.hasBiometricCredentials || this.isSetupPending();
      this.form.usesBiometrics().value.set(this.wasBiometricEnable);
      this.biometricType.set(type);
    } catch (error) {
      // The device then counts as one without the check.
      console.error(error);
    }
  }

  private isSetupPending(): boolean {
    return this.localStorageService.getLocalStorage('pendingBiometricSetup') === '1';
  }

  /** Without a stored choice the portal follows the browser. */
  private shownLanguage(): Language {
    return this.translate.getCurrentLang() === 'es' ? 'es' : 'en';
  }
}
