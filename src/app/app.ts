import { Component, DOCUMENT, effect, inject, Injector, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, first, firstValueFrom } from 'rxjs';
import { MenuAccess } from './core/access/menu-access';
import { startPages } from './core/access/start-pages';
import { I18 } from './core/i18n/i18';
import { Phone } from './core/phone/phone';
import { AuthService } from './core/session/auth-service';
import { byPortal, isSignInPage } from './core/session/load-page';
import { sessionFields } from './core/session/session-fields';
import { SessionTimeoutService } from './core/session/session-timeout-service';
import { SiteScripts } from './core/session/site-scripts';
import { LocalStorageService } from './core/storage/local-storage-service';

/** Hosts every screen, and the two questions that any of them may be interrupted by. */
@Component({
  selector: 'app-root',
  imports: [RouterOutlet],
  template: `
    <div class="app-component{{ getDeviceClass() }}">
      <router-outlet />
    </div>
  `,
  host: {
    '(document:visibilitychange)': 'checkTab()',
    '(window:focus)': 'checkWindow()',
    '(window:pageshow)': 'comeBack($event)',
    '(window:storage)': 'checkSignIn($event)',
  },
})
export class App {
  private readonly authService = inject(AuthService);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly sessionTimeoutService = inject(SessionTimeoutService);
  private readonly phone = inject(Phone);
  private readonly i18 = inject(I18);
  private readonly injector = inject(Injector);
  private readonly document = inject(DOCUMENT);

  constructor() {
    inject(SiteScripts).load();
    this.sessionTimeoutService.warned.subscribe(() => this.openSessionTimeoutModal());
    effect(() => {
      // In good time: a release may take the files away before the user is warned.
      if (this.authService.isLoggedIn()) loadWarning().catch(() => undefined);
    });
    effect(() => {
      if (this.authService.changedElsewhere()) untracked(() => this.meetChange());
    });

    const pages = inject(Router).events.pipe(first((event) => event instanceof NavigationEnd));
    // The page is there: `index.html` says so when it isn't, or when the style sheet with this class is missing.
    pages.subscribe(() => this.document.getElementById('not-yet')?.classList.add('d-none'));

    const path = this.document.location.pathname;
    if (this.phone.isNative) this.startOnPhone(path);
    else this.startInBrowser(path);
  }

  getDeviceClass(): string {
    return this.phone.isNative ? `-${this.phone.platform}` : '';
  }

  async openSessionTimeoutModal(): Promise<void> {
    // The user may come back, which ends the warning, while the dialog is still loading.
    const loading = { close: () => undefined };
    this.sessionTimeoutService.warning = loading;
    const [{ Dialog }, { SessionTimeout }, { Typing }] = await loadWarning();
    if (this.sessionTimeoutService.warning !== loading) return;
    // The warning would take the keys of somebody who types, and they might never see it.
    if (this.injector.get(Typing).isRecent()) return this.sessionTimeoutService.extendSession();
    const dialog = this.injector.get(Dialog);
    this.sessionTimeoutService.warning = dialog.open(SessionTimeout, { size: 'sm', escape: false });
  }

  /** Coming back, to the tab or to the page, is the best moment to learn that it is out of date. */
  protected checkTab(): void {
    if (this.document.hidden || this.authService.isOnRegistration()) return;
    if (this.authService.isOver()) return this.giveWay();
    this.sessionTimeoutService.checkTime();
    this.authService.askToReload();
  }

  /** Of two windows side by side, none is ever hidden. A sign-in page lets its user sign in all the same. */
  protected checkWindow(): void {
    if (!this.authService.isOnSignInPage()) this.checkTab();
  }

  protected comeBack({ persisted }: PageTransitionEvent): void {
    // A page that has just been loaded knows all, and may be a sign-in page beside somebody's session.
    if (persisted) this.checkTab();
  }

  /** Another tab signed the user out. */
  protected checkSignIn({ key }: StorageEvent): void {
    const isSignIn = key === null || key === sessionFields.UserUniqueToken.key;
    if (!isSignIn || this.authService.isOnRegistration()) return;
    if (this.authService.isOver()) this.giveWay();
  }

  private meetChange(): void {
    if (this.authService.isOver()) return this.giveWay();
    if (!this.authService.isOnSignInPage()) {
      this.offerToReload();
    } else if (this.authService.isSignInComplete()) {
      this.giveWay();
    } else {
      // Somebody is about to sign in there: whoever looks at this page again then goes on.
      this.authService.changedElsewhere.set(false);
    }
  }

  /** Whoever is signed in by now finds their own page. */
  private giveWay(): void {
    this.authService.giveUp();
    // Nobody looks at it yet: a sign-in page that opens late would end the session that has begun meanwhile.
    if (this.document.hidden) return;
    this.document.location.replace(
      this.authService.isSignInComplete()
        ? this.injector.get(MenuAccess).pageAskedFor() || this.startPage()
        : byPortal(this.authService.signInPage),
    );
  }

  private async offerToReload(): Promise<void> {
    const { txt_title, txt_msg, txt_reload } = this.i18.comp_shared().ChangedElsewhere;
    // When the other tab changed back, this one can go on, with all that was typed.
    const isChanged = toObservable(this.authService.changedElsewhere, { injector: this.injector });
    const closed = firstValueFrom(isChanged.pipe(filter((isChanged) => !isChanged)));
    const { Dialog } = await loadDialogs();
    const answer = await this.injector.get(Dialog).confirm({
      title: txt_title,
      message: txt_msg,
      buttons: [txt_reload],
      about: { closed },
    });
    if (answer) this.reload();
    // Whoever looks at the page once more is asked again at the next request.
    else this.authService.changedElsewhere.set(false);
  }

  /** The same page, unless the user who signed in since belongs to another portal. */
  private reload(): void {
    const { location } = this.document;
    const startPage = this.startPage();
    const [, portal] = startPage.split('/');
    if (location.pathname.startsWith(`/${portal}`)) location.reload();
    else location.assign(startPage);
  }

  private startPage(): string {
    return startPages[this.authService.getUserType() ?? 'I'];
  }

  private startInBrowser(path: string): void {
    const isForAnyone = isSignInPage(path) || path.startsWith('/esw-user-registration');
    const isExpired = this.localStorageService.getLocalStorage('isSessionExpired') === 'Yes';
    if (!isForAnyone && !isExpired && this.authService.isSignInComplete()) {
      // The next reply tells whether the session has ended.
      firstValueFrom(this.authService.getSessionTokenExtended()).catch(() => undefined);
    }
  }

  private async startOnPhone(path: string): Promise<void> {
    const { PhoneStart } = await import('./core/phone/phone-start');
    this.injector.get(PhoneStart).start(path);
  }
}

/** Dialogs aren't part of the first load. */
const loadDialogs = () => import('./core/ui/dialog/dialog');
const loadWarning = () =>
  Promise.all([
    loadDialogs(),
    import('./core/session/session-timeout'),
    import('./core/page/typing'),
  ]);
