import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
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
import { pageTitle } from '../../core/page/page-title';
import { Phone } from '../../core/phone/phone';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { LocalStorageService } from '../../core/storage/local-storage-service';
import { Footer } from '../../core/ui/footer/footer';
import { Icon } from '../../core/ui/icon/icon';
import { afterHalfHour } from '../shared/half-hour';
import { LoadingPopup } from '../shared/loading-popup';
import { oneAtATime } from '../shared/one-at-a-time';
import { passwordIn } from '../shared/password-in';
import { CookieNotice } from './cookie-notice';
import { LoginService } from './login-service';

@Component({
  selector: 'app-login',
  imports: [CookieNotice, Footer, Icon, LoadingPopup, RouterLink],
  templateUrl: './login.html',
  styleUrl: './login.scss',
  host: {
    '[class.ready]': 'isReady()',
    '[class.settled]': 'isSettled()',
    '(window:storage)': 'readLoss()',
  },
})
export class Login {
  private readonly authService = inject(AuthService);
  private readonly injector = inject(Injector);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly location = inject(Location);
  private readonly loginService = inject(LoginService);
  private readonly router = inject(Router);
  private readonly svSessionService = inject(SvSessionService);
  protected readonly i18 = inject(I18);
  protected readonly phone = inject(Phone);

  protected readonly email = signal('');
  protected readonly password = signal('');
  protected readonly passwordIn = passwordIn;
  protected readonly isPasswordShown = signal(false);
  /** Before that, the browser may have filled it in, and wouldn't do it again. */
  private isPasswordSent = false;
  /** "i" on the sign-in page of the internal staff. */
  protected readonly iEmployee = signal('');

  protected readonly message = this.loginService.message;
  protected readonly isGoodNews = computed(() => {
    const { txt_try, txt_changed } = this.i18.comp_login().localizationStrings;
    return [txt_try, txt_changed].includes(this.message());
  });
  protected readonly isLoginLoading = this.loginService.isLoginLoading;
  /** The biometric check of this phone; none in a browser. */
  protected readonly biometricType = signal<'FINGER' | 'FACE' | null>(null);
  /** Why the former session ended. */
  protected readonly sessionNotice = signal(
    this.authService.getLoginPageSessionExpireErrorMessage() ?? '',
  );
  protected readonly sessionLoss = signal(this.authService.getSessionLoss());

  protected readonly languages: { langType: Language; langDescription: string }[] = [
    { langType: 'en', langDescription: 'English' },
    { langType: 'es', langDescription: 'Español' },
  ];
  protected readonly selectedLanguage = signal<Language>('en');
  /** The application starts in the browser's language, this page in English: nobody sees the change. */
  protected readonly isReady = signal(false);
  /** What isn't needed to show the page may load. */
  protected readonly isSettled = signal(false);
  private readonly secret = viewChild.required<ElementRef<HTMLInputElement>>('secret');
  private readonly userName = viewChild.required<ElementRef<HTMLInputElement>>('userName');

  constructor() {
    this.message.set('');
    pageTitle(() => this.i18.comp_shared().txt_btn_signin);
    inject(DestroyRef).onDestroy(() => this.isLoginLoading.set(false));
    const inEnglish = this.setAppLang('en').catch((error) => console.error(error));
    inEnglish.then(() => {
      this.isReady.set(true);
      afterNextRender({ read: () => this.focusUserName() }, { injector: this.injector });
      // What the sign-in itself needs arrives while the user types.
      setTimeout(() => {
        this.isSettled.set(true);
        import('./sign-in-road').catch((error) => console.error(error));
        this.loginService.getBrowserFingerPrint().catch((error) => console.error(error));
      }, 300);
    });
    inject(DisplayAlertMessageService).resetGlobalMessage();
    this.phone.biometricType().then(
      (type) => this.biometricType.set(type),
      (error) => console.error(error),
    );

    this.loginService.passwordSpent.pipe(takeUntilDestroyed()).subscribe(() => {
      this.password.set('');
      this.secret().nativeElement.focus();
    });
    afterHalfHour(
      () => [this.password(), this.message()],
      () => this.isPasswordSent && this.password.set(''),
    );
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

  /** A dialog that has opened meanwhile keeps the focus. */
  private focusUserName() {
    if (document.activeElement === document.body) this.userName().nativeElement.focus();
  }

  private readQuery(query: ParamMap) {
    // Staff don't sign in to the phone app.
    const loginType = this.phone.isNative ? null : query.get('loginType');
    this.iEmployee.set(loginType ?? '');
    this.authService.setInternalLogin(loginType ?? 'No');
    this.loginService.dlnk = query.get('dlnk') ?? '';
    this.authService.setDeepLinkValue(this.loginService.dlnk);
    this.svSessionService.customRedirectTo = query.get('redirectTo') ?? '';
    if (query.get('displayNeedHelp')?.toUpperCase() === 'YES') this.openHelpLoggingModal();
    this.meetSession();
  }

  /** A session that is still open ends when its user opens this page, unless a partner site sent them back. */
  private meetSession() {
    const isBack =
      this.svSessionService.customRedirectTo === 'cc-sso-ref' &&
      this.authService.isSignInComplete();
    // Without one, this tab may still be that of a user who has logged out in another.
    if (!isBack && !(this.authService.getToken() && this.loginService.endsSession)) {
      return this.authService.showNobody();
    }
    // What the address has brought along is still needed.
    if (!isBack) return this.authService.logout('KILL_EXISTING_SESSION_ON_LOGIN', true, true);
    const portals: Record<string, string> = { C: '/client/dashboard', E: '/employee/dashboard' };
    const portal = portals[this.authService.getUserType() ?? ''];
    if (!portal) return;
    this.isLoginLoading.set(true);
    setTimeout(() => this.router.navigateByUrl(portal, { replaceUrl: true }), 100);
  }

  protected async doLogin() {
    this.closePopup();
    this.isPasswordSent = true;
    // The sign-in page for the others may have opened since, in another tab.
    this.authService.setInternalLogin(this.iEmployee() || 'No');
    // On a slow line the next step has yet to arrive.
    this.message.set(this.i18.comp_login().localizationStrings.txt_try);
    const road = await this.attempt(async () => {
      const { SignInRoad } = await import('./sign-in-road');
      return this.injector.get(SignInRoad);
    });
    await road?.doLogin(this.email(), this.password());
  }

  /** Says when a part of the page can't be loaded, or the phone's credential store not be read. */
  private async attempt<T>(step: () => Promise<T>): Promise<T | undefined> {
    try {
      return await step();
    } catch (error) {
      console.error(error);
      if (!this.loginService.renewPage(error)) {
        this.message.set(this.i18.comp_login().localizationStrings.txt_wrong);
      }
      return undefined;
    }
  }

  protected readonly onBiometricLogin = oneAtATime(async () => {
    const typed = { username: this.email(), password: this.password() };
    const credentials = await this.attempt(async () => {
      const { BiometricSignIn } = await import('./biometric-sign-in');
      return this.injector.get(BiometricSignIn).verifyBiometricLogin(typed);
    });
    if (!credentials) return;
    this.email.set(credentials.username);
    this.password.set(credentials.password);
    await this.doLogin();
    // A kept password that was refused must not be sent again.
    if (credentials !== typed) this.password.set('');
  });

  protected async openHelpLoggingModal() {
    await this.attempt(async () => {
      const { NeedHelp } = await import('../need-help/need-help');
      await this.injector.get(NeedHelp).openHelpLoggingModal();
    });
  }

  /** Another tab tells it late when the session has ended here. */
  protected readLoss() {
    const loss = this.authService.getSessionLoss();
    if (loss && !this.isLoginLoading()) this.sessionLoss.set(loss);
  }

  /** The notice was read. */
  protected closePopup() {
    this.sessionNotice.set('');
    this.sessionLoss.set(null);
    this.authService.setLoginPageSessionExpireErrorMessage(null);
    this.authService.setSessionLoss(null);
    localStorage.removeItem('isSessionExpired');
    this.authService.endedReplies = 0;
  }

  protected async onLanguageValueChanged(list: HTMLSelectElement) {
    await this.attempt(() => this.setAppLang(list.value as Language));
    // Where its texts didn't come, the other language can be chosen again.
    list.value = this.i18.language();
  }

  private setAppLang(language: Language) {
    this.selectedLanguage.set(language);
    this.localStorageService.setLocalStorage('lang_app', language);
    return this.i18.load_Login_Language('lang_app');
  }

  protected togglePassword() {
    this.isPasswordShown.update((shown) => !shown);
  }
}
