/*
 * Renders the screen for an address that can't be shown, with a message that suits the user, a way
 * back and, after a complete sign-in, a way to log out. The message has two halves: hasNoPage
 * picks the first and advice adds the second, both by what AuthService tells about the user. The
 * user type also decides where the logo button leads, and the back button takes that same path
 * when the tab has no history.
 */
import { Location } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { startPages } from '../../core/access/start-pages';
import { I18 } from '../../core/i18n/i18';
import { AlertBox } from '../../core/messages/alert-box';
import { pageTitle } from '../../core/page/page-title';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';

/** Takes the place of a page that doesn't exist or that the user may not open. */
@Component({
  selector: 'app-page-not-found',
  imports: [AlertBox],
  template: `
    <main class="container py-5">
      <button
        type="button"
        class="btn btn-link d-none d-sm-inline-block p-0 mb-4"
        (click)="navigateToDashboard()"
      >
        <img src="/assets/images/brand/telvaro_logo.png" alt="Telvaro Logo" height="40" />
      </button>
      <div class="card card-body p-4">
        <h1 class="mb-3">{{ texts().title }}</h1>
        <app-alert-box type="danger" [text]="errorMessage()" />
        <div class="d-flex gap-2">
          <button type="button" class="btn btn-primary" (click)="goToBack()">
            {{ texts().txt_back }}
          </button>
          @if (isSignedIn) {
            <button type="button" class="btn btn-outline-primary" (click)="logout()">
              {{ i18.comp_shared_existed().txt_logout }}
            </button>
          }
        </div>
      </div>
    </main>
  `,
  styles: `
    main {
      max-width: 48rem;
    }
  `,
})
export class PageNotFound {
  private readonly authService = inject(AuthService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly menuAccess = inject(MenuAccess);
  private readonly unsavedWork = inject(UnsavedWork);

  protected readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_not_found;
  /**
   * The halves are joined without a space, because each text from advice brings its own in front.
   */
  protected readonly errorMessage = computed(() => {
    const { txt_no_page, txt_sorry } = this.texts();
    return `${this.hasNoPage() ? txt_no_page : txt_sorry}${this.advice()}`;
  });
  /** Who has no page at all finds no menu to log out from. */
  protected readonly isSignedIn = this.authService.isSignInComplete();

  constructor() {
    pageTitle(() => this.texts().title);
    // Opened by its address, the page comes before the portal that knows the employee's language.
    if (this.authService.getUserType() === 'E') this.i18.load_Login_Language('lang_emp');
  }

  navigateToDashboard(): void {
    // Without a user type there is no start page to look up, so the way leads to the login.
    const userType = this.authService.getUserType();
    this.router.navigateByUrl(userType ? startPages[userType] : '/login');
  }

  goToBack(): void {
    // Opened in a tab of its own, the page has nothing behind it.
    if (history.length > 1) this.location.back();
    else this.navigateToDashboard();
  }

  protected logout(): void {
    this.unsavedWork.logOut('page not found - logout');
  }

  /**
   * Tells whether the user's whole portal is empty, as opposed to this one address being wrong or
   * closed. An incomplete sign-in and type 'I' give false before the menu is asked, and so does a
   * 'Yes' from getIsGswClient, even with an empty menu. For example, type 'E' without that 'Yes'
   * is looked up under '/employee'; if pagesOf returns an empty list, the result is true and the
   * message starts with txt_no_page.
   */
  private hasNoPage(): boolean {
    const userType = this.authService.getUserType();
    if (!this.isSignedIn || userType === 'I') return false;
    const isOnboarding = this.authService.getIsGswClient() === 'Yes';
    const portal = userType === 'C' ? '/client' : '/employee';
    return !isOnboarding && !this.menuAccess.pagesOf(portal).length;
  }

  private advice(): string {
    const { txt_call, txt_help, txt_later } = this.texts();
    const { clientSupportPhone, serviceCenterPhone } = settings;
    // Types 'C' and 'E' get a phone number from the settings, each its own. Any other type, or
    // none, ends in the default with txt_later and no number from there.
    switch (this.authService.getUserType()) {
      case 'C':
        return this.authService.getIsGswClient() === 'Yes'
          ? `\u2002\u2002Please try again or contact your Implementation Specialist at ${clientSupportPhone} for assistance.`
          : ` Please try again or contact your Payroll Account Manager or Relationship Manager, Human Resources at ${clientSupportPhone} for assistance.`;
      case 'E':
        return ` ${txt_call} ${serviceCenterPhone} ${txt_help}`;
      default:
        return ` ${txt_later}`;
    }
  }
}
