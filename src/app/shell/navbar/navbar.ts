/*
 * Puts the bar together from its parts and handles the commands that open dialogs or lead staff
 * back to their own page. `HeaderState` is shared with the parts: it tells whether the phone
 * layout applies and makes the whole bar inert during a switch. `Switching` is provided here, so
 * the bar and the parts in its template use one instance. The dialogs come by dynamic import,
 * which keeps their code out of the first load.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink, RouterLinkActive } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { VisitorAnalytics } from '../../core/session/visitor-analytics';
import { settings } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { HeaderState } from '../header/header-state';
import { Alerts } from '../notifications/alerts';
import { AnnouncementsButton } from '../notifications/announcements-button';
import { NotificationBell } from '../notifications/notification-bell';
import { HeaderService } from '../search/header-service';
import { SearchBox } from '../search/search-box';
import { CompanyPicker } from '../switching/company-picker';
import { Switching } from '../switching/switching';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { ClientLogo } from './client-logo';
import { MenuBar } from './menu-bar';

/**
 * The bar of every page. Wide: company and actions, and the menu below. On a phone the actions stand at
 * the bottom, in reach of the thumb, and the menu opens from there.
 */
@Component({
  selector: 'app-navbar',
  imports: [
    Alerts,
    AnnouncementsButton,
    ClientLogo,
    CompanyPicker,
    Icon,
    MenuBar,
    NgbDropdownModule,
    NotificationBell,
    RouterLink,
    RouterLinkActive,
    SearchBox,
  ],
  providers: [Switching],
  templateUrl: './navbar.html',
  styleUrls: ['./action.scss', './navbar.scss'],
  // One change of company or portal at a time, and nothing else meanwhile.
  host: { '[class.phone]': 'state.isMobileView()', '[inert]': 'state.isLoading()' },
})
export class Navbar {
  private readonly analytics = inject(VisitorAnalytics);
  private readonly authService = inject(AuthService);
  protected readonly unsavedWork = inject(UnsavedWork);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly i18 = inject(I18);
  protected readonly state = inject(HeaderState);
  protected readonly headerService = inject(HeaderService);
  protected readonly switching = inject(Switching);
  protected readonly serviceCenterPhone = settings.serviceCenterPhone;
  protected readonly hasAnnouncements = ['dev', 'qa'].includes(settings.account);

  /**
   * Undefined while the menu has no entry with the link `profile`. Of the three menu tables only
   * `employeeMenu` has one.
   */
  protected readonly profilePage = computed(
    () => this.state.menuOptions().find(({ link }) => link === 'profile')?.route,
  );
  /**
   * The English word stands in while the translation is missing or empty.
   */
  protected readonly logoutText = computed(
    () => this.i18.comp_shared_existed().txt_logout || 'Logout',
  );

  /**
   * The dialog opens only after its code has arrived; later calls get the module already loaded.
   */
  protected async openChangePasswordModal(): Promise<void> {
    const { ChangePassword } = await import('../../sign-in/change-password/change-password');
    this.dialog.open(ChangePassword, { size: 'sm' });
  }

  protected async openSecurityDetails(): Promise<void> {
    const { SecurityDetails } = await import('../security-details/security-details');
    this.dialog.open(SecurityDetails, { size: 'lg' });
  }

  protected async openPreferences(): Promise<void> {
    const { Preferences } = await import('../preferences/preferences');
    this.dialog.open(Preferences);
  }

  /** Staff who acted for a user act for themselves again. */
  protected async navigateToInternal(): Promise<void> {
    // Comes before any change, so a pending reload leaves the session as it is.
    if (this.authService.askToReload()) return;
    // Has to be asked before the session is given back: a user who decides to stay keeps the
    // session the work belongs to.
    if (!(await this.unsavedWork.canLeave(undefined, true))) return;
    this.analytics.closeAnnouncements();
    // Comes before the navigation, so the page at `/Iemployee` starts with the staff session. The
    // user type is then `I` and the client id null, while the token stays the same.
    this.authService.returnToStaff();
    this.router.navigateByUrl('/Iemployee');
  }
}
