import { Location } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  ActivatedRoute,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  ParamMap,
  Router,
  RouterLink,
} from '@angular/router';
import { filter } from 'rxjs';
import { I18, type Language } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { Footer } from '../../core/ui/footer/footer';
import { Icon } from '../../core/ui/icon/icon';
import { NeedHelp } from '../need-help/need-help';
import { LoadingPopup } from '../shared/loading-popup';
import { BiometricSignIn } from './biometric-sign-in';
import { CookieNotice } from './cookie-notice';
import { LoginService } from './login-service';
import { SignInRoad } from './sign-in-road';

@Component({
  selector: 'app-login',
  imports: [CookieNotice, Footer, Icon, LoadingPopup, RouterLink],
  providers: [BiometricSignIn, SignInRoad],
  templateUrl: './login.html',
  styleUrl: './login.scss',
})
export class Login {
  private readonly authService = inject(AuthService);
  private readonly biometricSignIn = inject(BiometricSignIn);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly location = inject(Location);
  private readonly loginService = inject(LoginService);
  private readonly needHelp = inject(NeedHelp);
  private readonly road = inject(SignInRoad);
  private readonly router = inject(Router);
  private readonly svSessionService = inject(SvSessionService);
  protected readonly i18 = inject(I18);
  protected readonly phone = inject(Phone);

  protected readonly email = signal('');
  protected readonly password = signal('');
  protected readonly isPasswordShown = signal(false);
  /** "i" on the sign-in page of the internal staff. */
  protected readonly iEmployee = signal('');

  protected readonly message = this.road.message;
  protected readonly isLoginLoading = this.loginService.isLoginLoading;
  protected readonly biometricType = this.biometricSignIn.biometricType;
  /** Why the former session ended. */
  protected readonly sessionNotice = signal(
    this.authService.getLoginPageSessionExpireErrorMessage() ?? '',
  );

  protected readonly languages: { langType: Language; langDescription: string }[] = [
    { langType: 'en', langDescription: 'English' },
    { langType: 'es', langDescription: 'Español' },
  ];
  protected readonly selectedLanguage = signal<Language>('en');

  protected readonly localizationStrings = computed(
    () => this.i18.comp_login().localizationStrings,
  );

  constructor() {
    this.isLoginLoading.set(false);
    this.setAppLang('en');
    this.authService.clearGetNotificationsTimeIntervalRef();
    inject(DisplayAlertMessageService).resetGlobalMessage();
    this.loginService
      .getBrowserFingerPrint(this.phone.isNative)
      .catch((error) => console.error(error));

    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => this.readQuery(query));
    this.router.events
      .pipe(
        filter(
          (event) =>
            event instanceof NavigationEnd ||
            event instanceof NavigationCancel ||
            event instanceof NavigationError,
        ),
        takeUntilDestroyed(),
      )
      .subscribe((event) => {
        this.isLoginLoading.set(false);
        // The codes of a link are neither shown nor bookmarked.
        if (event instanceof NavigationEnd) {
          this.location.replaceState('/', '', this.location.getState());
        }
      });
  }

  private readQuery(query: ParamMap) {
    const loginType = query.get('loginType');
    this.iEmployee.set(loginType ?? '');
    this.authService.setInternalLogin(loginType ?? 'No');
    this.road.dlnk = query.get('dlnk') ?? '';
    this.authService.setDeepLinkValue(this.road.dlnk);
    this.svSessionService.customRedirectTo = query.get('redirectTo') ?? '';
    if (query.get('displayNeedHelp')?.toUpperCase() === 'YES') this.openHelpLoggingModal();
    if (this.authService.getToken()) this.meetSession();
  }

  /** A session that is still open ends here, unless a partner site sent its user back. */
  private meetSession() {
    if (this.svSessionService.customRedirectTo !== 'cc-sso-ref') {
      this.authService.logout('KILL_EXISTING_SESSION_ON_LOGIN', true);
      return;
    }
    const portals: Record<string, string> = { C: '/client/dashboard', E: '/employee/dashboard' };
    const portal = portals[this.authService.getUserType() ?? ''];
    if (!portal) return;
    this.isLoginLoading.set(true);
    setTimeout(() => this.router.navigateByUrl(portal), 100);
  }

  protected doLogin() {
    this.closePopup();
    return this.road.doLogin(this.email(), this.password());
  }

  protected async onBiometricLogin() {
    const typed = { username: this.email(), password: this.password() };
    const credentials = await this.biometricSignIn.verifyBiometricLogin(typed);
    if (!credentials) return;
    this.email.set(credentials.username);
    this.password.set(credentials.password);
    await this.doLogin();
  }

  protected openHelpLoggingModal() {
    return this.needHelp.openHelpLoggingModal();
  }

  /** The notice was read. */
  protected closePopup() {
    this.sessionNotice.set('');
    this.authService.setLoginPageSessionExpireErrorMessage(null);
    localStorage.removeItem('isSessionExpired');
    this.authService.setInterceptorCounter(0);
  }

  protected onLanguageValueChanged(language: string) {
    this.setAppLang(language as Language);
  }

  private setAppLang(language: Language) {
    this.selectedLanguage.set(language);
    this.localStorageService.setLocalStorage('lang_app', language);
    this.i18.load_Login_Language('lang_app');
  }

  protected togglePassword() {
    this.isPasswordShown.update((shown) => !shown);
  }
}
